import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { create } from 'zustand';
import { inForeground, onForegroundChange } from '@/platform/foreground';
import { isNews } from '@/rules';
import { onSignOut, useSession } from './session';
import { chatMessages } from './stores/messages';
import { useStore } from './stores/store';

/**
 * What counts as read decides what people miss: a badge, a mention, a lantern that fades for good. So a chat of any kind is
 * read only by somebody who has its newest message before their eyes. `seesChat` says whether they do, and whatever marks
 * a chat as read by itself asks it. Only a banner of the night side knows what it has told of (`readTold`).
 */
export const seesChat = (chatId: string): boolean =>
  facesChat(chatId) &&
  !isAmong(useSight.getState().scrolledUp, chatId) &&
  holdsNewest(chatId) &&
  hiddenLanterns(chatId).length === 0;

type Chats = readonly { chatId: string }[];

const useSight = create(() => ({
  /** Something lies over these chats, as a sheet, a photo or an incoming call. */
  covered: [] as Chats,
  /** In these, the newest message is further down. */
  scrolledUp: [] as Chats,
  /** The lanterns that have been in view. */
  lanterns: [] as readonly string[],
}));

onSignOut(() => useSight.setState({ lanterns: [] }));

const isAmong = (chats: Chats, id: string) => chats.some(({ chatId }) => chatId === id);

/** Says so of a chat until the answer is called. */
export function hideChat(how: 'covered' | 'scrolledUp', chatId: string): () => void {
  const mine = { chatId };
  useSight.setState((sight) => ({ [how]: [...sight[how], mine] }));
  return () => useSight.setState((sight) => ({ [how]: sight[how].filter((other) => other !== mine) }));
}

/** Whatever of the chat is in view can be seen. */
const facesChat = (chatId: string) =>
  inForeground() && useStore.getState().viewing === chatId && !isAmong(useSight.getState().covered, chatId);

/** The list of chats may tell of a message before it's there. */
function holdsNewest(chatId: string): boolean {
  const last = useStore.getState().conversations[chatId]?.lastMessage;
  const { list, loaded } = chatMessages(chatId);
  const newest = list.at(-1);
  return !last || (newest ? newest.createdAt >= last.createdAt : loaded);
}

/** The unread lanterns above the newest message that haven't been in view. */
function hiddenLanterns(chatId: string): string[] {
  const { closedAt, unreadCount = 0 } = useStore.getState().conversations[chatId] ?? {};
  // A chat that was closed doesn't count what came before.
  const unread = closedAt ? Number.POSITIVE_INFINITY : unreadCount;
  if (unread < 2) return [];
  const myId = useSession.getState().user?.id ?? '';
  const { lanterns } = useSight.getState();
  const { list } = chatMessages(chatId);
  const hidden: string[] = [];
  // From the end, since this is asked with each change, and thousands may be held.
  for (let at = list.length - 1, news = 0; at >= 0 && news < unread; at--) {
    const message = list[at];
    if (!message || !isNews(message, myId)) continue;
    const { id, lantern, lanternFadeAt } = message;
    if (news > 0 && lantern && !lanternFadeAt && !lanterns.includes(id)) hidden.push(id);
    news++;
  }
  return hidden;
}

/** Tells which of them are in view now. */
export function noteLanterns(chatId: string, isInView: (messageId: string) => boolean): void {
  const seen = facesChat(chatId) ? hiddenLanterns(chatId).filter(isInView) : [];
  if (seen.length > 0) useSight.setState(({ lanterns }) => ({ lanterns: [...lanterns, ...seen] }));
}

function onChange(tell: () => void) {
  const stops = [onForegroundChange(tell), useStore.subscribe(tell), useSight.subscribe(tell)];
  return () => {
    for (const stop of stops) stop();
  };
}

export const useSeesChat = (chatId: string): boolean =>
  useSyncExternalStore(onChange, () => seesChat(chatId));

const LOOK_EVERY_MS = 100;

/** For a list of messages: while lanterns are still to be seen there, asks which of its messages are in view. */
export function useLanternsInView(chatId: string, look: () => (messageId: string) => boolean): void {
  const hasLanterns = useSyncExternalStore(
    onChange,
    () => facesChat(chatId) && hiddenLanterns(chatId).length > 0,
  );
  const looks = useEffectEvent(look);
  useEffect(() => {
    if (!hasLanterns) return;
    const timer = setInterval(() => noteLanterns(chatId, looks()), LOOK_EVERY_MS);
    return () => clearInterval(timer);
  }, [chatId, hasLanterns]);
}
