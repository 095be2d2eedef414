import { Pressable, StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import { firstName } from '@/core/format';
import type { Mutuals, Person } from '@/core/records';
import { useServer } from '@/core/serverData';
import { openProfile } from '@/navigation';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { useTheme } from '@/ui/theme';
import { onNight } from './onNight';
import { openConstellation } from './openConstellation';
import { Quiet, Shared } from './Shared';

type Props = { userId: string; name: string };

/** The friends and constellations that somebody has in common with me. */
export function MutualsList({ userId, name }: Props) {
  // The id is part of the key, so one person's answer is never taken for another's.
  const asked = useServer(['mutuals', userId], () => api.getMutuals(userId));
  return (
    <Shared asked={asked} name={name}>
      {({ friends, constellations }) =>
        friends?.length || constellations?.length ? (
          <View style={styles.list}>
            {friends?.map((friend) => (
              <FriendRow key={friend.id} friend={friend} />
            ))}
            {!!friends?.length && (
              <Text size={12.5} tone="muted" style={styles.note}>
                Only friends you both have. Nobody sees someone’s whole friend list.
              </Text>
            )}
            {constellations?.map((cx) => (
              <ConstellationRow key={cx.id} cx={cx} name={name} />
            ))}
          </View>
        ) : (
          <Quiet text="Nothing in common yet." />
        )
      }
    </Shared>
  );
}

function FriendRow({ friend }: { friend: Person }) {
  // Friend rows follow the theme; constellation rows use the fixed `onNight` colours instead.
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${friend.displayName}, open profile`}
      onPress={() => openProfile(friend.id)}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.surface }]}
    >
      <Avatar user={friend} size={40} />
      <View style={styles.names}>
        <Text size={15} weight="bold" numberOfLines={1}>
          {friend.displayName}
        </Text>
        <Text size={13} tone="muted" numberOfLines={1}>{`@${friend.username}`}</Text>
      </View>
      <Icon name="chevronRight" size={18} color={c.faint} />
    </Pressable>
  );
}

function ConstellationRow({
  cx,
  name,
}: {
  /**
   * One element of a list that may be missing: `NonNullable` strips the absence before the index
   * is taken.
   */
  cx: NonNullable<Mutuals['constellations']>[number];
  name: string;
}) {
  // The second line names the roles after the person's first name: two roles are joined by a dot,
  // and an empty list joins to an empty string, which is falsy, so 'Member' stands in.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${cx.name}, open`}
      onPress={() => openConstellation(cx.id)}
      style={({ pressed }) => [styles.row, styles.dark, pressed && styles.pressed]}
    >
      <ConstellationIcon c={cx} size={36} />
      <View style={styles.names}>
        <Text size={14} weight="bold" numberOfLines={1} style={{ color: onNight.ink }}>
          {cx.name}
        </Text>
        <Text size={12} numberOfLines={2} style={{ color: onNight.soft }}>
          {`${firstName(name, name)}: ${cx.roles.join(' · ') || 'Member'}`}
        </Text>
      </View>
    </Pressable>
  );
}

/**
 * In `row` the margin of -8 cancels the padding of 8, so the content keeps to the edge of the text
 * around it while the pressed background reaches past it. `dark` has a background at all times and
 * undoes this with 12 and 0, so it has to come after `row` in the style list.
 */
const styles = StyleSheet.create({
  list: { gap: 6 },
  note: { paddingVertical: 2 },
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 8,
    paddingHorizontal: 8,
    marginHorizontal: -8,
    borderRadius: 14,
  },
  dark: { backgroundColor: onNight.ground, paddingHorizontal: 12, marginHorizontal: 0 },
  pressed: { opacity: 0.85 },
  names: { flex: 1, minWidth: 0 },
});
