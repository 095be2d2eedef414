import { create } from 'zustand';
import { findsOwnKeys, ownKeys } from '../ownKeys';
import type { CallsState } from './calls';
import type { ChatsState } from './chats';
import type { ConnectionState } from './connection';
import type { MessagesState } from './messages';
import type { NoticesState } from './notices';
import type { PeopleState } from './people';

export type StoreState = ConnectionState &
  ChatsState &
  MessagesState &
  PeopleState &
  CallsState &
  NoticesState;

/** What each subject's file writes to. Everybody else reads it as `useStore` of store.ts, where no part is missing. */
export const store = findsOwnKeys(create<StoreState>()(() => ({}) as StoreState));

/** Adds a subject's part to the store, as it is before the first answer and after a sign-out. */
export function addSlice<Slice extends Partial<StoreState>>(slice: Slice): void {
  Object.assign(store.getInitialState(), ownKeys(slice));
}

export const resetStore = () => store.setState(store.getInitialState(), true);
