import { CALL_SOLO_MS, RING_MS } from '@/rules';
import type { ConnectionProvider } from '@/rules/connections';
import { MINUTE } from './time';

/** What a test may change while the service runs. */
export type Settings = {
  /** Messages in one page of a chat. */
  pageSize: number;
  /** How long somebody still counts as online after their last connection broke. */
  offlineAfterMs: number;
  /** How long a lantern takes to fade once everybody has read it. */
  lanternFadeMs: number;
  /** How long a call rings for somebody. */
  ringMs: number;
  /** How long somebody may wait alone in a group's call. */
  aloneMs: number;
  /** After how long without a word the client of a media room is lost. It says something every 5 s. */
  silentMs: number;
  /** After how long without a connection somebody has left their call. */
  lostCallMs: number;
  /** How long every time-out lasts. Null: as long as its moderator chose. */
  timeoutMs: number | null;
  /** How long a code that was sent works. */
  codeMs: number;
  /** How long a phone may sign a computer in by its QR code. */
  qrMs: number;
  /** Which outside sites can be linked. */
  linking: Record<ConnectionProvider, boolean>;
  /** When the people whom this world simulates answer a call. Null: they don't. */
  pickUpMs: number | null;
  /** How the players of shared videos behave: as one that begins without sound, waits for a touch, can't skip, or fails. */
  player: { muted?: boolean; refuses?: boolean; limited?: boolean; error?: number | string };
  /** Sends `null` for half of what records leave out. The number decides which half. */
  nulls: number | null;
  signups: 'open' | 'invite' | 'closed';
  /** Opens an account while sign-ups are by invite. */
  inviteCode: string;
  paused: { message?: string; since?: string } | null;
  /** Clients below this version must update. */
  leastVersion: string | null;
};

export const defaults: Settings = {
  pageSize: 50,
  offlineAfterMs: 3000,
  lanternFadeMs: 10_000,
  ringMs: RING_MS,
  aloneMs: CALL_SOLO_MS,
  silentMs: 15_000,
  lostCallMs: 30_000,
  pickUpMs: null,
  timeoutMs: null,
  codeMs: 10 * MINUTE,
  qrMs: 2 * MINUTE,
  linking: { twitch: true, kick: true, steam: true },
  player: {},
  nulls: null,
  signups: 'open',
  inviteCode: 'STARLIGHT',
  paused: null,
  leastVersion: null,
};
