import { Asset } from 'expo-asset';
import { EMOJI, standIn } from './fontFamily.web';
import type { FontName } from './fontNames';

const LATIN =
  'U+0-FF,U+131,U+152-153,U+2BB-2BC,U+2C6,U+2DA,U+2DC,U+304,U+308,U+329,U+2000-206F,U+20AC,U+2122,U+2191,U+2193,U+2212,U+2215,U+FEFF,U+FFFD';
/**
 * Leaves gaps for signs that `LATIN` has, as U+20AC between U+20AB and U+20AD: a euro sign alone
 * doesn't fetch this second file.
 */
const LATIN_MORE =
  'U+100-2BA,U+2BD-2C5,U+2C7-2CC,U+2CE-2D7,U+2DD-2FF,U+304,U+308,U+329,U+1D00-1DBF,U+1E00-1E9F,U+1EF2-1EFF,U+2020,U+20A0-20AB,U+20AD-20C0,U+2113,U+2C60-2C7F,U+A720-A7FF';

/** Without arrows and triangles, which stand beside words. */
const COLORED = 'U+200D,U+20E3,U+2600-27BF,U+2B50-2B55,U+FE0F,U+1F000-1FBFF,U+E0020-E007F';

const REGULAR = ['Roboto', 'Arial', 'Liberation Sans', 'Helvetica'];
/**
 * `local()` finds a single face by its full name, so bold ones are named here instead of being
 * asked for by weight.
 */
const BOLD = ['Roboto Bold', 'Arial Bold', 'Liberation Sans Bold', 'Helvetica Bold'];

/** `width`: how much wider its letters are than those of its stand-in, in per cent. */
type Font = {
  latin: number;
  more: number;
  standIns: string[];
  width: number;
  /**
   * In per cent of the font size, as the web font has them, before any resizing.
   */
  ascent: number;
  descent: number;
};

const DM_SANS = { ascent: 99.2, descent: 31 };
const OUTFIT = { ascent: 100, descent: 26 };

const fonts: Record<FontName, Font> = {
  DMSans_400Regular: {
    latin: require('@fontsource/dm-sans/files/dm-sans-latin-400-normal.woff2'),
    more: require('@fontsource/dm-sans/files/dm-sans-latin-ext-400-normal.woff2'),
    ...DM_SANS,
    standIns: REGULAR,
    width: 101.9,
  },
  DMSans_500Medium: {
    latin: require('@fontsource/dm-sans/files/dm-sans-latin-500-normal.woff2'),
    more: require('@fontsource/dm-sans/files/dm-sans-latin-ext-500-normal.woff2'),
    ...DM_SANS,
    standIns: REGULAR,
    width: 103.7,
  },
  DMSans_700Bold: {
    latin: require('@fontsource/dm-sans/files/dm-sans-latin-700-normal.woff2'),
    more: require('@fontsource/dm-sans/files/dm-sans-latin-ext-700-normal.woff2'),
    ...DM_SANS,
    standIns: BOLD,
    width: 100.5,
  },
  Outfit_500Medium: {
    latin: require('@fontsource/outfit/files/outfit-latin-500-normal.woff2'),
    more: require('@fontsource/outfit/files/outfit-latin-ext-500-normal.woff2'),
    ...OUTFIT,
    standIns: REGULAR,
    width: 97.4,
  },
  Outfit_600SemiBold: {
    latin: require('@fontsource/outfit/files/outfit-latin-600-normal.woff2'),
    more: require('@fontsource/outfit/files/outfit-latin-ext-600-normal.woff2'),
    ...OUTFIT,
    standIns: BOLD,
    width: 92.4,
  },
  Outfit_700Bold: {
    latin: require('@fontsource/outfit/files/outfit-latin-700-normal.woff2'),
    more: require('@fontsource/outfit/files/outfit-latin-ext-700-normal.woff2'),
    ...OUTFIT,
    standIns: BOLD,
    width: 93.8,
  },
};

const local = (names: string[]) => names.map((name) => `local("${name}")`).join();
const emoji = local(['Apple Color Emoji', 'Segoe UI Emoji', 'Noto Color Emoji']);
// Emoji fonts hold plain digits too. The range keeps those with the text font.
document.fonts.add(new FontFace(EMOJI, emoji, { unicodeRange: COLORED }));

const file = (module: number) => `url(${Asset.fromModule(module).uri})`;

for (const [name, font] of Object.entries(fonts)) {
  // Each file is fetched once a letter of it is drawn.
  document.fonts.add(new FontFace(name, file(font.latin), { display: 'swap', unicodeRange: LATIN }));
  document.fonts.add(new FontFace(name, file(font.more), { display: 'swap', unicodeRange: LATIN_MORE }));

  // `sizeAdjust` scales these overrides as well, so they are divided by it first: for
  // DMSans_500Medium 99.2 becomes about 95.66%, and 103.7% of that is 99.2 again.
  const sized = (percent: number) => `${(100 * percent) / font.width}%`;
  const metrics = {
    sizeAdjust: `${font.width}%`,
    ascentOverride: sized(font.ascent),
    descentOverride: sized(font.descent),
    lineGapOverride: '0%',
  };
  document.fonts.add(new FontFace(standIn(name as FontName), local(font.standIns), metrics));
}

export const useFontsReady = () => true;
