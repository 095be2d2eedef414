import type { Call, Person } from '../records';
import { rememberPeople } from './people';
import { addSlice, store } from './slice';

export type CallsState = {
  /** By chat, while they ring or go on. */
  calls: Record<string, Call>;
  /** By call: who rang. */
  callers: Record<string, Person>;
};

addSlice<CallsState>({ calls: {}, callers: {} });

/** A chat has one call at most, and a call that is over leaves the store. */
export function setCall(call: Call, caller: Person | null = null): void {
  store.setState((state) => {
    const calls = Object.fromEntries(Object.entries(state.calls).filter(([, held]) => held.id !== call.id));
    if (call.status === 'ringing' || call.status === 'ongoing') calls[call.conversationId] = call;
    return caller ? { calls, callers: { ...state.callers, [call.id]: caller } } : { calls };
  });
  if (caller) rememberPeople([caller]);
}
