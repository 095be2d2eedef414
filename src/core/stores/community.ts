import { useEffect } from 'react';
import { create } from 'zustand';
import { community } from '../api';
import type { CommunityEvent, InboxCounts } from '../constellationRecords';
import { onLive } from '../live/bus';
import { once } from '../once';
import { keptFresh } from '../oneAtATime';
import { askAgain, putAnswer, useServer } from '../serverData';
import { onSignOut } from '../session';
import { soon } from '../soon';
import { cxAvailable, onRecount } from './constellations';

/** What waits in the inbox of my constellations. */
export const useCommunity = create<{ inbox: InboxCounts | null }>()(() => ({ inbox: null }));

/** What the inbox lists is asked for under this name. */
export const INBOX = 'inbox';

const BURST_MS = 1200;
const EVENTS_MS = 500;

const fetchCounts = keptFresh(async (current) => {
  const result = await community.inbox('all');
  if (!result.ok || !current()) return false;
  useCommunity.setState({ inbox: result.data.counts });
  // Fresh counts mean that something is new.
  askAgain([INBOX]);
  return true;
});

const countsSoon = soon(() => {
  if (cxAvailable()) fetchCounts();
});

export const refreshInbox = (later = false): void => countsSoon(later ? BURST_MS : 0);

/** Constellations whose events have changed: many people answer at once. */
const planned = new Set<string>();

const eventsSoon = soon(() => {
  for (const id of planned) askAgain(eventsOf(id));
  planned.clear();
});

/** Keeps the inbox's counts up to date from now on. */
export const startCommunity = once(() => {
  refreshInbox();
  onSignOut(() => useCommunity.setState({ inbox: null }));
  onRecount(() => refreshInbox(true));
  onLive((kind, payload) => {
    if (kind === 'connected') return refreshInbox(true);
    if (kind !== 'cx') return;
    switch (payload.type) {
      case 'constellation:event':
        planned.add(payload.constellationId);
        eventsSoon(EVENTS_MS);
        refreshInbox(true);
        break;
      case 'inbox:changed':
      case 'constellation:activity':
        refreshInbox(true);
        break;
    }
  });
});

// Events

/** The events of a constellation, for `useServer`. */
export const eventsOf = (constellationId: string) => ['events', constellationId];

const NONE: CommunityEvent[] = [];

export function useEvents(constellationId: string): CommunityEvent[] {
  useEffect(startCommunity, []);
  const { data } = useServer(eventsOf(constellationId), () => community.events(constellationId), {
    told: true,
  });
  return data?.events ?? NONE;
}

/** The events by the message that announces them. */
export const useEventMessages = (constellationId: string): Map<string, CommunityEvent> =>
  new Map(
    useEvents(constellationId).flatMap((event) =>
      event.messageId ? [[event.messageId, event] as const] : [],
    ),
  );

/** Changes an event as it is held now. */
export const changeEvent = (
  { constellationId, id }: Pick<CommunityEvent, 'constellationId' | 'id'>,
  change: (held: CommunityEvent) => CommunityEvent,
) =>
  putAnswer<{ events: CommunityEvent[] }>(
    eventsOf(constellationId),
    (held) => held && { events: held.events.map((event) => (event.id === id ? change(event) : event)) },
  );

/** Takes an event as the server answered with it. */
export const putEvent = (event: CommunityEvent) => changeEvent(event, () => event);
