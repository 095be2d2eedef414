import type { Call, WatchState } from '@/core/records';
import type { Chat } from '../chats/state';
import type { Account } from '../people/state';

/** A call that rings or runs, and the video that its people watch. */
export type OpenCall = {
  call: Call;
  chat: Chat;
  watch: WatchState | null;
  seq: number;
  /** Who wanted somebody to come, by that one's id. */
  rungBy: Map<string, Account>;
  /** With which session somebody is in it, by their id. */
  sessions: Map<string, string>;
};

export const newCalls = () => ({ calls: new Map<string, OpenCall>() });
