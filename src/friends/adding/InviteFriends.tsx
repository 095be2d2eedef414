/*
 * Draws the card with the e-mail field and passes what is typed through the shared send hook. The
 * hook trims the text, ignores an empty one or a second submit while busy, and hands the rest to
 * the check here, which either refuses it or sends the invite. Both ways end in an outcome that is
 * shown as the notice.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Field, Notice, Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { inviteByEmail } from './inviteByEmail';
import { type Outcome, useSend } from './useSend';

const ADDRESS = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

const inviteIfValid = async (address: string): Promise<Outcome> =>
  ADDRESS.test(address) ? inviteByEmail(address) : { tone: 'danger', text: 'Enter a valid email address.' };

/** Sends somebody an invite by e-mail. */
export function InviteFriends() {
  const { c } = useTheme();
  const { text, setText, busy, notice, setNotice, submit } = useSend(inviteIfValid);
  // Typing drops the last notice, so it doesn't stand beside a different address.
  const type = (typed: string) => {
    setText(typed);
    setNotice(null);
  };
  return (
    <View style={[styles.card, { backgroundColor: c.surface }]}>
      <View style={styles.pitch}>
        <Text display size={20} level={2} accessibilityRole="header">
          Invite your friends
        </Text>
        <Text size={14} tone="muted">
          Not on Quivel yet? We'll email them an invite from you. When they join, you're friends.
        </Text>
      </View>
      <Field
        label="Their email"
        placeholder="juniper@example.com"
        value={text}
        onChangeText={type}
        autoFocus
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
        maxLength={320}
        returnKeyType="send"
        blurOnSubmit={false}
        onSubmitEditing={submit}
      />
      {notice && <Notice tone={notice.tone}>{notice.text}</Notice>}
      <Button compact label="Send invite" icon="send" busy={busy} disabled={!text.trim()} onPress={submit} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: 22, padding: 18, gap: 12 },
  pitch: { gap: 4 },
});
