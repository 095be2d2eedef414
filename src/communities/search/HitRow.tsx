/*
 * Draws one found message as a row: who sent it, when, and its text with the searched words
 * marked. The whole row is the button and hands its hit back through `onJump`; the 'Jump' at its
 * end is mere text. A hit can come without a sender, who is then called 'Someone' and has no face.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { SearchHit } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import { serverNow } from '@/core/serverTime';
import { attachmentSummary, shortBody, timeWriter } from '@/rules';
import { highlightPieces } from '@/rules/messageSearch';
import { Text } from '@/ui/controls';
import { Face } from '@/ui/night/Face';
import { N } from '@/ui/night/palette';

/**
 * Less than a week, so that a weekday means one day only: a message from seven days ago would bear
 * the same weekday as one from today.
 */
const SIX_DAYS = 6 * 86_400_000;

const dayAndTime = timeWriter({ weekday: 'short', hour: 'numeric', minute: '2-digit' });
const dateAndTime = timeWriter({ month: 'short', day: 'numeric', hour: 'numeric', minute: '2-digit' });

type Props = { hit: SearchHit; words: readonly string[]; onJump: (hit: SearchHit) => void };

export function HitRow({ hit, words, onJump }: Props) {
  const { message, sender } = hit;
  const { createdAt, body, attachments } = message;
  // When the body gives no text, the summary of the attachments takes its place. The same string
  // goes into the accessibility label and the highlighting, so what is heard matches what is seen.
  const text = shortBody(body) || attachmentSummary(attachments);
  // The age is reckoned from `serverNow`, as `createdAt` is not a time of this device. A message
  // five days old gets its weekday; one exactly six days old already gets its date, since the
  // comparison is strict.
  const time =
    serverNow() - Date.parse(createdAt) < SIX_DAYS ? dayAndTime(createdAt) : dateAndTime(createdAt);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${sender?.displayName ?? 'Someone'}: ${text}. Jump to it`}
      onPress={() => onJump(hit)}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: N.card2 }]}
    >
      {sender && <Face user={sender} size={32} />}
      <View style={styles.column}>
        <View style={styles.names}>
          <Text size={14} weight="bold" numberOfLines={1} style={styles.name}>
            {sender ? firstNameOf(sender) : 'Someone'}
          </Text>
          <Text size={12} tone="faint">
            {time}
          </Text>
        </View>
        <Text size={14} numberOfLines={4} tone="ink2" style={styles.text}>
          {highlightPieces(text, words).map((piece, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a piece is its place in the text
            <Text key={at} size={14} style={piece.hit && styles.hit}>
              {piece.text}
            </Text>
          ))}
        </Text>
      </View>
      <Text size={14} weight="bold" tone="accent">
        Jump
      </Text>
    </Pressable>
  );
}

/**
 * `minWidth: 0` lets the middle column shrink below the width of its words, so that long ones
 * can't push 'Jump' out of the row. The names may wrap, which puts the time beneath a long name.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    marginBottom: 6,
    paddingHorizontal: 12,
    paddingVertical: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderRadius: 14,
    backgroundColor: N.card,
  },
  column: { flex: 1, minWidth: 0, gap: 2 },
  names: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  name: { maxWidth: '100%' },
  text: { lineHeight: 20 },
  hit: { backgroundColor: '#ffe2b8', color: '#24170f' },
});
