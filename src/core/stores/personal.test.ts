/*
 * Runs the stores of a signed-in client against a local service and checks what they hold after
 * lost, late or refused answers. A test signs in a fresh user, plans the service's next answers by
 * method and path, acts through the client, then compares store state with what the service keeps.
 * An answer held under a name waits for its release, which fixes the order in which racing replies
 * arrive. The counter for names is shared by all the tests, so each newcomer gets an account of
 * its own.
 */
import { eventually, localService } from '../../../test/client';
import type { QuietHours } from '../records';
import { wait } from '../wait';

const { steer, signIn, sessionOf } = localService();

let names = 0;

async function newcomer() {
  const username = `owl${++names}`;
  await steer('seed', { people: [{ username }] });
  return username;
}

const arrive = async () => signIn(await newcomer());

const night: QuietHours = { from: '22:00', to: '08:00', tz: 'UTC', calls: false };

describe('quiet hours', () => {
  test("a user's own don't silence the next one", async () => {
    const me = await arrive();
    me.startQuietHours();
    expect(await me.saveQuietHours(night)).toBeNull();
    const path = '/account/quiet-hours';
    // The hold keeps this answer back until after the sign-out below, so that it comes in when its
    // user is gone.
    await steer('answer', { method: 'GET', path, hold: 'late', late: true });
    const late = me.refreshQuietHours();
    await me.endSessionLocally();
    await steer('release', { hold: 'late' });
    await late;
    // Had the late answer been written, loaded would be true and the hours of the night would show
    // for nobody's account.
    expect(me.useQuietHours.getState()).toEqual({ quiet: null, loaded: false });

    // The same client takes the next user's session. The new token sets off a fetch through the
    // subscription that startQuietHours made, and loaded turning true shows that this user's own
    // answer, null, has come.
    const next = await sessionOf(await newcomer());
    await me.startSession(next.token, next.user, false);
    await eventually(() => expect(me.useQuietHours.getState()).toEqual({ quiet: null, loaded: true }));
    await me.endSessionLocally();
  });

  test('a refused change goes back to what the server holds', async () => {
    const me = await arrive();
    await me.saveQuietHours(night);
    const plan = { method: 'PUT', path: '/account/quiet-hours', status: 500, body: { message: 'Not now.' } };
    // Two refusals, one for each of the saves that follow.
    await steer('answer', { ...plan, times: 2 });
    const first = me.saveQuietHours({ ...night, calls: true });
    // The change shows before its answer is there.
    expect(me.useQuietHours.getState().quiet?.calls).toBe(true);
    expect(await Promise.all([first, me.saveQuietHours(null)])).toEqual(['Not now.', 'Not now.']);
    // The second save began while calls: true was showing, which the server never took. Going back
    // just one step would end there, so both have to fall back to the night that was saved first.
    expect(me.useQuietHours.getState().quiet).toEqual(night);
  });

  test('what the server made of them holds', async () => {
    const me = await arrive();
    const body = { quietHours: { ...night, tz: 'Europe/Paris' } };
    // The reply differs from what was sent: UTC goes out and Europe/Paris comes back, and the
    // store has to take the reply.
    await steer('answer', { method: 'PUT', path: '/account/quiet-hours', status: 200, body });
    await me.saveQuietHours(night);
    expect(me.useQuietHours.getState().quiet?.tz).toBe('Europe/Paris');
  });

  test('calls may come through', async () => {
    const me = await arrive();
    // From midnight to 23:59, so that the result doesn't hang on the hour at which the test runs.
    const always = { from: '00:00', to: '23:59', tz: 'UTC', calls: true };
    me.useQuietHours.setState({ quiet: always });
    expect([me.isQuietNow(), me.isQuietNow(true)]).toEqual([true, false]);
  });
});

test('what is stored shows, though no answer to its change came', async () => {
  const me = await arrive();
  await me.refreshPrivacy();
  // Kept before the spy takes its place, because the mock still sends every request through the
  // real one.
  const send = globalThis.fetch;
  const fetching = jest.spyOn(globalThis, 'fetch').mockImplementation(async (...call) => {
    const reply = await send(...call);
    // Reads get their reply. A write reaches the service and is stored there, but its reply is
    // thrown away, which the client can't tell from a server that it never reached.
    if (call[1]?.method === 'GET') return reply;
    throw new Error('lost');
  });
  const answers = await Promise.all([me.changePrivacy({ showLastSeen: false }), me.saveQuietHours(night)]);
  // changePrivacy hands back the whole result, saveQuietHours just the message of it.
  expect(answers).toEqual([expect.objectContaining({ error: 'unreachable' }), expect.any(String)]);
  // Both functions fetch anew when the error is 'unreachable', and that read brings what was
  // stored.
  await eventually(() => expect(me.usePrivacy.getState().showLastSeen).toBe(false));
  await eventually(() => expect(me.useQuietHours.getState().quiet).toEqual(night));
  fetching.mockRestore();
});

test('friends’ news: one more fetch after a change that came while fetching, and nothing after a sign-out', async () => {
  const me = await arrive();
  const plan = { method: 'GET', path: '/social', status: 200 };
  // The two planned answers are used up in this order: the held one by the first fetch, the other
  // by the one that follows it.
  await steer('answer', { ...plan, body: { shareBirthday: true }, hold: 'old' });
  await steer('answer', { ...plan, body: { birthdays: ['x'] } });
  const first = me.refreshSocial();
  // Both of these calls come while the first fetch is held, and share a single further one. Its
  // answer replaces the state whole, so shareBirthday from the first answer is gone at the end.
  const second = me.refreshSocial();
  const third = me.refreshSocial();
  await wait(50);
  await steer('release', { hold: 'old' });
  await Promise.all([first, second, third]);
  expect(me.useSocial.getState()).toEqual({ birthdays: ['x'] });
  await me.endSessionLocally();
  await me.refreshSocial();
  expect(me.useSocial.getState()).toMatchObject({ birthdays: [], shareBirthday: false });
});

test('what I have just told my friends stays so, though older news come after that', async () => {
  const username = await newcomer();
  await steer('seed', { friendships: [[username, 'theo']] });
  const me = await signIn(username);
  await steer('answer', { method: 'GET', path: '/social', late: true, hold: 'older' });
  const older = me.refreshSocial();
  await wait(50);
  await me.change(me.useSocial, { shareBirthday: true }, () => me.api.shareBirthday(true));
  await me.hangOut();
  const seen: unknown[] = [];
  // Each state on the way is noted, not just the last: older news that showed for a moment before
  // being put right would leave a false here.
  me.useSocial.subscribe(({ shareBirthday, myHang }) => seen.push(shareBirthday && myHang !== null));
  await steer('release', { hold: 'older' });
  await older;
  // A fetch begun after the change must not take it back either.
  await me.refreshSocial();
  expect(seen).not.toContain(false);
});

test('a notice that was closed without a connection is not shown once more with the next one', async () => {
  const username = await newcomer();
  const me = await signIn(username);
  const notices = ['first', 'second'].map((id) => ({
    id,
    kind: 'message',
    body: 'Hello',
    allowReply: false,
  }));
  await steer('set', { people: { [username]: { notices } } });
  const shown = () => me.useStore.getState().notices.map(({ id }) => id);
  await me.refreshNotices();
  // The service refuses to note the first notice as seen, so its list still has both when it's
  // fetched again.
  await steer('answer', { method: 'POST', path: '/notices/*/seen', status: 500 });
  me.closeNotice('first');
  // Time for the refusal to come back before the next fetch.
  await wait(50);
  await me.refreshNotices();
  expect(shown()).toEqual(['second']);
  // Asks the service itself, past the store: the closing has to be told again until one notice is
  // left there.
  await eventually(async () => {
    const { ok, data } = (await me.api.getNotices()) as { ok: true; data: { notices: object[] } };
    expect(ok && data.notices).toHaveLength(1);
  });
});

test('the account is known until the sign-out', async () => {
  const me = await arrive();
  expect(await me.refreshAccount()).toBe(true);
  expect(me.useAccount.getState().account).toHaveProperty('email');
  await me.endSessionLocally();
  expect(me.useAccount.getState().account).toBeNull();
});

describe("this phone's preferences", () => {
  // Without soundDefaults the saved choice counts as version 1. That is below 3, so "chime" gives
  // way to the default; saved with version 3, the same word stays as chosen.
  test.each([
    ['the first "chime" was a message sound', { messageSound: 'chime' }, { messageSound: 'mmHm' }],
    ['a later one was chosen', { messageSound: 'chime', soundDefaults: 3 }, { messageSound: 'chime' }],
    ['the rest has its defaults', { sounds: false }, { sounds: false, hops: true, loaded: true }],
  ])('%s', async (_, saved, expected) => {
    const me = await arrive();
    await me.prefs.set('phone', saved);
    await me.loadPhonePrefs();
    expect(me.usePhonePrefs.getState()).toMatchObject(expected);
  });

  test('what a locked keystore held back at the start outlives a change', async () => {
    const me = await arrive();
    await me.prefs.set('phone', { sounds: false });
    // Reading fails just for the load at the start, which therefore ends with the defaults and not
    // with the saved sounds: false.
    const reading = jest.spyOn(localStorage, 'getItem').mockImplementation(() => {
      throw new Error('locked');
    });
    await me.loadPhonePrefs();
    reading.mockRestore();
    // Two changes at once: each reads the saved choices again before it writes, and both are kept
    // in chosenNow, so neither write loses the other's change or the saved sounds: false.
    await Promise.all([me.setPhonePref('hops', false), me.setPhonePref('preview', false)]);
    const all = { sounds: false, hops: false, preview: false };
    expect(me.usePhonePrefs.getState()).toMatchObject(all);
    expect(await me.prefs.get('phone', {})).toMatchObject(all);
  });

  test('a change is saved whole, and stays after a sign-out', async () => {
    const me = await arrive();
    await me.setPhonePref('hops', false);
    const saved = await me.prefs.get<object>('phone', {});
    // One preference was changed, but the others are written with it, along with the version of
    // the sound tables. The store's loaded flag is left out, since it says nothing about a choice.
    expect(saved).toMatchObject({ hops: false, ringtone: 'doowop', soundDefaults: 4 });
    expect(saved).not.toHaveProperty('loaded');
    await me.endSessionLocally();
    expect(me.usePhonePrefs.getState().hops).toBe(false);
  });
});

test('a friend who is none any more doesn’t go on seeming to be there', async () => {
  const [username, friend] = [await newcomer(), `${await newcomer()}s-friend`];
  const { people } = await steer<{ people: Record<string, string> }>('seed', {
    people: [{ username: friend, simulated: 'phone' }],
    friendships: [[username, friend]],
  });
  const me = await signIn(username);
  // The seed answers with ids by username, and presence is kept by id.
  const id = people[friend] ?? '';
  const status = () => me.useStore.getState().presence[id]?.status;
  await me.refreshFriends();
  expect(status()).toBe('online');
  await me.api.removeFriend(id);
  await me.refreshFriends();
  // The entry is gone altogether, not set to another status.
  expect(status()).toBeUndefined();
});

test('a name that I changed on another device is mine here, too, wherever people are named', async () => {
  const me = await arrive();
  const id = me.useSession.getState().user?.id ?? '';
  me.startRealtime();
  // The change has to come as live news, so the connection must stand before it's made.
  await eventually(() => expect(me.useStore.getState().connected).toBe(true));
  // Called on the api directly, this writes nothing to the client's stores, just as if another
  // device had done it.
  await me.api.updateProfile({ displayName: 'Night Owl', bio: null });
  await eventually(() => expect(me.useSession.getState().user?.displayName).toBe('Night Owl'));
  // The session and the people store each hold a copy of the name, and both have to follow.
  expect(me.useStore.getState().people[id]?.displayName).toBe('Night Owl');
});
