/*
 * Sends the requests of the chat screens: the list of chats, groups and their members, messages,
 * scheduled messages and attachments. Arguments are tidied into an address and a body, and the
 * small helpers from './answers' then reduce the reply to what callers use. Calls wrapped in
 * `untold` hand over a function, so the request starts only when `untold` runs it. Nothing is
 * stored here; callers keep the chats and messages and apply the results. An attachment has to be
 * uploaded first, because `sendMessage` refers to it by id.
 */
import { path, request, type UploadFile, upload } from '../http';
import { untold } from '../patience';
import type {
  Attachment,
  ChatPins,
  Conversation,
  ForwardResult,
  ForwardTarget,
  MessagePage,
  MessageResults,
  MuteDuration,
  ScheduledMessage,
  VoiceNote,
} from '../records';
import { done, field, message, query } from './answers';

/**
 * Takes the same arguments as `request` and picks the conversation out of the reply, so the three
 * callers below share one reply type.
 */
const conversation = (...call: Parameters<typeof request>) =>
  field(request<{ conversation: Conversation }>(...call), 'conversation');

// Chats

export const listConversations = () =>
  field(request<{ conversations: Conversation[] }>('GET', '/conversations'), 'conversations');

/** Finds the direct chat with that person, or makes it. */
export const openDm = (userId: string) => conversation('POST', '/conversations/dm', { userId });

/**
 * An empty name is turned into undefined, so a group without a name is made by leaving the name
 * out.
 */
export const createGroup = (userIds: string[], name?: string) =>
  conversation('POST', '/conversations/group', { userIds, name: name || undefined });

/**
 * Here null and '' are sent as they are, unlike in `createGroup`, because taking a name away must
 * be stated.
 */
export const renameGroup = (id: string, name: string | null) =>
  conversation('PATCH', path`/conversations/${id}`, { name });

/**
 * The updated conversation isn't part of the answer, so the caller adds the people to its copy or
 * loads it again.
 */
export const addMembers = (id: string, userIds: string[]) =>
  done(request('POST', path`/conversations/${id}/members`, { userIds }));

/** With my own id: leave. */
export const removeMember = (id: string, userId: string) =>
  done(request('DELETE', path`/conversations/${id}/members/${userId}`));

/**
 * Only the new version of the photo comes back, not the conversation.
 */
export const setGroupPhoto = (id: string, file: UploadFile) =>
  upload<{ photoVersion: string }>('PUT', path`/conversations/${id}/photo`, file);

/**
 * The one plain `request` among the group calls: its data is typed unknown, so use only whether it
 * succeeded.
 */
export const deleteGroupPhoto = (id: string) => request<unknown>('DELETE', path`/conversations/${id}/photo`);

/**
 * `on` is the wanted state and picks the method: true sends PUT, false sends DELETE to the same
 * address.
 */
export const pinChat = (id: string, on: boolean) =>
  done(request(on ? 'PUT' : 'DELETE', path`/conversations/${id}/pin`));

/**
 * Works like `pinChat`; passing false opens the chat again.
 */
export const closeChat = (id: string, on: boolean) =>
  done(request(on ? 'PUT' : 'DELETE', path`/conversations/${id}/close`));

/** Without a duration: unmute. */
export async function muteChat(id: string, duration?: MuteDuration) {
  // Built once, so that muting and unmuting can't drift to different addresses.
  const address = path`/conversations/${id}/mute`;
  // The brackets matter: without them `await` would apply to `duration` alone and `result` would
  // be a promise.
  const result = await (duration
    ? request<{ mutedUntil?: string | null } | null>('PUT', address, { duration })
    : request<{ mutedUntil?: string | null } | null>('DELETE', address));
  // Flattens the data to the end time itself. A null body or a missing `mutedUntil` both become
  // null, and a failed result is returned unchanged.
  return result.ok ? { ...result, data: result.data?.mutedUntil ?? null } : result;
}

/**
 * The array gives the order. Groups and pinned chats are ordered apart, each by its own call.
 */
export const orderGroups = (ids: string[]) => done(request('PUT', '/conversations/groups/order', { ids }));

/**
 * Takes ids of pinned chats, not of pinned messages, which belong to `pinMessage`.
 */
export const orderPins = (ids: string[]) => done(request('PUT', '/conversations/pins/order', { ids }));

/**
 * Runs through `untold`, while `markUnread`, which somebody asks for by hand, doesn't.
 */
export const markRead = (id: string) => untold(() => done(request('POST', path`/conversations/${id}/read`)));

/** From this message on, nothing counts as read. */
export const markUnread = (id: string, messageId: string) =>
  done(request('POST', path`/conversations/${id}/unread`, { messageId }));

/**
 * The ids for `to` in `forwardMessage` come from a choice among these.
 */
export const forwardTargets = () =>
  field(request<{ targets: ForwardTarget[] }>('GET', '/conversations/forward-targets'), 'targets');

// Messages

export const loadMessages = (id: string, before?: string) =>
  request<MessagePage>('GET', path`/conversations/${id}/messages` + query({ before }));

/**
 * The text is sent untrimmed. Leave out `chat` to search without naming one.
 */
export const searchMessages = (text: string, chat?: string, before?: string) =>
  request<MessageResults>('GET', `/conversations/messages/search${query({ q: text, chat, before })}`);

/**
 * Only `body` is required by the type; a message with nothing but attachments still passes an
 * empty string.
 */
type NewMessage = {
  body: string;
  replyToId?: string;
  /**
   * Ids from `uploadAttachment`, whose upload must have finished.
   */
  attachmentIds?: string[];
  lantern?: boolean;
  /**
   * Chosen by the caller. It goes along with the message unchanged.
   */
  clientId?: string;
};

/**
 * Empty extras become undefined: '' for an id, [] for the attachments and false for `lantern` are
 * all left unset. The body is passed on untouched, so trimming is up to the caller.
 */
export const sendMessage = (id: string, { body, replyToId, attachmentIds, lantern, clientId }: NewMessage) =>
  message('POST', path`/conversations/${id}/messages`, {
    body,
    replyToId: replyToId || undefined,
    attachmentIds: attachmentIds?.length ? attachmentIds : undefined,
    lantern: lantern || undefined,
    clientId: clientId || undefined,
  });

/**
 * Changes the text only; attachments and the reply can't be altered this way.
 */
export const editMessage = (id: string, messageId: string, body: string) =>
  message('PATCH', path`/conversations/${id}/messages/${messageId}`, { body });

/**
 * Goes through `message` like sending and editing, so the caller handles its result in the same
 * way.
 */
export const deleteMessage = (id: string, messageId: string) =>
  message('DELETE', path`/conversations/${id}/messages/${messageId}`);

/**
 * The emoji is part of the address. `on` picks adding or removing, so the caller must know whether
 * its own reaction is there.
 */
export const react = (id: string, messageId: string, emoji: string, on: boolean) =>
  message(on ? 'PUT' : 'DELETE', path`/conversations/${id}/messages/${messageId}/reactions/${emoji}`);

/**
 * A note of only spaces is dropped, but any other is sent untrimmed: "  " becomes undefined and "
 * hi " stays " hi ".
 */
export const forwardMessage = (messageId: string, to: string[], note?: string) =>
  request<ForwardResult>('POST', path`/conversations/messages/${messageId}/forward`, {
    to,
    note: note?.trim() ? note : undefined,
  });

export const listPins = (id: string) => request<ChatPins>('GET', path`/conversations/${id}/pins`);

/**
 * Pinning is a POST here, where `pinChat` uses PUT. The reply holds only the `pins` part of what
 * `listPins` returns, so merge it instead of replacing the whole.
 */
export const pinMessage = (id: string, messageId: string, on: boolean) =>
  request<Pick<ChatPins, 'pins'>>(
    on ? 'POST' : 'DELETE',
    path`/conversations/${id}/messages/${messageId}/pin`,
  );

export const listScheduled = (id: string) =>
  field(request<{ scheduled: ScheduledMessage[] }>('GET', path`/conversations/${id}/scheduled`), 'scheduled');

/**
 * `sendAt` and `replyToId` are passed on as given, without the tidying that `sendMessage` does.
 */
export const scheduleMessage = (id: string, body: string, sendAt: string, replyToId?: string) =>
  done(request('POST', path`/conversations/${id}/scheduled`, { body, sendAt, replyToId }));

/**
 * Send only what changes, the text, the time or both; the reply target can't be changed.
 */
export const changeScheduled = (
  id: string,
  scheduledId: string,
  change: Partial<Pick<ScheduledMessage, 'body' | 'sendAt'>>,
) => done(request('PATCH', path`/conversations/${id}/scheduled/${scheduledId}`, change));

/**
 * Needs no body, as the text is already stored under `scheduledId`.
 */
export const sendScheduled = (id: string, scheduledId: string) =>
  done(request('POST', path`/conversations/${id}/scheduled/${scheduledId}/send`));

export const deleteScheduled = (id: string, scheduledId: string) =>
  done(request('DELETE', path`/conversations/${id}/scheduled/${scheduledId}`));

/**
 * Everything here is optional, and a plain file needs none of it.
 */
type AttachmentUpload = {
  /**
   * Its presence alone marks the upload as a voice note.
   */
  voice?: VoiceNote;
  onProgress?: (fraction: number) => void;
  signal?: AbortSignal;
};

/**
 * The file's name travels in the query and its type is always the generic one, so the name is the
 * only hint of its kind that is sent.
 */
export function uploadAttachment(
  id: string,
  file: { uri: string; name: string },
  { voice, onProgress, signal }: AttachmentUpload = {},
) {
  // Begins with "&" because it is appended after the query that already holds the name. A note of
  // 1234.6 ms with peaks 3, 7 and 5 gives "&voice=1&duration=1235&peaks=3,7,5".
  const details = voice
    ? `&voice=1&duration=${Math.round(voice.durationMs)}&peaks=${voice.peaks.join()}`
    : '';
  // `onProgress` and `signal` are told apart by position alone, so keep their order even when one
  // is undefined.
  return field(
    upload<{ attachment: Attachment }>(
      'POST',
      path`/conversations/${id}/attachments` + query({ name: file.name }) + details,
      { uri: file.uri, type: 'application/octet-stream' },
      onProgress,
      signal,
    ),
    'attachment',
  );
}

/**
 * For an upload that is dropped before sending; a sent message is removed with `deleteMessage`.
 */
export const removeUpload = (id: string, attachmentId: string) =>
  untold(() => done(request('DELETE', path`/conversations/${id}/attachments/${attachmentId}`)));
