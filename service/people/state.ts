import { randomUUID } from 'node:crypto';
import type { GameEntry } from '@/core/constellationRecords';
import type {
  Activity,
  ConnectedApp,
  ConnectionAccount,
  GameServerLink,
  MyStatus,
  NoticeItem,
  PrivacySettings,
  ProfilePrivacy,
  QuietHours,
  StoredTile,
} from '@/core/records';
import type { ConnectionProvider } from '@/rules/connections';
import type { FriendStream } from '@/rules/constellationPayloads';
import type { MyGamesVisibility } from '@/rules/constellations';
import { FRIEND_LINK_RANDOM, friendLinkSlug } from '@/rules/friendLinks';
import { DEFAULT_PROFILE_PRIVACY } from '@/rules/profiles';
import { newId } from '../server/ids';
import type { Picture } from '../server/pictures';
import { stamp } from '../server/time';
import type { KeptPassword } from './passwords';

export type Account = {
  id: string;
  username: string;
  displayName: string;
  email: string;
  pendingEmail: string | null;
  emailVerified: boolean;
  password: KeptPassword;
  birthday: string;
  /** Managed by family, who look after what they join and whom they lose. They can ask and accept friends. */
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
  /** Nobody: a program that somebody runs, or one of our own. */
  program: 'bot' | 'tool' | null;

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
  /** What they are streaming on other sites. */
  streams: Omit<FriendStream, 'userId'>[];
  /** Friends of whose streams this one wants to hear nothing. */
  mutedLive: Set<string>;
  /** Their accounts on other sites. */
  connections: Connection[];
  gameLinks: Omit<GameServerLink, 'roles'>[];
  /** Where they signed in with their account here. */
  apps: ConnectedApp[];

  games: GameEntry[];
  gamesVisibility: MyGamesVisibility;
  /** Their page on Steam, where they show it. */
  steamUrl: string | null;

  /** The constellations that they are in, in their own order. */
  constellations: string[];
  /** Nebula ids, first pin first. */
  pinnedNebulas: string[];
  /** Keys of what they have read in the inbox. */
  inboxRead: Set<string>;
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

/** Whether it's live stands in `streams`. */
export type Connection = Omit<ConnectionAccount, 'live'>;

/** A player whom a game server lets in once somebody has typed the code that the game shows. */
export type GameJoin = {
  id: string;
  code: string;
  serverName: string;
  playerName: string;
  endsAt: number;
  /** Who typed it. */
  userId?: string;
};

/** A computer that waits for a phone to sign it in. */
export type QrRequest = {
  /** Stands in the code on its screen, so whoever sees that knows it. */
  id: string;
  /** Only the computer knows it. */
  secret: string;
  app: 'web' | 'desktop';
  deviceName: string;
  endsAt: number;
  answer?: 'declined' | { userId: string };
};

export const newPeople = () => ({
  accounts: new Map<string, Account>(),
  /** By token. */
  sessions: new Map<string, Session>(),
  /** When passwords and codes were wrong, by what they were for. */
  wrongTries: new Map<string, number[]>(),
  /** Links that confirm an e-mail address, by their code. */
  confirmLinks: new Map<string, { userId: string; email: string; endsAt: number }>(),
  qrRequests: new Map<string, QrRequest>(),
  /** Who is about to link an account of another site, by the code in the address of its page. */
  siteLinks: new Map<string, { userId: string; provider: ConnectionProvider; endsAt: number }>(),
  gameJoins: new Map<string, GameJoin>(),
});

type People = ReturnType<typeof newPeople>;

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
    program: null,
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
    streams: [],
    mutedLive: new Set(),
    connections: [],
    gameLinks: [],
    apps: [],
    games: [],
    gamesVisibility: 'friends',
    steamUrl: null,
    constellations: [],
    pinnedNebulas: [],
    inboxRead: new Set(),
    ...about,
  };
}

export const linkCode = (username: string) =>
  `${friendLinkSlug(username)}-${randomUUID().replace(/-/g, '').slice(0, FRIEND_LINK_RANDOM)}`;

export function accountNamed({ accounts }: People, name: string) {
  const wanted = name.trim().toLowerCase();
  for (const account of accounts.values()) {
    if (account.username.toLowerCase() === wanted || account.email.toLowerCase() === wanted) return account;
  }
  return undefined;
}

export function openSession(
  { sessions }: People,
  userId: string,
  device: Partial<Pick<Session, 'deviceName' | 'platform' | 'appVersion' | 'lastUsedAt'>> = {},
): Session {
  const session: Session = {
    id: newId(),
    token: `${newId()}${newId()}`.replace(/-/g, ''),
    userId,
    deviceName: device.deviceName ?? null,
    platform: device.platform ?? 'android',
    appVersion: device.appVersion ?? null,
    lastUsedAt: device.lastUsedAt ?? stamp(),
    push: null,
  };
  sessions.set(session.token, session);
  return session;
}
