import { useId } from 'react';
import Svg, { Circle, RadialGradient, Stop } from '@/platform/svg';
import { body, leftWings, rightWings } from './sky/fireflyShapes';

/** So small, wings of lines alone would be lost. */
const WING = '#FFD9A0';

/** The app's firefly, as on its icon (assets/icon.svg). It is fitted into the box. */
export function Emblem({ width = 26, height }: { width?: number; height?: number }) {
  // Gradients are found by name in the whole page.
  const id = useId();
  return (
    <Svg width={width} height={height ?? width * 0.75} viewBox="0 0 256 192" fill={WING} aria-hidden>
      <RadialGradient id={id} cx={74} cy={139} r={74} gradientUnits="userSpaceOnUse">
        <Stop offset={0} stopColor="#FFB347" stopOpacity={0.8} />
        <Stop offset={0.5} stopColor="#FFB347" stopOpacity={0.3} />
        <Stop offset={1} stopColor="#FFB347" stopOpacity={0} />
      </RadialGradient>
      <Circle cx={74} cy={139} r={74} fill={`url(#${id})`} />
      {leftWings}
      {rightWings}
      {body}
    </Svg>
  );
}
