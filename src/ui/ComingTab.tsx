/*
 * Lays out a title, a muted text and optional children below them, as a plain page without state.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from './controls';

type Props = { title: string; text: string; children?: ReactNode };

/** A tab that says what it is going to hold. */
export function ComingTab({ title, text, children }: Props) {
  // The tab itself keeps clear of the phone's bar: with an inset of 47 its title begins at 63.
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.tab, { paddingTop: top + 16 }]}>
      <Text display size={28} accessibilityRole="header">
        {title}
      </Text>
      <Text tone="muted">{text}</Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ tab: { flex: 1, paddingHorizontal: 20, gap: 12 } });
