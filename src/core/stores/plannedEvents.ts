/*
 * Supplies a constellation's planned events to components and fetches them again when they change.
 * useEvents asks through askEvents, which waits for changes under way and lays those still unsaved
 * over the reply, so that an older answer doesn't undo them on screen. News of changes goes
 * through refreshEventsSoon, which gathers the constellations and asks again for each once per
 * burst.
 */
import { community } from '../api';
import type { CommunityEvent } from '../constellationRecords';
import type { ApiResult } from '../http';
import { answerPlace, askAgain, useServer } from '../serverData';
import { soon } from '../soon';
import { askAfterChanges, type Place, withUnsaved } from '../unsaved';

const BURST_MS = 500;

type Events = { events: CommunityEvent[] };

/** The events of a constellation, for `useServer`. */
export const eventsOf = (constellationId: string) => ['events', constellationId];

/** The same for `change`. */
export const eventsPlace = (constellationId: string): Place<Events> => ({
  ...answerPlace<Events>(eventsOf(constellationId)),
  key: `events ${constellationId}`,
});

export async function askEvents(constellationId: string): Promise<ApiResult<Events>> {
  const result = await askAfterChanges(() => community.events(constellationId));
  return result.ok ? { ok: true, data: withUnsaved(eventsPlace(constellationId).key, result.data) } : result;
}

/** Constellations whose events have changed: many people answer at once. */
const changed = new Set<string>();

/**
 * Ten answers to one event within a burst leave a single id in the set, and so one new request.
 */
const eventsSoon = soon(() => {
  for (const id of changed) askAgain(eventsOf(id));
  changed.clear();
});

export function refreshEventsSoon(constellationId: string): void {
  changed.add(constellationId);
  eventsSoon(BURST_MS);
}

/**
 * One shared array, so that components without data get the same reference at each render.
 */
const NONE: CommunityEvent[] = [];

export function useEvents(constellationId: string): CommunityEvent[] {
  const { data } = useServer(eventsOf(constellationId), () => askEvents(constellationId), { told: true });
  return data?.events ?? NONE;
}

/** The events by the message that announces them. */
export const useEventMessages = (constellationId: string): Map<string, CommunityEvent> =>
  new Map(
    useEvents(constellationId).flatMap((event) =>
      event.messageId ? [[event.messageId, event] as const] : [],
    ),
  );
