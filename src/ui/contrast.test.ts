import { ACCENTS, type AccentKey, type Palette, paletteOf } from './palettes';

type Rgba = [r: number, g: number, b: number, alpha: number];

function parse(color: string): Rgba {
  const [r = 0, g = 0, b = 0, alpha = 1] = color.startsWith('#')
    ? [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16))
    : (color.match(/[\d.]+/g) ?? []).map(Number);
  return [r, g, b, alpha];
}

function light(color: string, behind: string): number {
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

/** What is read, and what lies behind it. */
const pairs = (c: Palette, dark: boolean): [name: string, ink: string, ground: string, least: number][] => [
  ...TEXTS.flatMap((text) =>
    GROUNDS.map(
      (ground) => [`${text} on ${ground}`, c[text], c[ground], 4.5] as [string, string, string, number],
    ),
  ),
  ['a button', c.accentInk, c.accent, 1],
  ['my message', c.meInk, c.me, 1],
  ['a missed call in the list', c.dnd, c.bg, 4.5],
  ['a missed call in its chat', c.dnd, c.surface, 4.5],
  ['the count of a muted chat', '#FFFFFF', c.mutedBadge, 4.5],
  ['the count on a tab', dark ? c.bg : '#FFFFFF', c.dnd, 4.5],
  ["a field's border", c.fieldLine, c.field, 4.5],
  ["a field's border beside its bar", c.fieldLine, c.barBg, 4.5],
];

const looks = (['light', 'dark', 'night'] as const).flatMap((base) =>
  ACCENTS.map(({ key }): [string, AccentKey] => [base, key]),
);

test.each(looks)('high contrast is strong and never weaker than the usual one: %s, %s', (base, accent) => {
  const key = base as 'light' | 'dark' | 'night';
  const dark = key !== 'light';
  const [usual, high] = [paletteOf(key, accent, false), paletteOf(key, accent, true)];
  const before = new Map(
    pairs(usual, dark).map(([name, ink, ground]) => [name, contrast(ink, ground, usual.bg)]),
  );
  const weak = pairs(high, dark).flatMap(([name, ink, ground, least]) => {
    const now = contrast(ink, ground, high.bg);
    return now < Math.max(least, (before.get(name) ?? 0) - 0.01)
      ? [`${name}: ${before.get(name)?.toFixed(2)} -> ${now.toFixed(2)}`]
      : [];
  });
  expect(weak).toEqual([]);
});
