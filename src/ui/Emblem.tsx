import { useId } from 'react';
import Svg, { Circle, G, LinearGradient, Path, RadialGradient, Stop } from 'react-native-svg';

const WING = 'M18.7 15.9C13.4 17.6 7.6 16.2 4 12C.6 8 1.6 2.6 6.4 2C12.4 1.4 17.2 9.6 18.7 15.9Z';
const TAIL = 'M20 14.2c2.7 0 4 2.2 4 5.2 0 3.6-1.7 7.6-4 7.6s-4-4-4-7.6c0-3 1.3-5.2 4-5.2Z';

/** The app's firefly, as on its icon (assets/icon.svg). It is fitted into the box. */
export function Emblem({ width = 26, height = width * 0.75 }: { width?: number; height?: number }) {
  // Gradients are found by name in the whole page.
  const id = useId();
  return (
    <Svg width={width} height={height} viewBox="0 0 40 30" aria-hidden>
      <LinearGradient id={`${id}w`} x1={19} y1={16} x2={4} y2={4} gradientUnits="userSpaceOnUse">
        <Stop offset={0} stopColor="#F58A2C" />
        <Stop offset={1} stopColor="#FFD9A0" />
      </LinearGradient>
      <LinearGradient id={`${id}t`} x1={20} y1={14} x2={20} y2={27} gradientUnits="userSpaceOnUse">
        <Stop offset={0} stopColor="#F58327" />
        <Stop offset={0.55} stopColor="#FFB733" />
        <Stop offset={1} stopColor="#FFE28C" />
      </LinearGradient>
      <RadialGradient id={`${id}g`} cx={20} cy={20.3} r={9.7} gradientUnits="userSpaceOnUse">
        <Stop offset={0} stopColor="#FFB347" stopOpacity={0.75} />
        <Stop offset={0.5} stopColor="#FFB347" stopOpacity={0.28} />
        <Stop offset={1} stopColor="#FFB347" stopOpacity={0} />
      </RadialGradient>
      <Circle cx={20} cy={20.3} r={9.7} fill={`url(#${id}g)`} />
      <Path d={WING} fill={`url(#${id}w)`} />
      <G transform="matrix(-1 0 0 1 40 0)">
        <Path d={WING} fill={`url(#${id}w)`} />
      </G>
      <Path d={TAIL} fill={`url(#${id}t)`} />
      <Circle cx={20} cy={10.4} r={2.7} fill="#A4612F" />
    </Svg>
  );
}
