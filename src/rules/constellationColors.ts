/*
 * Holds the palettes for constellations, their accents and their roles, and picks the one that
 * applies to a color name. The name types are derived from the keys of the tables, so a new entry
 * extends its type as well. A name that isn't in its table falls back to a default, `gold` in
 * accentOf and `gray` in roleNight. The same key can mean different shades: `ember` is orange
 * among the themes but red among the accents.
 */
import { hexA } from './hexA';
import { isOneOf } from './text';

/** A constellation whose color is none of these is drawn in ember. */
export const CONSTELLATION_THEME = {
  ember: {
    name: 'Ember',
    banner: '#2a1c17',
    sideBanner: '#241712',
    star: '#e9d5c4',
    glow: '#ffb347',
    accent: '#ffb347',
    icon: '#f47a1f',
    iconText: '#2a1406',
    badge: '#f47a1f',
    badgeText: '#2a1406',
  },
  lagoon: {
    name: 'Lagoon',
    banner: '#173944',
    sideBanner: '#132f38',
    star: '#b5e7f6',
    glow: '#8ad8ef',
    accent: '#8ad8ef',
    icon: '#1789ad',
    iconText: '#ffffff',
    badge: '#1789ad',
    badgeText: '#ffffff',
  },
  violet: {
    name: 'Violet',
    banner: '#3a2552',
    sideBanner: '#2f1e43',
    star: '#e2c9ff',
    glow: '#cfa8ff',
    accent: '#cfa8ff',
    icon: '#8b3fd9',
    iconText: '#ffffff',
    badge: '#b57cff',
    badgeText: '#1d0a33',
  },
  green: {
    name: 'Green',
    banner: '#173a26',
    sideBanner: '#13301f',
    star: '#c4f0d6',
    glow: '#6fd39a',
    accent: '#6fd39a',
    icon: '#2e9e5b',
    iconText: '#ffffff',
    badge: '#2e9e5b',
    badgeText: '#ffffff',
  },
  red: {
    name: 'Red',
    banner: '#45192a',
    sideBanner: '#3a1523',
    star: '#ffc9d3',
    glow: '#ff8a9b',
    accent: '#ff8a9b',
    icon: '#e0193a',
    iconText: '#ffffff',
    badge: '#e0193a',
    badgeText: '#ffffff',
  },
};

export type ConstellationColor = keyof typeof CONSTELLATION_THEME;
/**
 * Object.keys is typed as plain strings, hence the cast. The order is that of the entries above.
 */
export const CONSTELLATION_COLORS = Object.keys(CONSTELLATION_THEME) as ConstellationColor[];

/** `rgb` is `color` again, for translucent shades; `legacy` stands for the accent where only colors are known. */
export const ACCENT_THEME = {
  gold: {
    name: 'Firefly gold',
    color: '#ffb347',
    rgb: '255,179,71',
    soft: '#fde9d7',
    ink: '#8a3005',
    on: '#1c1210',
    legacy: 'ember',
  },
  ember: {
    name: 'Ember red',
    color: '#ff5a4e',
    rgb: '255,90,78',
    soft: '#fde0dd',
    ink: '#9c1f16',
    on: '#2a0906',
    legacy: 'red',
  },
  lagoon: {
    name: 'Lagoon',
    color: '#2fb7c9',
    rgb: '47,183,201',
    soft: '#d8f1f4',
    ink: '#0e626b',
    on: '#06262a',
    legacy: 'lagoon',
  },
  violet: {
    name: 'Violet',
    color: '#a98bff',
    rgb: '169,139,255',
    soft: '#ebe4ff',
    ink: '#4b32b0',
    on: '#160c33',
    legacy: 'violet',
  },
  mint: {
    name: 'Mint',
    color: '#5ad69a',
    rgb: '90,214,154',
    soft: '#daf5e8',
    ink: '#1d6b45',
    on: '#062616',
    legacy: 'green',
  },
  rose: {
    name: 'Rose',
    color: '#ff7fb6',
    rgb: '255,127,182',
    soft: '#ffe1ee',
    ink: '#9c2a64',
    on: '#2a0716',
    legacy: 'red',
  },
} satisfies Record<
  string,
  {
    name: string;
    color: string;
    /**
     * Has to change together with `color`: `#ffb347` is 255, 179 and 71 in decimal.
     */
    rgb: string;
    soft: string;
    ink: string;
    on: string;
    /**
     * The type admits only keys of CONSTELLATION_THEME. The mapping can't be reversed, since the
     * accents `ember` and `rose` both stand for `red`.
     */
    legacy: ConstellationColor;
  }
>;

export type ConstellationAccent = keyof typeof ACCENT_THEME;
/**
 * accentOf checks against this list before it indexes the table, so a key added to ACCENT_THEME is
 * accepted without further changes.
 */
export const CONSTELLATION_ACCENTS = Object.keys(ACCENT_THEME) as ConstellationAccent[];

/** The accent in effect: firefly gold where none was chosen. */
export const accentOf = ({ accent }: { accent?: string | null }) =>
  ACCENT_THEME[isOneOf(CONSTELLATION_ACCENTS, accent) ? accent : 'gold'];

/** `light`, `heading` and `dark` are inks for light, light and dark backgrounds. Unknown colors are drawn in gray. */
export const ROLE_COLORS = {
  ember: {
    name: 'Ember',
    dot: '#e2650f',
    light: '#b8430a',
    heading: '#8a3005',
    dark: '#ffb347',
    badgeBg: '#fbdcc4',
    badgeText: '#8a3005',
  },
  lagoon: {
    name: 'Lagoon',
    dot: '#1789ad',
    light: '#127596',
    heading: '#0f6f8f',
    dark: '#8ad8ef',
    badgeBg: '#cfe8f1',
    badgeText: '#0f6f8f',
  },
  violet: {
    name: 'Violet',
    dot: '#8b3fd9',
    light: '#6b2fae',
    heading: '#6b2fae',
    dark: '#cfa8ff',
    badgeBg: '#ead9fb',
    badgeText: '#5a2496',
  },
  green: {
    name: 'Green',
    dot: '#2e9e5b',
    light: '#1f7a45',
    heading: '#1a6a3b',
    dark: '#6fd39a',
    badgeBg: '#d3f0de',
    badgeText: '#1a6a3b',
  },
  red: {
    name: 'Red',
    dot: '#e0193a',
    light: '#b3132f',
    heading: '#930f27',
    dark: '#ff8a9b',
    badgeBg: '#fbd3da',
    badgeText: '#930f27',
  },
  gray: {
    name: 'Gray',
    dot: '#b4a296',
    light: '#24170f',
    heading: '#6b5547',
    dark: '#f5ede6',
    badgeBg: '#efe6de',
    badgeText: '#4a372b',
  },
};

/**
 * Wider than ConstellationColor by `gray`, which has no constellation theme.
 */
export type RoleColor = keyof typeof ROLE_COLORS;

/** How a role looks on the night side. Owners are always ember. */
export function roleNight(color?: string | null, owner = false) {
  // The flag outranks the color: an owner passed with `violet` gets `#ffb347` and not `#cfa8ff`.
  const key = owner ? 'ember' : color;
  // Null, undefined and unknown names fail the check and end at gray's `#f5ede6`. The check also
  // narrows `key`, without which it couldn't index the table.
  const shade = ROLE_COLORS[isRoleColor(key) ? key : 'gray'].dark;
  // The background is made from the night shade at 0.16; the table's own `badgeBg` and `dot` are
  // not used here.
  return { text: shade, badgeBg: hexA(shade, 0.16), dot: shade };
}

/** Offered for custom roles; ember is the owner's and gray the members'. */
export const ROLE_COLOR_CHOICES = ['violet', 'lagoon', 'green', 'red'] as const;

/**
 * cleanInvite relies on this to narrow an unknown value to a ConstellationColor before it copies
 * it.
 */
export const isConstellationColor = (value: unknown) => isOneOf(CONSTELLATION_COLORS, value);
/**
 * Compares with the table's own keys, so a name that every object inherits, such as `constructor`,
 * is no role color.
 */
export const isRoleColor = (value: unknown): value is RoleColor =>
  isOneOf(Object.keys(ROLE_COLORS) as RoleColor[], value);
