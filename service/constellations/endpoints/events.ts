/*
 * Lists a constellation's planned events and takes members' answers to them, and starts the
 * reminders that run beside the routes. An answer changes the event's own map, is told through
 * tellEvent, and comes back as the caller now sees the event.
 */
import { eventPhase, isRsvpAnswer } from '@/rules/plannedEvents';
import type { Family } from '../../server/frame';
import { fields, refuse } from '../../server/http';
import { inside } from '../access';
import { eventOf, eventsFor, remind, tellEvent } from '../events';

/** What members plan together, and who comes. */
export const events: Family = (app, service) => {
  service.everySecond(() => remind(service));

  app.get('/constellations/:cid/events', (c) => {
    const { me, cx } = inside(c, service);
    return c.json({ events: eventsFor(cx, me.id).map((event) => eventOf(service, cx, event, me)) });
  });

  app.put('/constellations/:cid/events/:id/rsvp', async (c) => {
    const { answer } = await fields(c);
    const { me, cx } = inside(c, service);
    // Searched among the caller's own events, so one that isn't shown to them is answered like a
    // missing one.
    const event = eventsFor(cx, me.id).find(({ id }) => id === c.req.param('id'));
    if (!event) return refuse(404, "We couldn't find that event.");
    if (['cancelled', 'ended'].includes(eventPhase(event, Date.now()))) refuse(409, 'That event is over.');
    // An explicit null takes the answer back.
    if (answer === null) event.answers.delete(me.id);
    else if (isRsvpAnswer(answer)) event.answers.set(me.id, answer);
    else refuse(400, 'Say whether you come.');
    tellEvent(service, cx, event, 'changed');
    return c.json({ event: eventOf(service, cx, event, me) });
  });
};
