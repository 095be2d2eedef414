import { useSafeAreaFrame } from 'react-native-safe-area-context';

/** How large the app is drawn. Up to Android 14, `useWindowDimensions` leaves out what lies behind the phone's own bars. */
export const useWindowSize = (): { width: number; height: number } => useSafeAreaFrame();
