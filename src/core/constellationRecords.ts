import type { ConstellationAccent, ConstellationColor, RoleColor, VoiceEntry } from '@/rules';
import type { ConstellationType, ConstellationVisibility, Permission } from '@/rules/constellations';
import type { ForumTagColor } from '@/rules/forums';
import type { InboxTab } from '@/rules/inbox';
import type { IntegrationScope } from '@/rules/integrations';
import type { AlertSite } from '@/rules/liveAlerts';
import type { RsvpAnswer } from '@/rules/plannedEvents';
import type { SkyEntry } from '@/rules/starChart';
import type { Message, Person, PresenceStatus } from './records';

/** Records that the shared rules work on are defined with them. */
export type { CxInvite, Thread, VoiceEntry } from '@/rules';

/** What the server sends of constellations; the store holds it unchanged. */

export type NotifyLevel = 'all' | 'mentions' | 'none';

export type NebulaKind = 'text' | 'voice' | 'forum';

/** Who sees a nebula or category: everybody, or only the listed roles. */
export type RoleGate = { visibility: 'everyone' | 'roles'; roleIds: string[] };

/** A constellation as lists, pins and news name it. */
export type ConstellationBadge = {
  id: string;
  name: string;
  color: ConstellationColor;
  iconVersion: string | null;
};

// The dashboard and the dock

export type ConstellationCard = ConstellationBadge & {
  visibility: ConstellationVisibility;
  sky?: SkyEntry[] | null;
  memberCount: number;
  onlineCount: number;
  unreadCount: number;
  mentionCount: number;
  role: { owner: boolean; name: string; color: RoleColor };
  voice: { people: Person[]; nebulaName: string; total: number; live: boolean } | null;
  lastMention: { by: Person; nebulaName: string } | null;
};

export type PendingInvite = {
  id: string;
  constellation: ConstellationBadge & { memberCount: number };
  by: Person;
};

export type NebulaPin = {
  constellationId: string;
  constellationName: string;
  color: ConstellationColor;
  iconVersion: string | null;
  nebula: {
    id: string;
    name: string;
    kind: NebulaKind;
    conversationId: string;
    unreadCount: number;
    mentionCount: number;
  };
};

export type NewsItem = {
  constellation: ConstellationBadge;
  nebula: {
    id: string;
    name: string;
    conversationId: string;
    unreadCount: number;
    mentionCount: number;
  };
  last: { sender?: Person | null; text: string; at: string } | null;
};

/** A place on the night side; without a nebula it's the constellation's home. */
export type CxPlace = { constellationId: string; nebulaId: string | null };

// One whole constellation

export type ForumTag = { id: string; name: string; color: ForumTagColor; staffOnly: boolean };

export type ForumConfig = { tags: ForumTag[]; requireTag: boolean; guidelines?: string | null };

export type Nebula = RoleGate & {
  id: string;
  name: string;
  kind: NebulaKind;
  categoryId: string | null;
  position: number;
  topic: string | null;
  /** The chat that carries its messages. */
  conversationId: string;
  unreadCount: number;
  mentionCount: number;
  lastReadAt: string | null;
  readOnly: boolean;
  /** Members may hide it. */
  optional: boolean;
  mutedUntil: string | null;
  /** Null follows the constellation's own level, `me.notify`. */
  notify: NotifyLevel | null;
  threadsStaffOnly: boolean;
  /** Names of the outside places that see its messages too. */
  sharedWith: string[];
  forum?: ForumConfig | null;
};

export type Category = RoleGate & { id: string; name: string; position: number };

export type Role = {
  id: string;
  name: string;
  kind: 'owner' | 'admin' | 'moderator' | 'member' | 'custom';
  color: RoleColor;
  /** Higher outranks lower. */
  position: number;
  permissions: Permission[];
  /** Members pick it themselves. */
  selfAssign: boolean;
  mentionable: boolean;
  memberCount: number;
};

export type ConstellationMember = {
  user: Person & { bot: boolean; tool: boolean };
  roleIds: string[];
  status: PresenceStatus;
  activity: string | null;
  playing: { name: string; since: string } | null;
  timedOutUntil: string | null;
  joinedAt: string;
};

type OnboardingAnswer = {
  id: string;
  label: string;
  description?: string | null;
  emoji?: string | null;
  roleIds: string[];
};

export type OnboardingQuestion = {
  id: string;
  title: string;
  multi: boolean;
  required: boolean;
  answers: OnboardingAnswer[];
};

/** Question id → the chosen answers' ids. */
export type OnboardingAnswers = Record<string, string[]>;

export type ConstellationNotifications = {
  mutedUntil: string | null;
  ignoreEveryone: boolean;
  ignoreRoles: boolean;
  followAlerts: boolean;
};

/** My side of a constellation. */
export type ConstellationMe = {
  owner: boolean;
  /** The position of my top role. */
  rank: number;
  permissions: Permission[];
  notify: NotifyLevel;
  notifications?: ConstellationNotifications | null;
  onboarding: { answers: OnboardingAnswers; onboardedAt: string | null } | null;
  timedOutUntil: string | null;
};

export type ConstellationDetail = {
  id: string;
  name: string;
  description: string | null;
  visibility: ConstellationVisibility;
  type: ConstellationType | null;
  tags: string[];
  color: ConstellationColor;
  accent: ConstellationAccent;
  iconVersion: string | null;
  bannerVersion: string | null;
  ownerId: string;
  /** False when messages may not be forwarded out of it. */
  forwarding: boolean;
  pendingRequests: number;
  rules?: string[] | null;
  welcome: { screen: boolean; joinLines: boolean; milestones: boolean; preview: boolean };
  /** When I finished the welcome sheet. */
  welcomedAt: string | null;
  onboarding?: { enabled: boolean; questions: OnboardingQuestion[] } | null;
  /** Role id → names of the nebulas that the role opens. */
  unlocks: Record<string, string[]>;
  /** Optional nebulas that I have hidden. */
  browse: { id: string; name: string }[];
  members: ConstellationMember[];
  roles: Role[];
  nebulas: Nebula[];
  categories: Category[];
  /** One entry for each voice nebula with people in it. */
  voice: VoiceEntry[];
  me: ConstellationMe;
};

// Finding, joining and looking after constellations

export type DirectoryEntry = ConstellationBadge & {
  type: ConstellationType | null;
  accent?: ConstellationAccent | null;
  bannerVersion?: string | null;
  visibility: ConstellationVisibility;
  memberCount: number;
  onlineCount: number;
  description: string | null;
  tags: string[];
  friends: Person[];
  joined: boolean;
  requested: boolean;
};

export type InvitePreview = {
  constellation: DirectoryEntry;
  by: Person | null;
  expiresAt: string | null;
};

export type InviteLink = {
  id: string;
  code: string;
  uses: number;
  maxUses: number | null;
  expiresAt: string | null;
  createdAt: string;
  createdBy: Person | null;
};

export type JoinRequest = { user: Person; note?: string | null; createdAt: string };

export type Ban = { user: Person; by: Person | null; createdAt: string; reason?: string | null };

export type ModerationEntry = {
  id: string;
  action: string;
  actor: Person | null;
  target: Person | null;
  details?: {
    length?: string | null;
    name?: string | null;
    nebula?: string | null;
    excerpt?: string | null;
    reason?: string | null;
  } | null;
  createdAt: string;
};

// Bots and tools

/** What a bot answers after a slash. */
export type SlashCommand = { name: string; description: string; bot: { displayName: string } };

export type ApiKey = {
  id: string;
  name: string;
  /** How its secret begins. */
  prefix: string;
  lastUsedAt: string | null;
  scopes: IntegrationScope[];
};

/** Without any settings it was never set up. */
export type ToolState = { enabled: boolean; settings: Record<string, unknown> };

/** A channel whose news are posted in a nebula. */
export type LiveAlert = { id: string; site: AlertSite; channelName: string; nebulaId: string };

export type LiveAlerts = {
  alerts: LiveAlert[];
  /** Where members' own streams are told of, if they are. */
  members: { nebulaId: string } | null;
};

// Events, the inbox and search

export type CommunityEvent = {
  id: string;
  constellationId: string;
  title: string;
  description: string | null;
  startsAt: string;
  endsAt: string | null;
  cancelledAt: string | null;
  timeZone: string | null;
  voiceNebulaId: string | null;
  voiceName: string | null;
  host: Person | null;
  going: number;
  maybe: number;
  /** My own answer. */
  mine: RsvpAnswer | null;
  /** Some of those who answered. */
  faces: Person[];
  /** The message that announces it. */
  messageId: string | null;
};

/** What is unread in each tab of the inbox. */
export type InboxCounts = Record<InboxTab, number>;

export type InboxItem = {
  /** What it's marked as read by. */
  key: string;
  kind: 'mention' | 'reply' | 'event' | 'request';
  unread: boolean;
  createdAt: string;
  constellation: { id: string; name: string };
  nebula?: { id: string; name: string } | null;
  messageId?: string | null;
  /** When the message lies in a thread. */
  threadId?: string | null;
  sender?: Person | null;
  text?: string | null;
  /** My message that was answered. */
  repliedTo?: string | null;
  request?: { user: Person; note: string | null } | null;
  event?: {
    title: string;
    startsAt: string;
    where: string | null;
    going: number;
    mine: RsvpAnswer | null;
    started: boolean;
  } | null;
};

export type SearchHit = {
  nebula: { id: string; name: string };
  message: Message;
  sender?: Person | null;
  /** When it lies in a thread. */
  threadId?: string | null;
};

// Games

export type GameEntry = {
  key: string;
  name: string;
  cover?: string | null;
  seconds: number;
  favorite: boolean;
  hidden: boolean;
  lastPlayedAt: string | null;
  steam: boolean;
};

export type FoundGame = { key: string; name: string; cover: string | null; year: number | null };

/** A game server behind a join link; `lookup` is false when nobody could be asked. */
export type CfxPreview = {
  code: string;
  lookup: boolean;
  found?: boolean | null;
  game?: 'redm' | (string & {}) | null;
  name?: string | null;
  players?: number | null;
  maxPlayers?: number | null;
};
