import { LegendList } from '@legendapp/list/react-native';
import type { ReactElement } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Friend } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { toggled } from '@/core/toggled';
import { Avatar } from '@/ui/avatars';
import { Text, Tick } from '@/ui/controls';
import { column } from '@/ui/layout';
import { useTheme } from '@/ui/theme';

type Props = {
  /** The ids of those who are chosen. Null while nobody has to be. */
  chosen: string[] | null;
  onChange: (chosen: string[]) => void;
  /** The rest of the screen: it scrolls with the friends, of whom only those in sight are drawn. */
  before: ReactElement;
  after: ReactElement;
};

/** My friends with a tick for each, in the middle of a screen. */
export function ChooseFriends({ chosen, onChange, before, after }: Props) {
  const friends = useStore((s) => s.friends.friends);
  const isLoaded = useStore((s) => s.synced.friends);
  const { bottom } = useSafeAreaInsets();
  const toggle = ({ id }: Friend) => onChange(toggled(chosen ?? [], id));
  const rows: (Friend | typeof END)[] = chosen ? [...friends, END] : [END];
  return (
    <LegendList
      data={rows}
      extraData={{ chosen, toggle, isLoaded }}
      keyExtractor={(item) => (item === END ? END : item.id)}
      renderItem={({ item }) =>
        item === END ? (
          <View style={styles.end}>{chosen && isLoaded && friends.length === 0 && <Nobody />}</View>
        ) : (
          <FriendRow friend={item} isChosen={!!chosen?.includes(item.id)} onPress={() => toggle(item)} />
        )
      }
      // The list guesses a row's height from those of its type: with the low last one among them, it would draw hundreds.
      getItemType={(item) => (item === END ? END : 'friend')}
      estimatedItemSize={ROW}
      recycleItems={false}
      ListHeaderComponent={<View>{before}</View>}
      ListFooterComponent={<View style={{ paddingBottom: bottom + 24 }}>{after}</View>}
      contentContainerStyle={column}
      style={styles.list}
    />
  );
}

type RowProps = { friend: Friend; isChosen: boolean; onPress: () => void };

function FriendRow({ friend, isChosen, onPress }: RowProps) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="checkbox"
      accessibilityLabel={friend.displayName}
      aria-checked={isChosen}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.surface }]}
    >
      <Avatar user={friend} size={36} />
      <Text numberOfLines={1} style={styles.name}>
        {friend.displayName}
      </Text>
      <Tick value={isChosen} size={22} radius={6} />
    </Pressable>
  );
}

const Nobody = () => (
  <View style={styles.nobody}>
    <Text size={14} tone="muted">
      Add friends first, then pick who hears about your streams.
    </Text>
  </View>
);

const ROW = 52;

/** A list that has lost its last row goes on taking that row's space, so one always stays. */
const END = 'end';

const styles = StyleSheet.create({
  list: { flex: 1 },
  end: { minHeight: 4 },
  row: {
    minHeight: ROW,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 20,
  },
  name: { flex: 1 },
  nobody: { paddingHorizontal: 20, paddingVertical: 8 },
});
