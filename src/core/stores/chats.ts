import { create } from 'zustand';
import { compareTimes } from '@/rules';
import { keepSame } from '../keepSame';
import type {
  Announcement,
  Call,
  Conversation,
  FriendsLists,
  Message,
  MyStatus,
  NoticeItem,
  Person,
  Presence,
} from '../records';

export type ChatMessages = {
  /** Oldest first. */
  list: Message[];
  /** The server may have older ones. */
  hasMore: boolean;
  loading: boolean;
  /** The newest page was loaded, or something was sent from here. */
  loaded: boolean;
};

export type ChatState = {
  connected: boolean;
  /** Until the first answer of this sign-in, screens draw placeholders. */
  synced: { conversations: boolean; friends: boolean };
  conversations: Record<string, Conversation>;
  people: Record<string, Person>;
  /** Only of chats whose messages were loaded or sent from here, nebulas among them. */
  messages: Record<string, ChatMessages>;
  /** By chat and person: until when they count as typing, in ms. Nothing removes a mark that ran out. */
  typing: Record<string, Record<string, number>>;
  presence: Record<string, Presence>;
  friends: FriendsLists;
  myStatus: MyStatus | null;
  /** By chat, while they ring or go on. */
  calls: Record<string, Call>;
  /** By call: who rang. */
  callers: Record<string, Person>;
  notices: NoticeItem[];
  announcement: Announcement | null;
  /** The chat on screen. */
  viewing: string | null;
};

const initial: ChatState = {
  connected: false,
  synced: { conversations: false, friends: false },
  conversations: {},
  people: {},
  messages: {},
  typing: {},
  presence: {},
  friends: { friends: [], incoming: [], outgoing: [], blocked: [] },
  myStatus: null,
  calls: {},
  callers: {},
  notices: [],
  announcement: null,
  viewing: null,
};

/** Shared, because a selector that makes a new record each time redraws for ever. */
const notLoaded: ChatMessages = { list: [], hasMore: true, loading: false, loaded: false };

export const useStore = create<ChatState>()(() => initial);

export const resetStore = () => useStore.setState(initial, true);

/** Writes only when somebody changed, so that the many events naming people wake nobody for nothing. */
export function rememberPeople(users: readonly (Person | null | undefined)[]): void {
  const { people } = useStore.getState();
  const changed: Record<string, Person> = {};
  for (const user of users) {
    if (!user?.id) continue;
    const { id, username, displayName, avatarVersion = null } = user;
    const held = changed[id] ?? people[id];
    if (
      !held ||
      held.username !== username ||
      held.displayName !== displayName ||
      held.avatarVersion !== avatarVersion
    ) {
      changed[id] = { id, username, displayName, avatarVersion };
    }
  }
  if (Object.keys(changed).length > 0) useStore.setState({ people: { ...people, ...changed } });
}

// Conversations

export function setConversations(conversations: Conversation[]): void {
  const byId = Object.fromEntries(conversations.map((chat) => [chat.id, chat]));
  useStore.setState((state) => ({ conversations: keepSame(state.conversations, byId) }));
  rememberPeople(conversations.flatMap((chat) => chat.members));
}

export function patchConversation(id: string, patch: Partial<Conversation>): void {
  useStore.setState((state) => {
    const chat = state.conversations[id];
    return chat ? { conversations: { ...state.conversations, [id]: { ...chat, ...patch } } } : state;
  });
}

export function upsertConversation(chat: Conversation): void {
  useStore.setState((state) => ({ conversations: { ...state.conversations, [chat.id]: chat } }));
  rememberPeople(chat.members);
}

export function removeConversation(id: string): void {
  useStore.setState((state) => {
    const { [id]: _chat, ...conversations } = state.conversations;
    const { [id]: _messages, ...messages } = state.messages;
    return { conversations, messages };
  });
}

export const sortedChats = (conversations: Record<string, Conversation>): Conversation[] =>
  Object.values(conversations).sort((a, b) => compareTimes(b.activityAt, a.activityAt));

// Messages

/** Stands in the list until the server's copy of the message takes its place. */
export const isLocal = ({ id }: Pick<Message, 'id'>) => id.startsWith('local-');

/** The time, but not before the newest message: this phone's clock can be behind the server's. */
export function nowAfter(newest: Message | null | undefined): string {
  const now = new Date().toISOString();
  return newest && newest.createdAt > now ? newest.createdAt : now;
}

export const chatMessages = (id: string): ChatMessages => useStore.getState().messages[id] ?? notLoaded;

export function setChatMessages(id: string, patch: Partial<ChatMessages>): void {
  useStore.setState((state) => ({
    messages: { ...state.messages, [id]: { ...(state.messages[id] ?? notLoaded), ...patch } },
  }));
}

/** Puts a message in its place, or in the place of the copy held. Without a list for its chat, nothing. */
export function putMessage(message: Message): void {
  const chat = useStore.getState().messages[message.conversationId];
  if (!chat) return;
  const { list } = chat;
  if (list.some(({ id }) => id === message.id)) {
    setChatMessages(message.conversationId, {
      list: list.map((held) => (held.id === message.id ? message : held)),
    });
    return;
  }
  if (isBeforeHistory(chat, message)) return;
  let place = list.length;
  while (place > 0 && (list[place - 1]?.createdAt ?? '') > message.createdAt) place--;
  setChatMessages(message.conversationId, { list: [...list.slice(0, place), message, ...list.slice(place)] });
}

/**
 * A message from the part of the history that isn't loaded yet. It must not stand in front of the list: older
 * pages are loaded from the oldest message on, so everything between the two would never come.
 */
function isBeforeHistory({ list, hasMore }: ChatMessages, message: Message): boolean {
  if (!hasMore || isLocal(message)) return false;
  const oldest = list.find((held) => !isLocal(held));
  return oldest !== undefined && message.createdAt < oldest.createdAt;
}

export function removeMessage(chatId: string, id: string): void {
  const list = useStore.getState().messages[chatId]?.list;
  if (list?.some((held) => held.id === id)) {
    setChatMessages(chatId, { list: list.filter((held) => held.id !== id) });
  }
}

/** Both lists as one, in order. Of two copies the one in `page` stays. */
export function mergeMessages(held: Message[], page: Message[]): Message[] {
  const byId = new Map(held.map((message) => [message.id, message]));
  for (const message of page) byId.set(message.id, keepSame(byId.get(message.id), message));
  const merged = [...byId.values()].sort(
    (a, b) => compareTimes(a.createdAt, b.createdAt) || compareTimes(a.id, b.id),
  );
  const isSame = merged.length === held.length && merged.every((message, index) => message === held[index]);
  return isSame ? held : merged;
}

// Presence, typing, calls

export function setPresence(userId: string, presence: Presence): void {
  useStore.setState((state) => ({ presence: { ...state.presence, [userId]: presence } }));
}

/** Without an expiry the mark goes. */
export function setTyping(chatId: string, userId: string, expiresAt: number | null): void {
  useStore.setState((state) => {
    const marks = state.typing[chatId] ?? {};
    const { [userId]: held, ...others } = marks;
    if (expiresAt === null && held === undefined) return state;
    // Who goes on typing keeps their place among the names.
    const now = expiresAt === null ? others : { ...marks, [userId]: expiresAt };
    return { typing: { ...state.typing, [chatId]: now } };
  });
}

/** A chat has one call at most, and a call that is over leaves the store. */
export function setCall(call: Call, caller: Person | null = null): void {
  useStore.setState((state) => {
    const calls = Object.fromEntries(Object.entries(state.calls).filter(([, held]) => held.id !== call.id));
    if (call.status === 'ringing' || call.status === 'ongoing') calls[call.conversationId] = call;
    return caller ? { calls, callers: { ...state.callers, [call.id]: caller } } : { calls };
  });
  if (caller) rememberPeople([caller]);
}
