/**
 * Keys that both font tables must cover in full, as `Record<FontName, …>`.
 */
export type FontName =
  | 'DMSans_400Regular'
  | 'DMSans_500Medium'
  | 'DMSans_700Bold'
  | 'Outfit_500Medium'
  | 'Outfit_600SemiBold'
  | 'Outfit_700Bold';
