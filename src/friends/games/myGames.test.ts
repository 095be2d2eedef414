/*
 * Plays changes to one's own games through a signed-in client against a local service.
 * mayaWithGames supplies that client with its games already asked for, and the tests then look at
 * what it holds, which overlays it shows and what a friend gets to see.
 */
import { eventually, localService } from '../../../test/client';

const { steer, signIn, sessionOf } = localService();

async function mayaWithGames() {
  const maya = await signIn('maya');
  const held = async () => {
    const result = await maya.heldOrAsked(maya.myGamesKey, maya.askMyGames);
    if (!result.ok) throw new Error(result.message);
    return result.data;
  };
  const named = async (name: string) => {
    const game = (await held()).games.find((one) => one.name === name);
    if (!game) throw new Error(`No ${name}`);
    return game;
  };
  // Asked once up front, because putGames leaves the place empty if nothing is held there yet.
  await held();
  return { ...maya, held, named };
}

test('a refused change shows again what the server holds, and leaves the others', async () => {
  const maya = await mayaWithGames();
  // The refusal is held back under the name 'hiding' until it is released, so that the second
  // change starts while the first has no answer.
  await steer('answer', {
    method: 'PUT',
    path: '/games/me/*',
    status: 409,
    body: { message: 'Not this one.' },
    hold: 'hiding',
  });
  const hiding = maya.changeGame(await maya.named('Nine Small Islands'), { hidden: true });
  // Already hidden here, although the server has not answered: the unsaved change lies over what
  // it sent.
  expect(await maya.named('Nine Small Islands')).toMatchObject({ hidden: true });
  const starring = maya.changeGame(await maya.named('Chess for Two Cats'), { favorite: true });
  await steer('release', { hold: 'hiding' });
  await starring;
  expect(await maya.named('Nine Small Islands')).toMatchObject({ hidden: false });
  expect(await maya.named('Chess for Two Cats')).toMatchObject({ favorite: true });
  expect(maya.useOverlayStack.getState().stack).toMatchObject([
    { options: { title: "Couldn't change that", message: 'Not this one.' } },
  ]);
  // changeGame waits for its message, so this has to be dismissed before hiding is awaited.
  maya.dismissTopOverlay();
  await hiding;
});

test('a game is forgotten only once that was agreed to', async () => {
  const maya = await mayaWithGames();
  const game = await maya.named('Paper Lanterns');
  // Dismissing the question counts as a no, and removeGame returns before it changes anything.
  const kept = maya.removeGame(game);
  maya.dismissTopOverlay();
  await kept;
  expect(await maya.named('Paper Lanterns')).toBeTruthy();

  const removing = maya.removeGame(game);
  const [question] = maya.useOverlayStack.getState().stack;
  if (question?.kind === 'confirm') maya.answerConfirm(question, true);
  await removing;
  await eventually(() => expect(maya.named('Paper Lanterns')).rejects.toThrow());
});

test('a board keeps a game that was typed by hand, and friends see it', async () => {
  const maya = await signIn('maya');
  // The keys x and y don't survive. The first game gets a key from its tidied name in lower case,
  // and the second is recognized as a played one, with its cover and 10800 seconds.
  const games = [
    { key: 'x', name: ' Grandma’s  card game / 7 🎲' },
    { key: 'y', name: 'chess for two cats' },
  ];
  await maya.api.updateProfile({ board: [{ kind: 'games', games }] });
  const theo = await signIn('theo');
  const seen = await theo.api.getProfile((await sessionOf('maya')).user.id);
  expect(seen).toMatchObject({
    ok: true,
    data: {
      board: [
        {
          games: [
            { key: 'grandma’s card game / 7 🎲', name: 'Grandma’s card game / 7 🎲' },
            { name: 'Chess for Two Cats', cover: 'chess-for-two-cats', seconds: 3 * 3600 },
          ],
        },
      ],
    },
  });
});
