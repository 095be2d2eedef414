/*
 * Draws one small line above a forwarded message's content that tells where it came from, by whom
 * and when, as far as each is known.
 */
import { StyleSheet, View } from 'react-native';
import type { Message } from '@/core/records';
import { clockTime } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';

type Props = { forwarded: NonNullable<Message['forwarded']>; color: string };

/** Where a forwarded message first stood. */
export function ForwardedLabel({ forwarded, color }: Props) {
  return (
    <View style={styles.row}>
      <Icon name="send" size={12} color={color} />
      <Text weight="bold" size={12} numberOfLines={1} style={[styles.text, { color }]}>
        {forwardedText(forwarded)}
      </Text>
    </View>
  );
}

/**
 * With a place "Hikes" and a name "Ann" it begins "Forwarded from Hikes · Ann"; without a place
 * the name moves up: "Forwarded from Ann".
 */
function forwardedText({ name, where, at }: Props['forwarded']) {
  const parts = [`Forwarded from ${where || name}`];
  if (where) parts.push(name);
  // A date that can't be read parses to NaN, and then the time is left out.
  if (!Number.isNaN(Date.parse(at))) parts.push(clockTime(at));
  return parts.join(' · ');
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 5, marginBottom: 3 },
  text: { flexShrink: 1 },
});
