import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SectionLabel, Text } from '@/ui/controls';
import { Screen } from '@/ui/Screen';

type Props = {
  title: string;
  children: ReactNode;
  onBack?: () => void;
  /** False when what it holds scrolls by itself. */
  scroll?: boolean;
};

/** The frame of a screen of the settings. In a wide window its rows stay short enough to be read across. */
export const SettingsPage = ({ children, ...screen }: Props) => (
  <Screen contentStyle={styles.column} {...screen}>
    {children}
  </Screen>
);

type SectionProps = {
  title: string;
  /** One of its rows is chosen. */
  oneOf?: boolean;
  children: ReactNode;
};

export const SettingsSection = ({ title, oneOf, children }: SectionProps) => (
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
  column: { width: '100%', maxWidth: 680, alignSelf: 'center' },
});
