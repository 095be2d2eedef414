import { community } from '@/core/api';
import type { CommunityEvent } from '@/core/constellationRecords';
import { askAgain } from '@/core/serverData';
import { cxSay } from '@/core/stores/constellations';
import { eventsOf, eventsPlace } from '@/core/stores/plannedEvents';
import { change } from '@/core/unsaved';
import type { RsvpAnswer } from '@/rules/plannedEvents';

/** The event as it is once I have answered it, or with null, taken my answer back. */
function withAnswer(event: CommunityEvent, mine: RsvpAnswer | null): CommunityEvent {
  const by = (answer: RsvpAnswer) => Number(mine === answer) - Number(event.mine === answer);
  return { ...event, mine, going: event.going + by('going'), maybe: event.maybe + by('maybe') };
}

/** Shows my answer at once. A refused one goes, and takes nothing else with it. */
export async function answerEvent(event: CommunityEvent, answer: RsvpAnswer | null): Promise<void> {
  const { id, constellationId: cid } = event;
  const events = (held: CommunityEvent[] = []) =>
    held.map((one) => (one.id === id ? withAnswer(one, answer) : one));
  const result = await change(eventsPlace(cid), { events }, () => community.rsvp(cid, id, answer));
  if (!result.ok) return cxSay(result.message);
  // Whose faces show is the server's choice.
  askAgain(eventsOf(cid));
}
