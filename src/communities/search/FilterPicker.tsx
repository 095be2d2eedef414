/*
 * Lists the values that one search filter can be set to. `choicesOf` makes the data of the
 * constellation into uniform choices, each of which carries the piece of `Filters` it stands for,
 * so the list can draw them and report the pressed one without knowing which filter it serves.
 * Nothing is kept here: merging the value and closing the picker are up to `onPick`.
 */
import { LegendList } from '@legendapp/list/react-native';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { wholeNamesApart } from '@/core/format';
import { dragHidesKeyboard, tapsWithKeyboard } from '@/platform/lists';
import { SEARCH_HAS } from '@/rules/messageSearch';
import { Text } from '@/ui/controls';
import { Face } from '@/ui/night/Face';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import type { FilterName, Filters } from './filters';
import { daysBefore } from './rows';

/**
 * `value` holds the key of one filter only, ready to be spread over the present filters. `key` has
 * to be unique within the list. Only people come with a `face`.
 */
type Choice = { key: string; label: string; face?: ReactNode; value: Partial<Filters> };

function choicesOf({ members, nebulas }: ConstellationDetail, filter: FilterName): Choice[] {
  switch (filter) {
    case 'from': {
      // Made once from all the members, before the loop, and then asked for the name of each.
      const nameOf = wholeNamesApart(members.map(({ user }) => user));
      return members.map(({ user }) => ({
        key: user.id,
        label: nameOf(user),
        face: <Face user={user} size={24} />,
        value: { from: user },
      }));
    }
    case 'in':
      // Only nebulas of the kind 'text' are offered. The '# ' belongs to the label alone: the
      // value keeps the name as it is, and `chosenIn` puts its own '#' before it.
      return nebulas
        .filter(({ kind }) => kind === 'text')
        .map(({ id, name }) => ({ key: id, label: `# ${name}`, value: { in: { id, name } } }));
    case 'has':
      return SEARCH_HAS.map(({ id, name }) => ({ key: id, label: name, value: { has: id } }));
    case 'before':
      // The label can serve as the key because the seven differ: 'Today', 'Yesterday', and the
      // weekdays from two to six days back, among which none comes twice.
      return daysBefore().map((day) => ({ key: day.label, label: day.label, value: { before: day } }));
  }
}

/**
 * Used three times, which have to agree: as the least height of a row, as the list's estimate, and
 * in the height of the frame.
 */
const ROW = 44;
const TALLEST = 260;

type Props = { c: ConstellationDetail; filter: FilterName; onPick: (value: Partial<Filters>) => void };

/** What one filter can be set to. */
export function FilterPicker({ c, filter, onPick }: Props) {
  const edge = useStrongEdge();
  const choices = choicesOf(c, filter);
  // The list fills its frame by flex, so the frame needs a height of its own. The 2 makes room for
  // a border of 1 above and below: four choices give 44 * 4 + 2 = 178. Six would give 266, so from
  // there on the frame stays at 260 and the list scrolls.
  return (
    <View style={[styles.frame, edge, { height: Math.min(TALLEST, ROW * choices.length + 2) }]}>
      <LegendList
        data={choices}
        extraData={onPick}
        keyExtractor={({ key }) => key}
        renderItem={({ item: { label, face, value } }) => (
          <Pressable
            accessibilityRole="button"
            onPress={() => onPick(value)}
            style={({ pressed }) => [styles.row, pressed && { backgroundColor: N.card2 }]}
          >
            {face}
            <Text size={15} numberOfLines={1} style={styles.label}>
              {label}
            </Text>
          </Pressable>
        )}
        estimatedItemSize={ROW}
        recycleItems={false}
        style={styles.list}
        {...tapsWithKeyboard}
        {...dragHidesKeyboard}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: {
    borderRadius: 14,
    borderWidth: 1,
    borderColor: N.edge,
    backgroundColor: N.card,
    overflow: 'hidden',
  },
  list: { flex: 1 },
  row: {
    minHeight: ROW,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
  label: { flexShrink: 1 },
});
