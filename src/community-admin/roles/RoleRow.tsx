/*
 * Draws one role in the list of roles, with its color, name and number of people. The role's kind
 * and the movable flag decide what the row shows and says, while useRowMove decides whether it
 * offers moves to assistive technology. A press goes to onPress.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { Role } from '@/core/constellationRecords';
import { roleColor } from '@/core/roles';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Glyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { MOVES, moveNamed, useRowMove } from '@/ui/reorder/rowMoves';

type Props = { role: Role; movable: boolean; people: number; onPress: () => void };

/**
 * The owner's role gets the crown whether or not it is movable; after that, movable chooses
 * between grip and lock.
 */
export function RoleRow({ role, movable, people, onPress }: Props) {
  const { name, kind, memberCount } = role;
  const color = roleColor(role);
  const move = useRowMove();
  // One reads "Crew, 1 person"; two reads "Crew, 2 people", and so does zero with its own number.
  const held = `${name}, ${memberCount} ${memberCount === 1 ? 'person' : 'people'}`;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={movable ? `${held}. Hold to move` : held}
      {...(move && {
        accessibilityActions: MOVES,
        // Where useRowMove gives nothing, the row announces no actions at all, rather than some
        // that do nothing.
        onAccessibilityAction: ({ nativeEvent }) => move(moveNamed(nativeEvent.actionName)),
      })}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: N.card2 }]}
    >
      {kind === 'owner' ? (
        <Glyph name="crown" color={color} />
      ) : (
        <Glyph name={movable ? 'grip' : 'lock'} color={N.faint} />
      )}
      <View style={[styles.dot, { backgroundColor: color }]} />
      <View style={styles.texts}>
        <Text size={15} weight="bold" numberOfLines={1} style={{ color }}>
          {name}
        </Text>
        {kind === 'member' && (
          <Text size={12} numberOfLines={1} tone="muted">
            Everyone gets this
          </Text>
        )}
      </View>
      <Text size={13} tone="muted">
        {people}
      </Text>
      <View style={styles.end}>
        {kind !== 'owner' && <Icon name="chevronRight" size={16} color={N.faint} strokeWidth={2.2} />}
      </View>
    </Pressable>
  );
}

/**
 * The end keeps its 16 even in the owner's row, which has no chevron, so the numbers line up from
 * row to row.
 */
const styles = StyleSheet.create({
  row: {
    flex: 1,
    paddingHorizontal: 10,
    borderRadius: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  dot: { width: 12, height: 12, borderRadius: 6 },
  texts: { flex: 1, minWidth: 0 },
  end: { width: 16 },
});
