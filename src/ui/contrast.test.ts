/*
 * Checks the colours of each base and accent against least contrasts, and the high contrast
 * palette against the usual one too. Colours are parsed, mixed with what lies behind them and
 * turned into a luminance each, from which the ratio follows. The usual palettes are held just to
 * the pairs of text on a strong colour, the high ones to the whole list.
 */
import { ACCENTS, type Palette, paletteOf } from './palettes';
import { dangerInk } from './theme';

type Rgba = [r: number, g: number, b: number, alpha: number];

/**
 * Reads #RRGGBB or a notation with plain numbers such as rgba(0, 0, 0, 0.5). Without a fourth
 * number, the colour counts as opaque.
 */
function parse(color: string): Rgba {
  const [r = 0, g = 0, b = 0, alpha = 1] = color.startsWith('#')
    ? [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16))
    : (color.match(/[\d.]+/g) ?? []).map(Number);
  return [r, g, b, alpha];
}

/**
 * The relative luminance, from 0 for black to 1 for white. Half transparent white on black mixes
 * to 0.5 and comes out at about 0.21.
 */
function light(color: string, behind: string): number {
  // The map below runs over alpha as well; its fourth result is dropped when the first three are
  // taken out.
  const [, , , alpha] = parse(color);
  const under = parse(behind);
  const [r = 0, g = 0, b = 0] = parse(color).map((part, at) => {
    const mixed = (part * alpha + (under[at] ?? 0) * (1 - alpha)) / 255;
    return mixed <= 0.04045 ? mixed / 12.92 : ((mixed + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * r + 0.7152 * g + 0.0722 * b;
}

/** As WCAG counts it: from 1 to 21. */
function contrast(ink: string, ground: string, behind: string) {
  // The ink is mixed with its ground, and the ground with what lies behind that. Which of the two
  // is lighter doesn't matter: black on white and white on black both give 1.05 / 0.05 = 21.
  const [a, b] = [light(ink, ground), light(ground, behind)];
  return (Math.max(a, b) + 0.05) / (Math.min(a, b) + 0.05);
}

const TEXTS = ['ink', 'ink2', 'muted', 'faint', 'accentText', 'onlineText', 'danger'] as const;
const GROUNDS = [
  'bg',
  'surface',
  'surface2',
  'them',
  'sheet',
  'barBg',
  'navBg',
  'field',
  'accentSoft',
] as const;

/**
 * Here least is a ratio, and name is what a failing test prints.
 */
type Pair = { name: string; ink: string; ground: string; least: number };

/** What is read, what lies behind it, and the least contrast between them in strong looks. */
const read = (c: Palette, dark: boolean): Pair[] => [
  ...TEXTS.flatMap((text) =>
    GROUNDS.map((ground) => ({ name: `${text} on ${ground}`, ink: c[text], ground: c[ground], least: 4.5 })),
  ),
  { name: 'a missed call in the list', ink: c.dnd, ground: c.bg, least: 4.5 },
  { name: 'a missed call in its chat', ink: c.dnd, ground: c.surface, least: 4.5 },
  { name: 'the count of a muted chat', ink: '#FFFFFF', ground: c.mutedBadge, least: 4.5 },
  { name: 'the count on a tab', ink: dangerInk({ c, dark }), ground: c.dnd, least: 4.5 },
  { name: "a field's border", ink: c.fieldLine, ground: c.field, least: 4.5 },
  { name: "a field's border in its bar", ink: c.fieldLine, ground: c.barBg, least: 4.5 },
  ...filled(c, dark),
];

/** Text on a strong colour, which the usual looks have too. */
const filled = (c: Palette, dark: boolean): Pair[] => [
  { name: 'a button', ink: c.accentInk, ground: c.accent, least: 3 },
  { name: 'a dangerous button', ink: dangerInk({ c, dark }), ground: c.danger, least: 3 },
  { name: 'my message', ink: c.meInk, ground: c.me, least: 3 },
];

/**
 * One test case for each accent on each base.
 */
const palettes = (['light', 'dark', 'night'] as const).flatMap((base) =>
  ACCENTS.map(({ key }) => ({ base, accent: key })),
);

test.each(palettes)(
  '$base, $accent: high contrast is strong, and never weaker than the usual looks',
  ({ base, accent }) => {
    const dark = base !== 'light';
    const [usual, high] = [paletteOf(base, accent, false), paletteOf(base, accent, true)];
    const ratio = ({ ink, ground }: Pair, c: Palette) => contrast(ink, ground, c.bg);
    // Matched with the high palette's pairs by index below, so read has to list its pairs in the
    // same order for both.
    const before = read(usual, dark).map((pair) => ratio(pair, usual));
    // A pair that had 3.1 must reach 4.5, and one that had 7.2 must keep at least 7.19. The 0.01
    // leaves room for rounding.
    const weak = read(high, dark).filter(
      (pair, at) => ratio(pair, high) < Math.max(pair.least, (before[at] ?? 0) - 0.01),
    );
    const unreadable = filled(usual, dark).filter((pair) => ratio(pair, usual) < pair.least);
    // Compared as names, so that a failure lists the pairs that are too faint.
    expect([...weak, ...unreadable].map(({ name }) => name)).toEqual([]);
  },
);
