/*
 * Puts rows under a heading that also names the group for a screen reader, as a radio group where
 * one row is to be chosen. Beside it stands the muted text that explains such rows.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SectionLabel, Text } from '@/ui/controls';

type Props = {
  title: string;
  /** One of its rows is chosen. */
  oneOf?: boolean;
  children: ReactNode;
};

export const SettingsSection = ({ title, oneOf, children }: Props) => (
  <View role={oneOf ? 'radiogroup' : 'group'} accessibilityLabel={title}>
    <SectionLabel>{title}</SectionLabel>
    {children}
  </View>
);

/** Explains the rows above it. */
export const SettingsNote = ({ children }: { children: ReactNode }) => (
  <Text size={13} tone="muted" style={styles.note}>
    {children}
  </Text>
);

const styles = StyleSheet.create({
  note: { lineHeight: 19, paddingHorizontal: 20, paddingVertical: 8 },
});
