import { createContext, type ReactNode, useContext } from 'react';
import { useColorScheme } from 'react-native';
import { create } from 'zustand';
import { watchHighContrast } from '@/platform/highContrast';
import {
  ACCENTS,
  type AccentKey,
  accentOverrides,
  highContrast,
  night,
  type Palette,
  themes,
} from './palettes';

export { ACCENTS, type Accent, type AccentKey, call, font, night, type Palette, themes } from './palettes';

export type Contrast = 'system' | 'standard' | 'high';

type ThemeChoice = {
  /** "system", "light" or "dark". */
  choice: string;
  accent: AccentKey;
  contrast: Contrast;
  /** The phone itself asks for high text contrast. */
  systemHigh: boolean;
  set: (choice: string) => void;
  setAccent: (key: string) => void;
  setContrast: (contrast: string) => void;
};

export const useThemeChoice = create<ThemeChoice>()((set) => ({
  choice: 'system',
  accent: 'orange',
  contrast: 'system',
  systemHigh: false,
  set: (choice) => set({ choice }),
  setAccent: (key) => set({ accent: ACCENTS.find((accent) => accent.key === key)?.key ?? 'orange' }),
  setContrast: (contrast) =>
    set({ contrast: contrast === 'high' || contrast === 'standard' ? contrast : 'system' }),
}));

export const followSystemContrast = () =>
  watchHighContrast((systemHigh) => useThemeChoice.setState({ systemHigh }));

const composed = new Map<string, Palette>();

/** The same choices give the same object, so that a palette can be compared by identity. */
function compose(base: 'light' | 'dark' | 'night', accent: AccentKey, high: boolean): Palette {
  const plain = base === 'night' ? night : themes[base];
  if (accent === 'orange' && !high) return plain;
  const key = `${accent}-${base}${high ? '-h' : ''}`;
  let palette = composed.get(key);
  if (!palette) {
    palette = { ...plain, ...accentOverrides(accent, base === 'dark'), ...(high ? highContrast[base] : {}) };
    composed.set(key, palette);
  }
  return palette;
}

export type ThemeMode = 'night' | 'dark' | undefined;

const Mode = createContext<ThemeMode>(undefined);

/** Draws what is inside in the night or the dark palette, whatever the user chose. */
export function ThemeOverride({ mode, children }: { mode: ThemeMode; children?: ReactNode }) {
  return <Mode value={mode}>{children}</Mode>;
}

export const useThemeMode = () => useContext(Mode);

export const useHighContrast = () =>
  useThemeChoice((s) => s.contrast === 'high' || (s.contrast === 'system' && s.systemHigh));

/** Text on a danger fill: the dark palettes have a light one. */
export const dangerInk = ({ c, dark }: { c: Palette; dark: boolean }) => (dark ? c.bg : '#FFFFFF');

/** The palette of the caller's place, and whether it is a dark one. */
export function useTheme(): { c: Palette; dark: boolean } {
  const mode = useThemeMode();
  const phoneIsDark = useColorScheme() === 'dark';
  const choice = useThemeChoice((s) => s.choice);
  const accent = useThemeChoice((s) => s.accent);
  const high = useHighContrast();
  if (mode === 'night') return { c: compose('night', 'orange', high), dark: true };
  const dark = mode === 'dark' || (choice === 'system' ? phoneIsDark : choice === 'dark');
  return { c: compose(dark ? 'dark' : 'light', accent, high), dark };
}
