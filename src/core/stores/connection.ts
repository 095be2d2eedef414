import { addSlice } from './slice';

export type ConnectionState = {
  connected: boolean;
  /** Until the first answer of this sign-in, screens draw placeholders. */
  synced: { conversations: boolean; friends: boolean };
};

addSlice<ConnectionState>({ connected: false, synced: { conversations: false, friends: false } });
