import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** Where the call's people are drawn: between the header and the controls. */
export function useCallSpace() {
  const { width, height } = useWindowDimensions();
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
