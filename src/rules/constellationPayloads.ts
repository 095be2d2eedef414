/*
 * Turns the payload of a server event into a typed ConstellationEvent, or into null when it can't
 * be used. cleanConstellationEvent first settles the events that need no `constellationId`, then
 * requires one and goes through the rest, with helpers for the larger shapes. The helpers here
 * refuse a payload without its required ids and otherwise build a new object field by field, so
 * unknown fields are left behind and faulty optional values get defaults. The message of a thread
 * is the exception: its ids are checked and the object itself is handed on.
 */
import { type ConstellationColor, isConstellationColor } from './constellationColors';
import { countOf, idOrNull, idsOf, isId, recordOf, textOf, textOrNull } from './payload';
import { type StreamSite, streamUrl } from './streams';
import { isOneOf } from './text';
import { cleanThread, type Thread } from './threads';

/**
 * The union ConstellationEvent and the two switches repeat these names by hand. A name added only
 * here compiles, but cleanConstellationEvent answers it with null.
 */
export const CONSTELLATION_EVENT_NAMES = [
  'constellations:changed',
  'constellation:updated',
  'constellation:activity',
  'constellation:voice',
  'constellation:removed',
  'constellation:invited',
  'games:changed',
  'constellation:event',
  'inbox:changed',
  'thread:message',
  'thread:updated',
  'thread:deleted',
  'connections:changed',
  'friend:live',
] as const;

/** Who is in one voice nebula. */
export type VoiceEntry = {
  nebulaId: string;
  /**
   * Null when the id is missing or invalid; the entry is kept all the same.
   */
  callId: string | null;
  userIds: string[];
  live: boolean;
  /** Who shares a screen. */
  sharing: string[];
  muted: string[];
};

export type CxInvite = {
  id: string;
  constellationId: string;
  name: string;
  color: ConstellationColor;
  iconVersion: string | null;
  memberCount: number;
  by: { id: string; username: string; displayName: string; avatarVersion: string | null };
};

export type FriendStream = {
  userId: string;
  source: StreamSite;
  title: string;
  game: string | null;
  url: string;
  startedAt: string;
};

/**
 * The least that a reply must have. cleanConstellationEvent checks exactly these ids before it
 * casts to the caller's `Message`.
 */
type MessageIds = { id: string; conversationId: string; senderId: string };

/** The message of a reply in a thread is passed on as it came; `Message` is the type that its readers know. */
export type ConstellationEvent<Message extends MessageIds = MessageIds> =
  | { type: 'constellations:changed' | 'games:changed' | 'inbox:changed' | 'connections:changed' }
  | { type: 'constellation:updated'; constellationId: string }
  | {
      type: 'constellation:removed';
      constellationId: string;
      reason: 'left' | 'kicked' | 'banned' | 'taken_down' | 'deleted';
    }
  | ActivityEvent
  | { type: 'constellation:voice'; constellationId: string; voice: VoiceEntry }
  | { type: 'constellation:invited'; invite: CxInvite }
  | PlannedEvent
  | { type: 'thread:updated'; constellationId: string; thread: Thread }
  | { type: 'thread:message'; constellationId: string; thread: Thread; message: Message }
  | {
      type: 'thread:deleted';
      constellationId: string;
      nebulaId: string;
      threadId: string;
      parentMessageId: string | null;
    }
  | {
      type: 'friend:live';
      userId: string;
      source: StreamSite;
      live: FriendStream | null;
      alert: boolean;
      showLive: boolean;
      headerVersion: string | null;
    };

/**
 * `alert` tells the two forms apart. The names and the preview exist only where it isn't null, so
 * a reader has to test it before using them.
 */
type ActivityEvent = {
  type: 'constellation:activity';
  constellationId: string;
  nebulaId: string;
  conversationId: string;
  senderId: string;
  mentions: string[];
} & (
  | { alert: null }
  | {
      alert: 'message' | 'mention';
      nebulaName: string;
      constellationName: string;
      senderName: string;
      preview: string;
      senderAvatarVersion: string | null;
    }
);

/**
 * `phase` decides the form: `changed` says no more than which event it was, while the other two
 * bring what a notice needs.
 */
type PlannedEvent = { type: 'constellation:event'; constellationId: string; eventId: string } & (
  | { phase: 'changed' }
  | {
      phase: 'reminder' | 'started';
      title: string;
      constellationName: string;
      voiceNebulaId: string | null;
      voiceName: string;
      nebulaId: string | null;
      conversationId: string | null;
      inVoice: number;
    }
);

type Payload = Record<string, unknown>;

/** A checked copy of what the server sent, or null for an event that is unknown or lacks something it needs. */
export function cleanConstellationEvent<Message extends MessageIds = MessageIds>(
  name: string,
  payload: unknown,
): ConstellationEvent<Message> | null {
  // The four plain events below ignore the payload, so they pass even when it is null.
  const from = recordOf(payload);
  switch (name) {
    case 'constellations:changed':
    case 'games:changed':
    case 'inbox:changed':
    case 'connections:changed':
      return { type: name };
    case 'friend:live':
      return cleanFriendLive(from);
    case 'constellation:invited': {
      const invite = cleanInvite(from.invite);
      // `&&` hands on the null of a refused invite, which drops the event.
      return invite && { type: name, invite };
    }
  }

  const { constellationId } = from;
  // Has to stay between the two switches. An invite has its constellation's id inside `invite`,
  // and a friend's stream belongs to no constellation, so both would be dropped if this came
  // first.
  if (!isId(constellationId)) return null;
  switch (name) {
    case 'constellation:updated':
      return { type: name, constellationId };
    case 'constellation:removed': {
      // An unknown reason doesn't drop the event, since the constellation is gone either way:
      // `lost` is passed on as `deleted`.
      const reason = isOneOf(['left', 'kicked', 'banned', 'taken_down'], from.reason)
        ? from.reason
        : 'deleted';
      return { type: name, constellationId, reason };
    }
    case 'constellation:activity':
      return cleanActivity(constellationId, from);
    case 'constellation:voice': {
      const voice = cleanVoice(from.voice);
      return voice && { type: name, constellationId, voice };
    }
    case 'constellation:event':
      return cleanPlannedEvent(constellationId, from);
    case 'thread:updated': {
      const thread = cleanThread(from.thread);
      return thread && { type: name, constellationId, thread };
    }
    case 'thread:message': {
      const thread = cleanThread(from.thread);
      const message = recordOf(from.message);
      if (!thread || !isId(message.id) || !isId(message.conversationId) || !isId(message.senderId))
        return null;
      // The cast checks nothing. Beyond the three ids above, a reader gets the fields as they were
      // sent.
      return { type: name, constellationId, thread, message: message as Message };
    }
    case 'thread:deleted': {
      const { nebulaId, threadId } = from;
      if (!isId(nebulaId) || !isId(threadId)) return null;
      // Optional, unlike the two ids before it: an invalid one becomes null and the deletion still
      // goes through.
      const parentMessageId = idOrNull(from.parentMessageId);
      return { type: name, constellationId, nebulaId, threadId, parentMessageId };
    }
  }
  // Reached by an unknown name that came with a valid `constellationId`.
  return null;
}

function cleanActivity(constellationId: string, from: Payload): ActivityEvent | null {
  const { nebulaId, conversationId, senderId, alert } = from;
  if (!isId(nebulaId) || !isId(conversationId) || !isId(senderId)) return null;
  const activity = {
    type: 'constellation:activity' as const,
    constellationId,
    nebulaId,
    conversationId,
    senderId,
    mentions: idsOf(from.mentions),
  };
  // With any other alert the ids and mentions still go out, but names and preview are left off
  // even if they were sent.
  if (!isOneOf(['message', 'mention'], alert)) return { ...activity, alert: null };
  // The avatar version has to pass as an id before it is cut: 50 characters are shortened to 40,
  // but 65 are too long for an id and don't pass.
  return {
    ...activity,
    alert,
    nebulaName: textOf(from.nebulaName, 100),
    constellationName: textOf(from.constellationName, 100),
    senderName: textOf(from.senderName, 100) || 'Someone',
    preview: textOf(from.preview, 200),
    senderAvatarVersion: textOrNull(idOrNull(from.senderAvatarVersion), 40),
  };
}

function cleanVoice(value: unknown): VoiceEntry | null {
  const voice = recordOf(value);
  // The one field that an entry can't do without. Empty `userIds` are valid and describe a nebula
  // with nobody in it.
  if (!isId(voice.nebulaId)) return null;
  return {
    nebulaId: voice.nebulaId,
    callId: idOrNull(voice.callId),
    userIds: idsOf(voice.userIds),
    live: voice.live === true,
    sharing: idsOf(voice.sharing),
    muted: idsOf(voice.muted),
  };
}

function cleanInvite(value: unknown): CxInvite | null {
  const invite = recordOf(value);
  const constellation = recordOf(invite.constellation);
  const by = recordOf(invite.by);
  // The ids come from three levels of the payload and all are needed. If `by` is a text instead of
  // an object, it has no id and the invite is refused.
  if (!isId(invite.id) || !isId(constellation.id) || !isId(by.id)) return null;
  return {
    id: invite.id,
    constellationId: constellation.id,
    name: textOf(constellation.name, 100) || 'A constellation',
    color: isConstellationColor(constellation.color) ? constellation.color : 'ember',
    iconVersion: idOrNull(constellation.iconVersion),
    memberCount: countOf(constellation.memberCount),
    by: {
      id: by.id,
      username: textOf(by.username, 40),
      displayName: textOf(by.displayName, 100) || 'Someone',
      avatarVersion: idOrNull(by.avatarVersion),
    },
  };
}

function cleanPlannedEvent(constellationId: string, from: Payload): PlannedEvent | null {
  const { eventId, phase } = from;
  if (!isId(eventId)) return null;
  const event = { type: 'constellation:event' as const, constellationId, eventId };
  // Any phase but these two counts as a plain change, so `ended` becomes `changed` and its title
  // isn't copied.
  if (!isOneOf(['reminder', 'started'], phase)) return { ...event, phase: 'changed' };
  return {
    ...event,
    phase,
    title: textOf(from.title, 100) || 'An event',
    constellationName: textOf(from.constellationName, 100),
    voiceNebulaId: idOrNull(from.voiceNebulaId),
    voiceName: textOf(from.voiceName, 100),
    nebulaId: idOrNull(from.nebulaId),
    conversationId: idOrNull(from.conversationId),
    inVoice: countOf(from.inVoice),
  };
}

function cleanFriendLive(from: Payload) {
  const { userId, source, headerVersion } = from;
  // Without a known site there is no address to compare with, so this check has to come before
  // cleanStream.
  if (!isId(userId) || !isOneOf(['twitch', 'kick'], source)) return null;
  const live = cleanStream(userId, source, recordOf(from.live));
  // A refused stream leaves `live` null but keeps the event. The two flags default in opposite
  // ways: `alert` needs an exact true and a stream, while `showLive` holds unless it is exactly
  // false. A header version with other characters, such as `a.b`, becomes null.
  return {
    type: 'friend:live' as const,
    userId,
    source,
    live,
    alert: from.alert === true && live !== null,
    showLive: from.showLive !== false,
    headerVersion:
      typeof headerVersion === 'string' && /^[\w-]{1,40}$/.test(headerVersion) ? headerVersion : null,
  };
}

/** People open this address with a touch, so it must be a channel's page and nothing else. */
function cleanStream(userId: string, source: StreamSite, live: Payload): FriendStream | null {
  const { url } = live;
  if (typeof url !== 'string' || url !== streamUrl(source, url.slice(url.lastIndexOf('/') + 1))) return null;
  return {
    userId,
    source,
    title: textOf(live.title, 140),
    game: textOrNull(live.game, 80),
    url,
    startedAt: textOf(live.startedAt, 40),
  };
}
