import { createHash, randomUUID } from 'node:crypto';
import type { GameEntry } from '@/core/constellationRecords';
import type {
  Activity,
  Announcement,
  Attachment,
  Call,
  GifItem,
  Message,
  MyStatus,
  NoticeItem,
  PrivacySettings,
  ProfilePrivacy,
  QuietHours,
  StoredTile,
  WatchState,
} from '@/core/records';
import {
  DEFAULT_PROFILE_PRIVACY,
  FRIEND_LINK_RANDOM,
  friendLinkSlug,
  type MyGamesVisibility,
  type StoredGame,
} from '@/rules';
import type { Constellation } from './constellations';
import type { KeptPassword } from './passwords';
import { stamp } from './time';

export type Picture = { version: string; type: string; bytes: Uint8Array };

export type Account = {
  id: string;
  username: string;
  displayName: string;
  email: string;
  pendingEmail: string | null;
  emailVerified: boolean;
  password: KeptPassword;
  birthday: string;
  /** Managed by family: no constellations, no changes of friends. */
  restricted: boolean;
  createdAt: string;
  deleteAfter: string | null;
  twoStep: { enabled: boolean; phone: string | null; backupCodes: string[] };

  avatar: Picture | null;
  header: Picture | null;
  bio: string | null;
  pronouns: string | null;
  board: StoredTile[];
  privacy: ProfilePrivacy;

  status: MyStatus;
  activity: Activity | null;
  lastSeenAt: string | null;
  /** Counts as connected there without a socket: the friends who are "there" in a fresh world. */
  simulated: 'phone' | 'computer' | null;

  settings: PrivacySettings;
  quietHours: QuietHours | null;
  notices: NoticeItem[];
  nicknames: Map<string, string>;
  friends: Set<string>;
  /** People whom this one has asked. */
  asked: Set<string>;
  blocked: Set<string>;
  onlineAlerts: Set<string>;
  link: { code: string; joined: number };
  hang: { until: string; with: string[] } | null;
  shareBirthday: boolean;
  /** The screen that this one shows to friends. */
  broadcast: { title: string; startedAt: string; viewers: number } | null;

  games: GameEntry[];
  gamesVisibility: MyGamesVisibility;

  /** The constellations that they are in, in their own order. */
  constellations: string[];
  /** Nebula ids, first pin first. */
  pinnedNebulas: string[];
};

export type Session = {
  id: string;
  token: string;
  userId: string;
  deviceName: string | null;
  platform: string;
  appVersion: string | null;
  lastUsedAt: string;
  push: Record<string, unknown> | null;
};

type Membership = {
  joinedAt: string;
  readAt: string;
  pinnedAt: string | null;
  closedAt: string | null;
  mutedUntil: string | null;
  groupPosition: number | null;
};

export type Scheduled = {
  id: string;
  senderId: string;
  body: string;
  sendAt: string;
  replyToId: string | null;
  failed: string | null;
};

type Upload = {
  attachment: Attachment;
  conversationId: string;
  ownerId: string;
  type: string;
  bytes: Uint8Array;
  sent: boolean;
};

export type Chat = {
  id: string;
  kind: 'dm' | 'group' | 'nebula';
  /** Whose nebula it is. */
  constellationId: string | null;
  name: string | null;
  createdBy: string;
  createdAt: string;
  photo: Picture | null;
  members: Map<string, Membership>;
  /** Oldest first; no two share a `createdAt`. */
  messages: Message[];
  /** Message ids, newest pin first. */
  pins: string[];
  scheduled: Scheduled[];
  /** Message ids by sender and client id, so that a repeated post finds the first one. */
  posted: Map<string, string>;
};

type StoredSticker = Picture & { ownerId: string; width: number; height: number };

/** A call that rings or runs, and the video that its people watch. */
export type OpenCall = { call: Call; chat: Chat; watch: WatchState | null; seq: number };

/** What would leave by mail or text message. */
export type Letter = { to: string; text: string; code?: string };

/** Everything the service knows. It lives as long as the process. */
export type State = {
  accounts: Map<string, Account>;
  /** By token. */
  sessions: Map<string, Session>;
  chats: Map<string, Chat>;
  uploads: Map<string, Upload>;
  calls: Map<string, OpenCall>;
  constellations: Map<string, Constellation>;
  /** Messages that fade once everybody has read them. */
  lanterns: Map<Message, Chat>;
  /** By message id, with what players mustn't see yet; messages carry the public form. */
  games: Map<string, StoredGame>;
  stickers: Map<string, StoredSticker>;
  letters: Letter[];
  announcement: Announcement | null;
  gifs: GifItem[];
};

export const newState = (): State => ({
  accounts: new Map(),
  sessions: new Map(),
  chats: new Map(),
  uploads: new Map(),
  calls: new Map(),
  constellations: new Map(),
  lanterns: new Map(),
  games: new Map(),
  stickers: new Map(),
  letters: [],
  announcement: null,
  gifs: [],
});

export const newId = () => randomUUID();

/** The same UUID for the same name, so that addresses of the seeded world outlive a restart. */
export function idOf(name: string) {
  const hex = createHash('sha256').update(name).digest('hex');
  return `${hex.slice(0, 8)}-${hex.slice(8, 12)}-4${hex.slice(13, 16)}-a${hex.slice(17, 20)}-${hex.slice(20, 32)}`;
}

export const picture = (type: string, bytes: Uint8Array): Picture => ({
  version: createHash('sha256').update(bytes).digest('hex').slice(0, 16),
  type,
  bytes,
});

export function newAccount(
  about: Pick<Account, 'username' | 'displayName' | 'password'> & Partial<Account>,
): Account {
  const now = stamp();
  return {
    id: newId(),
    email: `${about.username.toLowerCase()}@example.com`,
    pendingEmail: null,
    emailVerified: true,
    birthday: '1998-04-12',
    restricted: false,
    createdAt: now,
    deleteAfter: null,
    twoStep: { enabled: false, phone: null, backupCodes: [] },
    avatar: null,
    header: null,
    bio: null,
    pronouns: null,
    board: [],
    privacy: { ...DEFAULT_PROFILE_PRIVACY },
    status: { status: 'online', statusText: null, statusTextEndsAt: null },
    activity: null,
    lastSeenAt: null,
    simulated: null,
    settings: {
      readReceipts: true,
      showLastSeen: true,
      showTyping: true,
      friendRequests: 'everyone',
      showGlows: true,
      onlineAlerts: true,
      onlineAlertsMode: 'selected',
    },
    quietHours: null,
    notices: [],
    nicknames: new Map(),
    friends: new Set(),
    asked: new Set(),
    blocked: new Set(),
    onlineAlerts: new Set(),
    link: { code: linkCode(about.username), joined: 0 },
    hang: null,
    shareBirthday: true,
    broadcast: null,
    games: [],
    gamesVisibility: 'friends',
    constellations: [],
    pinnedNebulas: [],
    ...about,
  };
}

export const linkCode = (username: string) =>
  `${friendLinkSlug(username)}-${randomUUID().replace(/-/g, '').slice(0, FRIEND_LINK_RANDOM)}`;

export function newChat(
  about: Pick<Chat, 'kind' | 'createdBy'> & Partial<Omit<Chat, 'members'>>,
  memberIds: string[],
): Chat {
  const createdAt = about.createdAt ?? stamp();
  return {
    id: newId(),
    constellationId: null,
    name: null,
    createdAt,
    photo: null,
    messages: [],
    pins: [],
    scheduled: [],
    posted: new Map(),
    ...about,
    members: new Map(memberIds.map((id) => [id, newMembership(createdAt)])),
  };
}

export const newMembership = (joinedAt = stamp()): Membership => ({
  joinedAt,
  readAt: joinedAt,
  pinnedAt: null,
  closedAt: null,
  mutedUntil: null,
  groupPosition: null,
});

export function accountNamed(state: State, name: string) {
  const wanted = name.trim().toLowerCase();
  for (const account of state.accounts.values()) {
    if (account.username.toLowerCase() === wanted || account.email.toLowerCase() === wanted) return account;
  }
  return undefined;
}

export function openSession(
  state: State,
  userId: string,
  device: { deviceName?: string | null; platform?: string; appVersion?: string | null } = {},
): Session {
  const session: Session = {
    id: newId(),
    token: `${newId()}${newId()}`.replace(/-/g, ''),
    userId,
    deviceName: device.deviceName ?? null,
    platform: device.platform ?? 'android',
    appVersion: device.appVersion ?? null,
    lastUsedAt: stamp(),
    push: null,
  };
  state.sessions.set(session.token, session);
  return session;
}
