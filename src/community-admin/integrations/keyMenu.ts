/*
 * Offers to reset or delete an existing key, and words when it was last used. Both actions ask for
 * confirmation, call the server and, if that worked, ask for the integrations again, so that the
 * list on screen follows. A refusal is told to the user and changes nothing here.
 */
import { integrations } from '@/core/api';
import type { ApiKey } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { whileSignedIn } from '@/core/late';
import { doSurely } from '@/core/lostAnswers';
import { askAgain } from '@/core/serverData';
import { secondsAgo, shortAgo } from '@/core/shortAgo';
import { cxSay } from '@/core/stores/constellations';
import { askPassword } from '@/ui/night/askText';
import { confirm, runChoice } from '@/ui/overlays';

/** Names what the integrations screen asks for, with the constellation's id behind it. */
export const INTEGRATIONS = 'integrations';

/**
 * Below 60 seconds no number is shown: 59 gives "Used just now", 60 gives "Used 1 min ago".
 */
export function lastUse(lastUsedAt: string | null, now: number) {
  if (lastUsedAt === null) return 'Never used';
  return `Used ${secondsAgo(lastUsedAt, now) < 60 ? 'just now' : shortAgo(lastUsedAt, now)}`;
}

/** What can be done with a key. `onSecret` is told the new one, which is kept nowhere else. */
export const openKeyMenu = (cid: string, key: ApiKey, onSecret: (secret: string) => void) =>
  runChoice(
    [
      { key: 'reset', label: 'Reset key', icon: 'refresh', run: () => reset(cid, key, onSecret) },
      { key: 'delete', label: 'Delete', icon: 'trash', danger: true, run: () => remove(cid, key) },
    ],
    key.name,
  );

async function reset(cid: string, { id, name }: ApiKey, onSecret: (secret: string) => void) {
  const sure = await confirm({
    title: `Reset the key for ${name}?`,
    message: 'The old key stops working straight away.',
    confirmLabel: 'Reset key',
  });
  if (!sure) return;
  // The callback reports how it went: false after a refusal, true once the new secret has been
  // handed on.
  await askPassword(async (password) => {
    const result = await whileSignedIn(integrations.resetKey(cid, id, password));
    if (!result.ok) {
      cxSay(result.message);
      return false;
    }
    // The secret comes with this answer alone; the list that is asked for next doesn't bring it.
    onSecret(result.data.secret);
    askAgain([INTEGRATIONS, cid]);
    return true;
  });
}

/**
 * Takes a confirmation but, unlike a reset, no password.
 */
async function remove(cid: string, { id, name }: ApiKey) {
  const sure = await confirm({
    title: `Delete ${name}?`,
    message: 'The key stops working and its bot leaves. Its messages stay.',
    confirmLabel: 'Delete',
    danger: true,
  });
  if (!sure) return;
  const result = await doSurely(() => integrations.deleteKey(cid, id));
  if (!result.ok) return cxSay(result.message);
  haptic.success();
  askAgain([INTEGRATIONS, cid]);
}
