/*
 * Fills a given width and height with a constellation's banner, or draws a starry sky when it has
 * none. The drawing is computed from the size alone, so it fits any format, and its colour comes
 * from `accentOf`. From back to front lie the dusk, the glow, the line and the stars; SVG paints
 * in that order, so moving a shape changes what covers what.
 */
import { useId } from 'react';
import { path } from '@/core/http';
import { Picture } from '@/platform/Picture';
import Svg, { Circle, LinearGradient, Polyline, RadialGradient, Rect, Stop } from '@/platform/svg';
import { accentOf } from '@/rules';
import { authImage } from '../pictures';

/**
 * The version is part of both the path and the name, so a new banner differs from the old one in
 * both.
 */
const constellationBannerSource = (id: string, bannerVersion: string) =>
  authImage(path`/constellations/${id}/banner/${bannerVersion}`, `cx-banner-${id}-${bannerVersion}`);

type Props = {
  c: { id: string; bannerVersion?: string | null; accent?: string | null };
  width: number;
  height: number;
};

/** A constellation's banner picture, or a line of stars in its accent. Whoever holds it rounds its corners. */
export function BannerArt({ c, width, height }: Props) {
  // Null, undefined and an empty version all lead to the drawn sky, and no picture is asked for.
  if (!c.bannerVersion) return <StarLine color={accentOf(c).color} width={width} height={height} />;
  return (
    <Picture
      source={constellationBannerSource(c.id, c.bannerVersion)}
      fadeMs={120}
      style={{ width, height }}
    />
  );
}

const PALE = '#f5ede6';

/** In shares of the width and height. */
const LINE = [
  { x: 0.13, y: 0.72, r: 3 },
  { x: 0.34, y: 0.42, r: 2.5, pale: true },
  { x: 0.53, y: 0.55, r: 3.5 },
  { x: 0.73, y: 0.23, r: 4 },
  { x: 0.89, y: 0.45, r: 2.5, pale: true },
];

/** At 160 degrees, from corner to corner. */
function dusk(width: number, height: number) {
  // The direction as a unit vector, with the angle counted clockwise from straight up as in CSS.
  // The cosine is negated because y grows downwards in SVG: 160 degrees gives about 0.34 across
  // and 0.94 down.
  const [across, down] = [Math.sin((160 * Math.PI) / 180), -Math.cos((160 * Math.PI) / 180)];
  // Half the length that the gradient needs for its first and last colours to fall on opposite
  // corners. For 300 by 100 it is about 98, so the line runs from about (116, -42) to (184, 142),
  // partly outside the picture. The sum holds only while both parts of the direction are positive,
  // as they are between 90 and 180 degrees.
  const half = (width * across + height * down) / 2;
  const [x, y] = [width / 2, height / 2];
  return { x1: x - across * half, y1: y - down * half, x2: x + across * half, y2: y + down * half };
}

function StarLine({ color, width, height }: { color: string; width: number; height: number }) {
  // Gradients are found by name in the whole page.
  const id = useId();
  // Shares become whole pixels: at 300 by 100 the first star lands at 39, 72. The line and the
  // circles both use these rounded places, so the line meets the stars at their centres. The
  // rounded x is also each circle's key, so no two stars may share one.
  const stars = LINE.map((star) => ({
    ...star,
    x: Math.round(star.x * width),
    y: Math.round(star.y * height),
  }));
  return (
    <Svg aria-hidden width={width} height={height}>
      <LinearGradient id={`${id}dusk`} gradientUnits="userSpaceOnUse" {...dusk(width, height)}>
        <Stop offset={0} stopColor="#2b1a3a" />
        <Stop offset={0.55} stopColor="#1a1020" />
        <Stop offset={1} stopColor="#120c0a" />
      </LinearGradient>
      <RadialGradient
        id={`${id}glow`}
        gradientUnits="userSpaceOnUse"
        cx={0.7 * width}
        cy={0.4 * height}
        r={0.45 * Math.hypot(0.7 * width, 0.6 * height)}
      >
        <Stop offset={0} stopColor={color} stopOpacity={0.35} />
        <Stop offset={1} stopColor={color} stopOpacity={0} />
      </RadialGradient>
      <Rect width={width} height={height} fill={`url(#${id}dusk)`} />
      <Rect width={width} height={height} fill={`url(#${id}glow)`} />
      <Polyline
        points={stars.map(({ x, y }) => `${x},${y}`).join(' ')}
        fill="none"
        stroke={color}
        strokeOpacity={0.55}
        strokeWidth={1.4}
      />
      {stars.map(({ x, y, r, pale }) => (
        <Circle key={x} cx={x} cy={y} r={r} fill={pale ? PALE : color} />
      ))}
      <Circle cx={0.24 * width} cy={0.17 * height} r={1.2} fill="#e9d5c4" />
      <Circle cx={0.92 * width} cy={0.78 * height} r={1.5} fill="#f9b26b" />
    </Svg>
  );
}
