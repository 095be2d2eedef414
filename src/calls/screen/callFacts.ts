import type { Call, Conversation, Person } from '@/core/records';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { type CallTile, useCall } from '../engine/useCall';

const STRANGER = { username: '', displayName: 'Someone', avatarVersion: null };
const strangers = new Map<string, Person>();

/** The same object for the same person, or their tile would be drawn again. */
function strangerOf(id: string): Person {
  const stranger = strangers.get(id) ?? { id, ...STRANGER };
  strangers.set(id, stranger);
  return stranger;
}

const NOBODY: Person = { id: '', ...STRANGER };

export const useMyId = () => useSession((s) => s.user?.id);

/** The person of any id, also one that the app has never heard of. */
export function usePersonOf() {
  const me = useSession((s) => s.user);
  const people = useStore((s) => s.people);
  return (id: string): Person => (id === me?.id ? me : people[id]) ?? strangerOf(id);
}

/** The same for one, who is drawn again only when something of theirs changes. */
export function usePerson(id: string): Person {
  const me = useSession((s) => (s.user?.id === id ? s.user : undefined));
  const known = useStore((s) => s.people[id]);
  return me ?? known ?? strangerOf(id);
}

/** The chat that the call belongs to, when the app holds it. */
export function useCallChat(): Conversation | undefined {
  const id = useCall((s) => s.call?.conversationId ?? s.chatId);
  return useStore((s) => (id === null ? undefined : s.conversations[id]));
}

/** Whether I ring the others. A call that nobody knows of yet is the one that I've just begun. */
export function useIsCaller(): boolean {
  const call = useCall((s) => s.call);
  const chatId = useCall((s) => s.chatId);
  const known = useStore((s) => (chatId === null ? undefined : s.calls[chatId]));
  const meId = useMyId();
  const callerId = (call ?? known)?.callerId;
  return callerId === undefined || callerId === meId;
}

/** While nobody else is in the room: the other one of a direct chat, or else me. */
export function useExpected(): Person {
  const partner = useCallChat()?.partner;
  const me = useSession((s) => s.user);
  return partner ?? me ?? NOBODY;
}

export const firstRemote = (tiles: CallTile[]) => tiles.find((tile) => !tile.local);
export const ownTile = (tiles: CallTile[]) => tiles.find((tile) => tile.local);
export const sharing = (tiles: CallTile[]) => tiles.find((tile) => tile.screen);

export const joinedCount = (call: Call) => call.members.filter(({ state }) => state === 'joined').length;

export const isIn = (call: Call, userId?: string) =>
  call.members.some((member) => member.userId === userId && member.state === 'joined');

export const ringingIds = (call: Call, meId?: string) =>
  call.members.filter(({ userId, state }) => userId !== meId && state === 'ringing').map((m) => m.userId);

/** Somebody has picked up. */
export const isAnswered = (call: Call | null, tiles: CallTile[]) =>
  Boolean(call?.answeredAt) || firstRemote(tiles) !== undefined;

/** Who has picked up hears of it before they are in the room: meanwhile their tile stays where it is. */
export const arrivingIds = (call: Call, tiles: CallTile[]) =>
  call.members
    .filter(({ userId, state }) => state === 'joined' && !tiles.some((tile) => tile.userId === userId))
    .map((m) => m.userId);
