import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { create } from 'zustand';

/** Where the screens begin under the strip of a call, if there is one: above them all, or on the one in front. */
export const useScreens = create(() => ({ top: 0, front: 0 }));

/** From where on something may lie over the top of the screens. What mutes and ends a call stays in reach. */
export function useFreeTop(): number {
  const { top } = useSafeAreaInsets();
  return Math.max(
    top,
    useScreens((screens) => Math.max(screens.top, screens.front)),
  );
}
