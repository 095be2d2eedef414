/*
 * Turns on codes by email or text in two steps within one sheet. The first takes the password, and
 * a number for texts, and has a code sent; the second takes that code and hands the outcome to
 * `onDone`. `sentTo` decides which step is shown: null means the first. Both steps share one form,
 * and thus its busy state and its error.
 */
import { useRef, useState } from 'react';
import { StyleSheet, type TextInput } from 'react-native';
import { type CodeMethod, startTwoStep } from '@/core/api/security';
import { TWO_STEP_CODE_LENGTH } from '@/rules';
import { Button, Field, TextButton } from '@/ui/controls';
import { PasswordField } from '../PasswordField';
import { SheetForm, useSheetForm } from '../SheetForm';
import { confirmCode, type Outcome } from './twoStep';

const WAYS = {
  email: {
    title: 'Turn on two-step sign-in',
    about:
      "Each time you sign in on a new device, we'll email you a 6-digit code to enter after your password.",
    sent: 'emailed',
  },
  sms: {
    title: 'Get codes by text',
    about: 'Codes will be texted to this number when you sign in. Standard text rates may apply.',
    sent: 'texted',
  },
};

type Props = {
  method: CodeMethod;
  smsAvailable: boolean;
  onClose: () => void;
  onDone: (outcome: Outcome) => void;
};

/** Turns codes on: the first one has to come back, which proves that it arrives. */
export function StartSheet({ method, smsAvailable, onClose, onDone }: Props) {
  const { title, about, sent } = WAYS[method];
  const [phone, setPhone] = useState('');
  const [password, setPassword] = useState('');
  const [code, setCode] = useState('');
  /** Set while a code is asked for. */
  const [sentTo, setSentTo] = useState<string | null>(null);
  const passwordField = useRef<TextInput>(null);
  const form = useSheetForm();
  const { busy, error } = form;
  const isText = method === 'sms';
  // The password is always needed. For texts, so are a number that isn't just spaces and a server
  // that can send them.
  const canSend = password !== '' && (!isText || (smsAvailable && phone.trim() !== ''));

  async function sendCode() {
    if (!canSend) return;
    // The number goes out as it was typed; only the check above trims it.
    const result = await form.send(() => startTwoStep(method, password, isText ? phone : undefined));
    if (!result?.ok) return;
    // Digits from an earlier code must not greet the user when the second step opens again.
    setCode('');
    setSentTo(result.data.sentTo);
  }

  // Called on the last digit, by the keyboard and by the button, so it checks the length itself.
  async function check(digits: string) {
    if (digits.length < TWO_STEP_CODE_LENGTH) return;
    const result = await form.send(() => confirmCode(method, digits));
    if (!result) return;
    if (result.ok) onDone(result.data);
    // A code that nobody has looked at may still be right.
    else if (result.error !== 'unreachable') setCode('');
  }

  // Takes pasted text as well: with a length of 6, "123 456" becomes 123456 and is sent without a
  // press on Confirm.
  function type(text: string) {
    const digits = text.replace(/\D/g, '').slice(0, TWO_STEP_CODE_LENGTH);
    setCode(digits);
    // A seventh digit is cut off and leaves the code as it was. Without the comparison, it would
    // send the same code again.
    if (digits !== code && digits.length === TWO_STEP_CODE_LENGTH) check(digits);
  }

  // Returns to the first step, where the number and password are still filled in, so one press
  // sends a new code. The error belongs to the old code and would otherwise show there.
  function startAgain() {
    form.setError(null);
    setSentTo(null);
  }

  // Both steps return a `SheetForm` in the same place, so React keeps the sheet. The key on the
  // code field makes React mount it anew rather than reuse the number field, so that `autoFocus`
  // works.
  if (sentTo !== null) {
    return (
      <SheetForm
        title={title}
        text={`We ${sent} a code to ${sentTo}. Enter it to finish.`}
        error={error}
        busy={busy}
        onClose={onClose}
      >
        <Field
          key="code"
          label="Code"
          value={code}
          onChangeText={type}
          autoFocus
          keyboardType="number-pad"
          autoComplete="one-time-code"
          returnKeyType="go"
          blurOnSubmit={false}
          onSubmitEditing={() => check(code)}
          style={styles.digits}
        />
        <Button
          label="Confirm"
          busy={busy}
          disabled={code.length < TWO_STEP_CODE_LENGTH}
          onPress={() => check(code)}
        />
        <TextButton label="Send it again" disabled={busy} onPress={startAgain} />
      </SheetForm>
    );
  }
  return (
    <SheetForm title={title} text={about} error={error} busy={busy} onClose={onClose}>
      {isText && (
        <Field
          label="Mobile number"
          value={phone}
          onChangeText={setPhone}
          autoFocus
          placeholder="(555) 010-0142"
          keyboardType="phone-pad"
          autoComplete="tel"
          returnKeyType="next"
          blurOnSubmit={false}
          onSubmitEditing={() => passwordField.current?.focus()}
        />
      )}
      <PasswordField
        ref={passwordField}
        value={password}
        onChangeText={setPassword}
        autoFocus={!isText}
        onSubmit={sendCode}
      />
      <Button label="Send code" busy={busy} disabled={!canSend} onPress={sendCode} />
    </SheetForm>
  );
}

const styles = StyleSheet.create({ digits: { fontSize: 24, letterSpacing: 8 } });
