/*
 * Signs in a constellation's owner and a guest, and counts the requests made for the inbox path as
 * live events reach the owner. Once the starting requests have settled, a burst must cost one
 * request, a failed answer must keep the old counts, and an answer released after sign-out must
 * change nothing. Each step builds on the state left by the one before, so their order matters.
 */
import { eventually, localService } from '../../../test/client';
import { wait } from '../wait';

const { steer, signIn, calls } = localService();

const INBOX = '/constellations/inbox';

test('what waits in the inbox is counted once for a burst, and belongs to one user', async () => {
  const [cid] = (
    await steer<{ constellations: string[] }>('seed', {
      people: [{ username: 'keeper' }, { username: 'guest' }],
      constellations: [{ name: 'Yard', owner: 'keeper', visibility: 'approval' }],
    })
  ).constellations;
  const keeper = await signIn('keeper');
  const guest = await signIn('guest');
  const counts = () => keeper.useCommunity.getState();
  const asked = await calls();
  const times = async () => (await asked()).filter(({ path }) => path === INBOX).length;
  keeper.startRealtime();
  keeper.startCommunity();
  keeper.startCommunity();
  await eventually(() => expect(counts()).toMatchObject({ inbox: { all: 0 } }));
  // Longer than the 1200 ms burst delay, so a refresh set off by connecting is already counted in
  // `before`.
  await wait(1300);
  const before = await times();

  await guest.cx.join(cid as string, 'Hello');
  for (let at = 0; at < 5; at++) await steer('emit', { to: ['keeper'], event: 'inbox:changed' });
  await eventually(() => expect(counts().inbox).toMatchObject({ all: 1, requests: 1, mentions: 0 }));
  expect(await times()).toBe(before + 1);

  // A failed answer returns before the state is set, so the 1 stays.
  await steer('answer', { method: 'GET', path: INBOX, status: 500 });
  keeper.refreshInbox();
  await wait(100);
  expect(counts().inbox?.all).toBe(1);

  // Held back until the session has ended: by then the counts are null and must stay so.
  await steer('answer', { method: 'GET', path: INBOX, hold: 'late' });
  keeper.refreshInbox();
  await wait(100);
  await keeper.endSessionLocally();
  await steer('release', { hold: 'late' });
  await wait(100);
  expect(counts()).toEqual({ inbox: null });
});
