import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useWindowSize } from '@/platform/windowSize';

/** Where the call's people are drawn: between the header and the controls. */
export function useCallSpace() {
  const { width, height } = useWindowSize();
  const insets = useSafeAreaInsets();
  const landscape = width > height;
  return {
    landscape,
    insets,
    /** How far they stay from the window's top. */
    top: insets.top + (landscape ? 52 : 64),
    /** How far they stay from its foot. */
    bottom: insets.bottom + (landscape ? 84 : 140),
  };
}
