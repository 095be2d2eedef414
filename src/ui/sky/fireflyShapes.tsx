import { Circle, Ellipse, G, Path, Rect } from '@/platform/svg';

// The firefly's parts, from the back to the front, on a ground of 256 by 190. They are made once: a phone takes its time
// for each shape. What the wings are filled with, the drawing says.

const WINGS = { stroke: '#f7841f', strokeWidth: 10 };

export const leftWings = (
  <G {...WINGS}>
    <Ellipse cx={80} cy={62} rx={66} ry={24} transform="rotate(22 80 62)" />
    <Ellipse cx={118} cy={128} rx={19} ry={42} transform="rotate(-25 118 128)" />
  </G>
);

export const rightWings = (
  <G {...WINGS}>
    <Ellipse cx={184} cy={120} rx={64} ry={22} transform="rotate(32 184 120)" />
    <Ellipse cx={160} cy={72} rx={16} ry={30} transform="rotate(40 160 72)" />
  </G>
);

export const body = (
  <>
    <Path d="M136 24l-8-18M150 24l12-15" stroke="#fbbf24" strokeWidth={7} strokeLinecap="round" />
    <Circle cx={143} cy={38} r={17} fill="#fbbf24" />
    <Ellipse cx={151} cy={74} rx={29} ry={27} fill="#f9a825" />
    <Rect x={34} y={112} width={80} height={54} rx={23} fill="#ff9a2e" />
    <Path d="M46 158 36 184l34-20Z" fill="#ff9a2e" />
  </>
);
