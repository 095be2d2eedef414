import { usePathname } from 'expo-router';
import { useEffect } from 'react';

/** Ends what belongs to the screen over which it was opened, once another screen is in front. */
export function useOnNextScreen(end: () => void) {
  const path = usePathname();
  // biome-ignore lint/correctness/useExhaustiveDependencies: another path is another screen
  useEffect(() => end, [path]);
}
