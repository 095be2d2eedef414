import { seeded } from './skyData';

type Pair = readonly [number, number];

/** Two waves in each direction: their widths in points, their speeds and where they begin, in radians. */
export type WanderPath = { wx: Pair; wy: Pair; fx: Pair; fy: Pair; px: Pair; py: Pair };

export function wanderPaths(count: number, seed: number): WanderPath[] {
  const draw = seeded(seed * 97 + 13);
  const pair = (base: number, range: number, base2: number, range2: number): Pair => [
    base + range * draw(),
    base2 + range2 * draw(),
  ];
  return Array.from({ length: count }, () => ({
    wx: pair(70, 90, 20, 30),
    wy: pair(45, 55, 12, 25),
    fx: pair(0.16, 0.18, 0.3, 0.2),
    fy: pair(0.14, 0.18, 0.28, 0.2),
    px: pair(0, 6.28, 0, 6.28),
    py: pair(0, 6.28, 0, 6.28),
  }));
}

/** Where a firefly is after `t` seconds, and which way it looks, in degrees. */
export function wanderAt({ wx, wy, fx, fy, px, py }: WanderPath, t: number) {
  'worklet';
  const x = wx[0] * Math.sin(t * fx[0] + px[0]) + wx[1] * Math.sin(t * fx[1] + px[1]);
  const y = wy[0] * Math.sin(t * fy[0] + py[0]) + wy[1] * Math.sin(t * fy[1] + py[1]);
  const vx = wx[0] * fx[0] * Math.cos(t * fx[0] + px[0]) + wx[1] * fx[1] * Math.cos(t * fx[1] + px[1]);
  const vy = wy[0] * fy[0] * Math.cos(t * fy[0] + py[0]) + wy[1] * fy[1] * Math.cos(t * fy[1] + py[1]);
  return { x, y: 0.6 * y, heading: (Math.atan2(vy, vx) * 180) / Math.PI + 35 };
}
