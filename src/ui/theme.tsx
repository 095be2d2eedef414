import { createContext, type ReactNode, useContext } from 'react';
import { Appearance } from 'react-native';
import { create } from 'zustand';
import { watchHighContrast } from '@/platform/highContrast';
import { ACCENTS, type AccentKey, onNightSheet, type Palette, paletteOf } from './palettes';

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

const composed = new Map<string, Theme>();

/** The same choices give the same objects, so that they can be compared by identity. */
function compose(base: 'light' | 'dark' | 'night' | 'nightSheet', accent: AccentKey, high: boolean): Theme {
  const key = `${accent}-${base}${high ? '-h' : ''}`;
  let theme = composed.get(key);
  if (!theme) {
    const c =
      base === 'nightSheet' ? onNightSheet(paletteOf('night', accent, high)) : paletteOf(base, accent, high);
    theme = { c, dark: base !== 'light' };
    composed.set(key, theme);
  }
  return theme;
}

export type ThemeMode = 'night' | 'nightSheet' | 'dark' | undefined;

const Mode = createContext<ThemeMode>(undefined);

/** Draws what is inside in the night or the dark palette, whatever the user chose. */
export function ThemeOverride({ mode, children }: { mode: ThemeMode; children?: ReactNode }) {
  return <Mode value={mode}>{children}</Mode>;
}

export const useThemeMode = () => useContext(Mode);

/** Around what stands on a sheet, or on a card of its colour. */
export function OnSheet({ children }: { children?: ReactNode }) {
  const mode = useThemeMode();
  return <Mode value={mode === 'night' ? 'nightSheet' : mode}>{children}</Mode>;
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
    const dark = mode === 'dark' || (choice === 'system' ? systemDark : choice === 'dark');
    return compose(dark ? 'dark' : 'light', accent, isHigh(choices));
  });
}
