/*
 * Lays out a screen as a header with a back button, title and actions, over a body that either
 * scrolls or fills what is left. Theme, safe-area insets and keyboard height decide its colours
 * and padding. The back button goes through `useAskToLeave`, which gets both `unsaved` and the way
 * out.
 */
import type { ReactNode } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { AboveKeyboard } from './AboveKeyboard';
import { backOr } from './backOr';
import { IconButton, Text } from './controls';
import { column } from './layout';
import { useTheme } from './theme';
import type { Unsaved } from './unsavedForms';
import { useAskToLeave } from './useAskToLeave';

type Props = {
  title: string;
  /** The screen's own actions, at the end of its header. */
  right?: ReactNode;
  children: ReactNode;
  /** False when what it holds scrolls by itself, and keeps to the `column` itself. */
  scroll?: boolean;
  /**
   * Comes last in the style of either body, so a `paddingBottom` in it replaces the one that makes
   * room for the bottom inset.
   */
  contentStyle?: StyleProp<ViewStyle>;
  /** Instead of going back. */
  onBack?: () => void;
  unsaved?: Unsaved;
};

/**
 * One function for the whole module, so the default `onBack` stays the same from one render to the
 * next.
 */
export const goBack = () => backOr('/chats');

/** The frame of every screen that is opened from another one. */
export function Screen(props: Props) {
  const { title, right, children, scroll = true, contentStyle, onBack = goBack, unsaved } = props;
  const { c } = useTheme();
  const insets = useSafeAreaInsets();
  // Matters to the body that doesn't scroll: with an inset of 34 its bottom padding is 34, and 0
  // while the keyboard is up.
  const isWriting = useKeyboardHeight() > 0;
  const back = useAskToLeave(unsaved, onBack);
  return (
    <AboveKeyboard style={[styles.fill, { backgroundColor: c.bg, paddingTop: insets.top }]}>
      <View style={styles.header}>
        <IconButton name="back" label="Back" size={24} color={c.ink} onPress={back} />
        <Text
          display
          size={22}
          numberOfLines={1}
          maxFontSizeMultiplier={1.3}
          accessibilityRole="header"
          style={styles.fill}
        >
          {title}
        </Text>
        {right}
      </View>
      {scroll ? (
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={[column, { paddingBottom: insets.bottom + 24 }, contentStyle]}
        >
          {children}
        </ScrollView>
      ) : (
        <View style={[styles.fill, { paddingBottom: isWriting ? 0 : insets.bottom }, contentStyle]}>
          {children}
        </View>
      )}
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 4 },
});
