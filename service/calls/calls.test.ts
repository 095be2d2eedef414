/*
 * Takes calls through their whole life against a started service: ringing, answering, moving,
 * staying alone, ending, and what is shared in them. People act by HTTP requests, while `listen`
 * collects what the service tells them by socket. As those updates arrive in their own time, the
 * tests wait for them with `eventually` or with a `next` set up before the act that causes them.
 * Short times given to `start` let a call run out within milliseconds.
 */
import { decodeJwt } from 'jose';
import type { Call, Conversation, Message, Person, WatchUpdate } from '@/core/records';
import { upgradeEvents } from '@/rules';
import { eventually } from '../../test/client';
import { call, connect, next, type SignedIn, signIn, start } from '../../test/visitors';

async function chats(me: SignedIn): Promise<Conversation[]> {
  return (await me.ask('GET', '/conversations')).json.conversations;
}
const directWith = async (me: SignedIn, username: string) =>
  (await chats(me)).find(({ partner }) => partner?.username === username)?.id ?? '';
/**
 * Matches the beginning of the name, so a test can give its first word.
 */
const groupNamed = async (me: SignedIn, name: string) =>
  (await chats(me)).find((chat) => chat.name?.startsWith(name))?.id ?? '';

/**
 * Starts a voice call unless `more` says otherwise: it is spread last, so a `video` in it wins.
 */
async function ring(me: SignedIn, conversationId: string, more = {}) {
  const { json } = await me.ask('POST', '/calls', { conversationId, video: false, ...more });
  return json as { url: string; token: string; call: Call };
}

const stateOf = ({ members }: Call, { id }: SignedIn) => members.find(({ userId }) => userId === id)?.state;
const lastEvent = async (me: SignedIn, chatId: string) =>
  upgradeEvents((await me.ask('GET', `/conversations/${chatId}/messages`)).json.messages as Message[]).at(-1)
    ?.event;
const active = async (me: SignedIn): Promise<Call[]> =>
  (await me.ask('GET', '/calls/active')).json.calls.map((entry: { call: Call }) => entry.call);

/**
 * Returns once the socket is connected, so updates caused afterwards aren't lost. Both arrays grow
 * together as updates come in, so the same index belongs to the same update and `at(-1)` is the
 * newest.
 */
async function listen(me: SignedIn) {
  const socket = connect({ token: me.token, version: '1.0.0' });
  await next(socket, 'connect');
  const calls: Call[] = [];
  const callers: string[] = [];
  socket.on('call:updated', (update: { call: Call; caller: Person }) => {
    calls.push(update.call);
    callers.push(update.caller.username);
  });
  return { socket, calls, callers };
}

// In each row stand the name, what Theo replies, how the call ends, and the duration in the chat's
// line. A null reply means that he lets it ring, and a call that nobody took has no duration.
test.each([
  ['missed when nobody answers', null, 'missed', null],
  ['declined', 'decline', 'declined', null],
  ['ended when one hangs up', 'answer', 'ended', expect.any(Number)],
])('a direct call is %s, and leaves a line in the chat', async (_, reply, status, durationSec) => {
  // An unanswered call should run out soon, so it rings for 80 ms. With a reply it gets 5000 ms,
  // so that the ringing can't end before the reply is in.
  await start({ ringMs: reply ? 5000 : 80 });
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const { calls } = await listen(theo);
  const chatId = await directWith(maya, 'theo');
  // How far Maya has read, as Theo's list shows it. It is compared before and after the call.
  const readByMaya = async () => (await chats(theo)).find(({ id }) => id === chatId)?.partnerReadAt;
  const before = await readByMaya();
  const access = await ring(maya, chatId);
  expect(access.url).toMatch(/^ws:\/\/127\.0\.0\.1:\d+$/);
  expect(decodeJwt(access.token)).toMatchObject({
    sub: maya.id,
    video: { room: access.call.id, roomJoin: true },
  });
  // Whoever calls is in the call from the start; the other one rings.
  expect([stateOf(access.call, maya), stateOf(access.call, theo)]).toEqual(['joined', 'ringing']);

  const { id } = access.call;
  if (reply) await theo.ask('POST', `/calls/${id}/${reply}`);
  if (reply === 'answer') {
    expect((await active(maya))[0]).toMatchObject({ id, status: 'ongoing', answeredAt: expect.any(String) });
    // Theo leaves and Maya doesn't, yet the call is over for both: a direct call doesn't go on
    // with one person.
    await theo.ask('POST', `/calls/${id}/leave`);
  }
  await eventually(() => expect(calls.at(-1)).toMatchObject({ id, status }));
  expect(await active(maya)).toEqual([]);
  expect(await lastEvent(maya, chatId)).toEqual({ type: 'call', video: false, status, durationSec });
  // The line is hers, but she may not have read what stands above it.
  expect(await readByMaya()).toBe(before);
  expect(await maya.ask('POST', `/calls/${id}/join`)).toMatchObject({ status: 409 });
});

test('whoever stays alone in a group’s call may ask for more time, and then it ends', async () => {
  // Nobody else picks up, so after 40 ms of ringing Maya is alone, and the 250 ms until the end
  // begin.
  await start({ ringMs: 40, aloneMs: 250 });
  const maya = await signIn('maya');
  const { calls } = await listen(maya);
  const { call: started } = await ring(maya, await groupNamed(maya, 'Sunday'));
  await eventually(() => expect(calls.at(-1)?.soloEndsAt).toEqual(expect.any(String)));
  const first = calls.at(-1)?.soloEndsAt ?? '';
  // Asking for more time about 100 ms in moves the end by about as much: from 250 ms to 350 ms
  // after she was left alone. The check below wants 90 ms past the first end, which leaves some
  // room for timers.
  await new Promise((wait) => setTimeout(wait, 100));
  await maya.ask('POST', `/calls/${started.id}/stay`);
  await eventually(() => expect(calls.at(-1)).toMatchObject({ status: 'ended', endReason: 'alone' }));
  expect(Date.now()).toBeGreaterThanOrEqual(Date.parse(first) + 90);
});

test('adding a friend moves a direct call into a new group, and an entry leaves any other call', async () => {
  await start();
  const [maya, theo, kofi] = [await signIn('maya'), await signIn('theo'), await signIn('kofi')];
  const { call: started } = await ring(maya, await directWith(maya, 'theo'));
  await theo.ask('POST', `/calls/${started.id}/answer`);
  const { callers } = await listen(kofi);
  const { conversation, call: moved } = (
    await theo.ask('POST', `/calls/${started.id}/add`, { userIds: [kofi.id] })
  ).json;
  // Who wants them there, and not who once began.
  await eventually(() => expect(callers).toEqual(['theo']));
  // The call keeps its id and goes on while its conversation changes, so those in it need not join
  // again. The old chat gets a line that points to the new group.
  expect(moved).toMatchObject({ id: started.id, conversationId: conversation.id, status: 'ongoing' });
  expect(stateOf(moved, kofi)).toBe('ringing');
  expect(await lastEvent(maya, started.conversationId)).toMatchObject({
    type: 'callAdd',
    userIds: [kofi.id],
    movedTo: conversation.id,
  });

  await kofi.ask('POST', `/calls/${started.id}/answer`);
  // Theo enters a second call by starting it, which takes him out of the first. Kofi merely rings
  // there, so he stays joined, and with Maya he keeps the first call open.
  await ring(theo, await directWith(theo, 'kofi'));
  const left = (await active(maya)).find(({ id }) => id === started.id);
  expect(left && [maya, theo, kofi].map((one) => stateOf(left, one))).toEqual(['joined', 'left', 'joined']);
});

test('whoever is let into a call, but never reaches its room, has left it', async () => {
  // Nobody here connects to the room whose address and token they were given, so after 200 ms both
  // count as lost.
  await start({ lostCallMs: 200 });
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const { calls } = await listen(maya);
  const { call: started } = await ring(maya, await directWith(maya, 'theo'));
  await theo.ask('POST', `/calls/${started.id}/answer`);
  await eventually(() => expect(calls.at(-1)?.status).toBe('ended'));
});

test('a device that is signed out leaves its call, unless another has taken that over', async () => {
  await start();
  const [phone, tablet, theo] = [await signIn('maya'), await signIn('maya'), await signIn('theo')];
  const { call: started } = await ring(phone, await directWith(phone, 'theo'));
  await theo.ask('POST', `/calls/${started.id}/answer`);
  // The call remembers one session per person, and joining puts the tablet's in place of the
  // phone's. The phone's logout then leaves the call alone, while the tablet's ends it.
  await tablet.ask('POST', `/calls/${started.id}/join`);
  await phone.ask('POST', '/auth/logout');
  expect((await active(theo)).map(({ id }) => id)).toEqual([started.id]);
  await tablet.ask('POST', '/auth/logout');
  expect(await active(theo)).toEqual([]);
});

test('whoever is free to hang is so for nobody while they are in a call', async () => {
  await start();
  const [maya, theo, kofi] = [await signIn('maya'), await signIn('theo'), await signIn('kofi')];
  const { socket } = await listen(kofi);
  const free = async () =>
    (await kofi.ask('GET', '/social')).json.hanging.map(({ userId }: { userId: string }) => userId);
  await maya.ask('POST', '/social/hang');
  expect(await free()).toContain(maya.id);

  // Set up before the call begins, so the change can't slip by unheard. `next` stands for one
  // event, hence a second promise further down.
  const isTold = next(socket, 'social:changed');
  const { call: started } = await ring(theo, await directWith(theo, 'maya'));
  // Ringing alone doesn't hide her; answering does.
  expect(await free()).toContain(maya.id);
  await maya.ask('POST', `/calls/${started.id}/answer`);
  await isTold;
  expect(await free()).not.toContain(maya.id);

  const isToldAgain = next(socket, 'social:changed');
  // Maya never leaves by herself: Theo's leaving ends the direct call, and that makes her free
  // again.
  await theo.ask('POST', `/calls/${started.id}/leave`);
  await isToldAgain;
  expect(await free()).toContain(maya.id);
});

test('a shared video goes on from where it stands, each change under a higher number', async () => {
  await start();
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const { socket } = await listen(theo);
  const seen: WatchUpdate[] = [];
  socket.on('watch:updated', (update: WatchUpdate) => seen.push(update));
  const { call: started } = await ring(maya, await directWith(maya, 'theo'));
  const video = `/calls/${started.id}/watch`;
  // Theo still rings, and the video is for those who have joined.
  expect((await theo.ask('GET', video)).status).toBe(403);
  await theo.ask('POST', `/calls/${started.id}/answer`);

  const link = 'https://youtu.be/musicalsaw0?t=700';
  const playing = (await maya.ask('POST', video, { link, control: 'starter' })).json;
  expect(playing).toMatchObject({ watch: { position: 700, durationSec: 754 }, someoneNeedsUpdate: false });
  // With `control` set to `starter`, Theo may not pause. His refused try takes no number and sends
  // no update, as the list below shows.
  expect((await theo.ask('POST', `${video}/control`, { action: 'pause' })).status).toBe(403);
  // Forward goes from 700 to 710. The seek to 753.95 leaves 0.05 s of the 754, so the video
  // reaches its end by itself and nobody has to send that.
  for (const move of [{ action: 'forward' }, { action: 'seek', to: 753.95 }]) {
    await maya.ask('POST', `${video}/control`, move);
  }
  await eventually(() =>
    expect(seen.at(-1)?.watch).toMatchObject({ playing: false, last: { action: 'ended' } }),
  );
  // Start, forward, seek and end, numbered without a gap. Positions are rounded down, since a
  // playing video moves on a little between the steps.
  expect(seen.map(({ watch }) => [watch?.seq, Math.floor(watch?.position ?? 0)])).toEqual([
    [1, 700],
    [2, 710],
    [3, 753],
    [4, 754],
  ]);
  expect(
    (await call('GET', '/calls/watch/preview?link=https://example.com', undefined, maya.token)).status,
  ).toBe(400);
});

test('friends may watch a screen while it is shown, and publish nothing', async () => {
  await start();
  const [maya, rafa, kofi] = [await signIn('maya'), await signIn('rafa'), await signIn('kofi')];
  const watch = (me: SignedIn) => me.ask('POST', `/broadcasts/${kofi.id}/watch`);
  expect((await watch(maya)).status).toBe(404);
  const broadcast = { title: 'Paper Lanterns', startedAt: new Date().toISOString(), viewers: 2 };
  // The broadcast is set by a control, as no client in this test shows a screen. Until then, even
  // Maya got 404.
  await call('POST', '/_controls/set', { people: { kofi: { broadcast } } });
  expect((await maya.ask('GET', '/social')).json.broadcasts).toEqual([{ userId: kofi.id, ...broadcast }]);
  expect(decodeJwt((await watch(maya)).json.token)).toMatchObject({ video: { canPublish: false } });
  // Rafa gets the same status as for a broadcast that doesn't exist.
  expect((await watch(rafa)).status).toBe(404);
});
