/*
 * Turns a tree of drawn nodes into SVG text. `svgOf` writes the outer element with its size and
 * view, and `write` goes down through the children, while the table of attributes says how each
 * prop is renamed and its value written. Nothing is kept between calls.
 */
import type { Drawn, Props } from './tree';

/** The app's drawings, written as SVG again. */

/** React Native sends colors as numbers. */
export function colorOf(color: unknown) {
  if (typeof color !== 'number') return String(color);
  // The four bytes are alpha, red, green and blue, from the highest down. Signed numbers work too:
  // -16777216 has 255 in its highest byte and zeros below, and gives `rgba(0,0,0,1)`.
  const [alpha, red, green, blue] = [24, 16, 8, 0].map((bits) => (color >>> bits) & 255);
  return `rgba(${red},${green},${blue},${(alpha ?? 0) / 255})`;
}

type Brush = { type: number; payload?: number; brushRef?: string } | undefined;
/**
 * No brush at all is written as `none`; one that refers to a gradient or pattern goes before a
 * plain color.
 */
const brush = (brush: Brush) =>
  !brush ? 'none' : brush.brushRef ? `url(#${brush.brushRef})` : colorOf(brush.payload);
const link = (name: string) => `url(#${name})`;
const matrix = (values: number[]) => `matrix(${values.join(' ')})`;
/**
 * The number is a place in the list, so the order of the names must stay: for line caps, 1 is
 * `round`.
 */
const oneOf = (names: string[]) => (at: number) => names[at];

/** What is called otherwise there, and how it's written. */
const ATTRIBUTES: Record<string, [string, (value: never) => unknown]> = {
  fill: ['fill', brush],
  stroke: ['stroke', brush],
  strokeWidth: ['stroke-width', String],
  strokeLinecap: ['stroke-linecap', oneOf(['butt', 'round', 'square'])],
  strokeLinejoin: ['stroke-linejoin', oneOf(['miter', 'round', 'bevel'])],
  strokeDasharray: ['stroke-dasharray', (dashes: number[]) => dashes.join(' ')],
  strokeDashoffset: ['stroke-dashoffset', String],
  strokeOpacity: ['stroke-opacity', String],
  fillOpacity: ['fill-opacity', String],
  fillRule: ['fill-rule', oneOf(['evenodd', 'nonzero'])],
  matrix: ['transform', matrix],
  clipPath: ['clip-path', link],
  mask: ['mask', link],
  name: ['id', String],
  gradientUnits: ['gradientUnits', oneOf(['objectBoundingBox', 'userSpaceOnUse'])],
  gradientTransform: ['gradientTransform', matrix],
};
const SAME = 'opacity d points cx cy r rx ry fx fy x y width height x1 y1 x2 y2'.split(' ');

/** Fills and strokes count only where they are listed, and then also when they are nothing. */
const isMeant = (name: string, { propList = [], [name]: value }: Props) =>
  /^(fill|stroke)/.test(name) ? propList.includes(name) : value != null;

function attributesOf(props: Props) {
  // Only null and undefined are left out; a 0 is written, as it may be meant.
  const same = SAME.filter((name) => props[name] != null).map((name) => `${name}="${props[name]}"`);
  // A fill that is listed but has no value still passes, and becomes `none`. Without the
  // attribute, SVG would take the parent's fill, or black.
  const others = Object.entries(ATTRIBUTES)
    .filter(([name]) => isMeant(name, props))
    .map(([name, [written, write]]) => `${written}="${write(props[name] as never)}"`);
  return [...same, ...others].join(' ');
}

/** A gradient's colors stand between their places. */
const stopsOf = (gradient: number[]) =>
  gradient
    .map((place, at) => (at % 2 ? '' : `<stop offset="${place}" stop-color="${colorOf(gradient[at + 1])}"/>`))
    .join('');

function write({ type, props, children }: Drawn): string {
  // `RNSVGLinearGradient` becomes `linearGradient`, and `RNSVGGroup` becomes `g`. SVG's names are
  // sensitive to case, so only the first letter is made small.
  const name = type.replace('RNSVG', '').replace('Group', 'g');
  const tag = name.charAt(0).toLowerCase() + name.slice(1);
  // SVG wants one radius `r` for a radial gradient, so the horizontal one is given under that
  // name.
  const radius = tag === 'radialGradient' ? { r: props.rx } : {};
  const inside = props.gradient ? stopsOf(props.gradient) : children.map(write).join('');
  return `<${tag} ${attributesOf({ ...props, ...radius })}>${inside}</${tag}>`;
}

/** `scale`: how many pixels a point has. */
export function svgOf({ props, children }: Drawn, width: number, height: number, scale: number) {
  // Without a view box of its own, the drawing's size in points serves as one. At 24 by 24 and a
  // scale of 3, the picture is 72 pixels wide and its view still 24, so everything in it grows
  // threefold.
  const { minX = 0, minY = 0, vbWidth = width, vbHeight = height, align = 'xMidYMid', meetOrSlice } = props;
  const view = `viewBox="${minX} ${minY} ${vbWidth} ${vbHeight}"`;
  const fit = meetOrSlice === 2 ? 'none' : `${align} ${meetOrSlice === 1 ? 'slice' : 'meet'}`;
  const size = `width="${width * scale}" height="${height * scale}" ${view} preserveAspectRatio="${fit}"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${children.map(write).join('')}</svg>`;
}
