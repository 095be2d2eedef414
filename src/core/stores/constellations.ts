import { create } from 'zustand';
import { cx } from '../api';
import type {
  ConstellationCard,
  ConstellationDetail,
  CxInvite,
  CxPlace,
  Nebula,
  NebulaPin,
  NewsItem,
  PendingInvite,
} from '../constellationRecords';
import { isRefusal } from '../http';
import { sameSession } from '../late';
import { findsOwnKeys } from '../ownKeys';
import { usePatience } from '../patience';
import { onSignOut, type SessionState, useSession } from '../session';
import { forgetHistory } from './history';

type CxState = {
  cards: ConstellationCard[];
  invites: PendingInvite[];
  /** The cards have come at least once. */
  loaded: boolean;
  /** The constellations opened so far, by id. */
  details: Record<string, ConstellationDetail>;
  /** By id: why a constellation is missing, or may be out of date. */
  problems: Record<string, string>;
  pins: NebulaPin[];
  mentionsUnread: number;
  /** Every nebula chat seen, and where it belongs. */
  chats: Record<string, CxPlace>;
  /** The night side is on screen. */
  front: boolean;
  /** The nebula chat on screen. */
  viewing: string | null;
  toast: string | null;
  news: NewsItem[];
  newsLoaded: boolean;
  /** Invites that arrived live, oldest first. */
  invitePopups: CxInvite[];
};

const initial: CxState = {
  cards: [],
  invites: [],
  loaded: false,
  details: {},
  problems: {},
  pins: [],
  mentionsUnread: 0,
  chats: {},
  front: false,
  viewing: null,
  toast: null,
  news: [],
  newsLoaded: false,
  invitePopups: [],
};

const TOAST_MS = 4200;

/** All that is known of constellations. What fills it stands in the files beside this one. */
export const useCx = findsOwnKeys(create<CxState>()(() => initial));

onSignOut(() => {
  clearTimeout(toastTimer);
  useCx.setState(initial);
});

/** An account that a family manages has no constellations. */
const isAvailable = ({ user }: SessionState) => user !== null && !user.restricted;

export const cxAvailable = (): boolean => isAvailable(useSession.getState());
export const useCxAvailable = (): boolean => useSession(isAvailable);

export const isNebulaChat = (chatId: string): boolean => chatId in useCx.getState().chats;

let toastTimer: ReturnType<typeof setTimeout> | undefined;

/** Tells something on the night side, for a moment. With null, what was told last is over. */
export function cxSay(toast: string | null): void {
  useCx.setState({ toast });
  clearTimeout(toastTimer);
  toastTimer = setTimeout(() => useCx.setState({ toast: null }), TOAST_MS);
}

// Why the last try was refused says nothing of the one that is on its way.
usePatience.subscribe(({ waiting }, before) => {
  if (waiting > before.waiting) cxSay(null);
});

export const dropInvitePopup = (inviteId: string): void =>
  useCx.setState(({ invitePopups }) => ({ invitePopups: invitePopups.filter(({ id }) => id !== inviteId) }));

// Where a nebula's chat belongs

type NebulaChat = { id: string; conversationId: string; constellationId: string };

export function rememberChats(nebulas: NebulaChat[]): void {
  const { chats } = useCx.getState();
  const unknown = nebulas.filter(({ id, conversationId }) => chats[conversationId]?.nebulaId !== id);
  if (unknown.length === 0) return;
  const places = unknown.map(
    ({ id, conversationId, constellationId }) => [conversationId, { constellationId, nebulaId: id }] as const,
  );
  useCx.setState({ chats: { ...chats, ...Object.fromEntries(places) } });
}

/** Of a constellation's nebulas, only these are open to me from now on. */
export function forgetChats(constellationId: string, open: readonly Nebula[] = []): void {
  const { chats } = useCx.getState();
  const closed = Object.keys(chats).filter(
    (chatId) =>
      chats[chatId]?.constellationId === constellationId &&
      !open.some(({ conversationId }) => conversationId === chatId),
  );
  if (closed.length === 0) return;
  const left = Object.entries(chats).filter(([chatId]) => !closed.includes(chatId));
  useCx.setState({ chats: Object.fromEntries(left) });
  forgetHistory(closed);
}

/** Null for an ordinary chat, and undefined when nobody could tell. */
export async function placeOfChat(chatId: string): Promise<CxPlace | null | undefined> {
  const known = useCx.getState().chats[chatId];
  if (known || !cxAvailable()) return known ?? null;
  const current = sameSession();
  const result = await cx.chatOf(chatId);
  if (!current()) return undefined;
  if (!result.ok) return isRefusal(result) ? null : undefined;
  const { constellationId, nebulaId } = result.data;
  rememberChats([{ id: nebulaId, conversationId: chatId, constellationId }]);
  return { constellationId, nebulaId };
}

export function forgetConstellation(id: string): void {
  useCx.setState(({ details: { [id]: _gone, ...details }, cards, pins, news }) => ({
    details,
    cards: cards.filter((card) => card.id !== id),
    pins: pins.filter((pin) => pin.constellationId !== id),
    news: news.filter(({ constellation }) => constellation.id !== id),
  }));
  forgetChats(id);
}
