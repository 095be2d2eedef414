import { cx } from '../api';
import type { ConstellationCard, CxInvite, NebulaPin, PendingInvite } from '../constellationRecords';
import { keepSame } from '../keepSame';
import { listeners } from '../listeners';
import { keptFresh } from '../oneAtATime';
import { untold } from '../patience';
import { soon } from '../soon';
import { askAfterChanges, change, type Place, removing, withUnsaved } from '../unsaved';
import { loadDetailSoon } from './constellationDetails';
import { cxAvailable, cxSay, dropInvitePopup, rememberChats, useCx } from './constellations';
import { rememberPeople } from './people';

const CARDS_DELAY_MS = 400;
const NEWS_DELAY_MS = 600;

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
  const result = await askAfterChanges(cx.dashboard);
  if (!result.ok || !current()) return false;
  const { constellations } = result.data;
  const { invites } = withUnsaved(useCx, { invites: result.data.invites });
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

/** It's gone at once. A refusal brings it back, and says why. */
export async function declineInvite(id: string): Promise<void> {
  dropInvitePopup(id);
  const invites = (held: PendingInvite[]) => held.filter((invite) => invite.id !== id);
  const result = await change(
    useCx,
    { invites },
    removing(() => untold(() => cx.dismissInvite(id))),
  );
  if (!result.ok && result.error !== 'not_found') cxSay(result.message);
  refreshCards();
}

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
