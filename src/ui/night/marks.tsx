/*
 * Draws the marks that stand for constellations and people: icons, star charts, banner stars,
 * faces, lettered tiles and a live badge. None of them keeps state; what they show follows from
 * their props, with colours, initials and star positions worked out by imported functions. The
 * icon and the banner look their colours up by theme name, while the chart and the tile take a
 * colour as it is. The icon prefers a picture and falls back to initials.
 */
import { Image } from 'expo-image';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { Circle, G, Line } from 'react-native-svg';
import type { ConstellationBadge } from '@/core/constellationRecords';
import { path } from '@/core/http';
import {
  CONSTELLATION_THEME,
  type ConstellationColor,
  colorsFor,
  constellationInitials,
  initials,
  type SkyEntry,
  starChartFor,
} from '@/rules';
import { Avatar } from '../avatars';
import { Text } from '../controls';
import { authImage } from '../pictures';
import { bannerStars } from './bannerStars';
import { hexA, N } from './palette';

/**
 * The version is part of both the path and the second argument, so a new picture changes both and
 * isn't mistaken for the one cached on disk.
 */
export const constellationIconSource = (id: string, iconVersion: string) =>
  authImage(path`/constellations/${id}/icon/${iconVersion}`, `cx-icon-${id}-${iconVersion}`);

/**
 * The cast only satisfies the types: `color` may be any string, and one that names no theme gets
 * ember.
 */
const themeOf = (color: string) =>
  CONSTELLATION_THEME[color as ConstellationColor] ?? CONSTELLATION_THEME.ember;

type ConstellationIconProps = {
  /**
   * Null or missing `iconVersion` means initials on the theme's ground, so `color` matters even
   * where a picture is usual.
   */
  c: Pick<ConstellationBadge, 'id' | 'name'> & { color: string; iconVersion?: string | null };
  size?: number;
  radius?: number;
  /** Glows in amber. */
  ring?: boolean;
  /**
   * Drawn 3 wide inside `size`, so the picture's corners are 3 tighter: a size of 42 gives a
   * radius of 14, and 11 for the picture.
   */
  border?: string;
  style?: StyleProp<ViewStyle>;
};

/** A constellation's picture, or its initials. Whatever holds it carries the name. */
export function ConstellationIcon({
  c,
  size = 42,
  radius = Math.round(size / 3),
  ring,
  border,
  style,
}: ConstellationIconProps) {
  const theme = themeOf(c.color);
  // The picture rounds its own corners because with `ring` this view no longer clips it. `style`
  // comes last and can override everything before it.
  return (
    <View
      aria-hidden
      style={[
        styles.centred,
        { width: size, height: size, borderRadius: radius, overflow: ring ? 'visible' : 'hidden' },
        { backgroundColor: c.iconVersion ? N.bg : theme.icon },
        border !== undefined && { borderWidth: 3, borderColor: border },
        ring && styles.ring,
        style,
      ]}
    >
      {c.iconVersion ? (
        <Image
          source={constellationIconSource(c.id, c.iconVersion)}
          cachePolicy="disk"
          transition={120}
          style={[styles.fill, { borderRadius: border === undefined ? radius : radius - 3 }]}
        />
      ) : (
        <Text
          display
          weight="bold"
          size={Math.round(size * 0.34)}
          allowFontScaling={false}
          style={{ color: theme.iconText }}
        >
          {constellationInitials(c.name)}
        </Text>
      )}
    </View>
  );
}

type StarChartProps = {
  id: string;
  /** What goes on in each nebula. */
  sky?: SkyEntry[];
  /**
   * Goes straight into the drawing, so it has to be a real colour and not a theme name.
   */
  color: string;
  width?: number;
  height?: number;
};

/** The constellation's own figure of stars, in its parent's top right corner. */
export function StarChart({ id, sky, color, width = 150, height = 96 }: StarChartProps) {
  const chart = starChartFor(id, sky);
  // Scales the chart's positions to the drawing: an x of 0.5 becomes 75 at a width of 150. The
  // order must stay as it is, because the links refer to stars by index.
  const stars = chart.stars.map((star) => ({ ...star, x: star.x * width, y: star.y * height }));
  // Lines come first so that the stars cover their ends. The keys are built from link ends and
  // positions, so they count on no link and no position occurring twice. Presses go through to
  // what lies beneath.
  return (
    <View aria-hidden pointerEvents="none" style={styles.chart}>
      <Svg width={width} height={height}>
        {chart.links.map(([a, b]) => (
          <Line
            key={`${a}-${b}`}
            x1={stars[a]?.x}
            y1={stars[a]?.y}
            x2={stars[b]?.x}
            y2={stars[b]?.y}
            stroke={color}
            strokeOpacity={0.32}
            strokeWidth={1.2}
          />
        ))}
        {stars.map(({ x, y, big, bright }) => {
          // Only `big` changes the size. `bright` changes the dot's colour and strengthens the
          // halo, which is 3.2 times as wide: about 10.9 for a big star, 7 for a small bright one.
          // A star that is neither gets no halo.
          const r = big ? 3.4 : 2.2;
          return (
            <G key={`${x},${y}`}>
              {(big || bright) && (
                <Circle cx={x} cy={y} r={r * 3.2} fill={color} fillOpacity={bright ? 0.28 : 0.16} />
              )}
              <Circle cx={x} cy={y} r={r} fill={bright ? '#ffd27a' : color} />
            </G>
          );
        })}
      </Svg>
    </View>
  );
}

/** Three stars that glow on a constellation's banner. */
export function BannerStars({ id, color, width }: { id: string; color: string; width: number }) {
  const { glow, star } = themeOf(color);
  // Each of the three is used as a style that places its star, so the banner's `width` has to be
  // known beforehand.
  const [first, second, third] = bannerStars(id, width);
  return (
    <View aria-hidden pointerEvents="none" style={StyleSheet.absoluteFill}>
      <View style={[styles.star, first, { width: 3, height: 3, backgroundColor: glow }]} />
      <View style={[styles.star, second, { width: 2, height: 2, backgroundColor: star }]} />
      <View
        style={[
          styles.star,
          third,
          { width: 4, height: 4, backgroundColor: glow, boxShadow: `0 0 10px 3px ${hexA(glow, 0.45)}` },
        ]}
      />
    </View>
  );
}

type FaceProps = {
  user: { id: string; displayName: string; avatarVersion?: string | null };
  size: number;
  me?: boolean;
  /** An outline as a shadow, such as "0 0 0 2px #ffb347". */
  ring?: string;
  style?: StyleProp<ViewStyle>;
};

/** Somebody's face. Mine is orange as long as I have no photo. */
export function Face({ user, size, me, ring, style }: FaceProps) {
  // Shared by both branches below, so the outline follows the same circle with a photo or with
  // initials.
  const round = { borderRadius: size / 2, boxShadow: ring };
  if (user.avatarVersion || !me) {
    return (
      <View style={[round, style]}>
        <Avatar user={user} size={size} />
      </View>
    );
  }
  // Hidden from screen readers, so the name has to be given by what surrounds it. The initials are
  // 36% of the size, 18 in a face of 50.
  return (
    <View
      aria-hidden
      style={[styles.centred, { width: size, height: size, backgroundColor: N.orange }, round, style]}
    >
      <Text
        weight="bold"
        size={Math.round(size * 0.36)}
        allowFontScaling={false}
        style={{ color: N.orangeInk }}
      >
        {initials(user.displayName)}
      </Text>
    </View>
  );
}

type TileProps = { label: string; size: number; radius: number; color?: string };

export function Tile({ label, size, radius, color }: TileProps) {
  // Without a colour, fill and ink come as a pair from the label; with one, the ink is white
  // whatever the fill.
  const [fill, ink] = color === undefined ? colorsFor(label) : [color, '#ffffff'];
  return (
    <View
      style={[styles.centred, { width: size, height: size, borderRadius: radius, backgroundColor: fill }]}
    >
      <Text
        display
        weight="bold"
        size={Math.round(size * 0.3)}
        allowFontScaling={false}
        style={{ color: ink }}
      >
        {label}
      </Text>
    </View>
  );
}

export function Live({ small }: { small?: boolean }) {
  // The small style lies over the normal one and replaces only the side padding and the radius;
  // the red ground and the vertical padding remain.
  return (
    <View style={[styles.live, small && styles.smallLive]}>
      <Text weight="bold" size={small ? 9 : 10} style={{ color: '#ffffff' }}>
        LIVE
      </Text>
    </View>
  );
}

/**
 * `ring` is two shadows, a solid edge and a soft glow, so it takes no room in the layout. A radius
 * of 2 makes even the largest banner star, 4 wide, fully round.
 */
const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  fill: { width: '100%', height: '100%' },
  ring: { boxShadow: `0 0 0 2.5px ${N.amber}, 0 0 16px rgba(255,165,74,0.45)` },
  chart: { position: 'absolute', top: 4, right: 4 },
  star: { position: 'absolute', borderRadius: 2 },
  live: {
    alignSelf: 'center',
    paddingHorizontal: 6,
    paddingVertical: 1,
    borderRadius: 4,
    backgroundColor: N.red,
  },
  smallLive: { paddingHorizontal: 5, borderRadius: 3 },
});
