/*
 * Lets a new user ask for a friend by username, share an invite link or send an invite by email.
 * The two forms each have their own text, busy state and notice, which come from `useFindFriends`
 * and are handed in as `friends`. The step itself only adds the sharing of the link, whose failure
 * it shows in the notice of the email form.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { refreshFriends } from '@/core/stores/refresh';
import { inviteByEmail } from '@/friends/adding/inviteByEmail';
import { type Outcome, useSend } from '@/friends/adding/useSend';
import { loadFriendLink, shareFriendLink } from '@/friends/friendLink';
import { askToBeFriends } from '@/friends/requests';
import { Button, Field, Notice, Text, TextButton } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { Heading } from './Heading';

const cleanName = (typed: string) => typed.trim().replace(/^@/, '');

async function addFriend(name: string): Promise<Outcome> {
  const result = await askToBeFriends(name);
  // A refusal becomes a notice with the answer's own message, and the list of friends is not asked
  // for again.
  if (!result.ok) return { tone: 'danger', text: result.message };
  refreshFriends();
  // The answer may already be accepted instead of waiting for the other one, and then the notice
  // must not speak of a request.
  const areFriends = result.data.status === 'accepted';
  return {
    tone: 'good',
    text: areFriends
      ? `You and @${name} are friends now!`
      : `Request sent to @${name}. They’ll show up once they accept.`,
  };
}

/**
 * To be called by the parent that outlives the step, as `WelcomeFlow` does. Called within
 * `FriendsStep`, the names typed and the opened email field would be gone after going back.
 */
export function useFindFriends() {
  const adding = useSend(addFriend, cleanName);
  const inviting = useSend(inviteByEmail);
  const [byEmail, setByEmail] = useState(false);
  return { adding, inviting, byEmail, setByEmail };
}

export function FriendsStep({ friends }: { friends: ReturnType<typeof useFindFriends> }) {
  const { c } = useTheme();
  const { adding, inviting, byEmail, setByEmail } = friends;
  // Keeps the value of the first render. Opened by a press in this step, the email field takes the
  // focus (`hadEmail` is false); when one comes back to a field opened before, it is true and the
  // keyboard does not come up by itself.
  const [hadEmail] = useState(byEmail);
  useEffect(() => {
    loadFriendLink();
  }, []);

  async function share() {
    const failure = await shareFriendLink();
    // Null means that nothing failed, and clears what stood there. The link and the email share
    // this one notice below both, so the later outcome replaces the earlier.
    inviting.setNotice(failure === null ? null : { tone: 'danger', text: failure });
  }
  return (
    <>
      <Heading title="Find your friends" text="Quivel is only about the people you add. Start with one." />
      <View style={styles.group}>
        <Field
          label="Their username"
          placeholder="Like @juniper"
          value={adding.text}
          onChangeText={adding.setText}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="off"
          returnKeyType="send"
          blurOnSubmit={false}
          onSubmitEditing={adding.submit}
        />
        <Button
          compact
          label="Add friend"
          icon="addPerson"
          busy={adding.busy}
          disabled={!adding.text.trim()}
          onPress={adding.submit}
        />
        {adding.notice && <Notice tone={adding.notice.tone}>{adding.notice.text}</Notice>}
      </View>
      <View style={[styles.group, styles.box, { borderColor: c.line }]}>
        <Text weight="bold">Not on Quivel yet?</Text>
        <Text size={14} tone="muted">
          Send your invite link. You’ll automatically be friends as soon as they join.
        </Text>
        <Button compact label="Share your invite link" icon="share" onPress={share} />
        {byEmail ? (
          <>
            <Field
              label="Their email"
              placeholder="juniper@example.com"
              value={inviting.text}
              onChangeText={inviting.setText}
              autoFocus={!hadEmail}
              keyboardType="email-address"
              autoCapitalize="none"
              autoCorrect={false}
              autoComplete="off"
              returnKeyType="send"
              blurOnSubmit={false}
              onSubmitEditing={inviting.submit}
            />
            <Button
              compact
              kind="secondary"
              label="Send invite"
              icon="send"
              busy={inviting.busy}
              disabled={!inviting.text.trim()}
              onPress={inviting.submit}
            />
          </>
        ) : (
          <TextButton
            compact
            role="link"
            label="Email an invite instead"
            onPress={() => setByEmail(true)}
            style={styles.link}
          />
        )}
        {inviting.notice && <Notice tone={inviting.notice.tone}>{inviting.notice.text}</Notice>}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  group: { gap: 10 },
  box: { borderWidth: 1, borderRadius: 18, padding: 16 },
  link: { alignSelf: 'flex-start' },
});
