/*
 * Plans events, shows them to each member in their own way and tells of them when they come near
 * or begin. planEvent stores the event and announces it in a nebula's chat, eventOf turns the
 * stored form into what one person may see, and remind goes through all events to send what is
 * due. The field told links them: it holds the last phase that counts as known, so that nothing is
 * told twice.
 */
import type { CommunityEvent } from '@/core/constellationRecords';
import {
  EVENT_REMINDER_MINUTES,
  eventFallbackText,
  eventPhase,
  type RsvpAnswer,
} from '@/rules/plannedEvents';
import { history, say } from '../chats/writing';
import type { Account } from '../people/state';
import { peopleOf } from '../people/views';
import { pushReminder } from '../pushes/notices';
import type { Service } from '../server/frame';
import { newId } from '../server/ids';
import { MINUTE, stamp } from '../server/time';
import { openNebulas } from './access';
import type { Constellation, StoredEvent, StoredNebula } from './state';

/** How many of those who come are shown. */
const FACES = 5;

/**
 * Title, start and host are a must. Whatever else is given replaces the defaults in planEvent.
 */
type Plan = Pick<StoredEvent, 'title' | 'startsAt' | 'hostId'> & Partial<StoredEvent>;

/** Plans an event and announces it in a nebula; one of the past as if it had always stood there. */
export function planEvent(
  service: Service,
  cx: Constellation,
  nebula: StoredNebula,
  plan: Plan,
): StoredEvent {
  const event: StoredEvent = {
    id: newId(),
    description: null,
    endsAt: null,
    cancelledAt: null,
    timeZone: 'UTC',
    voiceNebulaId: null,
    nebulaId: nebula.id,
    messageId: null,
    createdAt: stamp(),
    answers: new Map(),
    told: null,
    ...plan,
  };
  // What is due already counts as told. An event planned to begin within the reminder time gets no
  // reminder, only the news of its start; its announcement has just gone out.
  event.told = dueOf(event);
  const chat = service.state.chats.get(nebula.conversationId);
  if (chat) {
    const voice = cx.nebulas.find(({ id }) => id === event.voiceNebulaId);
    const about = {
      senderId: event.hostId,
      body: eventFallbackText({ ...event, voiceName: voice?.name }),
    };
    // A given createdAt marks an event of the past. Its announcement goes in through history with
    // the event's own id and time, while a new one is said like any message.
    const isPast = plan.createdAt !== undefined;
    const message = isPast
      ? history(chat, [{ ...about, id: event.id, createdAt: event.createdAt }])[0]
      : say(service, chat, about);
    // Stays null if the nebula has no chat; the event is kept all the same.
    event.messageId = message?.id ?? null;
  }
  cx.events.push(event);
  return event;
}

/** The events whose announcement somebody can see. */
export const eventsFor = (cx: Constellation, userId: string) => {
  const open = new Set(openNebulas(cx, userId).map(({ id }) => id));
  return cx.events.filter(({ nebulaId }) => open.has(nebulaId));
};

/**
 * The fields with an underscore are taken out only so that the spread below doesn't send them. The
 * answers stay inside as well, and just counts and a few faces leave.
 */
export function eventOf(
  service: Service,
  cx: Constellation,
  { answers, hostId, nebulaId: _nebula, createdAt: _created, told: _told, ...event }: StoredEvent,
  me: Account,
): CommunityEvent {
  // Answers of people who have left stay stored but aren't counted.
  const who = (wanted: RsvpAnswer) =>
    [...answers].filter(([id, given]) => given === wanted && cx.members.has(id)).map(([id]) => id);
  // A voice nebula that this person can't open gives neither its id nor its name away.
  const voice = openNebulas(cx, me.id).find(({ id }) => id === event.voiceNebulaId);
  // Faces show those who are going first: with 3 going and 4 maybe, all 3 and the first 2 of the
  // others fill the five places.
  return {
    ...event,
    constellationId: cx.id,
    voiceNebulaId: voice?.id ?? null,
    voiceName: voice?.name ?? null,
    host: peopleOf(service, [hostId], me)[0] ?? null,
    going: who('going').length,
    maybe: who('maybe').length,
    mine: answers.get(me.id) ?? null,
    faces: peopleOf(service, [...who('going'), ...who('maybe')].slice(0, FACES), me),
  };
}

// What the members hear

export function tellEvent(
  { live }: Service,
  cx: Constellation,
  event: StoredEvent,
  phase: 'reminder' | 'started' | 'changed',
) {
  // Only members who can see the nebula of the announcement hear of the event.
  const members = [...cx.members.keys()].filter((id) => eventsFor(cx, id).includes(event));
  live.emit(members, 'constellation:event', { constellationId: cx.id, eventId: event.id, phase });
}

/** What its members are to know by now. */
function dueOf(event: StoredEvent): StoredEvent['told'] {
  // Null means nothing to tell: it is cancelled or still too far off. Once it is near, "soon"
  // gives a reminder and any other phase counts as started, even if the event is over.
  const phase = eventPhase(event, Date.now());
  const isNear = Date.parse(event.startsAt) - Date.now() <= EVENT_REMINDER_MINUTES * MINUTE;
  if (phase === 'cancelled' || !isNear) return null;
  return phase === 'soon' ? 'reminder' : 'started';
}

/** Tells of what comes near or begins. Who answered that they may come gets a push before. */
export function remind(service: Service) {
  for (const cx of service.state.constellations.values()) {
    for (const event of cx.events) {
      const due = dueOf(event);
      // told moves from null to "reminder" to "started" and stays there. Without the last check,
      // an event moved to a later time could be reminded of again after it had started.
      if (due === null || due === event.told || event.told === 'started') continue;
      event.told = due;
      tellEvent(service, cx, event, due);
      // The start itself is told only to those who are connected, without a push.
      if (due === 'reminder') pushReminder(service, cx, event);
    }
  }
}
