import type { ReactNode } from 'react';
import Svg, { Circle, Path } from '@/platform/svg';
import { STRONG_INK } from './night/palette';
import { useStrongNight } from './theme';

/**
 * Drawn on a grid of 24 by 24 for a stroke of 2. An icon is one path wherever it can be,
 * so that a see-through colour doesn't darken where its lines cross.
 */
export type Drawing = (fill: string) => ReactNode;

export function line(...parts: string[]): Drawing {
  const drawn = <Path d={parts.join('')} />;
  return () => drawn;
}

export const ring = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`;

export const box = (x: number, y: number, w: number, h: number, r: number) =>
  `M${x + r} ${y}h${w - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${h - 2 * r}a${r} ${r} 0 0 1 ${-r} ${r}` +
  `h${2 * r - w}a${r} ${r} 0 0 1 ${-r} ${-r}v${2 * r - h}a${r} ${r} 0 0 1 ${r} ${-r}Z`;

export const dot = (x: number, y: number) => `M${x} ${y}h.01`;

export const dots =
  (...centres: [x: number, y: number][]): Drawing =>
  (fill) => (
    <>
      {centres.map(([x, y]) => (
        <Circle key={`${x},${y}`} cx={x} cy={y} r={1.9} fill={fill} stroke="none" />
      ))}
    </>
  );

/** In a browser, long words beside it would squeeze it. */
const steady = [{ flexShrink: 0 }];

type Props = { drawing?: Drawing; size: number; color: string; strokeWidth?: number; fill?: string };

export function LineDrawing({ drawing, size, color, strokeWidth = 2, fill }: Props) {
  const ink = (useStrongNight() && STRONG_INK[color]) || color;
  return (
    <Svg
      aria-hidden
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={ink}
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
      style={steady}
    >
      {drawing?.(fill ?? ink)}
    </Svg>
  );
}
