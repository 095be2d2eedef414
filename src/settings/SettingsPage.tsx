import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SectionLabel } from '@/ui/controls';
import { Screen } from '@/ui/Screen';

type Props = { title: string; children: ReactNode; onBack?: () => void };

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

const styles = StyleSheet.create({ column: { width: '100%', maxWidth: 680, alignSelf: 'center' } });
