/*
 * Tests planned events from the outside, through requests to a server started for each test. The
 * helper yard seeds one constellation with one event and returns signed-in people along with short
 * ways to list and answer. The tests then cover answers while it is open, the refusal when it is
 * over, events in a gated nebula and the push before the start.
 */
import { eventually } from '../../test/client';
import { call, signIn, start } from '../../test/visitors';
import { HOUR, MINUTE, SECOND } from '../server/time';

type Pushed = { user: string; method: string; body: Record<string, string> };

/** A constellation of Ola's with one event. Pia may come to it, and Quinn may not. */
async function yard(event: object) {
  // A new start for each test keeps events and logged pushes of one out of the next. Rafi gets an
  // account but no place in the constellation, and the given event is spread last, so it can
  // replace title and answers as well.
  await start();
  const seeded = await call('POST', '/_controls/seed', {
    people: ['ola', 'pia', 'quinn', 'rafi'].map((username) => ({ username })),
    constellations: [
      {
        name: 'Yard',
        owner: 'ola',
        template: 'gaming',
        members: { pia: [], quinn: [] },
        events: [{ title: 'Quiz', answers: { pia: 'maybe', quinn: 'no' }, ...event }],
      },
    ],
  });
  const cid = seeded.json.constellations[0];
  const [ola, pia, quinn, rafi] = await Promise.all(['ola', 'pia', 'quinn', 'rafi'].map(signIn));
  if (!ola || !pia || !quinn || !rafi) throw new Error('Nobody is there.');
  // Lists as Pia unless told otherwise. She has no roles, so it shows what a plain member sees.
  const list = async (who = pia) => (await who.ask('GET', `/constellations/${cid}/events`)).json.events;
  const answer = async (who: typeof pia, id: string, given: unknown) =>
    who.ask('PUT', `/constellations/${cid}/events/${id}/rsvp`, { answer: given });
  return { cid, ola, pia, quinn, rafi, list, answer };
}

test('everybody answers for themselves, as long as it is open', async () => {
  const { ola, pia, rafi, list, answer } = await yard({ startsInMs: HOUR });
  const [quiz] = await list();
  expect(quiz).toMatchObject({ title: 'Quiz', going: 0, maybe: 1, mine: 'maybe', host: { id: ola.id } });
  // A new answer replaces the old one instead of adding to it: Pia moves from maybe to going, and
  // the counts go from 0 and 1 to 1 and 0.
  expect((await answer(pia, quiz.id, 'going')).json.event).toMatchObject({
    going: 1,
    maybe: 0,
    mine: 'going',
  });
  // The counts are the same for Ola, but "mine" belongs to whoever asks, and she hasn't answered.
  expect((await list(ola))[0]).toMatchObject({ going: 1, mine: null, faces: [{ id: pia.id }] });
  expect((await answer(pia, quiz.id, null)).json.event).toMatchObject({ going: 0, mine: null });
  expect((await answer(pia, quiz.id, 'perhaps')).status).toBe(400);
  // Rafi isn't a member, so he gets a 404 and not a 403.
  expect((await answer(rafi, quiz.id, 'going')).status).toBe(404);
});

test('nobody answers to what is over', async () => {
  // Four hours after its start, with no end given, the event counts as over.
  const over = await yard({ startsInMs: -4 * HOUR });
  expect((await over.answer(over.pia, (await over.list())[0].id, 'going')).status).toBe(409);
});

test('who sees a nebula sees what is announced there', async () => {
  // Pia has no role that opens this nebula, so she sees 0 events where Ola, the owner, sees 1.
  const gated = await yard({ startsInMs: HOUR, nebula: 'minecraft' });
  expect([(await gated.list()).length, (await gated.list(gated.ola)).length]).toEqual([0, 1]);
});

test('who may come gets a push before it begins', async () => {
  // The start lies 1.2 seconds beyond the 15 minutes, so the reminder isn't due when the event is
  // seeded and comes due while the test waits.
  const { cid, pia, quinn } = await yard({ startsInMs: 15 * MINUTE + 1.2 * SECOND });
  // Quinn gets a device too. Otherwise the single push would prove nothing about his "no".
  for (const who of [pia, quinn]) {
    await who.ask('PUT', '/devices/push', { token: who.id, platform: 'android' });
  }
  const notices = async () => {
    const { entries } = (await call('GET', '/_controls/log')).json;
    return (entries as Pushed[]).filter(({ method, body }) => method === 'PUSH' && body.title === 'Quiz');
  };
  // The reminder comes in its own time and not in answer to a request, so the log is asked until
  // it shows up.
  await eventually(async () => expect(await notices()).toHaveLength(1), 8000);
  const [push] = await notices();
  expect(push).toMatchObject({ user: 'pia', body: { body: 'Starts in 15 min · Yard' } });
  expect(push?.body.link).toContain(`/constellations/${cid}/nebula/`);
});
