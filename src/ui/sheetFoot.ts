import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { useWide } from './layout';

/**
 * How much a sheet's content leaves free at its end: as high as the phone's own bar, which the sheet reaches behind,
 * unless it stands above the keyboard or, on a wide window, beside something.
 */
export function useSheetFoot() {
  const { bottom } = useSafeAreaInsets();
  const isWriting = useKeyboardHeight() > 0;
  return useWide() || isWriting ? 0 : bottom;
}
