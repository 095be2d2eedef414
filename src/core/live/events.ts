/*
 * Takes what the server sends over the live connection, checks it, applies it to the stores and
 * passes it on to the live bus. listenToServer registers the table of handlers and then the
 * constellation events, and lets each one run inside drawTogether. Some events carry their data,
 * such as a message or a presence, and are stored directly; others only say that something changed
 * and start a fetch. New messages are noted as news before a store gets them, so that an answer
 * asked for earlier can't undo them.
 */
import {
  CONSTELLATION_EVENT_NAMES,
  cleanConstellationEvent,
  cleanFireflies,
  cleanWatchReaction,
  cleanWatchUpdate,
  isObject,
  upgradeEvents,
} from '@/rules';
import { withoutDeleted } from '../deleted';
import { noteNews } from '../olderAnswers';
import type { Call, Message, Person, Presence } from '../records';
import { serverNow } from '../serverTime';
import { useSession } from '../session';
import { refreshAccount, refreshMe } from '../stores/account';
import { setCall } from '../stores/calls';
import { patchConversation, setTyping } from '../stores/chats';
import { setMemberPresence } from '../stores/constellationDetails';
import { holdUnread, readHeld } from '../stores/markChatRead';
import { myStatusPlace, rememberPeople, setPresence } from '../stores/people';
import { receiveMessage, receiveNebulaMessage, updateMessage } from '../stores/receive';
import { refreshConversations, refreshFriends, refreshNotices, refreshStatus } from '../stores/refresh';
import { receiveReply } from '../stores/replies';
import { noteLive } from '../stores/sequence';
import { refreshSocial } from '../stores/social';
import { drawTogether, useStore } from '../stores/store';
import { noteSaved, withUnsaved } from '../unsaved';
import { emitLive } from './bus';

/**
 * How long somebody counts as typing after one event, by the server's clock: heard at 10,000 ms,
 * it ends at 16,000 unless another event moves it on.
 */
const TYPING_MS = 6000;

type Payload = Record<string, unknown>;

const isText = (value: unknown): value is string => typeof value === 'string';
const textOrNull = (value: unknown) => (isText(value) ? value : null);
/**
 * Looks at the id alone. Whoever needs another field of T has to check it, as friendIn does with
 * the display name.
 */
const hasId = <T extends { id: string }>(value: unknown): value is T => isObject(value) && isText(value.id);
/**
 * 'invisible' is not among them, so an event with that status is dropped. About myself, 'offline'
 * is taken for it further down.
 */
const isPresenceStatus = (value: unknown): value is Presence['status'] =>
  value === 'online' || value === 'away' || value === 'dnd' || value === 'offline';

/**
 * The check for text matters when nobody is signed in: a missing userId would otherwise equal the
 * missing user.
 */
const isMe = (userId: unknown) => isText(userId) && userId === useSession.getState().user?.id;

const friendIn = ({ user }: Payload): Person | null =>
  hasId<Person>(user) && isText(user.displayName) ? user : null;

/**
 * What each event of the server does: it's applied to the stores first and then told to the live bus. A payload
 * that lacks what it needs is dropped.
 */
const handlers: Record<string, (payload: Payload) => void> = {
  'message:new'({ message: raw, people, nebula }) {
    if (!hasId<Message>(raw)) return;
    const message = upgradeEvents(raw);
    noteNews(message);
    noteLive(message);
    if (Array.isArray(people)) rememberPeople(people);
    // Returns early, so that a nebula message doesn't go through receiveMessage as well and has no
    // `counts`.
    if (nebula === true) {
      receiveNebulaMessage(message);
      emitLive('nebula:message', message);
      return;
    }
    // `counts` is settled while the message is stored, so the bus can be told only afterwards.
    // It's false for a message in the open chat and true once the app is behind.
    const { counts } = receiveMessage(message);
    emitLive('message:new', { message, counts });
  },

  'message:updated'({ message: raw }) {
    if (!hasId<Message>(raw)) return;
    const message = upgradeEvents(raw);
    noteNews(withoutDeleted(message));
    const isOther = updateMessage(message);
    emitLive('message:updated', { message, isOther });
  },

  typing({ conversationId, userId }) {
    if (isText(conversationId) && isText(userId)) setTyping(conversationId, userId, serverNow() + TYPING_MS);
  },

  presence(payload) {
    const { userId, status, statusText, lastSeenAt, activity, mobile } = payload;
    if (!isText(userId) || !isPresenceStatus(status)) return;
    // An activity without a name or a start is stored as null, never half filled.
    const { name, since } = isObject(activity) ? activity : {};
    const presence = {
      status,
      statusText: textOrNull(statusText),
      lastSeenAt: textOrNull(lastSeenAt),
      activity: isText(name) && isText(since) ? { name, since } : null,
      mobile: mobile === true,
    };
    setPresence(userId, presence);
    setMemberPresence(userId, presence);
    if (!isMe(userId)) return;
    emitLive('presence:me', payload);
    // It was changed on another device of mine, or a text ran out. Nobody else is told that I'm invisible.
    const { myStatus } = useStore.getState();
    // Without turning 'offline' back, my own invisible status would look like a change and be
    // fetched for nothing. With 'invisible' held, 'offline' told and nothing unsaved, both sides
    // are equal.
    const told = withUnsaved(myStatusPlace.key, { status: status === 'offline' ? 'invisible' : status });
    // An empty text held here and a null in the event mean the same, hence `|| null`.
    const isOther = myStatus?.status !== told.status || (myStatus.statusText || null) !== presence.statusText;
    // Fetches only when a status is held and differs. An event that comes before any status is
    // held goes the other way, as one that matches does.
    if (myStatus && isOther) refreshStatus();
    else noteSaved();
  },

  'conversation:read'({ conversationId, userId, readAt }) {
    if (!isText(conversationId) || !isText(userId) || !isText(readAt)) return;
    // My own reading clears the counts on this device. Somebody else's only moves the partner's
    // read time, and only in a dm, as there is room for one partner.
    if (isMe(userId)) {
      noteSaved();
      patchConversation(conversationId, { unreadCount: 0, mentionCount: 0 });
      emitLive('read:me', conversationId);
    } else if (useStore.getState().conversations[conversationId]?.kind === 'dm') {
      patchConversation(conversationId, { partnerReadAt: readAt });
    }
  },

  'friend:online'(payload) {
    const friend = friendIn(payload);
    if (friend) emitLive('friend:online', friend);
  },

  'friend:joined'(payload) {
    const friend = friendIn(payload);
    if (!friend) return;
    emitLive('friend:joined', friend);
    refreshFriends();
  },

  'friend:linked'(payload) {
    const friend = friendIn(payload);
    if (!friend) return;
    emitLive('friend:linked', friend);
    refreshFriends();
  },

  'friends:changed'() {
    refreshFriends();
    refreshConversations();
    refreshSocial();
  },

  'conversations:changed'() {
    refreshConversations();
  },

  'profile:changed'({ userId }) {
    if (isMe(userId)) refreshMe();
    // Friends and chats are fetched whoever it was, since both lists can show that person.
    refreshFriends();
    refreshConversations();
    emitLive('profile:changed', isText(userId) ? userId : undefined);
  },

  'pins:changed'({ conversationId }) {
    if (isText(conversationId)) emitLive('pins:changed', conversationId);
  },

  'conversation:unread'({ conversationId }) {
    // Started before the hold, which waits for its promise: the read mark stays off until the list
    // has been fetched. It counts as marked even if that fetch fails, as the other device did the
    // marking. A hold that is on already stays as it is.
    const listed = refreshConversations();
    if (!isText(conversationId)) return;
    // Marked on another device of mine: this one may have the chat on screen, and would read it at once.
    if (!readHeld(conversationId)) holdUnread(conversationId, () => listed.then(() => true));
    emitLive('conversation:unread', conversationId);
  },

  'scheduled:changed'({ conversationId }) {
    if (isText(conversationId)) emitLive('scheduled:changed', conversationId);
  },

  'account:changed'() {
    refreshAccount();
    refreshMe();
    emitLive('account:changed', undefined);
  },

  'call:updated'(payload) {
    const { call, caller } = payload;
    if (!hasId<Call>(call)) return;
    setCall(call, hasId<Person>(caller) ? caller : null);
    emitLive('call:updated', payload as { call: Call; caller?: Person });
  },

  'watch:updated'(payload) {
    const update = cleanWatchUpdate(payload);
    if (update) emitLive('watch:updated', update);
  },

  'watch:reaction'(payload) {
    const reaction = cleanWatchReaction(payload);
    if (reaction) emitLive('watch:reaction', reaction);
  },

  'chat:fireflies'(payload) {
    const burst = cleanFireflies(payload);
    if (burst) emitLive('chat:fireflies', burst);
  },

  'social:changed'() {
    // No store is fetched here, unlike with friends:changed; that is left to those who listen on
    // the bus.
    emitLive('social:changed', undefined);
  },

  'hang:ping'({ userId, until }) {
    if (isText(userId) && isText(until)) emitLive('hang:ping', { userId, until });
  },

  'notice:new'() {
    refreshNotices();
  },

  announcement() {
    refreshNotices();
  },
};

/**
 * Stores a reply in a thread. The threadId comes after the spread, so the thread of the event wins
 * over one in the message. It goes to receiveReply and not to receiveMessage, which is for the
 * chats.
 */
function hearReply(raw: Message, threadId: string): Message {
  const message = { ...upgradeEvents(raw), threadId };
  noteNews(message);
  noteLive(message);
  receiveReply(message);
  return message;
}

/** Hands `on` every event of the server that the stores and the live bus know. */
export function listenToServer(listen: (event: string, handle: (payload: unknown) => void) => void): void {
  // Wraps the given listen, so that the changes one event makes in several stores are drawn
  // together.
  const on: typeof listen = (event, handle) =>
    listen(event, (payload) => drawTogether(() => handle(payload)));
  for (const [event, handle] of Object.entries(handlers)) {
    // Anything but an object becomes {}, so that handlers can take fields out of it. Events
    // without data still work, and a handler that needs a field finds it undefined.
    on(event, (payload) => handle(isObject(payload) ? payload : {}));
  }
  for (const name of CONSTELLATION_EVENT_NAMES) {
    on(name, (payload) => {
      const event = cleanConstellationEvent<Message>(name, payload);
      if (!event) return;
      // Replaced in the event itself, so the bus hears of the upgraded message with its threadId,
      // and only after the stores have it.
      if (event.type === 'thread:message') event.message = hearReply(event.message, event.thread.id);
      emitLive('cx', event);
    });
  }
}
