import type { CallStatus, ChatGame, EventLine, GlowStreak, WatchUpdate } from '@/rules';
import type { ConnectionProvider, ConnectionSettings } from '@/rules/connections';
import type { GAME_LINK_GAMES } from '@/rules/gameLinks';

/** Records that the shared rules work on are defined with them. */
export type {
  ChatGame,
  EventLine,
  GlowStreak,
  MuteDuration,
  QuietHours,
  WatchReaction,
  WatchState,
  WatchUpdate,
} from '@/rules';

/**
 * What the server sends and the stores hold, word for word. Times are ISO texts with
 * milliseconds, so they compare as text; a version names one uploaded picture. A field that may be left out is written
 * `x?: T | null`, because the server sends both.
 */

// People

export type Person = {
  id: string;
  username: string;
  displayName: string;
  avatarVersion: string | null;
};

export type PresenceStatus = 'online' | 'away' | 'dnd' | 'offline';

export type Activity = { name: string; since: string };

export type Presence = {
  status: PresenceStatus;
  statusText: string | null;
  lastSeenAt: string | null;
  activity: Activity | null;
  mobile: boolean;
};

export type MyStatus = {
  status: 'online' | 'away' | 'dnd' | 'invisible';
  statusText: string | null;
  statusTextEndsAt: string | null;
};

export type StatusClearAfter = '30m' | '1h' | '4h' | 'today' | 'week' | 'never';

export type StatusPatch = Partial<Pick<MyStatus, 'status' | 'statusText'>> & {
  statusClearAfter?: StatusClearAfter;
  timeZone?: string;
};

export type Friend = Person & { presence?: Presence | null; onlineAlert: boolean };

export type FriendsLists = {
  friends: Friend[];
  incoming: Person[];
  outgoing: Person[];
  blocked: Person[];
};

export type OnlineAlertsMode = 'all' | 'selected' | 'none';

export type PrivacySettings = {
  readReceipts: boolean;
  showLastSeen: boolean;
  showTyping: boolean;
  friendRequests: 'everyone' | 'nobody';
  showGlows?: boolean | null;
  onlineAlerts?: boolean | null;
  onlineAlertsMode?: OnlineAlertsMode | null;
};

export type FriendLink = { code: string; joined: number };

/** Of me to somebody else. "outgoing": I have asked; "incoming": they have. */
export type Relationship = 'friends' | 'self' | 'outgoing' | 'incoming' | (string & {});

export type UserSearchHit = Person & { relationship: Relationship };

export type FriendLinkPreview = { user: Person; relationship: Relationship };

// Profiles

export type Audience = 'friend' | 'everyone';

export type ProfilePart = 'everyone' | 'friends' | 'only_me';

export type BoardGame = { key: string; name: string; cover?: string | null; seconds?: number | null };

export type BoardTile =
  | { kind: 'games'; games: BoardGame[] }
  | {
      kind: 'constellation';
      constellation: {
        id: string;
        name: string;
        color: string;
        iconVersion: string | null;
        memberCount: number;
        visibility: 'invite' | 'public' | 'approval';
        joined: boolean;
      };
    }
  | { kind: 'note'; text: string }
  | { kind: 'into'; tags: string[] }
  | { kind: 'playing'; game?: string | null; cover?: string | null };

/** A tile as the profile editor sends it and the server keeps it. */
export type StoredTile =
  Exclude<BoardTile, { kind: 'constellation' }> | { kind: 'constellation'; constellationId: string };

export type ProfilePrivacy = { board: ProfilePart; activity: ProfilePart; mutuals: ProfilePart };

export type ProfileView = {
  id: string;
  username: string;
  /** My nickname for them when I gave one; `realName` is then their own name. */
  displayName: string;
  realName: string | null;
  pronouns: string | null;
  bio: string | null;
  header: { version: string; focus: number } | null;
  avatarVersion: string | null;
  counts: { mutualFriends: number; mutualConstellations: number };
  board: BoardTile[];
  activityShown: boolean;
  gamesShown: boolean;
  steamUrl: string | null;
  joinedAt: string | null;
  presence: Presence | null;
  /** Only on my own profile. */
  boardSource?: StoredTile[] | null;
  privacy?: ProfilePrivacy | null;
};

export type ProfilePatch = {
  displayName?: string;
  bio?: string | null;
  pronouns?: string | null;
  board?: StoredTile[];
  privacy?: Partial<ProfilePrivacy>;
};

export type Mutuals = {
  shown: boolean;
  friends?: Person[] | null;
  constellations?:
    | {
        id: string;
        name: string;
        color: string;
        iconVersion: string | null;
        roles: string[];
      }[]
    | null;
};

export type ActivityItem = {
  kind: 'played' | 'started' | 'joined';
  at: string;
  game?: string | null;
  cover?: string | null;
  seconds?: number | null;
  constellation?: { id: string; name: string; color: string; iconVersion: string | null } | null;
};

export type ActivityList = { shown: boolean; items?: ActivityItem[] | null };

// Chats

export type Conversation = {
  id: string;
  kind: 'dm' | 'group';
  /** The other person of a "dm". */
  partner?: Person | null;
  name: string | null;
  createdBy?: string | null;
  joinedAt?: string | null;
  /** The others; `memberCount` counts me too. */
  members: Person[];
  memberCount: number;
  canMessage: boolean;
  lastMessage: Message | null;
  activityAt: string;
  unreadCount: number;
  mentionCount?: number | null;
  pinnedAt: string | null;
  closedAt: string | null;
  mutedUntil: string | null;
  groupPosition: number | null;
  partnerReadAt: string | null;
  photoVersion: string | null;
};

/** A chat's pinned messages, the newest pin first, and whether I may change them. */
export type ChatPins = { pins: { message: Message }[]; canPin: boolean };

export type ScheduledMessage = {
  id: string;
  body: string;
  sendAt: string;
  /** Why the server couldn't send it. */
  failed: string | null;
};

export type ForwardTarget = {
  conversationId: string;
  kind: 'dm' | 'group' | 'nebula';
  title: string;
  subtitle?: string | null;
  userId?: string | null;
  avatarVersion?: string | null;
  constellationId?: string | null;
  color?: string | null;
  iconVersion?: string | null;
};

export type ForwardResult = {
  sent: unknown[];
  failed: { conversationId: string; reason: string }[];
};

// Messages

export type Reaction = { emoji: string; userIds: string[] };

export type VoiceNote = { durationMs: number; peaks: number[] };

export type Attachment = {
  id: string;
  kind: 'image' | (string & {});
  name: string;
  size: number;
  width?: number | null;
  height?: number | null;
  sticker?: true | null;
  voice?: VoiceNote | null;
  video?: { width: number; height: number; durationMs: number } | null;
};

export type ReplyPreview = {
  id: string;
  senderId: string;
  body: string;
  deleted: boolean;
  attachment: {
    kind: string;
    name: string;
    count: number;
    voice: boolean;
    video?: boolean | null;
  } | null;
};

export type GifItem = { id: string; title: string; width: number; height: number };

export type Sticker = { id: string };

export type LinkPreview = {
  url: string;
  title: string;
  siteName?: string | null;
  description?: string | null;
  image: { width: number; height: number } | null;
};

export type Poll = {
  question: string;
  options: { text: string; votes: string[] }[];
  multi: boolean;
  closedAt: string | null;
};

export type MessageButton = { id: string; label: string; style?: 'primary' | 'danger' | null };

export type LiveCard = {
  site: 'twitch' | 'kick' | 'youtube';
  url: string;
  kind: 'live' | (string & {});
  channelName: string;
  title: string;
  game?: string | null;
  viewers: number | null;
};

export type Message = {
  id: string;
  conversationId: string;
  senderId: string;
  body: string;
  createdAt: string;
  editedAt: string | null;
  deleted: boolean;
  replyTo: ReplyPreview | null;
  reactions: Reaction[];
  attachments: Attachment[];
  event: EventLine | null;
  mentions: string[];
  lantern: boolean;
  /** On the server's copy of a message that was posted with one. */
  clientId?: string | null;
  mentionEveryone?: boolean | null;
  mentionRoles?: string[] | null;
  gif?: GifItem | null;
  sticker?: Sticker | null;
  poll?: Poll | null;
  game?: ChatGame | null;
  linkPreview?: LinkPreview | null;
  buttons?: MessageButton[] | null;
  /** The trail that was started from it. */
  thread?: { id: string; title: string; replyCount: number } | null;
  /** The trail or signal in which it stands, and not in the nebula's own chat. */
  threadId?: string | null;
  forwarded?: { name: string; where?: string | null; at: string } | null;
  liveCard?: LiveCard | null;
  lanternFadeAt?: string | null;
};

export type MessagePage = { messages: Message[]; people: Person[]; hasMore: boolean };

export type MessageResults = { results: Message[]; people: Person[]; hasMore: boolean };

// Calls, watch-together, broadcasts

export type CallMember = {
  userId: string;
  state: 'ringing' | 'joined' | (string & {});
  ringingUntil?: string | null;
};

export type Call = {
  id: string;
  conversationId: string;
  callerId: string;
  video: boolean;
  status: CallStatus;
  members: CallMember[];
  answeredAt?: string | null;
  createdAt: string;
  endReason?: 'alone' | (string & {}) | null;
  soloEndsAt?: string | null;
};

/** What it takes to enter a media room. */
export type RoomAccess = { url: string; token: string; call: Call };

export type WatchReply = WatchUpdate & {
  /** Somebody in the call has a client that can't play it. */
  someoneNeedsUpdate?: boolean | null;
};

export type VideoPreview = {
  title: string;
  channel: string | null;
  thumbnailUrl: string | null;
};

export type BroadcastAccess = { url: string; token: string };

// Account, notices, devices

export type SessionUser = Person & { restricted: boolean };

export type AccountDetails = {
  email: string;
  pendingEmail: string | null;
  emailVerified: boolean;
  /** Managed by family: no constellations, and the e-mail address can't be changed here. */
  restricted: boolean;
  createdAt: string;
};

export type DeviceSession = {
  id: string;
  current: boolean;
  deviceName?: string | null;
  platform: 'ios' | 'android' | 'web' | (string & {});
  appVersion?: string | null;
  online: boolean;
  lastUsedAt: string;
};

export type TwoStepState = {
  enabled: boolean;
  /** Where codes go by e-mail. */
  email: string;
  /** Where they go by text, as the server shows it. */
  phone: string | null;
  smsAvailable: boolean;
  backupCodesLeft: number;
  emailVerified: boolean;
};

/** A computer that shows a QR code and waits for a phone to sign it in. */
export type QrSignInRequest = {
  id: string;
  expiresAt: string;
  deviceName: string;
  app: 'web' | (string & {});
};

export type NoticeItem = {
  id: string;
  kind: 'message' | (string & {});
  body: string;
  allowReply: boolean;
};

export type Announcement = {
  id: string;
  tone: 'important' | (string & {});
  body: string;
  linkUrl?: string | null;
  linkLabel?: string | null;
};

export type ReportReason = 'harassment' | 'spam' | 'hate' | 'sexual' | 'violence' | 'self_harm' | 'other';

export type Report = ({ messageId: string; conversationId: string } | { userId: string }) & {
  reason: ReportReason;
  details?: string;
  block: boolean;
};

// Social

export type Hang = { until: string; with: string[] };

export type Broadcast = {
  userId: string;
  title: string;
  startedAt: string;
  viewers: number;
};

export type SocialSnapshot = {
  glows: Record<string, GlowStreak>;
  hanging: { userId: string; until: string }[];
  myHang: Hang | null;
  birthdays: string[];
  broadcasts: Broadcast[];
  shareBirthday: boolean;
};

export type YearRecap = {
  year: number;
  soFar: boolean;
  messagesSent: number;
  busiestDay: { day: string; messages: number } | null;
  topFriends: { userId: string; messages: number }[];
  people: Person[];
  topGroup: { name: string | null } | null;
  longestGlow: { userId: string; days: number } | null;
  callMinutes: number;
  calls: number;
  photosSent: number;
  gifsSent: number;
  topEmoji: { emoji: string; count: number }[];
};

// Outside accounts, apps and game servers

export type ConnectionAccount = {
  provider: ConnectionProvider;
  /** The name of the channel or profile there. */
  displayName: string;
  linkedAt: string;
  live: { title?: string | null } | null;
  settings: ConnectionSettings;
  /** Of Steam only. */
  gameCount?: number | null;
  syncedAt?: string | null;
};

export type ConnectionsList = {
  accounts: ConnectionAccount[];
  /** Which sites can be linked on this server. */
  available: Record<ConnectionProvider, boolean>;
};

export type GameServerLink = {
  id: string;
  serverName: string;
  playerName: string;
  roles: string[];
  lastUsedAt: string | null;
};

export type ConnectedApp = {
  appId: string;
  name: string;
  /** Made by Quivel itself. */
  firstParty: boolean;
  /** What it may see beside name and photo: "email", "roles". */
  scopes: string[];
  /** The names of those whose roles it may see. */
  constellations: string[];
};

export type GameLinkPreview = {
  game: keyof typeof GAME_LINK_GAMES;
  serverName: string;
  playerName: string;
  constellationName: string;
  /** The player on that server to whom this account is linked now. */
  replaces: string | null;
  /** Whether I'm in that constellation. */
  member: boolean;
};
