/*
 * Copies the look named in the address into the theme choice, after the first drawing and whenever
 * one of the three values changes.
 */
import { useLocalSearchParams } from 'expo-router';
import { useEffect } from 'react';
import { useThemeChoice } from '../theme';

/** Wears the look that the page's address asks for: `?theme=dark&accent=lagoon&contrast=high`. */
export function useAskedLook() {
  // A parameter left out sets its default, rather than keeping the choice made before.
  const {
    theme = 'system',
    accent = 'orange',
    contrast = 'system',
  } = useLocalSearchParams<{
    theme?: string;
    accent?: string;
    contrast?: string;
  }>();
  useEffect(() => {
    const choice = useThemeChoice.getState();
    choice.set(theme);
    choice.setAccent(accent);
    choice.setContrast(contrast);
  }, [theme, accent, contrast]);
}
