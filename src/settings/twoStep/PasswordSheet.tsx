/*
 * Asks for the password before a change to two-step sign-in and hands the outcome to `onDone`. One
 * sheet serves all the actions, which differ in their words and in the colour of the button. It
 * doesn't close itself after a success: `onDone` has to see to that.
 */
import { useState } from 'react';
import type { TwoStepAction } from '@/core/api/security';
import { Button } from '@/ui/controls';
import { PasswordField } from '../PasswordField';
import { SheetForm, useSheetForm } from '../SheetForm';
import { changeWithPassword, type Outcome } from './twoStep';

/**
 * Looked up by the action itself, so a new `TwoStepAction` needs its entry here.
 */
const ACTIONS = {
  off: {
    title: 'Turn off two-step sign-in?',
    text: 'Your password alone will sign you in again. Your backup codes stop working.',
    button: 'Turn off',
  },
  'backup-codes': {
    title: 'New backup codes',
    text: 'You get 10 new codes. The old ones stop working.',
    button: 'Make new codes',
  },
  'remove-phone': {
    title: 'Stop texting codes?',
    text: 'Your number is removed. Codes go to your email only.',
    button: 'Stop texting',
  },
};

type Props = {
  action: TwoStepAction;
  onClose: () => void;
  onDone: (outcome: Outcome) => void;
};

export function PasswordSheet({ action, onClose, onDone }: Props) {
  const { title, text, button } = ACTIONS[action];
  const [password, setPassword] = useState('');
  const { busy, error, send } = useSheetForm();

  async function submit() {
    // The keyboard can submit too, and the disabled button doesn't stop that.
    if (!password) return;
    const result = await send(() => changeWithPassword(action, password));
    // After a failure, or without a result, the sheet stays open with the password still typed in.
    if (result?.ok) onDone(result.data);
  }

  return (
    <SheetForm title={title} text={text} error={error} busy={busy} onClose={onClose}>
      <PasswordField value={password} onChangeText={setPassword} autoFocus onSubmit={submit} />
      <Button
        kind={action === 'off' ? 'danger' : 'primary'}
        label={button}
        busy={busy}
        disabled={!password}
        onPress={submit}
      />
    </SheetForm>
  );
}
