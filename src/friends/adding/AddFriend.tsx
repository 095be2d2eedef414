/*
 * Lets somebody search for people, ask them to be friends, and invite others by link or email. The
 * query feeds `usePeopleSearch`, whose hits become rows that hand the chosen person back to `add`.
 * That sends the request, puts the outcome in a notice above the rows, and refreshes the friend
 * lists, from which the rows learn what they should offer next.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { UserSearchHit } from '@/core/records';
import { useSession } from '@/core/session';
import { refreshFriends } from '@/core/stores/refresh';
import { Field, Notice, Spinner, Text, TextButton } from '@/ui/controls';
import { NotLoaded } from '@/ui/NotLoaded';
import { Screen } from '@/ui/Screen';
import { useSettled } from '@/ui/Settled';
import { InviteLinkCard } from '../InviteLinkCard';
import { askAbout, askToBeFriends } from '../requests';
import { FoundPerson } from './FoundPerson';
import { InviteFriends } from './InviteFriends';
import { usePeopleSearch } from './usePeopleSearch';
import type { Outcome } from './useSend';

/** Finds people by their username or name, and invites those who aren't here yet. */
export function AddFriend({ search = '' }: { search?: string }) {
  // A restricted account gets the notice alone. The search isn't even mounted for it, so none is
  // made.
  const restricted = useSession((s) => s.user?.restricted === true);
  return (
    <Screen title="Add friend" contentStyle={styles.content}>
      {restricted ? (
        <Notice tone="info">Your account is managed by your family, so they add your friends for you.</Notice>
      ) : (
        <>
          <FindPeople search={search} />
          <View style={styles.link}>
            <InviteLinkCard />
          </View>
          <ByEmail />
        </>
      )}
    </Screen>
  );
}

function FindPeople({ search }: { search: string }) {
  // `search` is just the starting text: once this is mounted, another value for it doesn't change
  // the query.
  const [query, setQuery] = useState(search);
  const [notice, setNotice] = useState<Outcome | null>(null);
  const { people, problem, searching, tryAgain } = usePeopleSearch(query);
  // What comes or goes above them pushes somebody else under the finger, who would be asked.
  const above = `${searching} ${notice?.text} ${problem}`;
  // The rows ignore touches until this text has settled. It changes with the spinner, the notice,
  // the problem and the ids in their order: when `7,9` becomes `7,8,9`, the third row is new and
  // the second is somebody else.
  const isStill = useSettled(`${above} ${people?.map(({ id }) => id)}`, true);

  // The work runs under the person's id, the same id by which their row looks up whether it is
  // busy.
  const add = ({ id, username, displayName }: UserSearchHit) =>
    askAbout(id, async () => {
      // Takes away the outcome of an earlier request, so that it isn't read as the answer to this
      // one.
      setNotice(null);
      const result = await askToBeFriends(username);
      // A request can make two people friends at once, which the status `accepted` tells. Any
      // other success counts as sent, and a failure shows its own message. The lists are refreshed
      // in all three cases.
      const text = !result.ok
        ? result.message
        : result.data.status === 'accepted'
          ? `You and ${displayName} are now friends.`
          : `Friend request sent to ${displayName}.`;
      setNotice({ tone: result.ok ? 'good' : 'danger', text });
      // Their row follows these lists.
      await refreshFriends();
    });

  return (
    <>
      <Field
        label="Username or name"
        prefix="@"
        placeholder="their username"
        hint="Quivel usernames are unique, so that's the surest way to find someone."
        value={query}
        onChangeText={setQuery}
        autoFocus
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="off"
        returnKeyType="search"
      />
      {notice && <Notice tone={notice.tone}>{notice.text}</Notice>}
      {searching && <Spinner />}
      {problem && !searching && <NotLoaded title="Couldn't search" text={problem} onTryAgain={tryAgain} />}
      {people?.length === 0 && !searching && (
        <Text tone="muted" accessibilityLiveRegion="polite" style={styles.centred}>
          No one has that username.
        </Text>
      )}
      {people && people.length > 0 && (
        <View pointerEvents={isStill ? 'auto' : 'none'} style={styles.people}>
          {people.map((person) => (
            <FoundPerson key={person.id} person={person} onAdd={add} />
          ))}
        </View>
      )}
    </>
  );
}

/**
 * Opens one way: nothing here sets `isOpen` back, so the email form stays until this is unmounted.
 */
function ByEmail() {
  const [isOpen, setIsOpen] = useState(false);
  if (isOpen) return <InviteFriends />;
  return (
    <View style={styles.email}>
      <Text size={14} tone="muted">
        Prefer email?{' '}
      </Text>
      <TextButton compact role="link" label="Email an invite instead" onPress={() => setIsOpen(true)} />
    </View>
  );
}

const styles = StyleSheet.create({
  content: { padding: 16, gap: 14 },
  people: { gap: 14 },
  centred: { textAlign: 'center' },
  link: { marginTop: 10 },
  email: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center' },
});
