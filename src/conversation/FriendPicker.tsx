import { LegendList } from '@legendapp/list/react-native';
import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { Friend } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { tapsWithKeyboard } from '@/platform/lists';
import { hasTouchScreen } from '@/platform/touchScreen';
import { byName, findPeople, onMobile } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { SearchBox, Text, Tick } from '@/ui/controls';
import { column } from '@/ui/layout';
import { NothingListed } from '@/ui/NothingListed';
import { Settled } from '@/ui/Settled';
import { Skeleton } from '@/ui/Skeleton';
import { useTheme } from '@/ui/theme';

type Props = {
  /** The ids of those who are chosen. */
  selected?: readonly string[];
  /** So many can be chosen. */
  most?: number;
  /** A row was pressed. What that means is for the owner to say. */
  onToggle: (friend: Friend) => void;
  /** The ids of those who aren't offered. */
  exclude?: readonly string[];
  /** Several can be chosen, and say whether they are. */
  multi?: boolean;
  /** Scrolls with the list, above the search. */
  header?: ReactNode;
  /** Names the search. */
  placeholder?: string;
  /** Friends are all that is asked for: at a computer, one types a name at once. */
  autoFocus?: boolean;
};

const NOBODY: readonly string[] = [];

/** The user's friends, to choose one or several of them. Fills the space that it is given. */
export function FriendPicker({
  selected = NOBODY,
  most = Number.POSITIVE_INFINITY,
  onToggle,
  exclude = NOBODY,
  multi = true,
  header,
  placeholder = 'Search friends',
  autoFocus = false,
}: Props) {
  const [search, setSearch] = useState('');
  const friends = useStore((s) => s.friends.friends);
  function toggle(friend: Friend) {
    // One types the next name then.
    if (multi && !selected.includes(friend.id)) setSearch('');
    onToggle(friend);
  }
  const shared: Shared = { selected, isFull: selected.length >= most, onToggle: toggle, multi };
  return (
    <LegendList
      data={findPeople(byName(friends), search).filter(({ id }) => !exclude.includes(id))}
      extraData={shared}
      keyExtractor={keyOf}
      renderItem={renderFriend}
      estimatedItemSize={ROW}
      recycleItems={false}
      ListHeaderComponent={
        <View style={styles.header}>
          {header}
          <SearchBox
            autoFocus={autoFocus && !hasTouchScreen}
            value={search}
            onChangeText={setSearch}
            placeholder={placeholder}
          />
        </View>
      }
      ListEmptyComponent={<Nobody />}
      {...tapsWithKeyboard}
      contentContainerStyle={column}
      style={styles.fill}
    />
  );
}

type Shared = {
  selected: readonly string[];
  isFull: boolean;
  onToggle: (friend: Friend) => void;
  multi: boolean;
};

const keyOf = ({ id }: Friend) => id;

type Row = { item: Friend; index: number; extraData: Shared };

function renderFriend({ item, index, extraData }: Row) {
  const { selected, isFull, onToggle, multi } = extraData;
  const isChosen = selected.includes(item.id);
  return (
    <Settled at={index}>
      <FriendRow
        friend={item}
        chosen={multi ? isChosen : undefined}
        disabled={isFull && !isChosen}
        onPress={onToggle}
      />
    </Settled>
  );
}

type RowProps = {
  friend: Friend;
  chosen?: boolean;
  disabled: boolean;
  onPress: (friend: Friend) => void;
};

/** Without `chosen` it's a plain button. */
function FriendRow({ friend, chosen, disabled, onPress }: RowProps) {
  const { c } = useTheme();
  const presence = useStore((s) => s.presence[friend.id]) ?? friend.presence;
  return (
    <Pressable
      needsOffscreenAlphaCompositing
      disabled={disabled}
      accessibilityRole={chosen === undefined ? 'button' : 'checkbox'}
      aria-checked={chosen}
      accessibilityLabel={friend.displayName}
      onPress={() => onPress(friend)}
      style={({ pressed }) => [
        styles.row,
        pressed && { backgroundColor: c.surface },
        disabled && styles.disabled,
      ]}
    >
      <Avatar user={friend} size={44} status={presence?.status} mobile={onMobile(presence)} />
      <View style={styles.names}>
        <Text weight="bold" numberOfLines={1}>
          {friend.displayName}
        </Text>
        <Text tone="muted" size={14} numberOfLines={1}>
          @{friend.username}
        </Text>
      </View>
      {chosen !== undefined && <Tick value={chosen} size={22} radius={11} />}
    </Pressable>
  );
}

function Nobody() {
  const hasFriends = useStore((s) => s.friends.friends.length > 0);
  const isLoaded = useStore((s) => s.synced.friends);
  if (!hasFriends && !isLoaded) return <Skeleton kind="friends" />;
  return (
    <NothingListed
      text={hasFriends ? 'No friends match.' : 'Add some friends first (Friends tab → Add friend).'}
    />
  );
}

const ROW = 64;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { gap: 12, paddingHorizontal: 16, paddingBottom: 8 },
  row: { minHeight: ROW, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  disabled: { opacity: 0.5 },
  names: { flex: 1, minWidth: 0 },
});
