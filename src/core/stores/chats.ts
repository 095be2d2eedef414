import { compareTimes } from '@/rules';
import { keepSame } from '../keepSame';
import type { Conversation } from '../records';
import { type Place, withUnsaved } from '../unsaved';
import { withMyChanges } from './messages';
import { rememberPeople } from './people';
import { addSlice, store } from './slice';

export type ChatsState = {
  conversations: Record<string, Conversation>;
  /** By chat and person: until when they count as typing, in ms. Nothing removes a mark that ran out. */
  typing: Record<string, Record<string, number>>;
  /** The chat on screen. */
  viewing: string | null;
};

addSlice<ChatsState>({ conversations: {}, typing: {}, viewing: null });

/** One chat for `change`. */
export const chatAt = (id: string): Place<Conversation> => ({
  key: id,
  getState: () => store.getState().conversations[id],
  setState: (fields) =>
    store.setState((state) => {
      const chat = state.conversations[id];
      if (!chat) return state;
      const now = keepSame(chat, { ...chat, ...fields });
      // What says nothing new, such as "read" of a chat that is on screen, draws nothing again.
      return now === chat ? state : { conversations: { ...state.conversations, [id]: now } };
    }),
});

/** Orders that I put my chats into: the pinned ones by time, all groups by number. */
type Order = 'pinnedAt' | 'groupPosition';

/** One order of mine, for `change`: where each chat stands in it, by its id. */
export const orderBy = <Field extends Order>(field: Field): Place<Record<string, Conversation[Field]>> => ({
  key: field,
  getState: () => {
    const chats = Object.values(store.getState().conversations);
    return Object.fromEntries(chats.map((chat) => [chat.id, chat[field]]));
  },
  setState: (places) =>
    store.setState(({ conversations }) => {
      const moved = Object.entries(places).flatMap(([id, place]) => {
        const chat = conversations[id];
        // One that was unpinned meanwhile stays so.
        const isIn = chat && (field !== 'pinnedAt' || chat.pinnedAt);
        return isIn ? [[id, { ...chat, [field]: place }]] : [];
      });
      return { conversations: { ...conversations, ...Object.fromEntries(moved) } };
    }),
});

/** What the server says of a chat, with what I have changed. */
function withMine<Copy extends Partial<Conversation>>(id: string, copy: Copy): Copy {
  const { lastMessage } = copy;
  const mine = withUnsaved(id, lastMessage ? { ...copy, lastMessage: withMyChanges(lastMessage) } : copy);
  const places = (['pinnedAt', 'groupPosition'] satisfies Order[])
    .filter((field) => field in mine)
    .map((field) => [field, withUnsaved(field, { [id]: mine[field] })[id]]);
  return { ...mine, ...Object.fromEntries(places) };
}

/** The whole list. Those that it keeps as they are held say nothing new. */
export function setConversations(conversations: Conversation[]): void {
  const held = store.getState().conversations;
  const byId = Object.fromEntries(
    conversations.map((chat) => [chat.id, chat === held[chat.id] ? chat : withMine(chat.id, chat)]),
  );
  store.setState((state) => ({ conversations: keepSame(state.conversations, byId) }));
  rememberPeople(conversations.flatMap((chat) => chat.members));
}

/** Takes in a part of what the server says. */
export function patchConversation(id: string, patch: Partial<Conversation>): void {
  chatAt(id).setState(withMine(id, patch));
}

export function upsertConversation(chat: Conversation): void {
  store.setState((state) => ({
    conversations: { ...state.conversations, [chat.id]: withMine(chat.id, chat) },
  }));
  rememberPeople(chat.members);
}

/** I'm no longer in it: whoever has it open is led away. */
export function removeConversation(id: string): void {
  store.setState(({ conversations: { [id]: _gone, ...conversations } }) => ({ conversations }));
}

/** Whether I have been in a chat all the time: whoever was taken out of a group can be back before anybody looks. */
export const hasStayed = (before: Conversation | undefined, now: Conversation | undefined): boolean =>
  before !== undefined && now !== undefined && (before.joinedAt ?? null) === (now.joinedAt ?? null);

export const sortedChats = (conversations: Record<string, Conversation>): Conversation[] =>
  Object.values(conversations).sort((a, b) => compareTimes(b.activityAt, a.activityAt));

/** Without an expiry the mark goes. */
export function setTyping(chatId: string, userId: string, expiresAt: number | null): void {
  store.setState((state) => {
    const marks = state.typing[chatId] ?? {};
    const { [userId]: held, ...others } = marks;
    if (expiresAt === null && held === undefined) return state;
    // Who goes on typing keeps their place among the names.
    const now = expiresAt === null ? others : { ...marks, [userId]: expiresAt };
    return { typing: { ...state.typing, [chatId]: now } };
  });
}
