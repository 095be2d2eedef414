import type { RsvpAnswer } from '@/rules/plannedEvents';
import { planEvent } from '../constellations/events';
import type { Constellation, StoredNebula } from '../constellations/state';
import type { Service } from '../server/frame';
import { idOf } from '../server/ids';
import { DAY, HOUR, MINUTE, stamp } from '../server/time';

type Planned = {
  title: string;
  description?: string;
  host: string;
  /** Before now. */
  announced: number;
  /** From now on; below 0 it has begun. */
  starts: number;
  lasts?: number;
  cancelled?: boolean;
  /** The voice nebula where it takes place. */
  voice?: string;
  answers: Partial<Record<RsvpAnswer, string>>;
};

/** By the nebula that announces them. */
const EVENTS: Record<string, Planned[]> = {
  'over-the-fence': [
    {
      title: 'Drums at number 9',
      host: 'jonas',
      announced: 4 * DAY,
      starts: 2 * DAY,
      cancelled: true,
      answers: { going: 'kofi', no: 'lena theo' },
    },
    {
      title: 'Soup and stories',
      description: 'Bring a bowl and something that really happened. The bench is dry again.',
      host: 'kofi',
      announced: 20 * HOUR,
      starts: -25 * MINUTE,
      lasts: 4 * HOUR,
      voice: 'Front steps',
      answers: { going: 'kofi aiko sam', maybe: 'theo' },
    },
    {
      title: 'Planting day',
      description: 'Four hundred bulbs, nine spades, one plan. Gloves are in the shed.',
      host: 'ines',
      announced: 19 * HOUR,
      starts: 3 * DAY,
      answers: { going: 'ines jonas priya maya', maybe: 'lena' },
    },
  ],
};

/** The events of the seeded world: one to come, one that runs, and one that was called off. */
export function tellEvents(service: Service, cx: Constellation, nebula: StoredNebula) {
  for (const { title, description = null, ...plan } of EVENTS[nebula.name] ?? []) {
    const at = Date.now() + plan.starts;
    // What is days away begins at a full hour.
    const startsAt = plan.starts > DAY ? new Date(at).setMinutes(0, 0, 0) : at;
    const answers = Object.entries(plan.answers).flatMap(([answer, names]) =>
      names.split(' ').map((name) => [idOf(name), answer as RsvpAnswer] as const),
    );
    planEvent(service, cx, nebula, {
      id: idOf(`event ${title}`),
      title,
      description,
      hostId: idOf(plan.host),
      createdAt: stamp(Date.now() - plan.announced),
      startsAt: stamp(startsAt),
      endsAt: plan.lasts ? stamp(startsAt + plan.lasts) : null,
      cancelledAt: plan.cancelled ? stamp(Date.now() - DAY) : null,
      voiceNebulaId: cx.nebulas.find(({ name }) => name === plan.voice)?.id ?? null,
      answers: new Map(answers),
    });
  }
}
