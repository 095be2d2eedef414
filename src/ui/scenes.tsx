/*
 * Draws the pictures of empty screens in two layers: a still line drawing, and glowing fireflies
 * that float and blink over it. One kind picks both, and both use the same coordinates, so a
 * firefly can sit exactly on a point of the drawing. The drawing takes its colours from a light or
 * dark palette, while the fireflies look the same in both. The two layers are separate components,
 * so whoever shows them must lay them over one another from the same corner and at the same size.
 */
import { type ReactNode, useId } from 'react';
import Animated from 'react-native-reanimated';
import Svg, { Circle, G, Path, RadialGradient, Rect, Stop } from '@/platform/svg';
import { between, useSwings } from './loop';

/** Pictures are 170 wide and 150 high. */

const LIGHT = {
  /** Inside things. */
  fill: '#fdf1e6',
  stroke: '#e8d3c0',
  dash: '#f0dccb',
  /** Lids, pins, the buttons of a game pad. */
  lid: '#ecd8c6',
  /** Between stars. */
  line: '#d9c4b2',
  star: '#b8a08c',
};
/**
 * Typed by the light palette, so a colour that is added there must be given here too.
 */
const DARK: typeof LIGHT = {
  fill: '#2a221e',
  stroke: '#4a3e36',
  dash: '#574a41',
  lid: '#4a3e36',
  line: '#5a4a40',
  star: '#c9b8ab',
};

type Ink = typeof LIGHT;

/**
 * The dotted arc runs from x 44 to x 126 at y 110, just where the fireflies LEFT and RIGHT hover.
 * Its top is at y 80, which leaves room for ABOVE at y 40.
 */
const meeting = (ink: Ink) => (
  <>
    <Path d="M10 128Q47 121 85 128T160 128" stroke={ink.stroke} strokeWidth={3} />
    <Path d="M44 110Q85 50 126 110" stroke={ink.dash} strokeWidth={2.5} strokeDasharray="2 7" />
  </>
);

/**
 * Checked with `satisfies` rather than given a type, so that the keys stay known by name and can
 * serve as the list of kinds. Shapes without a fill rely on the `fill="none"` of the picture
 * around them.
 */
const PICTURES = {
  search: (ink: Ink) => (
    <>
      <Path d="M101 99l30 30" stroke={ink.stroke} strokeWidth={12} />
      <Circle cx={72} cy={70} r={40} fill={ink.fill} stroke={ink.stroke} strokeWidth={8} />
      <Path d="M48 76Q64 44 92 72" stroke={ink.dash} strokeWidth={3} strokeDasharray="3 6" />
    </>
  ),
  // The dashed ring has the centre of RIGHT, which is faint here, and the radius of its bright
  // core: 20 / 5 = 4.
  friends: (ink: Ink) => (
    <>
      {meeting(ink)}
      <Circle cx={126} cy={108} r={4} stroke="#f0c48a" strokeWidth={1.6} strokeDasharray="2 2" />
    </>
  ),
  hello: meeting,
  group: meeting,
  // The line bends at 110,70 without a star, because the large firefly sits there. The dashed line
  // leads on from it to the faint one at 128,116.
  constellation: (ink: Ink) => (
    <>
      <Path d="M30 110 64 52l46 18 30-40" stroke={ink.line} strokeWidth={1.6} />
      <Path d="M110 70l18 46" stroke={ink.line} strokeWidth={1.6} strokeDasharray="3 5" />
      <G fill={ink.star}>
        <Circle cx={30} cy={110} r={3} />
        <Circle cx={64} cy={52} r={3} />
        <Circle cx={140} cy={30} r={3} />
        <G opacity={0.6}>
          <Circle cx={16} cy={30} r={1.4} />
          <Circle cx={88} cy={18} r={1.2} />
          <Circle cx={156} cy={88} r={1.2} />
        </G>
      </G>
    </>
  ),
  // The jar is hollow from x 58 to 112 and y 52 to 128. Its three fireflies fit inside with their
  // whole glow, so moving either means checking the other.
  caughtUp: (ink: Ink) => (
    <>
      <Path
        d="M58 52h54v62a14 14 0 0 1-14 14H72a14 14 0 0 1-14-14Z"
        fill={ink.fill}
        stroke={ink.stroke}
        strokeWidth={4}
      />
      <Rect x={54} y={40} width={62} height={12} rx={5} fill={ink.lid} />
    </>
  ),
  pins: (ink: Ink) => (
    <>
      <Rect
        x={40}
        y={46}
        width={90}
        height={70}
        rx={12}
        fill={ink.fill}
        stroke={ink.stroke}
        strokeWidth={4}
      />
      <Path d="M58 70h54M58 88h36" stroke={ink.stroke} strokeWidth={5} />
      <Path
        d="M118 30l14 14-8 4-10 10 2 10-4 4-22-22 4-4 10 2 10-10Z"
        fill={ink.lid}
        stroke={ink.lid}
        strokeWidth={2}
      />
    </>
  ),
  scheduled: (ink: Ink) => (
    <>
      <Circle cx={85} cy={78} r={44} fill={ink.fill} stroke={ink.stroke} strokeWidth={6} />
      <Path d="M85 50v30l18 12" stroke={ink.stroke} strokeWidth={6} />
    </>
  ),
  games: (ink: Ink) => (
    <>
      <Path
        d="M50 62h70a26 26 0 0 1 26 26v3a20 20 0 0 1-36 12l-4-7H64l-4 7a20 20 0 0 1-36-12v-3a26 26 0 0 1 26-26Z"
        fill={ink.fill}
        stroke={ink.stroke}
        strokeWidth={4}
      />
      <Path d="M54 82v14M47 89h14" stroke={ink.stroke} strokeWidth={5} />
      <Circle cx={112} cy={84} r={4} fill={ink.lid} />
      <Circle cx={124} cy={94} r={4} fill={ink.lid} />
    </>
  ),
} satisfies Record<string, (ink: Ink) => ReactNode>;

/**
 * Follows from the pictures: a new one doesn't compile until it has its entry in FIREFLIES.
 */
export type EmptySceneKind = keyof typeof PICTURES;

/**
 * Width and height equal the view box, so one unit of a drawing is one point on the screen. The
 * fireflies count on that, as they are placed in points.
 */
export function ScenePicture({ kind, dark }: { kind: EmptySceneKind; dark: boolean }) {
  return (
    <Svg
      width={170}
      height={150}
      viewBox="0 0 170 150"
      fill="none"
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      {PICTURES[kind](dark ? DARK : LIGHT)}
    </Svg>
  );
}

/**
 * `x` and `y` are the centre, `r` the radius of the whole glow, and `beat` the place in BEATS.
 */
type SceneFirefly = { x: number; y: number; r: number; beat: 0 | 1 | 2; faint?: boolean };

const LEFT: SceneFirefly = { x: 44, y: 108, r: 20, beat: 0 };
const RIGHT: SceneFirefly = { x: 126, y: 108, r: 20, beat: 2 };
const ABOVE: SceneFirefly = { x: 86, y: 40, r: 10, beat: 1 };

/**
 * Within one scene no two may share a centre, since that is their React key.
 */
const FIREFLIES: Record<EmptySceneKind, SceneFirefly[]> = {
  search: [
    { x: 120, y: 34, r: 16, beat: 0 },
    { x: 30, y: 118, r: 11, beat: 1 },
  ],
  friends: [LEFT, { ...RIGHT, faint: true }, ABOVE],
  hello: [LEFT, RIGHT, ABOVE],
  group: [LEFT, RIGHT, ABOVE, { x: 146, y: 56, r: 9, beat: 2 }],
  constellation: [
    { x: 110, y: 70, r: 20, beat: 0 },
    { x: 128, y: 116, r: 9, beat: 1, faint: true },
  ],
  caughtUp: [
    { x: 78, y: 96, r: 16, beat: 0 },
    { x: 96, y: 80, r: 12, beat: 1 },
    { x: 90, y: 110, r: 10, beat: 2 },
  ],
  pins: [
    { x: 36, y: 36, r: 14, beat: 0 },
    { x: 140, y: 112, r: 10, beat: 1 },
  ],
  scheduled: [
    { x: 136, y: 36, r: 15, beat: 0 },
    { x: 30, y: 120, r: 10, beat: 1 },
  ],
  games: [
    { x: 85, y: 30, r: 15, beat: 0 },
    { x: 150, y: 44, r: 9, beat: 1 },
  ],
};

/**
 * Gives bare views with absolute places and no box of their own; the parent must be the box that
 * the picture fills.
 */
export const SceneFireflies = ({ kind }: { kind: EmptySceneKind }) =>
  FIREFLIES[kind].map((fly) => <Firefly key={`${fly.x},${fly.y}`} {...fly} />);

/**
 * In ms. Both periods are halved for a swing: beat 1 floats with a duration of 2500 and blinks
 * with 1550. The differing paces keep the fireflies of a scene from moving as one.
 */
const BEATS = [
  { float: 4000, blink: 2600, delay: 0 },
  { float: 5000, blink: 3100, delay: 800 },
  { float: 4600, blink: 2200, delay: 1600 },
] as const;

const float = between(
  { transform: [{ translateX: 0 }, { translateY: 0 }] },
  { transform: [{ translateX: 3 }, { translateY: -6 }] },
);
const blink = between({ opacity: 1 }, { opacity: 0.45 });
/**
 * An animated opacity replaces the one in the style instead of multiplying it, so a faint firefly
 * needs keyframes of its own, dimmed in the same proportion.
 */
const faintBlink = between({ opacity: 0.55 }, { opacity: 0.55 * 0.45 });

function Firefly({ x, y, r, beat, faint }: SceneFirefly) {
  // Each gradient needs its own id, as the circle finds it by `url(#…)` and several fireflies are
  // drawn together.
  const id = useId();
  const pace = BEATS[beat];
  const swings = useSwings(
    { keyframes: float, duration: pace.float / 2, delay: pace.delay },
    { keyframes: faint ? faintBlink : blink, duration: pace.blink / 2, delay: pace.delay / 2 },
  );
  // The view is a square of 2r, moved back by r so that its middle lies on x and y. Its plain
  // opacity equals the first keyframe of the blink, so there is no step when that begins.
  return (
    <Animated.View
      style={[
        {
          position: 'absolute',
          left: x - r,
          top: y - r,
          width: 2 * r,
          height: 2 * r,
          opacity: faint ? 0.55 : 1,
        },
        swings,
      ]}
    >
      <Svg width={2 * r} height={2 * r}>
        <RadialGradient id={id} cx="50%" cy="50%" r="50%">
          <Stop offset={0} stopColor="#ffe9a8" />
          <Stop offset={0.35} stopColor="#ffb347" stopOpacity={0.8} />
          <Stop offset={1} stopColor="#ffb347" stopOpacity={0} />
        </RadialGradient>
        <Circle cx={r} cy={r} r={r} fill={`url(#${id})`} />
        <Circle cx={r} cy={r} r={Math.max(1.6, r / 5)} fill="#fff4cf" />
      </Svg>
    </Animated.View>
  );
}
