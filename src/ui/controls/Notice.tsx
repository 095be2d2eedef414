/*
 * Draws a tinted box with an icon and a message, its tone choosing the colours of both.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '../Icon';
import { useTheme } from '../theme';
import { Text } from './Text';

type Props = {
  /**
   * Left out, it is danger. Just good gets the check mark; the others share the info icon.
   */
  tone?: 'danger' | 'good' | 'info';
  /** For the fields that it's about: `described(id, …)`. */
  id?: string;
  children: ReactNode;
};

/** A message inside a screen, read out when it appears. */
export function Notice({ tone = 'danger', id, children }: Props) {
  const { c } = useTheme();
  // The first colour is for icon and text, the second for the box behind them. A tone that isn't
  // in the table looks like info.
  const [ink, wash] = {
    danger: [c.danger, c.dangerSoft],
    good: [c.onlineText, c.onlineSoft],
    info: [c.info, c.infoSoft],
  }[tone] ?? [c.info, c.infoSoft];
  return (
    <View nativeID={id} accessibilityLiveRegion="polite" style={[styles.box, { backgroundColor: wash }]}>
      <Icon name={tone === 'good' ? 'check' : 'info'} size={18} color={ink} />
      <Text size={14} style={[styles.text, { color: ink }]}>
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'flex-start', gap: 10, padding: 12, borderRadius: 12 },
  text: { flex: 1 },
});
