import { create } from 'zustand';
import { cx } from '@/core/api';
import type { DirectoryEntry } from '@/core/constellationRecords';
import type { ApiResult } from '@/core/http';
import { keepSame } from '@/core/keepSame';
import { sameSession } from '@/core/late';
import { findsOwnKeys } from '@/core/ownKeys';
import { onSignOut } from '@/core/session';
import { useIsMember } from '@/core/stores/arriving';
import { askAfterChanges, type Place, withUnsaved } from '@/core/unsaved';

/**
 * The constellations that the dashboard and the directory list, as the newest answer has them: what I do about one
 * shows in both.
 */
const useListed = findsOwnKeys(create<Record<string, DirectoryEntry>>()(() => ({})));
onSignOut(() => useListed.setState({}, true));

const keyOf = (id: string) => `listed ${id}`;

export const listedAt = (id: string): Place<DirectoryEntry> => ({
  key: keyOf(id),
  getState: () => useListed.getState()[id],
  setState: (fields) =>
    useListed.setState((held) => (held[id] ? { [id]: { ...held[id], ...fields } } : held)),
});

/** Asks for a list, and keeps what it says of each constellation. */
async function listing<Answer>(
  ask: () => Promise<ApiResult<Answer>>,
  entriesIn: (answer: Answer) => DirectoryEntry[],
): Promise<ApiResult<Answer>> {
  const current = sameSession();
  const result = await askAfterChanges(ask);
  if (result.ok && current()) {
    const entries = entriesIn(result.data).map((entry) => [entry.id, withUnsaved(keyOf(entry.id), entry)]);
    useListed.setState((held) => keepSame(held, { ...held, ...Object.fromEntries(entries) }));
  }
  return result;
}

export const discover = () => listing(cx.discover, ({ suggestions }) => suggestions);

export const search = (...what: Parameters<typeof cx.directory>) =>
  listing(
    () => cx.directory(...what),
    ({ results }) => results,
  );

/** A listed constellation as it is now. */
export function useEntry(found: DirectoryEntry): DirectoryEntry {
  const entry = useListed((listed) => listed[found.id]) ?? found;
  const joined = useIsMember(entry);
  return entry.joined === joined ? entry : { ...entry, joined };
}
