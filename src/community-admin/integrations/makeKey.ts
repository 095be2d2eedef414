/*
 * Makes an API key and copes with an answer that got lost on the way.
 */
import { integrations } from '@/core/api';
import { whileSignedIn } from '@/core/late';
import { makeOnce } from '@/core/lostAnswers';

type NewKey = Parameters<typeof integrations.makeKey>[1];

/** Nobody has seen the secret of a key whose answer was lost: it gets a new one. */
export async function makeKey(cid: string, key: NewKey, password: string) {
  // Taken before anything is made: only against these ids can a key from a lost request be told
  // from an older one with the same name and scopes.
  const before = await whileSignedIn(integrations.load(cid));
  if (!before.ok) return before;
  const known = before.data.keys.map(({ id }) => id);
  return makeOnce(
    ['key', cid, key],
    () => integrations.makeKey(cid, key, password),
    async () => {
      const now = await whileSignedIn(integrations.load(cid));
      if (!now.ok) return now;
      // The name is compared trimmed, because the form sends it as typed.
      const made = now.data.keys.find(
        ({ id, name, scopes }) =>
          !known.includes(id) && name === key.name.trim() && hasSame(scopes, key.scopes),
      );
      return made ? integrations.resetKey(cid, made.id, password) : { ok: true, data: undefined };
    },
  );
}

/**
 * The order of the scopes doesn't matter.
 */
const hasSame = (some: readonly string[], others: readonly string[]) =>
  some.length === others.length && some.every((one) => others.includes(one));
