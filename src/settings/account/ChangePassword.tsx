/*
 * Changes the password, rating the new one while it's typed, and by default signs out the other
 * devices. A submit first checks the new password on the phone and only then asks the server,
 * whose refusal ends up as the error of the sheet. After each request the list of devices is asked
 * for again under the key it shares with the devices section.
 */
import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { api } from '@/core/api';
import { askAgain } from '@/core/serverData';
import { passwordProblem, STRENGTH_LABELS, strengthOf } from '@/rules';
import { Button, Checkbox, Text } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { PasswordField } from '../PasswordField';
import { SheetForm, useSheetForm } from '../SheetForm';
import { DEVICES } from './Devices';

export function ChangePassword({ onClose }: { onClose: () => void }) {
  const [current, setCurrent] = useState('');
  const [wanted, setWanted] = useState('');
  const [signOutOthers, setSignOutOthers] = useState(true);
  const newField = useRef<TextInput>(null);
  const { busy, error, setError, send } = useSheetForm();
  const isWhole = current !== '' && wanted !== '';
  // Only feeds the line under the field and holds nothing back; what is refused is up to
  // `passwordProblem`. From 3 on, the label changes its colour.
  const strength = strengthOf(wanted);

  async function submit() {
    // The keyboard can submit past the disabled button. While a request runs, `busy` keeps a
    // second submit from writing its own error into the sheet.
    if (!isWhole || busy) return;
    const problem = passwordProblem(wanted);
    if (problem) return setError(problem);
    const result = await send(() => api.changePassword(current, wanted, signOutOthers));
    // Comes before the result is looked at: after a lost answer the other devices may be signed
    // out already.
    askAgain(DEVICES);
    // Has to come after `send`, which has just set the bare message: this one replaces it. Without
    // an answer the phone can't tell whether the old password or the new one holds now.
    if (result && !result.ok && result.error === 'unreachable') {
      setError(`${result.message} If your new password works already, it was changed all the same.`);
    }
    if (!result?.ok) return;
    onClose();
    inform('Password changed', signOutOthers ? 'Your other devices were signed out.' : undefined);
  }

  return (
    <SheetForm title="Change password" error={error} busy={busy} onClose={onClose}>
      <PasswordField
        label="Current password"
        value={current}
        onChangeText={setCurrent}
        autoFocus
        returnKeyType="next"
        onSubmit={() => newField.current?.focus()}
      />
      <PasswordField
        ref={newField}
        label="New password"
        value={wanted}
        onChangeText={setWanted}
        autoComplete="new-password"
        onSubmit={submit}
      />
      {wanted !== '' && (
        <Text
          size={14}
          weight="bold"
          tone={strength >= 3 ? 'online' : 'muted'}
          accessibilityLiveRegion="polite"
        >
          {STRENGTH_LABELS[strength]}
        </Text>
      )}
      <Checkbox value={signOutOthers} onChange={setSignOutOthers}>
        <Text size={15}>Sign out of all other devices</Text>
      </Checkbox>
      <Button label="Change password" busy={busy} disabled={!isWhole} onPress={submit} />
    </SheetForm>
  );
}
