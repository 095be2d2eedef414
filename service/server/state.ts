import type { Announcement } from '@/core/records';
import { newCalls } from '../calls/state';
import { newChats } from '../chats/state';
import { newConstellations } from '../constellations/state';
import { newPeople } from '../people/state';

/** What would leave by mail or text message. */
export type Letter = { to: string; text: string; code?: string; link?: string };

/** Everything the service knows. It lives as long as the process. */
export const newState = () => ({
  ...newPeople(),
  ...newChats(),
  ...newCalls(),
  ...newConstellations(),
  letters: [] as Letter[],
  announcement: null as Announcement | null,
});

export type State = ReturnType<typeof newState>;
