import type { FirefliesBurst, ConstellationEvent as RuleEvent } from '@/rules';
import { listeners } from '../listeners';
import type { Call, Message, Person, WatchReaction, WatchUpdate } from '../records';

export type ConstellationEvent = RuleEvent<Message>;

/** What the server tells while connected, once the stores hold it: kind and payload. */
type LiveEvents = {
  /** Every connect, the first and each after a lost connection: fetch again what may have changed. */
  connected: undefined;
  /** `counts`: it's unread for me. */
  'message:new': { message: Message; counts: boolean };
  'nebula:message': Message;
  /** `isOther`: it says something else than before, or names somebody else. */
  'message:updated': { message: Message; isOther: boolean };
  'presence:me': Record<string, unknown>;
  'read:me': string;
  'friend:online': Person;
  'friend:joined': Person;
  'friend:linked': Person;
  'profile:changed': string | undefined;
  'pins:changed': string;
  'conversation:unread': string;
  'scheduled:changed': string;
  'account:changed': undefined;
  'call:updated': { call: Call; caller?: Person | null };
  'watch:updated': WatchUpdate;
  'watch:reaction': WatchReaction;
  'chat:fireflies': FirefliesBurst;
  'social:changed': undefined;
  'hang:ping': { userId: string; until: string };
  cx: ConstellationEvent;
};

type LiveEvent = { [Kind in keyof LiveEvents]: [kind: Kind, payload: LiveEvents[Kind]] }[keyof LiveEvents];

const events = listeners<LiveEvent>('live listener');

type OnLive = {
  (listener: (...event: LiveEvent) => void): () => void;
  (listener: (kind: keyof LiveEvents) => void): () => void;
};

/** Hears every event; look at the kind first. */
export const onLive = events.add as OnLive;

export const emitLive = events.tell;
