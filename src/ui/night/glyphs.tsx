/*
 * Draws the small icons: a table of named glyphs, a sparkle, a loudspeaker with waves, and a few
 * pictures of a constellation and a firefly. The first three become a `Drawing` that `LineDrawing`
 * renders in one size and colour. The pictures build their own `Svg`, with several shapes and
 * opacities, and the firefly ones share their wings.
 */
import Svg, { Circle, Ellipse, G, Path } from '@/platform/svg';
import { type Drawing, LineDrawing, line, ring } from '../drawing';
import { icons, loudspeaker, monitor } from '../icons';
import { N } from './palette';

/**
 * Head and shoulders, kept to the left of the 24 wide field. The head ends at 13.5, which leaves
 * room for the stroke from 16 to 22 that `kick` adds.
 */
const person = `${ring(9.5, 8, 4)}M2.5 20.5c.6-3.8 3.5-6 7-6s6.4 2.2 7 6`;

/**
 * Joins its parts into a single filled path without an outline. Each part has to begin with its
 * own move command, or it would carry on from the end of the one before.
 */
const filled =
  (...parts: string[]): Drawing =>
  (fill) => <Path d={parts.join('')} fill={fill} stroke="none" />;

/**
 * `satisfies` checks each entry but keeps the exact keys, from which `GlyphName` is derived; a
 * `Record<string, Drawing>` annotation would widen that to any string. `grip` is computed: three
 * heights times two columns make six dots.
 */
const glyphs = {
  crown: filled(
    'M3.4 8.2l1.8 9.3a1.6 1.6 0 0 0 1.6 1.3h10.4a1.6 1.6 0 0 0 1.6-1.3l1.8-9.3-4.6 3.2-4-7-4 7Z',
    ring(3.2, 7.6, 1.6),
    ring(12, 4.6, 1.7),
    ring(20.8, 7.6, 1.6),
  ),
  shield: icons.shield,
  timer: line(ring(12, 13.5, 7.5), 'M12 13.5V9.8M12 2.5V6M9.5 2.5h5'),
  leave: icons.logout,
  kick: line(person, 'M16 10.5h6'),
  ban: icons.block,
  grip: filled(...[6, 12, 18].flatMap((y) => [ring(9, y, 1.7), ring(15, y, 1.7)])),
  lock: icons.lock,
  mention: icons.at,
  list: line('M4 6h16M4 12h16M4 18h9'),
  micSlash: icons.micOff,
  eyeOff: icons.eyeOff,
  pin: icons.pin,
  external: icons.external,
  screen: icons.screen,
  watch: line(monitor, 'M10.8 8v4l3.3-2Z'),
  markRead: icons.checkDouble,
  inbox: line(
    'M3.5 13.5 6 6.6a3 3 0 0 1 2.8-2.1h6.4A3 3 0 0 1 18 6.6l2.5 6.9V17a3 3 0 0 1-3 3h-11a3 3 0 0 1-3-3ZM3.5 13.5h4.3l1.4 2.6h5.6l1.4-2.6h4.3',
  ),
  invite: icons.addPerson,
} satisfies Record<string, Drawing>;

export type GlyphName = keyof typeof glyphs;
/**
 * `Object.keys` is typed as plain strings, hence the cast. A new entry in the table turns up here
 * by itself.
 */
export const glyphNames = Object.keys(glyphs) as GlyphName[];

type GlyphProps = { name: GlyphName; size?: number; color?: string };

/** The night side's line glyphs. */
export function Glyph({ name, size = 18, color = N.ink }: GlyphProps) {
  return <LineDrawing drawing={glyphs[name]} size={size} color={color} />;
}

/**
 * Four points on a 24 by 24 field, with its centre at 12, 12. `GalaxyIcon` relies on that centre
 * when it shrinks the shape.
 */
const SPARKLE =
  'M12 2c1.2 6.2 3.8 8.8 10 10-6.2 1.2-8.8 3.8-10 10-1.2-6.2-3.8-8.8-10-10C8.2 10.8 10.8 8.2 12 2Z';

/**
 * Built once, since the shape depends on no prop.
 */
const star = filled(SPARKLE);

export function StarGlyph({ size = 16, color = N.faint }: { size?: number; color?: string }) {
  return <LineDrawing drawing={star} size={size} color={color} />;
}

type SpeakerProps = { size?: number; color?: string; waves?: number };

export function SpeakerGlyph({ size = 16, color = N.faint, waves = 1 }: SpeakerProps) {
  // Put together on each render because it depends on `waves`: 0 leaves the bare loudspeaker, 1
  // adds the inner arc, 2 or more adds the outer one as well.
  const drawing = line(
    loudspeaker,
    waves >= 1 ? 'M15.3 9a4.4 4.4 0 0 1 0 6' : '',
    waves >= 2 ? 'M18.3 6a8.5 8.5 0 0 1 0 12' : '',
  );
  return <LineDrawing drawing={drawing} size={size} color={color} />;
}

type GalaxyProps = { size?: number; color?: string; strokeWidth?: number; star?: boolean };

/** A small constellation that rises to a sparkle. */
export function GalaxyIcon({ size = 24, color = N.amber, strokeWidth = 1.3, star = true }: GalaxyProps) {
  // The dots sit on the corners of the line, so path and circles must change together. The sparkle
  // lands on the last corner: its centre 12 times .458 is about 5.5, and moved by 13 and .3 that
  // gives 18.5, 5.8, just where the plain dot goes when `star` is false.
  return (
    <Svg aria-hidden width={size} height={size} viewBox="0 0 24 24" fill="none">
      <Path
        d="M3.8 19.4 8 13.6l6.2-1.5 4.3-6.3"
        stroke={color}
        strokeWidth={strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
        opacity={0.75}
      />
      <Circle cx={3.8} cy={19.4} r={1.9} fill={color} />
      <Circle cx={8} cy={13.6} r={1.6} fill={color} />
      <Circle cx={14.2} cy={12.1} r={1.9} fill={color} />
      {star ? (
        <G transform="translate(13 .3) scale(.458)">
          <Path d={SPARKLE} fill={color} />
        </G>
      ) : (
        <Circle cx={18.5} cy={5.8} r={1.9} fill={color} />
      )}
    </Svg>
  );
}

/**
 * A mirrored pair around x = 16: the centres 9.4 and 22.6 are equally far from it, and each wing
 * turns 28 degrees about its own centre.
 */
const Wings = ({ opacity }: { opacity: number }) => (
  <G fill="#e9d5c4" opacity={opacity}>
    <Ellipse cx={9.4} cy={9.8} rx={4.4} ry={8.6} transform="rotate(-28 9.4 9.8)" />
    <Ellipse cx={22.6} cy={9.8} rx={4.4} ry={8.6} transform="rotate(28 22.6 9.8)" />
  </G>
);

/** Seen from above, on a ground of 32 by 28. */
const FromAbove = ({ wings, body }: { wings: number; body: string }) => (
  <>
    <Wings opacity={wings} />
    <Ellipse cx={16} cy={12} rx={2.8} ry={7} fill={body} />
    <Circle cx={16} cy={20.6} r={7} fill={N.amber} opacity={0.35} />
    <Ellipse cx={16} cy={20.4} rx={3.6} ry={4.6} fill={N.amber} />
  </>
);

export function FireflyMark({ size = 22 }: { size?: number }) {
  // The drawing is 28 high, so moving it down by 2 centres it in the square of 32.
  return (
    <Svg aria-hidden width={size} height={size} viewBox="0 0 32 32">
      <G transform="translate(0 2)">
        <FromAbove wings={0.55} body="#4a372b" />
      </G>
    </Svg>
  );
}

/** The firefly of the Home tab. */
export function HomeGlyph({ width = 26, height = 22 }: { width?: number; height?: number }) {
  return (
    <Svg aria-hidden width={width} height={height} viewBox="0 0 32 28">
      <FromAbove wings={0.6} body="#6b5547" />
    </Svg>
  );
}

/** The firefly of the button that leads back to the chats. */
export function OpenQuivelGlyph() {
  // Has a body of its own instead of `FromAbove`, whose light reaches below the 24 units of height
  // used here. This body ends at 22.6.
  return (
    <Svg aria-hidden width={16} height={12} viewBox="0 0 32 24">
      <Wings opacity={0.6} />
      <Ellipse cx={16} cy={15} rx={4.2} ry={7.6} fill={N.amber} />
    </Svg>
  );
}
