import { createContext, type ReactNode, useContext } from 'react';
import { Appearance } from 'react-native';
import { create } from 'zustand';
import { watchHighContrast } from '@/platform/highContrast';
import { ACCENTS, type AccentKey, onDarkSheet, onNightSheet, type Palette, paletteOf } from './palettes';

export { ACCENTS, type Accent, type AccentKey, call, font, night, type Palette, themes } from './palettes';

export type Contrast = 'system' | 'standard' | 'high';

type ThemeChoice = {
  /** "system", "light" or "dark". */
  choice: string;
  accent: AccentKey;
  contrast: Contrast;
  /** What the phone itself asks for. */
  systemDark: boolean;
  systemHigh: boolean;
  set: (choice: string) => void;
  setAccent: (key: string) => void;
  setContrast: (contrast: string) => void;
};

export const useThemeChoice = create<ThemeChoice>()((set) => ({
  choice: 'system',
  accent: 'orange',
  contrast: 'system',
  systemDark: Appearance.getColorScheme() === 'dark',
  systemHigh: false,
  set: (choice) => set({ choice }),
  setAccent: (key) => set({ accent: ACCENTS.find((accent) => accent.key === key)?.key ?? 'orange' }),
  setContrast: (contrast) =>
    set({ contrast: contrast === 'high' || contrast === 'standard' ? contrast : 'system' }),
}));

export function followSystemLooks() {
  const listener = Appearance.addChangeListener(({ colorScheme }) =>
    useThemeChoice.setState({ systemDark: colorScheme === 'dark' }),
  );
  const stopContrast = watchHighContrast((systemHigh) => useThemeChoice.setState({ systemHigh }));
  return () => {
    listener.remove();
    stopContrast();
  };
}

type Theme = { c: Palette; dark: boolean };

type Base = 'light' | 'dark' | 'darkSheet' | 'night' | 'nightSheet';

const composed = new Map<string, Theme>();

/** The same choices give the same objects, so that they can be compared by identity. */
function compose(base: Base, accent: AccentKey, high: boolean): Theme {
  const key = `${accent}-${base}${high ? '-h' : ''}`;
  let theme = composed.get(key);
  if (!theme) {
    const c =
      base === 'nightSheet'
        ? onNightSheet(paletteOf('night', accent, high))
        : base === 'darkSheet'
          ? onDarkSheet(paletteOf('dark', accent, high))
          : paletteOf(base, accent, high);
    theme = { c, dark: base !== 'light' };
    composed.set(key, theme);
  }
  return theme;
}

/** "sheet" follows what the user chose, as none does. */
export type ThemeMode = 'night' | 'nightSheet' | 'dark' | 'darkSheet' | 'sheet' | undefined;

const Mode = createContext<ThemeMode>(undefined);
const StrongNight = createContext(false);

/** Draws what is inside in the night or the dark palette, whatever the user chose. */
export function ThemeOverride({ mode, children }: { mode: ThemeMode; children?: ReactNode }) {
  const isStrong = useHighContrast() && (mode === 'night' || mode === 'nightSheet');
  return (
    <Mode value={mode}>
      <StrongNight value={isStrong}>{children}</StrongNight>
    </Mode>
  );
}

/** High contrast by night, where icons and edges have colours of their own. */
export const useStrongNight = () => useContext(StrongNight);

export const useThemeMode = () => useContext(Mode);

const SHEETS = {
  night: 'nightSheet',
  nightSheet: 'nightSheet',
  dark: 'darkSheet',
  darkSheet: 'darkSheet',
  sheet: 'sheet',
} as const;

/** Around what stands on a sheet, or on a card of its colour. */
export function OnSheet({ children }: { children?: ReactNode }) {
  const mode = useThemeMode();
  return <Mode value={SHEETS[mode ?? 'sheet']}>{children}</Mode>;
}

const isHigh = ({ contrast, systemHigh }: ThemeChoice) =>
  contrast === 'high' || (contrast === 'system' && systemHigh);

export const useHighContrast = () => useThemeChoice(isHigh);

/** Text on a danger fill: the dark palettes have a light one. */
export const dangerInk = ({ c, dark }: { c: Palette; dark: boolean }) => (dark ? c.bg : '#FFFFFF');

/** The palette of the caller's place, and whether it is a dark one. */
export function useTheme(): Theme {
  const mode = useThemeMode();
  return useThemeChoice((choices) => {
    const { choice, accent, systemDark } = choices;
    if (mode === 'night' || mode === 'nightSheet') return compose(mode, 'orange', isHigh(choices));
    const isSheet = mode === 'sheet' || mode === 'darkSheet';
    const dark =
      mode === 'dark' || mode === 'darkSheet' || (choice === 'system' ? systemDark : choice === 'dark');
    return compose(dark ? (isSheet ? 'darkSheet' : 'dark') : 'light', accent, isHigh(choices));
  });
}
