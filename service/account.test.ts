/*
 * Plays visitors against a started service, by its HTTP addresses and its sockets, and checks what
 * becomes of an account and its sessions. A test calls `start` with the settings it needs, signs
 * people in, and acts through `ask`, which speaks for the signed-in person, or `call`, which
 * speaks for nobody unless given a token. The `/_controls` addresses are the way behind the
 * scenes: they show the letters sent, change settings in mid-test and emit events. A time set to
 * -1 has run out the moment it begins, so no test has to wait for it.
 */
import type { Friend, Person } from '@/core/records';
import { call, connect, next, signIn, start } from '../test/visitors';

type Letter = { to: string; code?: string; link?: string };

const letters = async (): Promise<Letter[]> => (await call('GET', '/_controls/letters')).json.letters;
/**
 * Takes the promise itself, so that a request can stand inside an `expect` without being awaited
 * first.
 */
const statusOf = async (answer: Promise<{ status: number }>) => (await answer).status;

test('an e-mail address changes once the link sent to it is opened, and a link that was given up does nothing', async () => {
  await start();
  const maya = await signIn('maya');
  // Asks for a change and returns the path of the link in the newest letter. The link is a full
  // URL, while `call` wants a path.
  const changeTo = async (newEmail: string) => {
    await maya.ask('POST', '/account/email', { newEmail, password: 'starlight1' });
    return new URL((await letters()).at(-1)?.link ?? '').pathname;
  };
  // Both changes are asked for before either link is opened. The second takes the first one's
  // place, so the first link gives 404 and the old address stays until the second is opened.
  const first = await changeTo('first@example.com');
  const second = await changeTo('second@example.com');
  expect(await statusOf(call('GET', first))).toBe(404);
  expect((await maya.ask('GET', '/account')).json).toMatchObject({
    email: 'maya@example.com',
    pendingEmail: 'second@example.com',
  });
  expect(await statusOf(call('GET', second))).toBe(200);
  expect((await maya.ask('GET', '/account')).json).toMatchObject({
    email: 'second@example.com',
    pendingEmail: null,
  });
});

test('a phone answers a computer once, and nobody but that computer is signed in', async () => {
  await start();
  const maya = await signIn('maya');
  // Opens the page that a computer shows and cuts the request's id and secret out of its text. The
  // pattern stops at the first closing brace, so that object must stay flat. `claim` is the
  // computer asking for its token, `answer` is Maya's phone.
  const show = async () => {
    const { text } = await call('GET', '/outside/computer');
    const { id, secret } = JSON.parse(/\{"id":.*?\}/.exec(text)?.[0] ?? '{}');
    return {
      claim: (typed = secret) => call('POST', `/auth/qr/${id}`, { secret: typed }),
      answer: (how: string) => statusOf(maya.ask('POST', `/account/qr/${id}/${how}`)),
    };
  };
  const wanted = await show();
  expect((await wanted.claim()).json).toEqual({ waits: true });
  expect(await wanted.answer('approve')).toBe(204);
  expect(await wanted.answer('decline')).toBe(410);
  // A wrong secret gets 404 but doesn't use up the approval: the right one still gets the token
  // right after, and then no second time.
  expect((await wanted.claim('guessed')).status).toBe(404);
  const { token } = (await wanted.claim()).json;
  expect((await call('GET', '/auth/me', undefined, token)).json.user.username).toBe('maya');
  expect((await wanted.claim()).status).toBe(404);

  const unwanted = await show();
  expect(await unwanted.answer('decline')).toBe(204);
  expect(await unwanted.answer('approve')).toBe(410);
  expect((await unwanted.claim()).status).toBe(410);

  // Must come before `show`, so that the new request has already run out when it is made.
  await call('POST', '/_controls/set', { qrMs: -1 });
  const late = await show();
  expect(await late.answer('approve')).toBe(410);
  expect((await late.claim()).status).toBe(410);
});

test('a deleted account is signed out everywhere and hidden, until somebody logs in to keep it', async () => {
  await start();
  // Maya signs in twice, which gives two sessions of one account: the phone deletes it, and the
  // tablet shows that the other session ends too.
  const [phone, tablet, theo] = [await signIn('maya'), await signIn('maya'), await signIn('theo')];
  const socket = connect({ token: tablet.token, version: '1.0.0' });
  await next(socket, 'connect');
  // Looks for Maya the three ways Theo could find her: among his friends, by search and by her
  // profile.
  const knows = async () => {
    const { friends }: { friends: Friend[] } = (await theo.ask('GET', '/friends')).json;
    const { results }: { results: Person[] } = (await theo.ask('GET', '/users/search?q=maya')).json;
    const isFriend = friends.some(({ id }) => id === phone.id);
    return [isFriend, results.length > 0, await statusOf(theo.ask('GET', `/users/${phone.id}/profile`))];
  };
  expect(await knows()).toEqual([true, true, 200]);
  // Listens before the deletion is sent, since the socket may close before the request is answered
  // and the event would be missed.
  const signedOut = next(socket, 'disconnect');
  expect(await statusOf(phone.ask('POST', '/account/delete', { password: 'starlight1' }))).toBe(200);
  expect(await signedOut).toBe('io server disconnect');
  expect(await statusOf(phone.ask('GET', '/auth/me'))).toBe(401);
  expect(await knows()).toEqual([false, false, 404]);

  const form = { identifier: 'maya', password: 'starlight1' };
  // The right password alone isn't enough here: without `restore` the login is refused, and the
  // account stays hidden.
  expect(await statusOf(call('POST', '/auth/login', form))).toBe(403);
  expect(await statusOf(call('POST', '/auth/login', { ...form, restore: true }))).toBe(200);
  expect(await knows()).toEqual([true, true, 200]);
});

test('a code that turns on two-step sign-in runs out', async () => {
  await start({ codeMs: -1 });
  const maya = await signIn('maya');
  await maya.ask('POST', '/account/two-step/start', { method: 'email', password: 'starlight1' });
  const { code } = (await letters()).at(-1) ?? {};
  const { status, json } = await maya.ask('POST', '/account/two-step/confirm', { code });
  expect([status, json.message]).toEqual([400, expect.stringContaining('run out')]);
});

test('friends hear once that somebody is there, not after each lost connection', async () => {
  // One millisecond is enough for Theo to count as offline, so his second connection is a real
  // return and not a short gap.
  await start({ offlineAfterMs: 1 });
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const open = ({ token }: typeof maya) => connect({ token, version: '1.0.0' });
  const here = open(maya);
  const alerted = jest.fn();
  await next(here, 'connect');
  here.on('friend:online', alerted);
  // Each round waits for two presence events, one for coming and one for going. Without the second
  // wait, he could be back before he was ever counted as gone.
  for (let times = 0; times < 2; times++) {
    const there = open(theo);
    await next(here, 'presence');
    there.disconnect();
    await next(here, 'presence');
  }
  // Events on one socket arrive in the order they were sent. Once `last` is here, an alert sent
  // before it would be here too, so the count is final.
  const last = next(here, 'last');
  await call('POST', '/_controls/emit', { to: ['maya'], event: 'last' });
  await last;
  expect(alerted).toHaveBeenCalledTimes(1);
});
