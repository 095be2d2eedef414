/*
 * Draws the small lines beneath a message: its send state, and the receipt with one tick or two.
 * `SendState` shows at most one thing, and the order of its tests decides which: a failure, then a
 * slow send, then an edit.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import type { DisplayRow } from './displayRows';
import { useSurroundings } from './surroundings';

/** What the user should know of a message beyond its text: that it isn't sent, or was edited. */
export function SendState({ row }: { row: DisplayRow }) {
  const { onRetry, constellationId } = useSurroundings();
  // Without a bubble it stands right beneath the text.
  const line = [styles.line, constellationId !== undefined && styles.flat];
  const { message, outgoing, slow } = row;
  // Comes first because it asks something of the user. The message goes to `onRetry`, which has
  // both choices to offer, retry and delete.
  if (outgoing === 'failed') {
    return (
      <Pressable accessibilityRole="button" hitSlop={8} onPress={() => onRetry(message)}>
        <Text tone="danger" weight="bold" size={12} style={line}>
          Not sent · Tap to retry or delete
        </Text>
      </Pressable>
    );
  }
  // A send that isn't slow shows nothing of it, so quick ones don't flicker.
  if (outgoing === 'sending' && slow) {
    return (
      <Text accessibilityLiveRegion="polite" tone="muted" size={12} style={line}>
        Sending…
      </Text>
    );
  }
  if (!message.editedAt || message.deleted) return null;
  return (
    <Text tone="muted" size={12} style={line}>
      edited
    </Text>
  );
}

export function Receipt({ text }: { text: string }) {
  const { c } = useTheme();
  // The icon hangs on the wording: a receipt that doesn't start with exactly "Seen" gets the
  // single, muted tick.
  const seen = text.startsWith('Seen');
  return (
    <View style={[styles.line, styles.receipt]}>
      <Icon name={seen ? 'checkDouble' : 'check'} size={14} color={seen ? c.accentText : c.muted} />
      <Text tone="muted" size={12}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { marginTop: 3, marginBottom: 2, marginHorizontal: 6 },
  flat: { marginHorizontal: 0 },
  receipt: { flexDirection: 'row', alignItems: 'center', gap: 4 },
});
