/*
 * Draws forum tags as coloured chips, one by one or as the row that belongs to a signal. Without
 * `onPress` a chip is a plain view; with it, a button that also tells whether it is chosen. TagsOf
 * turns ids into tags and shows them in the plain form.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { ForumTag } from '@/core/constellationRecords';
import { chosenButton } from '@/platform/buttons';
import { FORUM_TAG_COLORS } from '@/rules/forums';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';

type Props = {
  tag: ForumTag;
  on?: boolean;
  onPress?: () => void;
  /** Only moderators may choose it. */
  locked?: boolean;
};

/** A tag of a forum, in its own colours. */
export function TagChipN({ tag, on = true, onPress, locked = false }: Props) {
  const edge = useStrongEdge();
  // A colour that isn't in the table falls back to gray; without that, taking `text` and `bg` out
  // of undefined would throw.
  const { text, bg } = FORUM_TAG_COLORS[tag.color] ?? FORUM_TAG_COLORS.gray;
  const look = [
    styles.chip,
    on ? { backgroundColor: bg, borderColor: bg } : [styles.off, edge],
    locked && styles.locked,
  ];
  const name = (
    <Text size={12} weight="bold" numberOfLines={1} tone="muted" style={on && { color: text }}>
      {locked ? `🔒 ${tag.name}` : tag.name}
    </Text>
  );
  if (!onPress) return <View style={look}>{name}</View>;
  return (
    <Pressable
      accessibilityRole="button"
      {...chosenButton(on)}
      disabled={locked}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [look, styles.button, pressed && { opacity: 0.85 }]}
    >
      {name}
    </Pressable>
  );
}

/** The tags of a signal, in its own order. */
export function TagsOf({ tags, ids }: { tags: ForumTag[]; ids: string[] }) {
  // An id without a tag adds an empty array and so vanishes: ids b, x, a with the tags a and b
  // give b, a.
  const shown = ids.flatMap((id) => tags.find((tag) => tag.id === id) ?? []);
  // No empty row is left behind, which would still take up a gap in the card or header around it.
  if (shown.length === 0) return null;
  return (
    <View style={styles.row}>
      {shown.map((tag) => (
        <TagChipN key={tag.id} tag={tag} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: { maxWidth: '100%', paddingHorizontal: 10, paddingVertical: 3, borderRadius: 999, borderWidth: 1 },
  off: { borderColor: N.edge },
  locked: { opacity: 0.5 },
  button: { minHeight: 36, paddingHorizontal: 14, justifyContent: 'center' },
});
