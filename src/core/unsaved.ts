import type { ApiResult } from './http';
import { isSame, keepSame } from './keepSame';
import { sameSession } from './late';
import { untold } from './patience';
import { onSignOut } from './session';
import { wait } from './wait';

/** Where something is held: a store, or one record in it, which has its id as its key. A store is its own key. */
export type Place<T> = {
  key?: string;
  getState: () => T | undefined;
  setState: (fields: Partial<T>) => void;
};

/** A field's new value, or what becomes of the one that the server holds: `(people) => [...people, me]`. */
export type Wanted<T> = { [Field in keyof T]?: T[Field] | ((saved: T[Field]) => T[Field]) };

/** `isAgain`: the answer to the first try was lost. */
type Call<Answer> = (isAgain: boolean) => Promise<ApiResult<Answer>>;

type Fields = Record<string, unknown>;

type Unsaved = {
  /** What the server holds in the fields that are being changed. */
  saved: Fields;
  /** Oldest first. */
  changes: Wanted<Fields>[];
  /** Settles with the answer to the newest. */
  sent: Promise<unknown>;
};

const RETRY_MS = 1000;

const unsaved = new Map<unknown, Unsaved>();
let answered = 0;

onSignOut(() => unsaved.clear());

/**
 * Changes something on the server, and shows it at once:
 *
 *     const result = await change(chatAt(id), { pinnedAt: null }, () => api.pinChat(id, false));
 *     const result = await change(usePrivacy, { readReceipts: on }, () => api.savePrivacy({ readReceipts: on }));
 *
 * Until its own answer comes, the change is laid over whatever else the server says; after a refusal, that shows
 * again. Changes of one thing go out one after another.
 */
export async function change<T extends object, Answer>(
  place: Place<T>,
  wanted: Wanted<T>,
  call: Call<Answer>,
): Promise<ApiResult<Answer>> {
  const key = place.key ?? place;
  const mine: Unsaved = unsaved.get(key) ?? { saved: {}, changes: [], sent: Promise.resolve() };
  unsaved.set(key, mine);
  const held = place.getState() as Fields | undefined;
  const fields = wanted as Wanted<Fields>;
  mine.saved = {
    ...Object.fromEntries(Object.keys(fields).map((field) => [field, held?.[field]])),
    ...mine.saved,
  };
  mine.changes.push(fields);
  const isShown = show(place, mine);

  const current = sameSession();
  const begin: Call<Answer> = (isAgain) => (isShown ? untold(() => call(isAgain)) : call(isAgain));
  const answer = mine.sent.then(() => send(begin, current));
  mine.sent = answer;
  const result = await answer;
  answered += 1;
  if (mine.changes.includes(fields)) {
    mine.changes = mine.changes.filter((other) => other !== fields);
    if (result.ok) mine.saved = withChange(mine.saved, fields);
  }
  if (unsaved.get(key) === mine) {
    show(place, mine);
    if (mine.sent === answer) unsaved.delete(key);
  }
  return result;
}

/**
 * When no answer came, the change may have been stored: a second try tells. For somebody who has signed out nothing
 * more is sent, and nobody hears of an answer.
 */
async function send<Answer>(call: Call<Answer>, current: () => boolean) {
  for (let isFirst = true; current(); isFirst = false) {
    const result = await call(!isFirst);
    if (!current()) break;
    if (result.ok || result.error !== 'unreachable' || !isFirst) return result;
    await wait(RETRY_MS);
  }
  return new Promise<never>(() => {});
}

/** For a change that removes something: that a second try doesn't find it means that the first one did it. */
export const removing =
  <Answer>(call: () => Promise<ApiResult<Answer>>): Call<Answer | null> =>
  async (isAgain) => {
    const result = await call();
    return isAgain && !result.ok && result.error === 'not_found' ? { ok: true, data: null } : result;
  };

/** What a change makes of what the server says. */
export function withChange<T extends object>(said: T, wanted: Wanted<T>): T {
  const changed = Object.entries(wanted).map(([field, value]) => [
    field,
    typeof value === 'function' ? value((said as Fields)[field]) : value,
  ]);
  return { ...said, ...Object.fromEntries(changed) };
}

/** Whether that was to be seen. */
function show<T extends object>(place: Place<T>, { saved, changes }: Unsaved): boolean {
  const held = place.getState() as Fields | undefined;
  if (!held) return false;
  const changed = Object.entries(changes.reduce(withChange, saved))
    .map(([field, value]) => [field, keepSame(held[field], value)] as const)
    .filter(([field, value]) => held[field] !== value);
  if (changed.length > 0) place.setState(Object.fromEntries(changed) as Partial<T>);
  return changed.length > 0;
}

/** What the server says of a thing, or of some of its fields, with the changes of it that aren't saved yet. */
export function withUnsaved<Copy extends object>(key: unknown, copy: Copy): Copy {
  const mine = unsaved.get(key);
  if (!mine) return copy;
  const said = copy as Fields;
  const fields = Object.keys(mine.saved).filter((field) => field in said);
  for (const field of fields) mine.saved[field] = said[field];
  // Stored already: what the server says from now on is newer than the answer that is still to come.
  while (mine.changes[0] && isIn(said, mine.changes[0])) mine.changes.shift();
  const shown = mine.changes.reduce(withChange, mine.saved);
  return { ...copy, ...Object.fromEntries(fields.map((field) => [field, shown[field]])) };
}

function isIn(said: Fields, wanted: Wanted<Fields>): boolean {
  const fields = Object.keys(wanted);
  // What it says nothing of is nothing to work out a new value from.
  if (!fields.every((field) => field in said)) return false;
  const changed = withChange(said, wanted);
  return fields.every((field) => isSame(said[field], changed[field]));
}

/** What the server said of a thing that is held: to count on from there, not from what only shows. */
export const withoutUnsaved = <T extends object>(key: unknown, held: T): T => ({
  ...held,
  ...unsaved.get(key)?.saved,
});

/** Forgets the changes of a thing that is gone. Their answers change nothing any more. */
export function dropUnsaved(key: unknown): void {
  unsaved.delete(key);
}

/** Something was changed on the server that shows already: answers on their way may be older. */
export function noteSaved(): void {
  answered += 1;
}

/** Asks again when a change was saved meanwhile: the answer may be older than that, and would undo it. */
export async function askAfterChanges<T>(ask: () => Promise<ApiResult<T>>): Promise<ApiResult<T>> {
  for (;;) {
    const before = answered;
    const result = await ask();
    if (!result.ok || answered === before) return result;
  }
}
