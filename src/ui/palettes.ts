import { fontFamily } from '@/platform/fontFamily';
import { hexA } from '@/rules';

/** Every colour of the screens has a role; screens name roles, never colours. */
export type Palette = {
  /** Screen background. */
  bg: string;
  /** Cards, grouped rows, quiet buttons. */
  surface: string;
  /** Second raised level: picture placeholders, small badges, pressed rows, the off switch track. */
  surface2: string;
  /** Hairlines and borders. */
  line: string;
  /** Text input background. */
  field: string;
  /** Text input border. */
  fieldLine: string;
  /** Main text. */
  ink: string;
  /** Secondary text and icons. */
  ink2: string;
  /** Muted text. */
  muted: string;
  /** Faint text, placeholders. */
  faint: string;
  /** Accent fill: primary buttons, badges, switch track. */
  accent: string;
  /** Text and icons on the accent fill. */
  accentInk: string;
  /** Accent-coloured text on the background. */
  accentText: string;
  /** Soft accent wash. */
  accentSoft: string;
  /** Focus ring of a text field. */
  focus: string;
  /** Accent glow and shadows. */
  glow: string;
  /** Presence dot "online". */
  online: string;
  /** Green text, good notices. */
  onlineText: string;
  /** Green wash. */
  onlineSoft: string;
  /** Presence dot "away". */
  away: string;
  /** Presence dot "do not disturb". */
  dnd: string;
  /** Red text, danger buttons. */
  danger: string;
  /** Red wash, danger notices. */
  dangerSoft: string;
  /** Red border. */
  dangerLine: string;
  /** Bubble of other people's messages. */
  them: string;
  /** Bubble of my messages. */
  me: string;
  /** Text on my bubble. */
  meInk: string;
  /** Quoted reply inside my bubble. */
  quoteBg: string;
  /** Reaction chip. */
  chip: string;
  /** Reaction chip that holds my reaction. */
  chipMine: string;
  /** Header and composer bars. */
  barBg: string;
  /** Tab bar. */
  navBg: string;
  /** Sheets and dialog cards. */
  sheet: string;
  /** Dim behind dialogs and sheets. */
  backdrop: string;
  /** Drop shadows. */
  shadow: string;
  /** Wash of a message row that mentions me. */
  mentionWash: string;
  /** Unread badge of a muted chat. */
  mutedBadge: string;
  /** Info notice text and icon. */
  info: string;
  /** Info notice background. */
  infoSoft: string;
};

const light: Palette = {
  bg: '#FFFFFF',
  surface: '#F7F0E9',
  surface2: '#EFE5DB',
  line: '#EADDD1',
  field: '#FFFFFF',
  fieldLine: '#DCC8B8',
  ink: '#24170F',
  ink2: '#4A372B',
  muted: '#6B5547',
  faint: '#76604F',
  accent: '#F47A1F',
  accentInk: '#2A1406',
  accentText: '#B8430A',
  accentSoft: '#FCE2CC',
  focus: 'rgba(244,122,31,0.18)',
  glow: 'rgba(244,122,31,0.35)',
  online: '#2E9E5B',
  onlineText: '#1F7A45',
  onlineSoft: '#EAF5EE',
  away: '#E2A00F',
  dnd: '#D33A2C',
  danger: '#B42318',
  dangerSoft: '#FDECEA',
  dangerLine: '#F1C9C3',
  them: '#F7F0E9',
  me: '#F47A1F',
  meInk: '#2A1406',
  quoteBg: 'rgba(255,255,255,0.32)',
  chip: '#FFFFFF',
  chipMine: '#FDE6D3',
  barBg: '#FBF7F3',
  navBg: '#F7F0E9',
  sheet: '#FFFFFF',
  backdrop: 'rgba(36,23,15,0.45)',
  shadow: 'rgba(36,23,15,0.22)',
  mentionWash: 'rgba(244,122,31,0.10)',
  mutedBadge: '#B4A296',
  info: '#1E4E8C',
  infoSoft: '#E5EEF8',
};

/** Its orange stands in several: `accent`, `me` and others. The other accents are in `ACCENT_ROWS`. */
const dark: Palette = {
  bg: '#1D1715',
  surface: '#28201C',
  surface2: '#2F2621',
  line: 'rgba(255,255,255,0.08)',
  field: '#241D1A',
  fieldLine: '#4A3E36',
  ink: '#F5EDE6',
  ink2: '#D9C8BC',
  muted: '#C9B8AB',
  faint: '#AD9B8E',
  accent: '#F7893A',
  accentInk: '#2A1406',
  accentText: '#FFA96A',
  accentSoft: '#4D2F1B',
  focus: 'rgba(247,137,58,0.22)',
  glow: 'rgba(247,137,58,0.35)',
  online: '#3DBA6E',
  onlineText: '#6FD69A',
  onlineSoft: '#1E3326',
  away: '#F0B429',
  dnd: '#F0544A',
  danger: '#FF8A80',
  dangerSoft: '#3A1F1C',
  dangerLine: '#5A2A26',
  them: '#2A221E',
  me: '#F7893A',
  meInk: '#2A1406',
  quoteBg: 'rgba(42,20,6,0.16)',
  chip: '#1D1715',
  chipMine: '#4D2F1B',
  barBg: '#161110',
  navBg: '#161110',
  sheet: '#2F2621',
  backdrop: 'rgba(0,0,0,0.6)',
  shadow: 'rgba(0,0,0,0.5)',
  mentionWash: 'rgba(247,137,58,0.14)',
  mutedBadge: '#6E5F55',
  info: '#9CC2F0',
  infoSoft: '#1C2A3A',
};

/** The night side's own palette; theme and accent play no part there. */
export const night: Palette = {
  bg: '#120c0a',
  surface: '#1c1210',
  surface2: '#241712',
  line: '#2a1c17',
  field: '#1c1210',
  fieldLine: '#3a2a22',
  ink: '#f5ede6',
  ink2: '#d9c2b1',
  muted: '#b8a699',
  faint: '#9c8a7d',
  accent: '#ffb347',
  accentInk: '#1c1210',
  accentText: '#ffb347',
  accentSoft: '#2a1c17',
  focus: 'rgba(255,179,71,0.22)',
  glow: 'rgba(255,165,74,0.35)',
  online: '#3dba6e',
  onlineText: '#6fd39a',
  onlineSoft: '#163024',
  away: '#f0b429',
  dnd: '#d33a2c',
  danger: '#ff8a7a',
  dangerSoft: 'rgba(211,58,44,0.18)',
  dangerLine: '#5a2a26',
  them: '#1c1210',
  me: '#ffb347',
  meInk: '#1c1210',
  quoteBg: 'rgba(18,12,10,0.25)',
  chip: '#1c1210',
  chipMine: '#2a1c17',
  barBg: '#120c0a',
  navBg: 'rgba(18,12,10,0.95)',
  sheet: '#1c1210',
  backdrop: 'rgba(5,3,2,0.6)',
  shadow: 'rgba(0,0,0,0.5)',
  mentionWash: 'rgba(255,179,71,0.10)',
  mutedBadge: '#574a41',
  info: '#8ad8ef',
  infoSoft: '#173944',
};

export const themes = { light, dark };

export type AccentKey = 'orange' | 'red' | 'lagoon' | 'violet' | 'blossom' | 'graphite';
export type Accent = { key: AccentKey; label: string; swatch: string };

/** In the order of the accent picker. */
export const ACCENTS: readonly Accent[] = [
  { key: 'orange', label: 'Quivel Orange', swatch: '#F47A1F' },
  { key: 'red', label: 'Quivel Red', swatch: '#E0193A' },
  { key: 'lagoon', label: 'Quivel Lagoon', swatch: '#1789AD' },
  { key: 'violet', label: 'Quivel Violet', swatch: '#8B3FD9' },
  { key: 'blossom', label: 'Quivel Blossom', swatch: '#D63384' },
  { key: 'graphite', label: 'Quivel Graphite', swatch: '#3D3530' },
];

type AccentRow = [
  accent: string,
  accentInk: string,
  accentText: string,
  accentSoft: string,
  chipMine: string,
];

/** Orange is the bases' own colouring. */
const ACCENT_ROWS: Record<Exclude<AccentKey, 'orange'>, { light: AccentRow; dark: AccentRow }> = {
  red: {
    light: ['#E0193A', '#FFFFFF', '#C0122F', '#FAD3DA', '#FCE8EB'],
    dark: ['#F0485F', '#2A0A10', '#FF8A9B', '#4A1C24', '#4A1C24'],
  },
  lagoon: {
    light: ['#1789AD', '#FFFFFF', '#0F6F8F', '#CFE8F1', '#E8F4F9'],
    dark: ['#4CC3E6', '#062029', '#8AD8EF', '#173944', '#173944'],
  },
  violet: {
    light: ['#8B3FD9', '#FFFFFF', '#7230B8', '#EBDCFA', '#F5EEFD'],
    dark: ['#B57CFF', '#1D0A33', '#CFA8FF', '#3A2552', '#3A2552'],
  },
  blossom: {
    light: ['#D63384', '#FFFFFF', '#B0266A', '#F8D3E5', '#FCEBF3'],
    dark: ['#FF74B0', '#33081B', '#FF9FC8', '#4A1F33', '#4A1F33'],
  },
  graphite: {
    light: ['#3D3530', '#FFFFFF', '#3D3530', '#E3DBD4', '#F3EEE9'],
    dark: ['#E8DDD3', '#1E1916', '#F2E9E1', '#3D342E', '#3D342E'],
  },
};

type Base = 'light' | 'dark' | 'night';

const HIGH_CONTRAST: Record<Base, Partial<Palette>> = {
  light: {
    surface: '#F3E9DF',
    surface2: '#E9DACD',
    line: '#B9A291',
    fieldLine: '#806656',
    ink: '#120A05',
    ink2: '#24170F',
    muted: '#3F2C21',
    faint: '#4D392C',
    them: '#EFE3D8',
    mutedBadge: '#6B5547',
    onlineText: '#145230',
    dnd: '#A82216',
    danger: '#8A1A12',
  },
  dark: {
    bg: '#140F0D',
    line: 'rgba(255,255,255,0.24)',
    fieldLine: '#A39286',
    ink: '#FFFFFF',
    ink2: '#F5EDE6',
    muted: '#E9DDD4',
    faint: '#D6C7BB',
    them: '#2F2622',
    onlineText: '#9CE6BB',
    danger: '#FFB0A8',
  },
  night: {
    line: 'rgba(255,255,255,0.22)',
    fieldLine: '#A39286',
    ink: '#FFFFFF',
    ink2: '#F5EDE6',
    muted: '#E2D4C9',
    faint: '#CDBDB1',
    dnd: '#F0544A',
  },
};

/** The call screen and the broadcast viewer look the same in every theme. */
export const call = {
  /** Screen background. */
  bg: '#120D0B',
  /** Panels and bars. */
  panel: '#1C1411',
  /** Empty video tile. */
  tile: '#2A1F1A',
  /** Text. */
  ink: '#FFFFFF',
  /** Secondary text. */
  muted: 'rgba(255,255,255,0.72)',
  /** Hints. */
  faint: 'rgba(255,255,255,0.5)',
  /** Circular control button. */
  button: 'rgba(255,255,255,0.14)',
  /** Control button switched on. */
  buttonOn: '#FFFFFF',
  /** Icon on a switched-on button. */
  buttonOnInk: '#1C1411',
  /** Hang-up button. */
  hangup: '#E5372A',
  /** Answer button. */
  answer: '#2E9E5B',
  /** Highlights, speaking ring, spinner. */
  glow: '#FFB347',
  /** Speaking marks. */
  talking: '#FFC15E',
};

/** Names of loaded fonts. */
export const font = {
  body: fontFamily('DMSans_400Regular'),
  bodyMedium: fontFamily('DMSans_500Medium'),
  bodyBold: fontFamily('DMSans_700Bold'),
  display: fontFamily('Outfit_600SemiBold'),
  displayMedium: fontFamily('Outfit_500Medium'),
  displayBold: fontFamily('Outfit_700Bold'),
};

/** What an accent replaces in a base. */
function accentOverrides(key: Exclude<AccentKey, 'orange'>, dark: boolean): Partial<Palette> {
  const [accent, accentInk, accentText, accentSoft, chipMine] = ACCENT_ROWS[key][dark ? 'dark' : 'light'];
  return {
    accent,
    accentInk,
    accentText,
    accentSoft,
    chipMine,
    me: accent,
    meInk: accentInk,
    // White text is lost on a ground that is lighter than the bubble.
    ...(accentInk === '#FFFFFF' && { quoteBg: 'rgba(0,0,0,0.18)' }),
    focus: hexA(accent, dark ? 0.22 : 0.18),
    glow: hexA(accent, 0.35),
    mentionWash: hexA(accent, dark ? 0.14 : 0.1),
  };
}

/** Accents have no strong text of their own: this much of the way leads to the colour of main text. */
const STRONGER = 0.35;

function mix(from: string, to: string, part: number): string {
  const [a, b] = [from, to].map((color) => Number.parseInt(color.slice(1), 16)) as [number, number];
  const channel = (shift: number) => {
    const [one, other] = [(a >> shift) & 255, (b >> shift) & 255];
    return Math.round(one + (other - one) * part) << shift;
  };
  return `#${(channel(16) | channel(8) | channel(0)).toString(16).padStart(6, '0')}`;
}

/** By night a sheet is as dark as a surface: what stands on it is lighter, or nobody would see it. */
export const onNightSheet = (c: Palette): Palette => ({ ...c, surface: '#2a1c17', surface2: '#3a2a22' });

/** In the dark, a sheet has the colour of what is pressed elsewhere, or of what loads. */
export const onDarkSheet = (c: Palette): Palette => ({ ...c, surface2: '#40352E' });

/** The palette of a base. The night side takes no accent. */
export function paletteOf(base: Base, accent: AccentKey, high: boolean): Palette {
  const bare = base === 'night' ? night : themes[base];
  const isBare = base === 'night' || accent === 'orange';
  const plain = isBare ? bare : { ...bare, ...accentOverrides(accent, base === 'dark') };
  if (!high) return plain;
  const strong = { ...plain, ...HIGH_CONTRAST[base] };
  return { ...strong, accentText: mix(plain.accentText, strong.ink, STRONGER) };
}
