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

/** After so many seconds a firefly is where it began. */
export const ROUND = 60;

/** The waves come round together: each speed is rounded to a whole number of them. */
const inStep = (speed: number) => (Math.max(1, Math.round((speed * ROUND) / TURN)) * TURN) / ROUND;

const TURN = 2 * Math.PI;

/** Where a firefly is after `t` seconds, and which way it looks, in degrees. */
function wanderAt({ wx, wy, fx, fy, px, py }: WanderPath, t: number) {
  const wave = ([w0, w1]: Pair, [f0, f1]: Pair, [p0, p1]: Pair) => {
    const [a, b] = [inStep(f0), inStep(f1)];
    return {
      at: w0 * Math.sin(t * a + p0) + w1 * Math.sin(t * b + p1),
      speed: w0 * a * Math.cos(t * a + p0) + w1 * b * Math.cos(t * b + p1),
    };
  };
  const x = wave(wx, fx, px);
  const y = wave(wy, fy, py);
  return { x: x.at, y: 0.6 * y.at, heading: (Math.atan2(y.speed, x.speed) * 180) / Math.PI + 35 };
}

/** In seconds. The engine draws straight lines between the places. */
const STEP = 1 / 4;
const PLACE_EVERY = 1 / 2;
/** So long before its round, it turns to where it will be flying. */
const SWING_IN = 4;

export type WanderPlace = { x: number; y: number; turn: number };

/** One round, as places to move through. The firefly turns slowly to where it flies. */
export function wanderRound(path: WanderPath) {
  let turn = wanderAt(path, -SWING_IN).heading;
  const places: WanderPlace[] = [];
  for (let t = -SWING_IN; t <= ROUND; t += STEP) {
    const { x, y, heading } = wanderAt(path, t);
    const apart = ((((heading - turn + 180) % 360) + 360) % 360) - 180;
    turn += apart * (1 - Math.exp(-2.5 * STEP));
    if (t >= 0 && t % PLACE_EVERY === 0) places.push({ x, y, turn });
  }
  return places;
}
