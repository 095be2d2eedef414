import type { CallTile } from '@/calls/engine/useCall';
import { newMessage } from '@/core/newMessage';
import type { Conversation, Message, Person, WatchState } from '@/core/records';

export const person = (id: string, displayName: string): Person => ({
  id,
  username: id,
  displayName,
  avatarVersion: null,
});

const theo = person('theo', 'Theo Marchetti');

/** A direct chat with Theo in which nothing was written, except for what a test says of it. */
export const chat = (about: Partial<Conversation> = {}): Conversation => ({
  id: 'chat',
  kind: 'dm',
  partner: theo,
  name: null,
  members: [theo],
  memberCount: 2,
  canMessage: true,
  lastMessage: null,
  activityAt: '2030-05-01T10:00:00.000Z',
  unreadCount: 0,
  pinnedAt: null,
  closedAt: null,
  mutedUntil: null,
  groupPosition: null,
  partnerReadAt: null,
  photoVersion: null,
  ...about,
});

/** A message that Theo sent at ten o'clock, except for what a test says of it. */
export const message = (about: Partial<Message> = {}): Message =>
  newMessage({
    id: 'm',
    conversationId: 'chat',
    senderId: 'theo',
    createdAt: '2030-05-01T10:00:00.000Z',
    ...about,
  });

/** Somebody in a call, who is heard and says nothing. "me" is who looks at it. */
export const callTile = (userId: string, about: Partial<CallTile> = {}): CallTile => ({
  userId,
  local: userId === 'me',
  camera: null,
  screen: null,
  micMuted: false,
  speaking: false,
  ...about,
});

/** A video that Ana has started, and steers alone. */
export const sharedVideo: WatchState = {
  callId: 'call',
  site: 'youtube',
  videoId: 'musicalsaw0',
  live: false,
  title: 'The musical saw',
  channel: null,
  durationSec: 754,
  startedBy: 'ana',
  control: 'starter',
  playing: true,
  position: 60,
  at: 0,
  last: { userId: 'ana', action: 'start' },
  seq: 7,
};
