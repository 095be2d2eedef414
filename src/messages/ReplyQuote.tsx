/*
 * Draws the message that is being answered as a small barred block with its sender and a summary.
 * `quotedText` makes the summary and is exported for use elsewhere. A tap reports the quoted
 * message's id through `onQuotePress`; without that handler the block is disabled and its label
 * doesn't offer a jump.
 */
import { Pressable, StyleSheet } from 'react-native';
import type { ReplyPreview } from '@/core/records';
import { quoteSummary, shortBody } from '@/rules';
import { Barred } from '@/ui/Barred';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { LONG_PRESS_MS } from './longPress';
import { nameOrYou, shortName, useNamed } from './names';
import { useSurroundings } from './surroundings';

type Props = {
  quoted: ReplyPreview;
  mine: boolean;
  /** By first name, and in one line. */
  short?: boolean;
  /**
   * The quote takes touches itself, so the message around it has to hand its own long press down.
   */
  onLongPress: () => void;
};

/** The message that a message answers. */
export function ReplyQuote({ quoted, mine, short, onLongPress }: Props) {
  const { c } = useTheme();
  const { meId, onQuotePress } = useSurroundings();
  const { id, senderId } = quoted;
  const text = quotedText(quoted);
  // Both names are looked up at every render, as hooks can't depend on `short`; the label needs
  // the short one in either case.
  const sender = useNamed((people) => nameOrYou(people, senderId, meId));
  const shortSender = useNamed((people) => shortName(people, senderId, meId));
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`Reply to ${shortSender}${onQuotePress ? '. Jump to the message' : ''}`}
      disabled={!onQuotePress}
      delayLongPress={LONG_PRESS_MS}
      onLongPress={onLongPress}
      onPress={() => onQuotePress?.(id)}
      style={({ pressed }) => [
        styles.quote,
        short && styles.short,
        { backgroundColor: mine ? c.quoteBg : c.surface2, opacity: pressed ? 0.7 : 1 },
      ]}
    >
      <Barred text={text} color={mine ? c.meInk : c.accent}>
        <Text weight="bold" size={13} numberOfLines={1} style={{ color: mine ? c.meInk : c.accentText }}>
          {short ? shortSender : sender}
        </Text>
        <Text size={14} numberOfLines={short ? 1 : 2} style={{ color: mine ? c.meInk : c.ink2 }}>
          {text}
        </Text>
      </Barred>
    </Pressable>
  );
}

/** What a message says in those that answer it. */
export function quotedText({ deleted, attachment, body }: ReplyPreview) {
  // Asked first, so that nothing of a deleted message's text or files shows in its answers.
  if (deleted) return 'Message deleted';
  // Three photos with "**So** long" give "Photo and 2 more · So long". Empty parts are dropped
  // before joining, so there is no stray dot.
  return [attachment && quoteSummary(attachment), shortBody(body)].filter(Boolean).join(' · ');
}

/**
 * The side margin of -6 reaches into the bubble's padding of 14 and leaves 8. `short` sets it back
 * to 0, as there is no padding to reach into.
 */
const styles = StyleSheet.create({
  quote: {
    borderRadius: 10,
    paddingHorizontal: 8,
    paddingVertical: 6,
    marginHorizontal: -6,
    marginBottom: 6,
  },
  /** Without a bubble, a browser gives one line all the room that it wants. */
  short: { maxWidth: '100%', marginHorizontal: 0, marginTop: 2, marginBottom: 4 },
});
