import { DMSans_400Regular } from '@expo-google-fonts/dm-sans/400Regular';
import { DMSans_500Medium } from '@expo-google-fonts/dm-sans/500Medium';
import { DMSans_700Bold } from '@expo-google-fonts/dm-sans/700Bold';
import { Outfit_500Medium } from '@expo-google-fonts/outfit/500Medium';
import { Outfit_600SemiBold } from '@expo-google-fonts/outfit/600SemiBold';
import { Outfit_700Bold } from '@expo-google-fonts/outfit/700Bold';
import { useFonts } from 'expo-font';
import type { FontName } from './fontNames';

/** Taken weight by weight: a package's index brings all of them. */
const files: Record<FontName, number> = {
  DMSans_400Regular,
  DMSans_500Medium,
  DMSans_700Bold,
  Outfit_500Medium,
  Outfit_600SemiBold,
  Outfit_700Bold,
};

/** True once texts can be drawn: with the phone's own letters, if ours can't be read. */
export function useFontsReady(): boolean {
  const [loaded, problem] = useFonts(files);
  return loaded || problem !== null;
}
