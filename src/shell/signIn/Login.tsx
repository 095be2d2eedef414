/*
 * Logs a user in by username or email and password. One submit checks the fields, calls login and
 * sorts the answer: a message goes into the notice, a two-step challenge puts TwoStepCode in the
 * form's place, and a scheduled deletion leads to a question and, after a yes, to a second login
 * that restores the account. The head gets lower and loses its example when the window is short
 * for the size of the text.
 */
import { useId, useRef, useState } from 'react';
import { StyleSheet, type TextInput, useWindowDimensions, View } from 'react-native';
import { login, type TwoStepChallenge } from '@/core/api/auth';
import { longDate } from '@/core/format';
import { useSession } from '@/core/session';
import { described } from '@/platform/fields';
import { hasTouchScreen } from '@/platform/touchScreen';
import { useWindowSize } from '@/platform/windowSize';
import { Button, Checkbox, Field, Notice, Text, TextButton } from '@/ui/controls';
import { openScreen } from '@/ui/openScreen';
import { confirm } from '@/ui/overlays';
import { useBusy } from '@/ui/useBusy';
import { AuthHero } from './AuthHero';
import { AUTH_COLUMN, AuthScreen } from './AuthScreen';
import { LoginHeroContent } from './LoginHeroContent';
import { TwoStepCode } from './TwoStepCode';

/** The window's height that shows everything. On a lower one the head is shorter, or nobody new would see where to go. */
const ALL = 890;

export function Login() {
  const [identifier, setIdentifier] = useState('');
  const [password, setPassword] = useState('');
  // Goes along with the login and, if a code is asked for, on to TwoStepCode, so the choice made
  // in the form holds for both steps.
  const [keepSignedIn, setKeepSignedIn] = useState(true);
  const [error, setError] = useState<string | null>(null);
  // While this is set, the code step stands where the form was. The form's values live in this
  // component and so outlast the swap.
  const [challenge, setChallenge] = useState<TwoStepChallenge | null>(null);
  // Gives way to an error, so the two notices don't stand together; once the error is cleared, it
  // shows again.
  const signedOutNote = useSession((s) => s.signedOutNote);
  const problem = useId();
  const identifierField = useRef<TextInput>(null);
  const passwordField = useRef<TextInput>(null);
  const { busy, run } = useBusy();
  const { height } = useWindowSize();
  const { fontScale } = useWindowDimensions();
  // Larger text needs a higher window. At a font scale of 1.2 the limit is 890 × 1.2 = 1068, so a
  // window of 900 counts as low, though at a scale of 1 it doesn't.
  const isLow = height < ALL * fontScale;

  /** Once it has worked there is nothing left to do here: the session takes the app to its screens. */
  const submit = async (restore = false) => {
    // The identifier is trimmed, here and in the request, but the password is taken as typed,
    // since a space may be part of it. The focus goes to the first of the two fields that is
    // empty.
    if (!identifier.trim() || !password) {
      setError('Enter your username or email and password.');
      (identifier.trim() ? passwordField : identifierField).current?.focus();
      return;
    }
    // The handlers below call submit() without an argument. Passed on directly, a press event
    // would land in restore and count as true.
    const result = await run(() => {
      setError(null);
      return login({ identifier: identifier.trim(), password, keepSignedIn, restore });
    });
    // No message is set here for a missing result, a success or update_required. What is left past
    // this line is a refusal that this screen must deal with.
    if (!result || result.ok || result.reason === 'update_required') return;
    // The first run is over by the time the question is asked. After a yes, the same identifier
    // and password go out again with restore set; after a no, the form stays as it was, without an
    // error.
    if (result.reason === 'two_step') setChallenge(result.twoStep);
    else if (result.reason !== 'deletion_scheduled') setError(result.message);
    else if (await wantsToRestore(result.deleteAfter)) submit(true);
  };

  // Whoever comes back from the code finds the identifier still there, and has only the password
  // to type again.
  function leaveCode() {
    setChallenge(null);
    setPassword('');
  }

  return (
    <AuthScreen>
      <AuthHero tall={!isLow}>
        <LoginHeroContent brief={isLow} />
      </AuthHero>
      <View style={[AUTH_COLUMN, styles.form]}>
        {challenge ? (
          <TwoStepCode ask={challenge} keepSignedIn={keepSignedIn} onBack={leaveCode} />
        ) : (
          <>
            <View>
              <Text display size={28} accessibilityRole="header">
                Welcome back!
              </Text>
              <Text size={15} tone="muted">
                Good to have you back.
              </Text>
            </View>
            {error ? (
              <Notice id={problem}>{error}</Notice>
            ) : (
              signedOutNote && <Notice tone="info">{signedOutNote}</Notice>
            )}
            <Field
              ref={identifierField}
              autoFocus={!hasTouchScreen}
              label="Username or email"
              {...described(problem, error, true)}
              value={identifier}
              onChangeText={(next) => {
                // The error speaks of what was submitted, so an edit in either field takes it
                // away.
                setIdentifier(next);
                setError(null);
              }}
              autoCapitalize="none"
              autoCorrect={false}
              autoComplete="username"
              returnKeyType="next"
              blurOnSubmit={false}
              onSubmitEditing={() => passwordField.current?.focus()}
            />
            <View>
              <Field
                ref={passwordField}
                label="Password"
                {...described(problem, error, true)}
                secure
                value={password}
                onChangeText={(next) => {
                  setPassword(next);
                  setError(null);
                }}
                autoCapitalize="none"
                autoComplete="current-password"
                returnKeyType="go"
                blurOnSubmit={false}
                onSubmitEditing={() => submit()}
              />
              <TextButton
                role="link"
                label="Forgot password?"
                onPress={() => openScreen('/forgot')}
                style={styles.forgot}
              />
            </View>
            <Checkbox value={keepSignedIn} onChange={setKeepSignedIn}>
              <Text size={15}>Keep me signed in</Text>
            </Checkbox>
            <Button label="Log in" busy={busy} onPress={() => submit()} />
            <View style={styles.newHere}>
              <Text size={15} tone="muted">
                New here?{' '}
              </Text>
              <TextButton role="link" label="Create an account" onPress={() => openScreen('/register')} />
            </View>
          </>
        )}
      </View>
    </AuthScreen>
  );
}

/**
 * Settles the yes or no that submit waits for. It changes nothing itself: the restoring is done by
 * the login that follows.
 */
const wantsToRestore = (deleteAfter: string) =>
  confirm({
    title: 'Restore your account?',
    message: `This account is set to be deleted on ${longDate(deleteAfter) || 'soon'}. Log in to keep it: everything stays as it was.`,
    confirmLabel: 'Restore and log in',
  });

const styles = StyleSheet.create({
  form: { paddingHorizontal: 24, paddingTop: 26, gap: 18 },
  forgot: { alignSelf: 'flex-end' },
  newHere: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center' },
});
