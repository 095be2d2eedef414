/*
 * Draws the two kinds of row in the editable list of nebulas: the header of a category, and a
 * nebula with its marks. Both are buttons that hand a press to onPress and save nothing
 * themselves. A nebula's row also offers the function from useRowMove as accessibility actions, so
 * that it can be moved without dragging.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { Category, ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { gateLabel } from '@/core/roles';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Glyph, SpeakerGlyph, StarGlyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { MOVES, moveNamed, useRowMove } from '@/ui/reorder/rowMoves';

type HeaderProps = { category: Category; onPress: () => void };

/**
 * The capitals come from the style alone, so the label that is read aloud keeps the name as it is
 * stored.
 */
export const CategoryHeader = ({ category: { name }, onPress }: HeaderProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={`Category ${name}. Rename, move or delete`}
    onPress={onPress}
    style={({ pressed }) => [styles.header, pressed && { opacity: 0.7 }]}
  >
    <Text size={12} weight="bold" numberOfLines={1} tone="muted" style={styles.caps}>
      {name}
    </Text>
    <Icon name="pencil" size={14} color={N.faint} />
  </Pressable>
);

type RowProps = { c: ConstellationDetail; nebula: Nebula; onPress: () => void };

export function EditableNebula({ c, nebula, onPress }: RowProps) {
  // Stands after styles.row in the style list, so what it sets wins over the row's own border.
  const edge = useStrongEdge();
  const { name, kind, readOnly, visibility, roleIds } = nebula;
  const move = useRowMove();
  // Conditions that don't hold leave false in the list, and the filter drops it before the join: a
  // read-only text nebula called rules gives "rules, read-only", a voice one called Lounge gives
  // "Lounge, voice".
  const what = [name, kind === 'voice' && 'voice', readOnly && 'read-only'].filter(Boolean).join(', ');
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${what}. Edit. Hold the grip to move it`}
      accessibilityActions={MOVES}
      onAccessibilityAction={({ nativeEvent }) => move?.(moveNamed(nativeEvent.actionName))}
      onPress={onPress}
      style={({ pressed }) => [styles.row, edge, pressed && { backgroundColor: N.card2 }]}
    >
      <Glyph name="grip" size={18} color={N.dim} />
      {kind === 'voice' ? <SpeakerGlyph color={N.muted} /> : <StarGlyph color={N.muted} />}
      <Text size={15} weight="medium" numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      {visibility === 'roles' && <Mark lock text={gateLabel(c, roleIds)} />}
      {readOnly && <Mark text="Read-only" />}
    </Pressable>
  );
}

/**
 * With a lock it may shrink and cut its text, as the label for the roles can be long. "Read-only"
 * keeps its width.
 */
const Mark = ({ text, lock }: { text: string; lock?: boolean }) => (
  <View style={[styles.mark, lock && { flexShrink: 1 }]}>
    {lock && <Glyph name="lock" size={11} color={N.tag} />}
    <Text size={11} weight="medium" numberOfLines={1} style={styles.markText}>
      {text}
    </Text>
  </View>
);

/**
 * The name starts from no width of its own (flex: 1), so a long lock mark could take the whole
 * row. Its minWidth keeps a third for it.
 */
const styles = StyleSheet.create({
  header: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 4 },
  caps: { flexShrink: 1, textTransform: 'uppercase', letterSpacing: 0.96 },
  row: {
    flex: 1,
    paddingHorizontal: 12,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.card,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
  name: { flex: 1, minWidth: '33%' },
  mark: {
    minHeight: 22,
    paddingHorizontal: 8,
    borderRadius: 11,
    backgroundColor: N.card2,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
  },
  markText: { flexShrink: 1, color: N.tag },
});
