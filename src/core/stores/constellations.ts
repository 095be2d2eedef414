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
import { keepSame } from '../keepSame';
import { sameSession } from '../late';
import { listeners } from '../listeners';
import { keptFresh } from '../oneAtATime';
import { findsOwnKeys } from '../ownKeys';
import type { Presence } from '../records';
import { retrying } from '../retrying';
import { onSignOut, type SessionState, useSession } from '../session';
import { soon } from '../soon';
import { askAfterChanges, type Place, withUnsaved } from '../unsaved';
import { forgetHistory } from './history';
import { rememberPeople } from './people';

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

const CARDS_DELAY_MS = 400;
const NEWS_DELAY_MS = 600;
const DETAIL_DELAY_MS = 500;
const TOAST_MS = 4200;

export const useCx = findsOwnKeys(create<CxState>()(() => initial));

onSignOut(() => {
  loads.clear();
  changedWhileLoading.clear();
  heardWhileLoading.clear();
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

// Cards, pins, news, mentions

/** One that joined the list meanwhile stands at its end, as the server has it. */
const inOrder = (cards: ConstellationCard[], ids: string[]) => {
  const place = ({ id }: ConstellationCard) => (ids.includes(id) ? ids.indexOf(id) : ids.length);
  return [...cards].sort((a, b) => place(a) - place(b));
};

/** My order of the cards, for `change`. */
export const cardOrder: Place<{ ids: string[] }> = {
  key: 'order of constellations',
  getState: () => ({ ids: useCx.getState().cards.map(({ id }) => id) }),
  setState: ({ ids = [] }) => useCx.setState(({ cards }) => ({ cards: inOrder(cards, ids) })),
};

const fetchCards = keptFresh(async (current) => {
  const result = await cx.dashboard();
  if (!result.ok || !current()) return false;
  const { constellations, invites } = result.data;
  const { ids } = withUnsaved(cardOrder.key, { ids: constellations.map(({ id }) => id) });
  // Joined on another of my devices, perhaps.
  const isNews = (invite: CxInvite) => constellations.every(({ id }) => id !== invite.constellationId);
  useCx.setState((held) => ({
    cards: keepSame(held.cards, inOrder(constellations, ids)),
    invites: keepSame(held.invites, invites),
    invitePopups: keepSame(held.invitePopups, held.invitePopups.filter(isNews)),
    loaded: true,
  }));
  rememberPeople(invites.map(({ by }) => by));
  return true;
});

export const refreshCards = async (): Promise<boolean> => cxAvailable() && fetchCards();

const cardsSoon = soon(refreshCards);
export const refreshCardsSoon = (): void => cardsSoon(CARDS_DELAY_MS);

/** The nebulas that I keep in the dock, for `change`. */
export const pinsPlace: Place<{ pins: NebulaPin[] }> = {
  key: 'pinned nebulas',
  getState: useCx.getState,
  setState: (fields) => useCx.setState(fields),
};

const fetchPins = keptFresh(async (current) => {
  const result = await askAfterChanges(cx.pins);
  if (!result.ok || !current()) return false;
  setPins(result.data.pins);
  return true;
});

export async function refreshPins(): Promise<void> {
  if (cxAvailable()) await fetchPins();
}

/** Also takes the list that pinning and unpinning answer with. */
export function setPins(said: NebulaPin[]): void {
  const { pins } = withUnsaved(pinsPlace.key, { pins: said });
  useCx.setState((held) => ({ pins: keepSame(held.pins, pins) }));
  rememberChats(pins.map((pin) => ({ ...pin.nebula, constellationId: pin.constellationId })));
}

const fetchNews = keptFresh(async (current) => {
  const result = await cx.news();
  if (!result.ok || !current()) return false;
  const { news } = result.data;
  useCx.setState((held) => ({ news: keepSame(held.news, news), newsLoaded: true }));
  rememberChats(news.map((item) => ({ ...item.nebula, constellationId: item.constellation.id })));
  rememberPeople(news.map(({ last }) => last?.sender));
  return true;
});

const newsSoon = soon(() => {
  if (cxAvailable()) fetchNews();
});

export function refreshNews(later = false): void {
  if (cxAvailable()) newsSoon(later ? NEWS_DELAY_MS : 0);
}

const fetchMentionCount = keptFresh(async (current) => {
  const result = await cx.mentions();
  if (!result.ok || !current()) return false;
  useCx.setState({ mentionsUnread: result.data.unread });
  return true;
});

export async function refreshMentionCount(): Promise<void> {
  if (cxAvailable()) await fetchMentionCount();
}

const recounts = listeners('recount listener');

/** For whoever else counts or quotes what is on the night side. */
export const onRecount = recounts.add;

const countsSoon = soon(() => {
  refreshCards();
  refreshPins();
  refreshMentionCount();
  recounts.tell();
});

/**
 * Something on the night side is gone or different, as a message, a nebula, a right or somebody's name: all that counts or
 * quotes it is asked for again, once for whatever changes together.
 */
export function recount(constellationId?: string): void {
  countsSoon(CARDS_DELAY_MS);
  refreshNews(true);
  if (constellationId) loadDetailSoon(constellationId);
}

// Where a nebula's chat belongs

type NebulaChat = { id: string; conversationId: string; constellationId: string };

function rememberChats(nebulas: NebulaChat[]): void {
  const { chats } = useCx.getState();
  const unknown = nebulas.filter(({ id, conversationId }) => chats[conversationId]?.nebulaId !== id);
  if (unknown.length === 0) return;
  const places = unknown.map(
    ({ id, conversationId, constellationId }) => [conversationId, { constellationId, nebulaId: id }] as const,
  );
  useCx.setState({ chats: { ...chats, ...Object.fromEntries(places) } });
}

/** Of a constellation's nebulas, only these are open to me from now on. */
function forgetChats(constellationId: string, open: readonly Nebula[] = []): void {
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

// One constellation

const loads = new Map<string, Promise<ConstellationDetail | null>>();
const changedWhileLoading = new Set<string>();
/** By user id: the answer on its way may be older. */
const heardWhileLoading = new Map<string, Presence>();

/** Everybody who asks while it's loading gets the one answer. */
export function loadDetail(id: string): Promise<ConstellationDetail | null> {
  const running = loads.get(id);
  if (running) return running;
  const load = fetchDetail(id).finally(() => {
    if (loads.get(id) !== load) return;
    loads.delete(id);
    if (loads.size === 0) heardWhileLoading.clear();
    if (changedWhileLoading.delete(id)) loadDetail(id);
  });
  loads.set(id, load);
  return load;
}

/** Something of it changed: the answer on its way, if any, may be older, so it's asked for again afterwards. */
export function noteChange(id: string): void {
  if (loads.has(id)) changedWhileLoading.add(id);
}

/** For a change on the server that has to be asked for. */
export function reloadDetail(id: string): void {
  if (loads.has(id)) noteChange(id);
  else if (useCx.getState().details[id]) loadDetail(id);
}

/** After a time in which no change was heard of. An answer on its way may be as old as that. */
export function reloadDetails(): void {
  for (const id of new Set([...loads.keys(), ...Object.keys(useCx.getState().details)])) reloadDetail(id);
}

async function fetchDetail(id: string): Promise<ConstellationDetail | null> {
  if (!cxAvailable()) return null;
  const current = sameSession();
  const result = await askAfterChanges(() => cx.get(id));
  if (!current()) return null;
  if (result.ok) {
    const constellation = withPresence(result.data.constellation, heardWhileLoading);
    putDetail(constellation);
    retryDetail(id, true);
    return constellation;
  }
  const isGone = result.error === 'not_found' || result.error === 'forbidden';
  if (isGone) forget(id);
  retryDetail(id, isGone);
  const problem = result.message || "That constellation isn't available.";
  useCx.setState(({ problems }) => ({ problems: { ...problems, [id]: problem } }));
  return null;
}

const retries = new Map<string, (worked: boolean) => void>();

/** What has changed of it stays to be asked for until it came. */
function retryDetail(id: string, worked: boolean): void {
  const retry = retries.get(id) ?? retrying(() => loadDetail(id));
  retries.set(id, retry);
  retry(worked);
}

const reloadTimers = new Map<string, (ms: number) => void>();

export function loadDetailSoon(id: string): void {
  const timer = reloadTimers.get(id) ?? soon(() => reloadDetail(id));
  reloadTimers.set(id, timer);
  timer(DETAIL_DELAY_MS);
}

/** Takes a whole constellation, as every change to one answers with. */
export function putDetail(detail: ConstellationDetail): void {
  const held = useCx.getState().details[detail.id];
  // Whoever was removed can be back before anybody looks, and has heard nothing meanwhile.
  forgetChats(detail.id, held && myFirstDay(held) !== myFirstDay(detail) ? [] : detail.nebulas);
  const shown = withUnsaved(detail.id, detail);
  const nebulas = shown.nebulas.map((nebula) =>
    withUnsaved(nebula.id, readMeanwhile.has(nebula.id) ? { ...nebula, ...READ } : nebula),
  );
  useCx.setState(({ details, problems: { [detail.id]: _solved, ...problems } }) => ({
    details: { ...details, [detail.id]: keepSame(details[detail.id], { ...shown, nebulas }) },
    problems,
  }));
  rememberPeople(detail.members.map(({ user }) => user));
  rememberChats(detail.nebulas.map((nebula) => ({ ...nebula, constellationId: detail.id })));
}

const myFirstDay = ({ members }: ConstellationDetail) =>
  members.find(({ user }) => user.id === useSession.getState().user?.id)?.joinedAt;

/** Shows a change before the server has it. */
export function patchNebula(constellationId: string, nebulaId: string, fields: Partial<Nebula>): void {
  useCx.setState((state) => {
    const detail = state.details[constellationId];
    const patched = detail?.nebulas.map((nebula) =>
      nebula.id === nebulaId ? keepSame(nebula, { ...nebula, ...fields }) : nebula,
    );
    const nebulas = keepSame(detail?.nebulas, patched);
    if (!detail || !nebulas || nebulas === detail.nebulas) return state;
    return { details: { ...state.details, [constellationId]: { ...detail, nebulas } } };
  });
}

const READ = { unreadCount: 0, mentionCount: 0 };
const readMeanwhile = new Set<string>();

/**
 * Shows a nebula as read, and keeps it so when the answer comes that is on its way, if any. That one tells how much was new
 * when I came, and couldn't any more once the server knows: so this finishes after it.
 */
export async function showRead(constellationId: string, nebulaId: string): Promise<void> {
  patchNebula(constellationId, nebulaId, READ);
  const answer = loads.get(constellationId);
  if (!answer) return;
  readMeanwhile.add(nebulaId);
  await answer;
  readMeanwhile.delete(nebulaId);
}

/** One nebula for `change`. */
export const nebulaAt = (constellationId: string, nebulaId: string): Place<Nebula> => ({
  key: nebulaId,
  getState: () => useCx.getState().details[constellationId]?.nebulas.find(({ id }) => id === nebulaId),
  setState: (fields) => patchNebula(constellationId, nebulaId, fields),
});

/** One constellation for `change`. */
export const constellationAt = (id: string): Place<ConstellationDetail> => ({
  key: id,
  getState: () => useCx.getState().details[id],
  setState: (fields) =>
    useCx.setState((state) => {
      const detail = state.details[id];
      return detail ? { details: { ...state.details, [id]: { ...detail, ...fields } } } : state;
    }),
});

function forget(id: string): void {
  useCx.setState(({ details: { [id]: _gone, ...details }, cards, pins, news }) => ({
    details,
    cards: cards.filter((card) => card.id !== id),
    pins: pins.filter((pin) => pin.constellationId !== id),
    news: news.filter(({ constellation }) => constellation.id !== id),
  }));
  forgetChats(id);
}

// What the server tells

export const dropInvitePopup = (inviteId: string): void =>
  useCx.setState(({ invitePopups }) => ({ invitePopups: invitePopups.filter(({ id }) => id !== inviteId) }));

const removals = listeners<[constellationId: string]>('removal listener');

/** Screens of a constellation leave when I'm no longer in it. */
export const onRemovedFrom = removals.add;

/** How my friends and I are is heard live. How other members are is known as of the last load. */
export function setMemberPresence(userId: string, presence: Presence): void {
  if (loads.size > 0) heardWhileLoading.set(userId, presence);
  const heard = new Map([[userId, presence]]);
  useCx.setState((state) => {
    const entries = Object.entries(state.details).map(([id, detail]) => [id, withPresence(detail, heard)]);
    const details = keepSame(state.details, Object.fromEntries(entries));
    return details === state.details ? state : { details };
  });
}

function withPresence(detail: ConstellationDetail, heard: ReadonlyMap<string, Presence>) {
  if (!detail.members.some(({ user }) => heard.has(user.id))) return detail;
  const members = detail.members.map((member) => {
    const now = heard.get(member.user.id);
    if (!now) return member;
    const text = now.status === 'offline' ? null : now.statusText;
    return { ...member, status: now.status, activity: text, playing: now.activity };
  });
  return { ...detail, members };
}

/** I'm no longer in it: its screens close, and what was known of it is forgotten. */
export function leftConstellation(id: string, reason: ((name: string) => string) | null = null): void {
  const { details, cards } = useCx.getState();
  const name = (details[id] ?? cards.find((card) => card.id === id))?.name;
  noteChange(id);
  forget(id);
  recount();
  removals.tell(id);
  if (name && reason) cxSay(reason(name));
}
