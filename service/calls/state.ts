import type { Call, WatchState } from '@/core/records';
import type { Chat } from '../chats/state';

/** A call that rings or runs, and the video that its people watch. */
export type OpenCall = { call: Call; chat: Chat; watch: WatchState | null; seq: number };

export const newCalls = () => ({ calls: new Map<string, OpenCall>() });
