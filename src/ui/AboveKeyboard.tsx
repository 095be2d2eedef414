import { View, type ViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '@/platform/keyboardHeight';

/**
 * Keeps its content above the phone's keyboard, which covers the window instead of making it smaller. It has to reach
 * down to the window's edge. React Native's `KeyboardAvoidingView` overlooks a keyboard that is open already, and
 * leaves a gap as high as the system's bars once it has closed.
 */
export function AboveKeyboard({ style, ...view }: ViewProps) {
  const { bottom } = useSafeAreaInsets();
  const height = useKeyboardHeight();
  return <View {...view} style={[style, height > 0 && { paddingBottom: height + bottom }]} />;
}
