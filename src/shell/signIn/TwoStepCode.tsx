/*
 * Takes the second step of a login, either the code that was sent or a backup code, and trades it
 * with the current challenge for a session. Typing runs through type(), which submits a full sent
 * code by itself, while Return and the button call submit() directly. A resend replaces the
 * challenge that later submits and resends use. Both calls go through their own useBusy, so
 * neither overlaps itself, and both report through the one notice. An expired challenge shows its
 * message briefly, then onBack leaves the screen.
 */
import { useEffect, useId, useRef, useState } from 'react';
import { StyleSheet, type TextInput, type TextInputProps, View } from 'react-native';
import { loginWithCode, resendLoginCode, type TwoStepChallenge } from '@/core/api/auth';
import { longDate } from '@/core/format';
import { described } from '@/platform/fields';
import { cleanCode, TWO_STEP_CODE_LENGTH } from '@/rules';
import { useNow } from '@/ui/clocks';
import { Button, Field, Notice, Text, TextButton } from '@/ui/controls';
import { confirm } from '@/ui/overlays';
import { useBack } from '@/ui/useBack';
import { useBusy } from '@/ui/useBusy';

/**
 * Used three times: for the wait after mounting, for the wait after a resend, and as the cap on
 * what NewCode shows.
 */
const COOL_DOWN_SECONDS = 30;
const EXPIRED_SHOWN_MS = 2500;
/**
 * Eight characters and one hyphen, as in k7m2-9xqd. The field is cut to this, while submit()
 * counts without the hyphen.
 */
const BACKUP_CODE_MAX = 9;
const BACKUP_CODE_LENGTH = 8;

const sentBy = (method: string) => (method === 'sms' ? 'texted' : 'emailed');
const inSeconds = (seconds: number) => Date.now() + seconds * 1000;

type Props = { ask: TwoStepChallenge; keepSignedIn: boolean; onBack: () => void };

export function TwoStepCode({ ask, keepSignedIn, onBack }: Props) {
  // ask is only the starting value. After a resend, the text on screen and the calls use the
  // state, not the prop.
  const [challenge, setChallenge] = useState(ask);
  const [code, setCode] = useState('');
  const [isBackup, setIsBackup] = useState(false);
  const [notice, setNotice] = useState<{ tone: 'danger' | 'good'; text: string } | null>(null);
  // The first code counts as just sent, so the wait begins on mounting.
  const [nextCodeAt, setNextCodeAt] = useState(() => inSeconds(COOL_DOWN_SECONDS));
  const [expired, setExpired] = useState(false);
  const about = useId();
  const field = useRef<TextInput>(null);
  /** A full code goes out by itself, but only once. */
  const lastSent = useRef('');
  const check = useBusy();
  useBack(onBack);
  const resending = useBusy();

  // Leaves the message readable before going back. The cleanup stops the timer if the screen
  // closes first, and a changed onBack starts the wait afresh.
  useEffect(() => {
    if (!expired) return;
    const timer = setTimeout(onBack, EXPIRED_SHOWN_MS);
    return () => clearTimeout(timer);
  }, [expired, onBack]);

  const fail = (text: string) => setNotice({ tone: 'danger', text });

  // Takes the text as an argument because type() calls it before the new code state has been
  // rendered.
  async function submit(typed: string) {
    const cleaned = cleanCode(typed);
    // k7m2-9xqd has 9 characters, 8 without its hyphen, so a code passes this check with or
    // without it.
    if (isBackup && cleaned.replace('-', '').length !== BACKUP_CODE_LENGTH) {
      fail('Backup codes look like k7m2-9xqd.');
      return;
    }
    if (!isBackup && cleaned.length !== TWO_STEP_CODE_LENGTH) {
      fail(`Enter the ${TWO_STEP_CODE_LENGTH}-digit code.`);
      return;
    }
    const result = await check.run(() => {
      setNotice(null);
      return loginWithCode(challenge.challenge, cleaned, keepSignedIn);
    });
    // Null means that another check was still running, and that one handles its own outcome. After
    // a success nothing is left to do here.
    if (!result || result.ok) return;
    // The dialog is awaited first, so the user has read it before the screen goes back.
    if (result.reason === 'deletion_scheduled') {
      await tellDeletion(result.deleteAfter);
      onBack();
      return;
    }
    fail(result.message);
    // The typed code and lastSent stay as they are here, since the effect above is about to leave
    // the screen.
    if (result.expired) {
      setExpired(true);
      return;
    }
    setCode('');
    // Without this, typing the same digits again after a failure would not send them by
    // themselves.
    lastSent.current = '';
    field.current?.focus();
  }

  function type(text: string) {
    if (isBackup) {
      setCode(text.trim().slice(0, BACKUP_CODE_MAX));
      return;
    }
    // Other characters go before the cut, so a space within a pasted code doesn't cost it its last
    // digit.
    const digits = text.replace(/\D/g, '').slice(0, TWO_STEP_CODE_LENGTH);
    setCode(digits);
    // Digits that arrive during a running check stay in the field but aren't sent from here.
    if (digits.length < TWO_STEP_CODE_LENGTH || digits === lastSent.current || check.busy) return;
    lastSent.current = digits;
    submit(digits);
  }

  // Without a method the server is asked for another code with none named. The alternatives pass
  // theirs.
  async function sendNew(method?: string) {
    const result = await resending.run(() => {
      setNotice(null);
      return resendLoginCode(challenge.challenge, method);
    });
    if (!result) return;
    if (!result.ok) {
      fail(result.message);
      setExpired(result.expired);
      return;
    }
    const { twoStep } = result;
    // From here on the new challenge is the one submitted, and the wait for another code starts
    // over.
    setChallenge(twoStep);
    setNextCodeAt(inSeconds(COOL_DOWN_SECONDS));
    setCode('');
    setNotice({ tone: 'good', text: `New code ${sentBy(twoStep.method)} to ${twoStep.sentTo}.` });
  }

  // The field's key changes with the mode, so a new input mounts, takes the focus and gets that
  // mode's keyboard and label.
  function changeMode() {
    setIsBackup(!isBackup);
    setCode('');
    setNotice(null);
  }

  return (
    <View style={styles.column}>
      <View style={styles.head}>
        <Text display size={28} accessibilityRole="header">
          {isBackup ? 'Use a backup code' : 'Enter your code'}
        </Text>
        <Text size={15} tone="muted">
          {isBackup
            ? 'Type one of the backup codes you saved when you turned on two-step sign-in. Each one works once.'
            : `We ${sentBy(challenge.method)} a ${TWO_STEP_CODE_LENGTH}-digit code to ${challenge.sentTo}. It works for 10 minutes.`}
        </Text>
      </View>
      {notice && (
        <Notice id={about} tone={notice.tone}>
          {notice.text}
        </Notice>
      )}
      <Field
        key={isBackup ? 'backup' : 'code'}
        ref={field}
        value={code}
        onChangeText={type}
        autoFocus
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="go"
        {...described(about, notice?.text, notice?.tone === 'danger')}
        blurOnSubmit={false}
        onSubmitEditing={() => submit(code)}
        {...(isBackup ? backupField : codeField)}
      />
      <Button label="Sign in" busy={check.busy} onPress={() => submit(code)} />
      <View style={styles.links}>
        {!isBackup && (
          <>
            <NewCode at={nextCodeAt} onPress={() => sendNew()} />
            {challenge.alternatives.map((method) => (
              <TextButton
                key={method}
                label={method === 'sms' ? 'Text it to me instead' : 'Email it to me instead'}
                onPress={() => sendNew(method)}
              />
            ))}
          </>
        )}
        <TextButton
          label={isBackup ? 'Use the code we sent instead' : 'Use a backup code'}
          onPress={changeMode}
        />
        <TextButton label="Back to log in" tone="muted" onPress={onBack} />
      </View>
    </View>
  );
}

/** Counts down on its own, so that only this line is drawn every second. */
function NewCode({ at, onPress }: { at: number; onPress: () => void }) {
  const now = useNow(1000, Date.now);
  // Rounded up, so 12,400 ms left reads 13s and the button stays disabled until the time is really
  // reached. The clock ticks once a second and can lag behind a fresh `at`: 30,200 ms would give
  // 31, which the cap turns into 30.
  const left = Math.min(COOL_DOWN_SECONDS, Math.ceil((at - now) / 1000));
  const waits = left > 0;
  return (
    <TextButton
      label={waits ? `Send a new code in ${left}s` : 'Send a new code'}
      disabled={waits}
      onPress={onPress}
    />
  );
}

/**
 * The message falls back to "soon" when longDate gives nothing for the date.
 */
const tellDeletion = (deleteAfter: string) =>
  confirm({
    title: 'This account is set to be deleted',
    message: `It will be deleted on ${longDate(deleteAfter) || 'soon'}. Go back and log in again, then choose Restore.`,
    confirmLabel: 'OK',
  });

const styles = StyleSheet.create({
  column: { gap: 18 },
  head: { gap: 4 },
  links: { alignItems: 'center', gap: 4 },
  digits: { fontSize: 24, letterSpacing: 8 },
});

/**
 * Reads styles.digits while the module loads, so it has to stand below the styles.
 */
const codeField: TextInputProps & { label: string } = {
  label: 'Code',
  placeholder: '123456',
  keyboardType: 'number-pad',
  autoComplete: 'one-time-code',
  style: styles.digits,
};

/**
 * Has no number pad, because backup codes contain letters.
 */
const backupField: TextInputProps & { label: string } = {
  label: 'Backup code',
  placeholder: 'xxxx-xxxx',
  autoComplete: 'off',
};
