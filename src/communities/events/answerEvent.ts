import { community } from '@/core/api';
import type { CommunityEvent } from '@/core/constellationRecords';
import { untold } from '@/core/patience';
import { cxSay } from '@/core/stores/constellations';
import { changeEvent, putEvent } from '@/core/stores/plannedEvents';
import type { RsvpAnswer } from '@/rules/plannedEvents';

/** The event as it is once I have answered it, or with null, taken my answer back. */
function withAnswer(event: CommunityEvent, mine: RsvpAnswer | null): CommunityEvent {
  const by = (answer: RsvpAnswer) => Number(mine === answer) - Number(event.mine === answer);
  return { ...event, mine, going: event.going + by('going'), maybe: event.maybe + by('maybe') };
}

/** Shows my answer at once. A refused one goes, and takes nothing else with it. */
export async function answerEvent(event: CommunityEvent, answer: RsvpAnswer | null): Promise<void> {
  const before = event.mine;
  changeEvent(event, (held) => withAnswer(held, answer));
  const result = await untold(() => community.rsvp(event.constellationId, event.id, answer));
  if (result.ok) return void putEvent(result.data.event);
  changeEvent(event, (held) => (held.mine === answer ? withAnswer(held, before) : held));
  cxSay(result.message);
}
