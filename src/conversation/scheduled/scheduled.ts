import { useLayoutEffect } from 'react';
import { api } from '@/core/api';
import type { ApiResult } from '@/core/http';
import { keepSame } from '@/core/keepSame';
import { sameSession, whileSignedIn } from '@/core/late';
import { onLive } from '@/core/live/bus';
import { doSurely, isUnsure, lookIn, makeOnce } from '@/core/lostAnswers';
import type { ScheduledMessage } from '@/core/records';
import { askAgain, heldOrAsked, putAnswer, useServer } from '@/core/serverData';
import { serverNow } from '@/core/serverTime';
import { onSignOut } from '@/core/session';
import {
  changeWriting,
  forgetWords,
  returnWords,
  type Scheduled,
  useWriting,
  writingIn,
} from '@/core/stores/writing';
import { SCHEDULE_MIN_MS } from '@/rules/schedule';
import { tellRefusal } from '../tellRefusal';

const keyOf = (chatId: string) => ['scheduled', chatId];

const NONE: Scheduled[] = [];

const changeHeld = (chatId: string, change: (held: Scheduled[]) => Scheduled[]) =>
  changeWriting(chatId, (now) => {
    const { scheduled = NONE } = now;
    const next = keepSame(scheduled, change(scheduled));
    return next === scheduled ? now : { ...now, scheduled: next };
  });

/** What the server said, with my edits. Before it stand those that went out while I changed them. */
export function withEdits(held: Scheduled[], told: ScheduledMessage[]): Scheduled[] {
  const edits = held.filter(({ edited }) => edited !== undefined);
  const gone = edits.filter(
    ({ id, body, edited }) => edited !== body && !told.some((item) => item.id === id),
  );
  return [...gone, ...told.map((item) => ({ ...edits.find(({ id }) => id === item.id), ...item }))];
}

onLive(async (kind, chatId) => {
  if (kind !== 'scheduled:changed') return;
  askAgain(keyOf(chatId));
  if (!writingIn(chatId).scheduled) return;
  // Also while nobody looks: whoever is taken out of the chat is given back what is held.
  const current = sameSession();
  const told = await heldOrAsked(keyOf(chatId), () => api.listScheduled(chatId));
  if (current() && told.ok) changeHeld(chatId, (held) => withEdits(held, told.data));
});

/** My messages that wait to be sent in a chat, the next one first. */
export function useScheduled(chatId: string) {
  const { data, problem, reload } = useServer(keyOf(chatId), () => api.listScheduled(chatId), {
    told: true,
  });
  const held = useWriting((s) => s[chatId]?.scheduled) ?? NONE;
  // biome-ignore lint/correctness/useExhaustiveDependencies(held): one that went out stays until its edit ends
  useLayoutEffect(() => {
    if (data) changeHeld(chatId, (before) => withEdits(before, data));
  }, [chatId, data, held]);
  return { items: data ? held : NONE, isLoaded: data !== undefined, problem, reload };
}

/** What the message is to say. Without a text, the edit is over. */
export const editScheduled = (chatId: string, id: string, edited?: string): void =>
  changeHeld(chatId, (held) => held.map((item) => (item.id === id ? { ...item, edited } : item)));

const schedule = (chatId: string, text: string, at: number, replyToId?: string) => {
  const sendAt = new Date(at).toISOString();
  return makeOnce(
    ['scheduled', chatId, text, sendAt],
    () => api.scheduleMessage(chatId, text, sendAt, replyToId),
    lookIn(
      () => api.listScheduled(chatId),
      (item) => item.body.trim() === text.trim() && Date.parse(item.sendAt) === at,
    ),
  );
};

type Try = { chatId: string; text: string; at: number };

/** What isn't there yet, as far as anybody knows. */
let tried: Try | undefined;

onSignOut(() => {
  tried = undefined;
});

const SAME_TIME_MS = 5 * 60_000;

/** "In 1 hour" is another time by the next try, and the same wish. */
function timeWished({ chatId, text, at }: Try): number {
  const isAgain =
    tried?.chatId === chatId &&
    tried.text === text &&
    Math.abs(at - tried.at) < SAME_TIME_MS &&
    tried.at >= serverNow() + SCHEDULE_MIN_MS;
  if (!isAgain) tried = { chatId, text, at };
  return tried?.at ?? at;
}

/** Sends what is written in a chat later. Only once the server has it does it leave the field. True when it has. */
export async function sendLater(chatId: string, text: string, at: number): Promise<boolean> {
  const { reply } = writingIn(chatId);
  const result = await schedule(chatId, text, timeWished({ chatId, text, at }), reply?.id);
  if (result.ok || !isUnsure(result)) tried = undefined;
  if (!result.ok) {
    tellRefusal(chatId, "Couldn't schedule it", result.message);
    return false;
  }
  askAgain(keyOf(chatId));
  forgetWords(chatId, text);
  return true;
}

type Change = Partial<Pick<ScheduledMessage, 'body' | 'sendAt'>>;

/** True once the server has the change. */
export async function changeScheduled(chatId: string, id: string, change: Change): Promise<boolean> {
  const result = await whileSignedIn(api.changeScheduled(chatId, id, change));
  const isDone = await settle(chatId, "Couldn't change it", result, (items) =>
    items.map((item) => (item.id === id ? { ...item, ...change, failed: null } : item)),
  );
  // It went out while it was edited: the new words wait where the next message is written.
  const isLate = !result.ok && result.error === 'not_found';
  if (isLate && change.body) returnWords(chatId, change.body);
  return isDone || isLate;
}

export async function sendNow(chatId: string, id: string): Promise<void> {
  await settle(chatId, "Couldn't send it", await doSurely(() => api.sendScheduled(chatId, id)), without(id));
}

export async function deleteScheduled(chatId: string, id: string): Promise<void> {
  await settle(
    chatId,
    "Couldn't delete it",
    await doSurely(() => api.deleteScheduled(chatId, id)),
    without(id),
  );
}

const without = (id: string) => (items: ScheduledMessage[]) => items.filter((item) => item.id !== id);

/** Shows what was done at once, and asks for the list again either way: a refusal may mean that it's out of date. */
async function settle(
  chatId: string,
  failure: string,
  result: ApiResult,
  done: (items: ScheduledMessage[]) => ScheduledMessage[],
): Promise<boolean> {
  if (result.ok) await putAnswer<ScheduledMessage[]>(keyOf(chatId), (items) => items && done(items));
  askAgain(keyOf(chatId));
  if (!result.ok) tellRefusal(chatId, failure, result.message);
  return result.ok;
}
