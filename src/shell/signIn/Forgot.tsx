/*
 * Asks for a username or email, requests a reset link for it, then swaps the form for a
 * confirmation. Which of the two shows depends on sentTo alone: null means the form. Both views
 * use the same send, and the identifier stays in state, so the confirmation can ask for another
 * link without a field of its own.
 */
import { useId, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { forgotPassword } from '@/core/api/auth';
import { described } from '@/platform/fields';
import { Button, Field, Notice, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { useBusy } from '@/ui/useBusy';
import { AuthHero } from './AuthHero';
import { AUTH_COLUMN, AuthScreen } from './AuthScreen';
import { backToLogin } from './backToLogin';
import { FORGOT_HEAD } from './heads';

/** Sends a link by e-mail; the new password is chosen where that link leads. */
export function Forgot() {
  const { c } = useTheme();
  const [identifier, setIdentifier] = useState('');
  // The trimmed text of the last request that worked, which the confirmation shows.
  const [sentTo, setSentTo] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);
  // Ties the error notice to the field, so that a screen reader can read them together.
  const problem = useId();
  const { busy, run } = useBusy();

  async function send() {
    // " ana " is sent and later shown as "ana". Spaces alone count as nothing, and stop here
    // before any request.
    const to = identifier.trim();
    if (!to) {
      setError('Enter your username or email.');
      return;
    }
    // The old error is cleared inside the callback, so it goes when the request starts and not
    // before.
    const result = await run(() => {
      setError(null);
      return forgotPassword(to);
    });
    // A missing result changes nothing on the screen. When a resend works, sentTo gets the same
    // text again and the confirmation stays as it is; when it fails, the error shows in the
    // confirmation's own notice.
    if (result?.ok) setSentTo(to);
    else if (result) setError(result.message);
  }

  if (sentTo === null) {
    return (
      <AuthScreen>
        <AuthHero {...FORGOT_HEAD} onBack={backToLogin} />
        <View style={[AUTH_COLUMN, styles.form]}>
          {error && <Notice id={problem}>{error}</Notice>}
          <Field
            label="Username or email"
            {...described(problem, error, true)}
            value={identifier}
            onChangeText={setIdentifier}
            autoFocus
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="username"
            returnKeyType="send"
            blurOnSubmit={false}
            onSubmitEditing={send}
          />
          <Button label="Email me a link" busy={busy} onPress={send} />
          <Button label="Back to log in" kind="ghost" onPress={backToLogin} />
        </View>
      </AuthScreen>
    );
  }
  // Nothing sets sentTo back to null, so from here the ways on are another link or the login
  // screen. The text keeps to "If", and so doesn't say whether such an account exists.
  return (
    <AuthScreen>
      <AuthHero title="Check your email" subtitle="Almost there." onBack={backToLogin} />
      <View style={[AUTH_COLUMN, styles.sent]}>
        <View style={[styles.circle, { backgroundColor: c.accentSoft }]}>
          <Icon name="mail" size={34} color={c.accentText} strokeWidth={1.8} />
        </View>
        <Text style={styles.text} accessibilityLiveRegion="polite">
          If <Text weight="bold">{sentTo}</Text> has a Quivel account, we sent a link to its email. It works
          for 1 hour.
        </Text>
        <Text size={14} tone="muted" style={styles.centred}>
          Nothing after a few minutes? Check spam, or send another.
        </Text>
        {error && <Notice>{error}</Notice>}
        <View style={styles.buttons}>
          <Button label="Back to log in" onPress={backToLogin} />
          <Button label="Send another link" kind="ghost" busy={busy} onPress={send} />
        </View>
      </View>
    </AuthScreen>
  );
}

const styles = StyleSheet.create({
  form: { padding: 24, gap: 18 },
  sent: { padding: 24, gap: 16, alignItems: 'center' },
  circle: {
    width: 72,
    height: 72,
    borderRadius: 36,
    marginTop: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
  /** The whole width, so that a long address breaks. */
  text: { alignSelf: 'stretch', lineHeight: 23, textAlign: 'center' },
  centred: { textAlign: 'center' },
  buttons: { alignSelf: 'stretch', marginTop: 8, gap: 16 },
});
