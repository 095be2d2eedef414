/*
 * Groups controls under a heading, which is also the group's accessible name; with `oneOf` the
 * group is announced as a radio group.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Caps } from '@/ui/night/Caps';

type Props = {
  title: string;
  /** One of what it holds is chosen. */
  oneOf?: boolean;
  children: ReactNode;
};

export const Section = ({ title, oneOf, children }: Props) => (
  <View role={oneOf ? 'radiogroup' : 'group'} accessibilityLabel={title} style={styles.section}>
    <Caps>{title}</Caps>
    {children}
  </View>
);

const styles = StyleSheet.create({ section: { gap: 8 } });
