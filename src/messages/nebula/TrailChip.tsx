/*
 * Draws a pressable chip with an arrow, the title of a trail and its number of replies. It holds
 * no state and doesn't navigate itself: the press goes to the handler it was given, which
 * NebulaContent binds to the thread's id.
 */
import { Pressable, StyleSheet } from 'react-native';
import type { Message } from '@/core/records';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';

type Props = { thread: NonNullable<Message['thread']>; onPress: () => void };

/** Leads to the trail that somebody started from a message. */
export function TrailChip({ thread: { title, replyCount }, onPress }: Props) {
  const edge = useStrongEdge();
  // One label speaks for the three texts, since an arrow and a bare number say little when read
  // aloud. The slop of 6 on each side makes a chip of 32 points 44 high to the finger.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`Trail ${title}, ${replyCount} replies`}
      hitSlop={6}
      onPress={onPress}
      style={({ pressed }) => [styles.chip, edge, pressed && styles.pressed]}
    >
      <Text size={13} tone="muted">
        ↳
      </Text>
      <Text size={13} weight="bold" numberOfLines={1} style={styles.title}>
        {title}
      </Text>
      <Text size={13} tone="muted">
        {replyCount}
      </Text>
    </Pressable>
  );
}

/**
 * A long title is cut at 240, or sooner in a narrow column, so that the count stays in view.
 */
const styles = StyleSheet.create({
  chip: {
    minHeight: 32,
    maxWidth: '100%',
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginTop: 6,
    paddingHorizontal: 10,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: N.edge2,
    backgroundColor: N.card,
  },
  pressed: { opacity: 0.7 },
  title: { maxWidth: 240, flexShrink: 1, color: N.tag },
});
