/*
 * Turns the code from a friend link into one of several screens: a notice that the link is dead,
 * an invitation to sign up for somebody signed out, or a preview with an add button for somebody
 * signed in. The code has to match the pattern before either branch is mounted, so neither asks
 * the server about a malformed one. For a signed-in account the preview kept under one key decides
 * what is drawn. A successful add rewrites that same entry, which turns the question into the
 * friends view in place.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import { firstName, firstNameOf } from '@/core/format';
import { type ApiFailure, isRefusal } from '@/core/http';
import { lookWhether, makeOnce } from '@/core/lostAnswers';
import type { FriendLinkPreview } from '@/core/records';
import { putAnswer, useServer } from '@/core/serverData';
import { useSession } from '@/core/session';
import { refreshFriends } from '@/core/stores/refresh';
import { openDmWith, openLogin, openSignUp } from '@/navigation';
import { FRIEND_LINK_DEAD, FRIEND_LINK_PATTERN } from '@/rules/friendLinks';
import { Avatar } from '@/ui/avatars';
import { backOr } from '@/ui/backOr';
import { Button, Notice, Spinner, Text, TextButton } from '@/ui/controls';
import { NotLoaded } from '@/ui/NotLoaded';
import { Screen } from '@/ui/Screen';
import { useTheme } from '@/ui/theme';
import { useInviter } from '../useInviter';

/** To the chats, or to sign-in. */
export const leave = () => backOr('/');

/** What a friend's link opens, whether somebody is signed in or not. */
export function FriendLinkScreen({ code }: { code?: string }) {
  // Read before the early return below, since hooks have to run in the same order on each render.
  // A sign-in while the link is open swaps the branch and keeps the code.
  const signedIn = useSession((s) => s.status === 'signedIn');
  if (!code || !FRIEND_LINK_PATTERN.test(code)) return <Gone message={FRIEND_LINK_DEAD} />;
  return signedIn ? <AddThroughLink code={code} /> : <SignedOut code={code} />;
}

function SignedOut({ code }: { code: string }) {
  const { name, isDead, problem, reload } = useInviter(code);
  if (isDead) return <Gone message={FRIEND_LINK_DEAD} />;
  // Falsy until a name is there. The title then falls back to the general one and the muted line
  // holds a single space, so the text keeps its place; signing up is possible meanwhile.
  const first = name && firstName(name);
  return (
    <Screen title="Invite link" contentStyle={styles.content} onBack={openLogin}>
      <Text display size={26} accessibilityRole="header">
        {first ? `Join ${first} on Quivel` : 'You’re invited'}
      </Text>
      <Text tone="muted" style={styles.lines}>
        {first
          ? `Sign up and you and ${first} are friends right away. Already have an account? Log in, then open the link again.`
          : ' '}
      </Text>
      {problem && (
        <>
          <Notice tone="info">{problem}</Notice>
          <TextButton label="Try again" onPress={reload} />
        </>
      )}
      <Button label="Sign up" onPress={() => openSignUp(code)} />
      <Button kind="secondary" label="Log in" onPress={openLogin} />
    </Screen>
  );
}

function AddThroughLink({ code }: { code: string }) {
  const restricted = useSession((s) => s.user?.restricted === true);
  // The lookup, the accepting call and the rewrite after it all use this key, so they have to
  // agree on it.
  const key = ['friend link', code];
  // A restricted account gets no request function. The hook is still called, and the notice
  // further down is returned instead of a preview.
  const ask = restricted ? undefined : () => api.previewFriendLink(code);
  const { data: preview, problem, reload } = useServer(key, ask);
  const [busy, setBusy] = useState(false);
  const [failure, setFailure] = useState<ApiFailure | null>(null);

  async function add() {
    if (busy) return;
    setBusy(true);
    setFailure(null);
    const areFriends = ({ relationship }: FriendLinkPreview) => relationship === 'friends';
    // Besides the accepting call, this gets a second way to find out what happened: a fresh
    // preview, which counts as done if it says the two are friends.
    const result = await makeOnce(
      key,
      () => api.acceptFriendLink(code),
      lookWhether(() => api.previewFriendLink(code), areFriends),
    );
    if (result.ok) {
      // An entry that holds nothing stays as it is; one that holds a preview keeps its user and
      // changes only the relationship. Awaiting it keeps the button busy until the entry is
      // rewritten.
      await putAnswer<FriendLinkPreview>(key, (held) => held && { ...held, relationship: 'friends' });
      refreshFriends();
    } else setFailure(result);
    setBusy(false);
  }

  if (restricted) {
    return <Gone message="Your account is managed by your family, so they add your friends for you." />;
  }
  // A refusal, from the lookup or from the add, replaces the whole screen because asking again
  // wouldn't help. Other failures leave a way on: a failed lookup without a preview offers a
  // retry, and a failed add is told above the button, which can be pressed again.
  const refusal = [problem, failure].find((failure) => failure && isRefusal(failure));
  if (refusal) return <Gone message={refusal.message || FRIEND_LINK_DEAD} />;
  return (
    <Screen title="Invite link" contentStyle={styles.content} onBack={leave}>
      {preview ? (
        <Owner preview={preview} busy={busy} failure={failure?.message} onAdd={add} />
      ) : problem ? (
        <NotLoaded text={problem.message} onTryAgain={reload} />
      ) : (
        <View style={styles.loading}>
          <Spinner />
        </View>
      )}
    </Screen>
  );
}

type OwnerProps = { preview: FriendLinkPreview; busy: boolean; failure?: string; onAdd: () => void };

/**
 * Draws one of three views by relationship: the viewer's own link, somebody who is a friend
 * already, or, for whatever else it says, the question with the add button.
 */
function Owner({ preview: { user, relationship }, busy, failure, onAdd }: OwnerProps) {
  const { c } = useTheme();
  const first = firstNameOf(user);
  const who = `${user.displayName} · @${user.username}`;
  const head = (title: string, line: string) => (
    <>
      <View
        style={[styles.glow, { backgroundColor: c.accentSoft, boxShadow: `0 0 48px 12px ${c.accentSoft}` }]}
      >
        <Avatar user={user} size={96} />
      </View>
      <Text display size={24} accessibilityRole="header" style={styles.centred}>
        {title}
      </Text>
      <Text tone="muted" style={[styles.centred, styles.lines]}>
        {line}
      </Text>
    </>
  );
  if (relationship === 'self') {
    return (
      <>
        {head(
          'This is your invite link',
          'Share it with friends. You’ll automatically be friends as soon as they join.',
        )}
        <Button label="OK" onPress={leave} />
      </>
    );
  }
  if (relationship === 'friends') {
    return (
      <>
        {head(`You and ${first} are friends`, who)}
        <Button label="Say hi" icon="chatsLine" onPress={() => openDmWith(user.id)} />
        <Button kind="secondary" label="Done" onPress={leave} />
      </>
    );
  }
  return (
    <>
      {head(`Add ${first} as a friend?`, who)}
      {failure && <Notice>{failure}</Notice>}
      <Button label="Add friend" icon="addPerson" busy={busy} onPress={onAdd} />
      <Button kind="secondary" label="Not now" disabled={busy} onPress={leave} />
    </>
  );
}

const Gone = ({ message }: { message: string }) => (
  <Screen title="Invite link" contentStyle={styles.content} onBack={leave}>
    <Notice tone="info">{message}</Notice>
    <Button label="OK" onPress={leave} />
  </Screen>
);

/**
 * The glow's radius of 48 is half the avatar's 96, so the shadow around it is a circle.
 */
const styles = StyleSheet.create({
  content: { maxWidth: 480, padding: 24, gap: 14 },
  lines: { lineHeight: 23 },
  centred: { textAlign: 'center' },
  loading: { marginTop: 56 },
  glow: { alignSelf: 'center', borderRadius: 48, marginVertical: 24 },
});
