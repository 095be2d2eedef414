import { CONSTELLATION_THEME, type ConstellationColor } from '@/rules';

/**
 * The night side's own colours. They follow neither theme nor accent. In high contrast texts take theirs from the theme,
 * icons from `STRONG_INK`, and the edges of whatever can be pressed or filled in from `useStrongEdge`.
 */
export const N = {
  bg: '#120c0a',
  /** Behind the wide layouts. */
  deep: '#0b0706',
  /** Side panes, and the sections of a menu. */
  side: '#160e0c',
  /** The narrow strip of constellations. */
  strip: '#0d0807',
  card: '#1c1210',
  /** Pressed rows and tags. */
  card2: '#241712',
  /** The selected segment, quiet buttons. */
  raised: '#2a1c17',
  /** Between rows. */
  line: '#2a1c17',
  /** Round cards, behind icons, ripples. */
  line2: '#3a2a22',
  /** Round sheets, fields and chips. */
  edge: '#4a372b',
  /** Outline buttons, unselected radios, handles. */
  edge2: '#574a41',
  ink: '#f5ede6',
  ink2: '#d9c2b1',
  muted: '#b8a699',
  faint: '#9c8a7d',
  dim: '#6b5547',
  amber: '#ffb347',
  amberInk: '#1c1210',
  /** Tags and mentions. */
  tag: '#ffc596',
  green: '#2e9e5b',
  greenText: '#6fd39a',
  greenDeep: '#163024',
  greenEdge: '#2e5a3f',
  online: '#3dba6e',
  away: '#f0b429',
  red: '#d33a2c',
  redText: '#ff8a7a',
  violet: '#b57cff',
  violetText: '#cfa8ff',
  violetInk: '#1d0a33',
  /** Count badges. */
  orange: '#f47a1f',
  orangeInk: '#2a1406',
  glow: 'rgba(255,165,74,0.35)',
} as const;

/** What an icon's colour becomes in high contrast. */
export const STRONG_INK: Record<string, string> = {
  [N.ink2]: '#f5ede6',
  [N.muted]: '#e2d4c9',
  [N.faint]: '#cdbdb1',
  [N.dim]: '#cdbdb1',
  [N.edge2]: '#cdbdb1',
};

export const NIGHT_TAB_HEIGHT = 58;

/** A constellation's own colours. */
export const themeOf = (color: string) =>
  CONSTELLATION_THEME[color as ConstellationColor] ?? CONSTELLATION_THEME.ember;
