/*
 * Takes a new address and the password and asks the server to send a confirm link to that address.
 * A refusal becomes the error of the sheet, which stays open with what was typed. After a success
 * the sheet closes and a notice tells where the link went; the email itself changes only once that
 * link is followed.
 */
import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { changeEmail } from '@/core/api/security';
import { refreshAccount } from '@/core/stores/account';
import { Button, Field } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { PasswordField } from '../PasswordField';
import { SheetForm, useSheetForm } from '../SheetForm';

export function ChangeEmail({ onClose }: { onClose: () => void }) {
  const [typed, setTyped] = useState('');
  const [password, setPassword] = useState('');
  const passwordField = useRef<TextInput>(null);
  const { busy, error, send } = useSheetForm();
  // Spaces at the ends are neither counted nor sent, so a field with nothing but spaces is empty.
  // The password goes out just as typed.
  const email = typed.trim();
  const isWhole = email !== '' && password !== '';

  async function submit() {
    // The keyboard's submit key calls this as well, and a disabled button doesn't stop it.
    if (!isWhole) return;
    const result = await send(() => changeEmail(email, password));
    // After a lost answer, too: the new address may be waiting already.
    refreshAccount();
    if (!result?.ok) return;
    onClose();
    inform(
      'Check your new email',
      `We sent a confirm link to ${email}. Your email changes when you click it.`,
    );
  }

  return (
    <SheetForm title="Change email" error={error} busy={busy} onClose={onClose}>
      <Field
        label="New email"
        value={typed}
        onChangeText={setTyped}
        autoFocus
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
        returnKeyType="next"
        blurOnSubmit={false}
        onSubmitEditing={() => passwordField.current?.focus()}
      />
      <PasswordField ref={passwordField} value={password} onChangeText={setPassword} onSubmit={submit} />
      <Button label="Send confirm link" busy={busy} disabled={!isWhole} onPress={submit} />
    </SheetForm>
  );
}
