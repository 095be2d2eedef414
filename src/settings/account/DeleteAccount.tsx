import { useState } from 'react';
import { api } from '@/core/api';
import { longDate } from '@/core/format';
import { sameSession } from '@/core/late';
import { endSessionLocally, useSession } from '@/core/session';
import { Button } from '@/ui/controls';
import { PasswordField } from '../PasswordField';
import { SheetForm, useSheetForm } from '../SheetForm';

export function DeleteAccount({ onClose }: { onClose: () => void }) {
  const [password, setPassword] = useState('');
  const { busy, error, send } = useSheetForm();
  const submit = () => password && send(() => deleteMine(password));
  return (
    <SheetForm
      title="Delete your account?"
      text="Your account is hidden right away and you're signed out everywhere. After 30 days it's removed for good: your profile, photo, friends and chats. Log in before then to keep it."
      error={error}
      busy={busy}
      onClose={onClose}
    >
      <PasswordField value={password} onChangeText={setPassword} autoFocus onSubmit={submit} />
      <Button kind="danger" label="Delete account" busy={busy} disabled={!password} onPress={submit} />
    </SheetForm>
  );
}

const LOST =
  'Your account may be set to be deleted: the connection broke before Quivel said so. Log in within 30 days to keep it.';

async function deleteMine(password: string) {
  const current = sameSession();
  const isSignedOut = () => useSession.getState().status === 'signedOut';
  const result = await api.deleteAccount(password);
  if (!result.ok) {
    if (result.error !== 'unreachable') return result;
    // The answer that got lost may have been a yes. Then the server doesn't know this phone any more, and says so.
    if (current()) await api.getAccount();
    if (isSignedOut()) await endSessionLocally(LOST);
    return result;
  }
  const note = `Your account is set to be deleted on ${longDate(result.data.deleteAfter)}. Log in before then to keep it.`;
  if (current()) await endSessionLocally(note);
  // The live connection may have signed this phone out first, without saying until when one may come back.
  if (isSignedOut()) await endSessionLocally(note);
  return result;
}
