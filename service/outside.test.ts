/*
 * Plays the outside world against a running service: forms are posted to the pages outside the
 * app, and requests of signed-in people show what came of it. The paths under /_controls read the
 * log of what was sent and change how long a code lasts, so that the second test needn't wait for
 * the usual time.
 */
import { wait } from '@/core/wait';
import { call, signIn, start } from '../test/visitors';

/** Sends a form of a page outside the app. */
const submit = (path: string, form: Record<string, string>) =>
  call('POST', path, new TextEncoder().encode(`${new URLSearchParams(form)}`), undefined, {
    'Content-Type': 'application/x-www-form-urlencoded',
  });

test('the second streaming site takes over the settings of the first, which say who hears of a stream', async () => {
  await start();
  const [theo, priya, sam] = [await signIn('theo'), await signIn('priya'), await signIn('sam')];
  for (const friend of [priya, sam]) await friend.ask('PUT', '/devices/push', { token: 't', preview: true });
  const linkTo = async (site: string, name: string) => {
    const { url } = (await theo.ask('POST', `/connections/${site}/start`, {})).json;
    const { pathname } = new URL(url);
    const { status } = await submit(pathname, { name });
    // The same form goes out twice on purpose: linking uses the request up, so the second answer
    // has to be 404.
    return { status, again: (await submit(pathname, { name })).status };
  };
  expect(await linkTo('kick', 'theo-on-wheels')).toEqual({ status: 200, again: 404 });
  // Sam registers for pushes too but isn't chosen, so a push to him would show up in the log and
  // fail the test.
  const settings = { tellFriends: 'chosen', chosen: [priya.id], showLive: false };
  await theo.ask('PATCH', '/connections/kick', { settings });
  await linkTo('twitch', 'theo_on_wheels');
  const { accounts } = (await theo.ask('GET', '/connections')).json;
  // Twitch stands first although it was linked last, because link() rebuilds the list in the order
  // of the providers.
  expect(accounts).toMatchObject([
    { provider: 'twitch', displayName: 'theo_on_wheels', settings },
    { provider: 'kick', displayName: 'theo-on-wheels', settings },
  ]);

  await submit(`/outside/streams/${theo.id}/twitch`, { live: 'yes', title: 'Fixing a bell' });
  const { entries } = (await call('GET', '/_controls/log')).json;
  const told = entries.filter(({ method }: { method: string }) => method === 'PUSH');
  expect(told).toMatchObject([{ user: 'priya', body: { body: 'Fixing a bell' } }]);
  const { streams } = (await priya.ask('GET', '/connections/friends-live')).json;
  // The setting showLive is false, so Priya gets the push and still doesn't find Theo among the
  // friends who are live.
  expect(streams.map(({ userId }: { userId: string }) => userId)).not.toContain(theo.id);
});

test('a link code works once and not for long, and nobody finds one by trying', async () => {
  await start();
  const maya = await signIn('maya');
  const newCode = async () => {
    const { text } = await submit('/outside/game', { server: 'Harbour Nights', player: 'Gull' });
    return /\d{3}-\d{3}/.exec(text)?.[0].replace('-', '');
  };
  const link = async (code?: string) => (await maya.ask('POST', '/account/game-links', { code })).status;
  const code = await newCode();
  expect([await link(code), await link(code)]).toEqual([200, 400]);
  await call('POST', '/_controls/set', { codeMs: 1500 });
  const old = await newCode();
  // The longer life is for codes made from here on. The old one must still run out after its 1500
  // ms, which the wait of 1600 ms outlasts.
  await call('POST', '/_controls/set', { codeMs: 60_000 });
  await wait(1600);
  expect(await link(old)).toBe(410);
  for (let tries = 0; tries < 10; tries++) await link('wrong');
  // This code is fresh and right, and has to be refused all the same: after ten wrong tries, a
  // lucky hit mustn't count.
  expect(await link(await newCode())).toBe(429);
});
