/*
 * Runs the client's stores against a local service, to check what the lists show while answers are
 * late, refused or meant for somebody else. `steer` seeds the data, and holds or replaces the
 * answer to a request, and `release` lets a held one go. The tests start a request without
 * awaiting it, look at the store, and then let the answer through. `calls` gives a function that
 * tells which requests have been made.
 */
import { eventually, localService } from '../../../test/client';

const { steer, signIn, sessionOf, calls } = localService();

/**
 * Counts up so that usernames don't clash: a test may sign in two founders.
 */
let names = 0;

/** Somebody who founded three constellations, A, B and C, and sees them. */
async function founder() {
  // `order` reads the cards as one word, such as "ABC", so a whole list is compared at once.
  // `idOf` gives an empty string for a name that isn't there.
  const me = `founder${++names}`;
  await steer('seed', {
    people: [{ username: me }],
    constellations: ['A', 'B', 'C'].map((name) => ({ name, owner: me })),
  });
  const client = await signIn(me);
  await client.refreshCards();
  const order = () =>
    client.useCx
      .getState()
      .cards.map(({ name }) => name)
      .join('');
  const idOf = (name: string) => client.useCx.getState().cards.find((card) => card.name === name)?.id ?? '';
  return { ...client, order, idOf };
}

// C goes from ABC over ACB to CAB in two moves, the second made while the first is still
// unanswered. Later a refused move of A would have given CBA, so CAB shows that it was undone.
test('a card moves in the list as it is now, and stays there until the server has answered', async () => {
  const me = await founder();
  const [a, c] = [me.idOf('A'), me.idOf('C')];
  await steer('answer', { method: 'PUT', path: '/constellations/order', hold: 'order' });
  const moves = [me.moveCard(c, -1), me.moveCard(c, -1)];
  expect(me.order()).toBe('CAB');
  // An answer that is older than the move changes nothing.
  await me.refreshCards();
  expect(me.order()).toBe('CAB');
  await steer('release', { hold: 'order' });
  await Promise.all(moves);
  expect(me.order()).toBe('CAB');

  const message = 'Not tonight.';
  await steer('answer', { method: 'PUT', path: '/constellations/order', status: 403, body: { message } });
  await me.moveCard(a, 1);
  await eventually(() => expect([me.order(), me.useCx.getState().toast]).toEqual(['CAB', message]));
  // C is already first, so moving it further up changes nothing.
  await me.moveCard(c, -1);
  expect(me.order()).toBe('CAB');
});

// The owner and the one who joins are two founders, since a constellation's owner is in it from
// the start.
test('two taps join once, and a request shows in every list until it is taken back', async () => {
  const { order: _, ...owner } = await founder();
  const ownerName = owner.useSession.getState().user?.username;
  const { constellations } = await steer<{ constellations: string[] }>('seed', {
    constellations: [
      { name: 'Open', owner: ownerName, visibility: 'public', type: 'art' },
      { name: 'Asks', owner: ownerName, visibility: 'approval', type: 'art' },
    ],
  });
  const [open = '', asks = ''] = constellations;
  const me = await founder();
  const found = await me.search('', 'art');
  const entry = found.ok ? found.data.results.find(({ id }) => id === asks) : undefined;
  if (!entry) throw new Error('Not listed');

  const noted = await calls();
  // Both calls start before either answer, so the second finds the id among those being joined and
  // gives null. The service must have seen a single request.
  expect(await Promise.all([me.join(open), me.join(open)])).toEqual(['joined', null]);
  expect((await noted()).filter(({ path }) => path.endsWith('/join'))).toHaveLength(1);

  const requested = () => me.listedAt(asks).getState()?.requested;
  // This search starts while the request is under way and is answered after it. Its result must
  // not wipe out the mark that the request has set.
  await steer('answer', { method: 'GET', path: '/constellations/directory', hold: 'old' });
  const asked = me.askToJoin(entry, ' Please ');
  expect(requested()).toBe(true);
  const older = me.search('', 'art');
  await asked;
  await steer('release', { hold: 'old' });
  await older;
  expect(requested()).toBe(true);

  // The steered failure serves one call. The first attempt puts the mark back, and the second
  // reaches the service and clears it.
  await steer('answer', { method: 'DELETE', path: '/constellations/*/request', status: 500, body: {} });
  await me.takeBackRequest(entry);
  expect(requested()).toBe(true);
  await me.takeBackRequest(entry);
  expect(requested()).toBe(false);
});

test('lists that come after somebody else has signed in tell them nothing of mine', async () => {
  const { order: _, ...me } = await founder();
  const { username: ownerName } = me.useSession.getState().user ?? {};
  const [asks = ''] = (
    await steer<{ constellations: string[] }>('seed', {
      people: [{ username: 'next' }],
      constellations: [{ name: 'Asks', owner: ownerName, visibility: 'approval', type: 'art' }],
    })
  ).constellations;
  for (const path of ['/constellations/directory', '/constellations/inbox'])
    await steer('answer', { method: 'GET', path, late: true, hold: 'late' });
  const noted = await calls();
  const asked = [me.search('', 'art'), me.askInbox('all', [])];
  // Both requests must be on their way before the session ends, or they wouldn't belong to the
  // first user.
  await eventually(async () => expect(await noted()).toHaveLength(2));
  await me.endSessionLocally();
  const { token, user } = await sessionOf('next');
  await me.startSession(token, user, false);
  await steer('release', { hold: 'late' });
  await Promise.all(asked);
  // The listed entry is undefined and the inbox null, as if neither had been asked for.
  expect([me.listedAt(asks).getState(), me.useCommunity.getState().inbox]).toEqual([undefined, null]);
});
