import { DMSans_400Regular } from '@expo-google-fonts/dm-sans/400Regular';
import { DMSans_500Medium } from '@expo-google-fonts/dm-sans/500Medium';
import { DMSans_700Bold } from '@expo-google-fonts/dm-sans/700Bold';
import { Outfit_500Medium } from '@expo-google-fonts/outfit/500Medium';
import { Outfit_600SemiBold } from '@expo-google-fonts/outfit/600SemiBold';
import { Outfit_700Bold } from '@expo-google-fonts/outfit/700Bold';
import type { font } from './palettes';

type Name = (typeof font)[keyof typeof font];

/** Loaded before anything is drawn. Taken weight by weight: a package's index brings all of them. */
export const fontFiles: Record<Name, number> = {
  DMSans_400Regular,
  DMSans_500Medium,
  DMSans_700Bold,
  Outfit_500Medium,
  Outfit_600SemiBold,
  Outfit_700Bold,
};
