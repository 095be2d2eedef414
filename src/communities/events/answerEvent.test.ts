/*
 * Follows one answer to an event through a local service and checks the counts that vito's client
 * holds at each stage. His answer is kept waiting while wim's goes through, which shows that
 * undoing the one leaves the other alone. The stages build on each other, so their order matters.
 */
import { eventually, localService } from '../../../test/client';

const { steer, signIn, calls } = localService();

test('an answer to an event shows at once, whoever answers meanwhile, and a refused one undoes only itself', async () => {
  const { constellations } = await steer<{ constellations: string[] }>('seed', {
    people: ['una', 'vito', 'wim'].map((username) => ({ username })),
    constellations: [
      {
        name: 'Yard',
        owner: 'una',
        members: { vito: [], wim: [] },
        events: [{ title: 'Quiz', startsInMs: 3_600_000, answers: { vito: 'maybe' } }],
      },
    ],
  });
  const cid = constellations[0] as string;
  const vito = await signIn('vito');
  const wim = await signIn('wim');
  const ask = () => vito.heldOrAsked(['events', cid], () => vito.askEvents(cid));
  const held = async () => {
    const result = await ask();
    const event = result.ok ? result.data.events[0] : undefined;
    if (!event) throw new Error('No event.');
    return event;
  };
  const quiz = await held();

  // Keeps the request waiting under the name 'a' until it is released below, and then answers 409.
  await steer('answer', { method: 'PUT', path: '/constellations/*/events/*/rsvp', hold: 'a', status: 409 });
  const asked = await calls();
  const refused = vito.answerEvent(quiz, 'going');
  await eventually(async () => expect(await held()).toMatchObject({ mine: 'going', going: 1, maybe: 0 }));
  // The refusal is for this one.
  await eventually(async () => expect((await asked()).map(({ method }) => method)).toContain('PUT'));
  // Meanwhile somebody else comes, too.
  const other = await wim.community.rsvp(cid, quiz.id, 'going');
  if (!other.ok) throw new Error(other.message);
  vito.refreshEventsSoon(cid);
  // Two are going: wim, as the service now counts him, and vito, whose answer is still open.
  await eventually(async () => expect(await held()).toMatchObject({ mine: 'going', going: 2, maybe: 0 }));
  await steer('release', { hold: 'a' });
  await refused;
  // Only vito's step is taken back: going falls from 2 to 1, maybe rises from 0 to 1.
  await eventually(async () => expect(await held()).toMatchObject({ mine: 'maybe', going: 1, maybe: 1 }));

  await vito.answerEvent(await held(), null);
  await eventually(async () => expect(await held()).toMatchObject({ mine: null, going: 1, maybe: 0 }));
});
