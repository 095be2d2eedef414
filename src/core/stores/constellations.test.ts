/*
 * Runs a signed-in client against a local test service and checks what the constellation stores
 * hold afterwards. Every test gets a fresh user from `arrive`; from there tests plan answers, emit
 * live events to that user, and read `useCx` or the paths that were requested. An answer with a
 * `hold` name stays back until `release` is called with the same name. That is how a test puts an
 * event, a read or a sign-out between a request and its answer.
 */
import { eventually, localService } from '../../../test/client';
import type { ConstellationCard, ConstellationDetail, Nebula } from '../constellationRecords';
import { wait } from '../wait';

const { steer, signIn, calls } = localService();

/**
 * The name equals the id, which is why a later toast reads "banned from a".
 */
const card = (id: string) => ({ id, name: id }) as ConstellationCard;
const detail = (id: string, nebulas: Partial<Nebula>[] = []) =>
  ({ id, name: id, members: [], voice: [], nebulas }) as unknown as ConstellationDetail;

/**
 * A new username for each arrival keeps the requests of one test apart from those of another.
 */
let names = 0;

/** `live`: connected, with everything fetched that a connect asks for. */
async function arrive({ restricted = false, live = true } = {}) {
  const me = `star${++names}`;
  await steer('seed', { people: [{ username: me, restricted }] });
  const client = await signIn(me);
  if (live) {
    client.startConstellations();
    client.startRealtime();
    await eventually(() => expect(client.useStore.getState().connected).toBe(true));
    // Requests that connecting sets off a little later get time to start, so that they don't turn
    // up in `asked`.
    await wait(500);
    // What was asked for before has its answer, too, however busy the machine is.
    const { refreshAll, refreshCards, refreshPins, refreshMentionCount } = client;
    await Promise.all([refreshAll(), refreshCards(), refreshPins(), refreshMentionCount()]);
  }
  const tell = (event: string, payload?: object) => steer('emit', { to: [me], event, payload });
  const answer = (path: string, plan: object) => steer('answer', { method: 'GET', path, ...plan });
  // Counting starts only here: what signing in and connecting asked for is left out, so tests can
  // compare `asked()` with an exact list.
  const noted = await calls();
  const asked = async () => (await noted()).flatMap(({ user, path }) => (user === me ? [path] : []));
  return { ...client, me, myId: client.useSession.getState().user?.id ?? '', tell, answer, asked };
}

const activity = { constellationId: 'a', nebulaId: 'n', conversationId: 'c', senderId: 's', mentions: [] };

test('a burst of activity is one load of each list', async () => {
  const me = await arrive();
  me.putDetail(detail('a'));
  for (let i = 0; i < 10; i++) await me.tell('constellation:activity', activity);
  // Without this wait, `eventually` could pass at the first matching moment and miss a second
  // round of loading.
  await wait(900);
  // The paths are sorted before comparing because the order of the three requests doesn't matter.
  // A list loaded twice would stand there twice and fail.
  const once = ['/constellations', '/constellations/a', '/constellations/news'];
  await eventually(async () => expect((await me.asked()).sort()).toEqual(once));
});

test('a change that comes while a constellation is loading is fetched afterwards', async () => {
  const me = await arrive();
  const path = '/constellations/a';
  // Two answers are planned for one path: the first request gets the held one, the next gets
  // `Newer`.
  await me.answer(path, { status: 200, body: { constellation: detail('a') }, hold: 'old' });
  const newer = { ...detail('a'), name: 'Newer' };
  await me.answer(path, { status: 200, body: { constellation: newer } });
  const both = Promise.all([me.loadDetail('a'), me.loadDetail('a')]);
  await me.tell('constellation:updated', { constellationId: 'a' });
  // `tell` only waits for the service to send, so the client gets a moment to hear the event while
  // the old answer is still held.
  await wait(50);
  await steer('release', { hold: 'old' });
  const [one, other] = await both;
  // The same object for both callers: two loads at the same time share one request. With the one
  // after the event, that makes the two requests counted below.
  expect(one).toBe(other);
  await eventually(() => expect(me.useCx.getState().details.a?.name).toBe('Newer'));
  expect((await me.asked()).filter((asked) => asked === path)).toHaveLength(2);
});

test('a change that comes while I join a constellation is fetched afterwards', async () => {
  const me = await arrive();
  const old = { status: 200, body: { constellation: detail('a') }, hold: 'join' };
  // This goes through `steer` itself, as `answer` only plans GET requests.
  await steer('answer', { method: 'POST', path: '/constellations/links/code/join', ...old });
  await me.answer('/constellations/a', {
    status: 200,
    body: { constellation: { ...detail('a'), name: 'Newer' } },
  });
  // Not awaited yet: the answer is held, so waiting here would never end.
  const joined = me.joinByCode('code');
  await me.tell('constellation:updated', { constellationId: 'a' });
  await wait(50);
  await steer('release', { hold: 'join' });
  await joined;
  await eventually(() => expect(me.useCx.getState().details.a?.name).toBe('Newer'));
});

test('a nebula that I read stays read when the answer comes that was on its way and counts what was new', async () => {
  const me = await arrive({ live: false });
  const unread = detail('a', [{ id: 'n', conversationId: 'c', unreadCount: 3, mentionCount: 1 }]);
  me.putDetail(unread);
  await me.answer('/constellations/a', { status: 200, body: { constellation: unread }, hold: 'counted' });
  const answer = me.loadDetail('a');
  // The nebula is marked read while an answer that still counts 3 is on its way.
  const read = me.markNebulaRead('a', { id: 'n', conversationId: 'c' });
  const shown: (number | undefined)[] = [];
  // Subscribed only now, so the 3 from `putDetail` isn't collected. From here on, each change of
  // the store adds the count it shows.
  me.useCx.subscribe(({ details }) => shown.push(details.a?.nebulas[0]?.unreadCount));
  await steer('release', { hold: 'counted' });
  // The caller gets the count as the server sent it, 3, while the store goes on showing 0.
  expect((await answer)?.nebulas[0]?.unreadCount).toBe(3);
  await read;
  // A single 3 would make the sets differ, and so would no change at all. How many changes there
  // were doesn't matter.
  expect(new Set(shown)).toEqual(new Set([0]));
});

test('a change from before the connection, which the answer on its way doesn’t know yet', async () => {
  const me = await arrive({ live: false });
  const path = '/constellations/a';
  await me.answer(path, { status: 200, body: { constellation: detail('a') }, hold: 'early' });
  await me.answer(path, { status: 200, body: { constellation: { ...detail('a'), name: 'Newer' } } });
  const first = me.loadDetail('a');
  // Connecting begins while the first load is held. No event tells of the change, so the
  // connection itself must lead to the second request, which brings `Newer`.
  me.startConstellations();
  me.startRealtime();
  await eventually(() => expect(me.useStore.getState().connected).toBe(true));
  await steer('release', { hold: 'early' });
  await first;
  await eventually(() => expect(me.useCx.getState().details.a?.name).toBe('Newer'));
});

test('who is in voice', async () => {
  const me = await arrive();
  me.putDetail(detail('a'));
  const voice = { nebulaId: 'n', userIds: ['x'] };
  await me.tell('constellation:voice', { constellationId: 'a', voice });
  await eventually(() => expect(me.useCx.getState().details.a?.voice).toMatchObject([voice]));
  // An event carries everybody in voice in one nebula. With nobody left, the entry goes altogether
  // instead of staying with an empty list.
  await me.tell('constellation:voice', { constellationId: 'a', voice: { ...voice, userIds: [] } });
  await eventually(() => expect(me.useCx.getState().details.a?.voice).toEqual([]));
});

test('how a friend is there, as it is heard live', async () => {
  const me = await arrive();
  const member = (id: string) => ({ user: { id }, status: 'offline', activity: null, playing: null });
  const members = [member('x'), member('y')] as unknown as ConstellationDetail['members'];
  me.putDetail({ ...detail('a'), members });
  const held = () => me.useCx.getState().details.a?.members ?? [];
  const [, other] = held();
  const playing = { name: 'Chess', since: '2030-05-01T12:00:00Z' };
  const older = { ...detail('a'), members, name: 'Older' };

  await me.answer('/constellations/a', { hold: 'old', status: 200, body: { constellation: older } });
  const loaded = me.loadDetail('a');
  // The names differ between event and member: `statusText` becomes the member's `activity`, and
  // the event's `activity` becomes `playing`.
  await me.tell('presence', { userId: 'x', status: 'away', statusText: 'Tea', activity: playing });
  const now = { status: 'away', activity: 'Tea', playing };
  await eventually(() => expect(held()[0]).toMatchObject(now));
  await steer('release', { hold: 'old' });
  expect((await loaded)?.name).toBe('Older');
  // The answer's name was taken, but its `offline` for x is older than what was heard live, and
  // must not replace it.
  expect(held()[0]).toMatchObject(now);
  // Still the very same object, though the answer brought its own copy of y: a member that didn't
  // change keeps its identity.
  expect(held()[1]).toBe(other);
});

test('being removed forgets the constellation and says so once', async () => {
  const me = await arrive();
  const left: string[] = [];
  me.onRemovedFrom((id) => left.push(id));
  me.useCx.setState({ cards: [card('a'), card('b')] });
  await me.tell('constellation:removed', { constellationId: 'unknown', reason: 'kicked' });
  await eventually(() => expect(left).toEqual(['unknown']));
  await me.tell('constellation:removed', { constellationId: 'b', reason: 'left' });
  await eventually(() => expect(left).toEqual(['unknown', 'b']));
  // Listeners heard of both removals, but neither one without a card nor one with the reason
  // `left` is told in a toast.
  expect(me.useCx.getState().toast).toBeNull();
  await me.tell('constellation:removed', { constellationId: 'a', reason: 'banned' });
  await eventually(() => expect(left).toEqual(['unknown', 'b', 'a']));
  expect(me.useCx.getState()).toMatchObject({
    cards: [],
    toast: 'You were banned from a.',
  });
});

test('a constellation that is gone leaves its reason; any other failure keeps what is known', async () => {
  const me = await arrive({ live: false });
  me.putDetail(detail('a'));
  // After a 500 the detail held before stays, and the answer's message is kept beside it under the
  // same id.
  await me.answer('/constellations/a', { status: 500, body: { message: 'Broken.' } });
  expect(await me.loadDetail('a')).toBeNull();
  expect(me.useCx.getState()).toMatchObject({ details: { a: { id: 'a' } }, problems: { a: 'Broken.' } });
  await me.answer('/constellations/a', { status: 403, body: { message: 'Members only.' } });
  expect(await me.loadDetail('a')).toBeNull();
  expect(me.useCx.getState()).toMatchObject({ details: {}, problems: { a: 'Members only.' } });
  // An address can hold the name of another call.
  expect(await me.loadDetail('inbox')).toBeNull();
  expect(me.useCx.getState().problems.inbox).toBe("That constellation isn't available.");
});

test('invites pop up once for each constellation, the last four, until I am in it', async () => {
  const me = await arrive();
  const invite = (id: string, constellation: string) =>
    me.tell('constellation:invited', {
      invite: { id, constellation: { id: constellation, name: constellation }, by: { id: 'x' } },
    });
  for (const id of ['a', 'b', 'c', 'd', 'e']) await invite(`to-${id}`, id);
  // After five invites the last four are b, c, d and e. This one takes the place of `to-b` and
  // goes to the end, which leaves c, d, e and `again`.
  await invite('again', 'b');
  const popups = () => me.useCx.getState().invitePopups.map(({ id }) => id);
  await eventually(() => expect(popups()).toEqual(['to-c', 'to-d', 'to-e', 'again']));
  me.dropInvitePopup('to-d');
  expect(popups()).toEqual(['to-c', 'to-e', 'again']);
  // The popup for c goes because its card has come; the one for d was dropped by hand before.
  await me.answer('/constellations', { status: 200, body: { constellations: [card('c')], invites: [] } });
  await me.refreshCards();
  expect(popups()).toEqual(['to-e', 'again']);
});

test('an invite that I decline is gone at once, whatever is loaded meanwhile, and back after a refusal', async () => {
  const me = await arrive({ live: false });
  const invites = [{ id: 'i', constellation: { id: 'a', name: 'a' }, by: { id: 'x' } }];
  const load = async () => {
    // Each load is answered with the invite still in it, as the server hasn't accepted the
    // dismissal.
    await me.answer('/constellations', { status: 200, body: { constellations: [], invites } });
    await me.refreshCards();
    return me.useCx.getState().invites.length;
  };
  expect(await load()).toBe(1);
  await steer('answer', {
    method: 'POST',
    path: '/constellations/invites/i/dismiss',
    status: 409,
    hold: 'no',
  });
  const declined = me.declineInvite('i');
  // Checked without awaiting anything: the invite goes before the server has answered.
  expect(me.useCx.getState().invites).toEqual([]);
  expect(await load()).toBe(0);
  await steer('release', { hold: 'no' });
  await declined;
  expect(me.useCx.getState()).toMatchObject({ invites, toast: expect.any(String) });
});

test('a nebula chat is known by its constellation, and unknown ones are asked for once', async () => {
  const me = await arrive({ live: false });
  me.putDetail(detail('a', [{ id: 'n', conversationId: 'known' }]));
  expect(await me.placeOfChat('known')).toEqual({ constellationId: 'a', nebulaId: 'n' });
  const place = { constellationId: 'b', nebulaId: 'm' };
  await me.answer('/constellations/chats/new', { status: 200, body: place });
  expect(await me.placeOfChat('new')).toEqual(place);
  expect(await me.placeOfChat('new')).toEqual(place);
  // One request in all: `known` was found in the detail put in above, and the second question
  // about `new` in what the first had stored.
  expect(await me.asked()).toEqual(['/constellations/chats/new']);
  expect(me.isNebulaChat('new')).toBe(true);
});

test('nothing of one user is left for the next', async () => {
  const me = await arrive({ live: false });
  me.putDetail(detail('a', [{ id: 'n', conversationId: 'c' }]));
  await me.answer('/constellations', {
    status: 200,
    body: { constellations: [card('a')], invites: [] },
    hold: 'late',
  });
  const late = me.refreshCards();
  // The request has to be out before the session ends, or there would be no late answer to turn
  // away.
  await wait(50);
  await me.endSessionLocally();
  await steer('release', { hold: 'late' });
  expect(await late).toBe(false);
  // The late answer held a card for a, so empty `cards` and a false `loaded` show that it wasn't
  // written.
  expect(me.useCx.getState()).toMatchObject({ cards: [], details: {}, chats: {}, loaded: false });
});

test('an account managed by a family asks for nothing', async () => {
  const me = await arrive({ restricted: true });
  await me.tell('constellations:changed');
  expect(await me.refreshCards()).toBe(false);
  expect(await me.placeOfChat('c')).toBeNull();
  expect(await me.loadDetail('a')).toBeNull();
  // A request that was merely delayed would show up within this time.
  await wait(500);
  expect((await me.asked()).filter((path) => path.startsWith('/constellations'))).toEqual([]);
});

describe('the last place on the night side', () => {
  test('comes back while I am in that constellation, with its nebula', async () => {
    const me = await arrive({ live: false });
    me.rememberCxPlace('a', 'n');
    // Opening the home of the same constellation, with null, keeps `n`. For b further down nothing
    // was remembered, so null stays null.
    me.rememberCxPlace('a', null);
    // There is no card for a yet, so the place is held back but not forgotten.
    expect(me.lastCxPlace()).toBeNull();
    me.useCx.setState({ cards: [card('a'), card('b')] });
    expect(me.lastCxPlace()).toEqual({ constellationId: 'a', nebulaId: 'n' });
    me.rememberCxPlace('b', null);
    expect(me.lastCxPlace()).toEqual({ constellationId: 'b', nebulaId: null });
  });

  test.each([
    ['mine', (userId: string) => ({ userId, constellationId: 'a', nebulaId: 7 }), 'a'],
    ["another user's", () => ({ userId: 'x', constellationId: 'a', nebulaId: null }), undefined],
  ])('is read from the phone: %s', async (_, saved, expected) => {
    const me = await arrive({ live: false });
    // Saved before `loadCxPlace`, which reads the preference only once for a user. `saved` is a
    // function because the id is known only after signing in.
    await me.prefs.set('cxLastPlace', saved(me.myId));
    me.useCx.setState({ cards: [card('a')] });
    await me.loadCxPlace();
    expect(me.lastCxPlace()?.constellationId).toBe(expected);
    expect(me.lastCxPlace()?.nebulaId ?? null).toBeNull();
  });
});
