/*
 * Chooses what to show when the friends list has no rows: a placeholder while loading, a word
 * about the search or the filter, or an invitation to add somebody. The checks run from the most
 * passing reason to the most lasting, and the first that fits wins. Restricted accounts get texts
 * without any button for adding friends.
 */
import { StyleSheet, View } from 'react-native';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { openAddFriend } from '@/navigation';
import { usernameIn } from '@/rules';
import { Button, Text } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { Icon } from '@/ui/Icon';
import { inform } from '@/ui/overlays';
import { Skeleton } from '@/ui/Skeleton';
import { useTheme } from '@/ui/theme';
import { shareFriendLink } from '../friendLink';
import type { Filter } from './entries';

type Props = { filter: Filter; search: string };

/** Stands where the list would, and leads on from there. */
export function NoFriends({ filter, search }: Props) {
  // Without a user in the session this is false, the same as for an account that isn't restricted.
  const restricted = useSession((s) => s.user?.restricted === true);
  const hasFriends = useStore((s) => s.friends.friends.length > 0);
  const isLoaded = useStore((s) => s.synced.friends);
  const query = search.trim();
  // This has to come first: until the friends are synced, an empty list doesn't mean that there
  // are none.
  if (!isLoaded && !hasFriends) return <Skeleton kind="friends" />;
  // Searching goes before the filter, so a search in any tab gets this answer. Blanks alone are
  // trimmed to nothing and don't count as one.
  if (query !== '') return <NobodyCalled query={query} restricted={restricted} />;
  if (filter === 'pending') return <Nobody text="No requests" />;
  if (filter === 'blocked') return <Nobody text="Nobody blocked" />;
  // Only online and all get this far. All would have listed any friend, so whoever has friends is
  // looking at an empty online list.
  if (hasFriends) return <Nobody text="Nobody online right now" />;
  return restricted ? (
    <EmptyScene
      kind="friends"
      title="No friends yet"
      text="Your family adds your friends for you. They’ll show up here."
    />
  ) : (
    <FirstFriend />
  );
}

function NobodyCalled({ query, restricted }: { query: string; restricted: boolean }) {
  // The button needs a username that can be read out of the query. Without one, or for a
  // restricted account, it is left out.
  const name = restricted ? undefined : usernameIn(query);
  return (
    <EmptyScene
      small
      kind="search"
      title={`No friend called “${query}”`}
      text={
        restricted
          ? 'Check the spelling. Your family adds new friends for you.'
          : 'Check the spelling, or look them up by their username to send a friend request.'
      }
    >
      {name && <Button compact label={`Find @${name}`} icon="search" onPress={() => openAddFriend(name)} />}
    </EmptyScene>
  );
}

function Nobody({ text }: { text: string }) {
  const { c } = useTheme();
  return (
    <View style={styles.nobody}>
      <Icon name="friends" size={40} color={c.faint} />
      <Text display size={20} style={styles.centred}>
        {text}
      </Text>
    </View>
  );
}

/**
 * shareFriendLink answers with a text when it fails and with null when there is nothing to report.
 */
async function share() {
  const failure = await shareFriendLink();
  if (failure !== null) await inform("Couldn't share your link", failure);
}

const FirstFriend = () => (
  <EmptyScene
    kind="friends"
    title="Every glow starts with one friend"
    text="Send your invite link. You’ll automatically be friends as soon as they join."
  >
    <Button compact label="Add a friend" icon="addPerson" onPress={() => openAddFriend()} />
    <Button compact kind="secondary" label="Share your invite link" icon="share" onPress={share} />
  </EmptyScene>
);

const styles = StyleSheet.create({
  nobody: { alignItems: 'center', gap: 8, paddingVertical: 64, paddingHorizontal: 24 },
  centred: { textAlign: 'center' },
});
