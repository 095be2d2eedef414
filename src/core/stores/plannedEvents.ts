import { community } from '../api';
import type { CommunityEvent } from '../constellationRecords';
import { askAgain, putAnswer, useServer } from '../serverData';
import { soon } from '../soon';

const BURST_MS = 500;

/** The events of a constellation, for `useServer`. */
const eventsOf = (constellationId: string) => ['events', constellationId];

/** Constellations whose events have changed: many people answer at once. */
const changed = new Set<string>();

const eventsSoon = soon(() => {
  for (const id of changed) askAgain(eventsOf(id));
  changed.clear();
});

export function refreshEventsSoon(constellationId: string): void {
  changed.add(constellationId);
  eventsSoon(BURST_MS);
}

const NONE: CommunityEvent[] = [];

export function useEvents(constellationId: string): CommunityEvent[] {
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
