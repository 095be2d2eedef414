/*
 * Runs a whole change of ownership as olga, from the refusals to the state her own client holds
 * afterwards. `detail` loads a constellation and `asked` waits for the one question on the overlay
 * stack, so the test can answer while `transfer` is still waiting.
 */
import { topRole } from '@/core/roles';
import { eventually, localService } from '../../../test/client';

const { steer, signIn } = localService();

test('an owner hands the constellation over, and is an Admin then', async () => {
  const { constellations } = await steer<{ constellations: [string, string] }>('seed', {
    people: [
      ...['olga', 'ada', 'fern'].map((username) => ({ username })),
      { username: 'rake', program: 'bot' },
    ],
    constellations: [
      { name: 'Garden', owner: 'olga', members: { fern: [], ada: ['Admin'], rake: [] } },
      { name: 'Shed', owner: 'olga' },
    ],
  });
  const [garden, shed] = constellations;
  const olga = await signIn('olga');
  const detail = async (id: string) => {
    const c = await olga.loadDetail(id);
    if (!c) throw new Error('It should be there.');
    return c;
  };
  const asked = async () => {
    await eventually(() => expect(olga.useOverlayStack.getState().stack).toHaveLength(1));
    const [entry] = olga.useOverlayStack.getState().stack;
    if (!entry) throw new Error('Something should be asked.');
    return entry;
  };

  await olga.transfer(await detail(shed));
  expect(olga.useCx.getState().toast).toBe("There's nobody else here yet.");

  const rake = (await detail(garden)).members.find(({ user }) => user.bot)?.user.id ?? '';
  // Goes straight to the service, since the sheet doesn't offer a bot: the refusal tested here is
  // the service's own.
  expect(await olga.cx.transfer(garden, rake)).toMatchObject({ message: "A bot can't own Garden." });

  // Not awaited yet, as it can't finish before both questions below are answered.
  const handing = olga.transfer(await detail(garden));
  const heirs = await asked();
  if (heirs.kind !== 'sheet') throw new Error('People should be offered.');
  // Seeded as fern, ada, rake: the Admin comes first by rank, and the bot is left out.
  expect(heirs.items.map(({ label, detail }) => [label, detail])).toEqual([
    ['ada', '@ada · Admin'],
    ['fern', '@fern · Member'],
  ]);
  olga.answerChoice(heirs, heirs.items[1]?.key ?? null);
  const question = await asked();
  if (question.kind === 'confirm') olga.answerConfirm(question, true);
  await handing;
  expect(olga.useCx.getState().toast).toBe('fern owns Garden now.');
  // Read from olga's store as it is, without loading the constellation again here.
  const after = olga.useCx.getState().details[garden];
  const myId = olga.useSession.getState().user?.id ?? '';
  expect([after?.me.owner, after && topRole(after, myId).name]).toEqual([false, 'Admin']);
});
