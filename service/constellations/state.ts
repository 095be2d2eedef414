import type {
  ApiKey,
  Category,
  CommunityEvent,
  ConstellationDetail,
  ConstellationNotifications,
  InviteLink,
  LiveAlerts,
  ModerationEntry,
  Nebula,
  NotifyLevel,
  OnboardingAnswers,
  Role,
  ToolState,
} from '@/core/constellationRecords';
import type { RsvpAnswer } from '@/rules/plannedEvents';
import type { Picture } from '../server/pictures';
import { stamp } from '../server/time';

export type StoredNebula = Omit<
  Nebula,
  'unreadCount' | 'mentionCount' | 'lastReadAt' | 'mutedUntil' | 'notify'
>;

export type StoredRole = Omit<Role, 'memberCount'>;

/** An entry of the moderation log. Without an actor it was the service itself. */
type Deed = Omit<ModerationEntry, 'actor' | 'target'> & {
  actorId: string | null;
  targetId: string | null;
  /** Where it was done: who doesn't see that nebula doesn't read what it was about. */
  nebulaId?: string;
};

/** Something that members plan together. */
export type StoredEvent = Omit<
  CommunityEvent,
  'constellationId' | 'voiceName' | 'host' | 'going' | 'maybe' | 'mine' | 'faces'
> & {
  hostId: string;
  /** Where it was announced: who doesn't see that nebula doesn't learn of it. */
  nebulaId: string;
  createdAt: string;
  answers: Map<string, RsvpAnswer>;
  /** What its members were told last of its coming. */
  told: 'reminder' | 'started' | null;
};

/** One person's place in a constellation. */
export type Place = {
  joinedAt: string;
  roleIds: string[];
  welcomedAt: string | null;
  onboarding: { answers: OnboardingAnswers; onboardedAt: string | null };
  notify: NotifyLevel;
  notifications: ConstellationNotifications;
  /** Own levels of single nebulas. */
  levels: Map<string, NotifyLevel>;
  /** Optional nebulas put out of sight. */
  hidden: Set<string>;
};

export type Constellation = Pick<
  ConstellationDetail,
  | 'id'
  | 'name'
  | 'description'
  | 'visibility'
  | 'type'
  | 'tags'
  | 'color'
  | 'accent'
  | 'ownerId'
  | 'forwarding'
  | 'welcome'
> & {
  icon: Picture | null;
  banner: Picture | null;
  rules: string[];
  onboarding: NonNullable<ConstellationDetail['onboarding']>;
  roles: StoredRole[];
  categories: Category[];
  nebulas: StoredNebula[];
  events: StoredEvent[];
  members: Map<string, Place>;
  requests: Map<string, { note: string | null; createdAt: string }>;
  /** Whom moderators let only listen, and where. */
  voiceMutes: { nebulaId: string; userId: string }[];
  /** Until when somebody may only read. Leaving doesn't end it. */
  timeouts: Map<string, string>;
  bans: Map<string, { byId: string; reason: string | null; createdAt: string }>;
  invites: { id: string; userId: string; byId: string }[];
  log: Deed[];
  links: (Omit<InviteLink, 'createdBy'> & { byId: string })[];
  keys: (ApiKey & { botId: string })[];
  tools: Map<string, ToolState>;
  /** The channels on other sites whose news are posted. */
  follows: LiveAlerts;
};

export const newConstellations = () => ({ constellations: new Map<string, Constellation>() });

export const newPlace = (roleIds: string[] = [], joinedAt = stamp()): Place => ({
  joinedAt,
  roleIds,
  welcomedAt: null,
  onboarding: { answers: {}, onboardedAt: null },
  notify: 'all',
  notifications: { mutedUntil: null, ignoreEveryone: false, ignoreRoles: false, followAlerts: true },
  levels: new Map(),
  hidden: new Set(),
});
