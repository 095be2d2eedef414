import type { ReactNode, Ref } from 'react';
import { ScrollView, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { useTheme } from '@/ui/theme';

/** On a wide window the sign-in screens keep to a column that is easy to read. */
export const AUTH_COLUMN: ViewStyle = { width: '100%', maxWidth: 480, alignSelf: 'center' };

/** The ground of their head. */
export const AUTH_DARK = '#1C1210';

/** The frame of the screens that a signed-out user sees: a head, and a form that scrolls above the keyboard. */
export function AuthScreen({ children, ref }: { children: ReactNode; ref?: Ref<ScrollView> }) {
  const { c } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  return (
    <AboveKeyboard style={[styles.fill, { backgroundColor: c.bg }]}>
      {/* The phone's clock stays light on dark, however far the form is scrolled. */}
      <View style={{ height: top, backgroundColor: AUTH_DARK }} />
      <ScrollView
        ref={ref}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ paddingBottom: bottom + 24 }}
      >
        {children}
      </ScrollView>
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
