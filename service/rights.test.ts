/*
 * Checks what people can no longer do, hear or find out once they are blocked or removed, and what
 * forwarding, unsent files and guessed codes must not give away. Each test starts a world of its
 * own and works through HTTP calls, with sockets where it matters what is heard. Many steps first
 * show that something works, so that the later refusal can be put down to the block, the removal
 * or the count of tries.
 */
import type { Call, Conversation } from '@/core/records';
import { eventually } from '../test/client';
import { call, connect, next, type SignedIn, signIn, start } from '../test/visitors';

const chats = async (me: SignedIn): Promise<Conversation[]> =>
  (await me.ask('GET', '/conversations')).json.conversations;
/**
 * Asks the service anew at each call, so fields such as partnerReadAt are those of the moment. The
 * cast hides a missing chat from the compiler.
 */
const directWith = async (me: SignedIn, username: string) =>
  (await chats(me)).find(({ partner }) => partner?.username === username) as Conversation;
/**
 * Takes the promise itself, so a request can be passed in without awaiting it first.
 */
const statusOf = async (answer: Promise<{ status: number }>) => (await answer).status;

/**
 * Resolves only once the socket is connected, so whatever a test causes afterwards can be
 * recorded. `heard` goes on growing, which is why the names come from a function and not from a
 * finished list. An event without a payload is kept with an empty one.
 */
async function listen(me: SignedIn) {
  const socket = connect({ token: me.token, version: '1.0.0' });
  await next(socket, 'connect');
  const heard: [event: string, payload: Record<string, unknown>][] = [];
  socket.onAny((event, payload) => heard.push([event, payload ?? {}]));
  return { socket, heard, names: () => heard.map(([event]) => event) };
}

test('whoever was blocked changes, shows and learns nothing in the chat any more', async () => {
  await start();
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const { id, lastMessage } = await directWith(maya, 'theo');
  const message = `/conversations/${id}/messages/${lastMessage?.id}`;
  // Theo can react before the block, and this leaves a reaction of his own that he will try to
  // take back later.
  expect(await statusOf(theo.ask('PUT', `${message}/reactions/🔥`))).toBe(200);
  // There has to be a time here first, or finding null after the block would say nothing.
  expect((await directWith(theo, 'maya')).partnerReadAt).not.toBeNull();

  await maya.ask('POST', `/blocks/${theo.id}`);
  const [onMaya, onTheo] = [await listen(maya), await listen(theo)];
  for (const [method, path] of [
    ['PUT', `${message}/reactions/👍`],
    ['DELETE', `${message}/reactions/🔥`],
    ['POST', `${message}/pin`],
    ['POST', `/conversations/${id}/messages`],
    ['POST', '/calls'],
  ] as const) {
    // One body serves all five requests: messages read `body`, calls read `conversationId`. The
    // path stands in the comparison so that a failure tells which request got through.
    expect([path, await statusOf(theo.ask(method, path, { body: 'Hi', conversationId: id }))]).toEqual([
      path,
      403,
    ]);
  }
  // Each side now does something that the other would normally hear: Theo types, and Maya reads
  // the chat.
  onTheo.socket.emit('typing', { conversationId: id });
  await maya.ask('POST', `/conversations/${id}/read`);
  // What both hear last proves that all before it has arrived.
  await call('POST', '/_controls/emit', { to: ['maya', 'theo'], event: 'last' });
  // Counts over both sockets together, so the checks below wait until each of them has had its
  // 'last'.
  await eventually(() =>
    expect([...onMaya.names(), ...onTheo.names()].filter((n) => n === 'last').length).toBe(2),
  );
  expect(onMaya.names()).not.toContain('typing');
  expect(onTheo.names()).not.toContain('conversation:read');
  expect((await directWith(theo, 'maya')).partnerReadAt).toBeNull();
});

test('whoever was blocked is heard no longer, and makes no phone of theirs ring', async () => {
  await start();
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const activeFor = async (me: SignedIn): Promise<Call[]> =>
    (await me.ask('GET', '/calls/active')).json.calls.map((one: { call: Call }) => one.call);
  const { id } = await directWith(maya, 'theo');
  const { call: direct } = (await theo.ask('POST', '/calls', { conversationId: id })).json;
  // Maya answers, so the two are in a running call when she blocks Theo. Afterwards neither of
  // them has an active call.
  await maya.ask('POST', `/calls/${direct.id}/answer`);
  await maya.ask('POST', `/blocks/${theo.id}`);
  expect([await activeFor(maya), await activeFor(theo)]).toEqual([[], []]);

  // A group that holds both is still there after the block, and calls in it go on working. Only
  // the ringing between the two is at stake from here on.
  const group = (await chats(theo)).find(({ kind, members }) => {
    return kind === 'group' && members.some((member) => member.id === maya.id);
  });
  const ring = [maya.id];
  const { call: shared } = (await theo.ask('POST', '/calls', { conversationId: group?.id, ring })).json;
  // The first member who isn't Maya, to have somebody whose phone may ring. The empty default is
  // there for the type.
  const [other = ''] = group?.members.flatMap((one) => (one.id === maya.id ? [] : one.id)) ?? [];
  // Maya is named together with somebody else, and the request still succeeds: she is passed over
  // without an error, and the other one rings.
  for (const way of ['ring', 'add']) {
    expect(
      await statusOf(theo.ask('POST', `/calls/${shared.id}/${way}`, { userIds: [maya.id, other] })),
    ).toBeLessThan(300);
  }
  // Maya can see the group's call among her active ones, yet she isn't among those whom it rings.
  // That covers all three ways in which Theo named her: at the start, by ring and by add.
  const [seen] = await activeFor(maya);
  const ringing = seen?.members.filter(({ state }) => state === 'ringing').map(({ userId }) => userId);
  expect(ringing).toEqual([other]);
});

test('whoever was removed from a group is out of its call, and stays out', async () => {
  await start();
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const group = (await chats(maya)).find(({ name }) => name?.startsWith('Sunday hikes')) as Conversation;
  const { call: running } = (await maya.ask('POST', '/calls', { conversationId: group.id })).json;
  // Theo has to be in the call before he is removed, or there would be nothing to put him out of.
  await theo.ask('POST', `/calls/${running.id}/answer`);
  // Listening starts before the removal, which is what sends him the update.
  const { heard } = await listen(theo);
  await maya.ask('DELETE', `/conversations/${group.id}/members/${theo.id}`);
  for (const way of ['join', 'answer', 'stay']) {
    expect([way, await statusOf(theo.ask('POST', `/calls/${running.id}/${way}`))]).toEqual([way, 409]);
  }
  // Reads the newest update each time it is tried. For Theo the call counts as ended, while Maya
  // still finds it among her active calls below, without him.
  const last = () => heard.filter(([event]) => event === 'call:updated').at(-1)?.[1].call as Call;
  await eventually(() => expect(last()).toMatchObject({ id: running.id, status: 'ended' }));
  const [mine] = (await maya.ask('GET', '/calls/active')).json.calls;
  expect(mine.call.members.map(({ userId }: { userId: string }) => userId)).not.toContain(theo.id);
});

test('what fades, or is somebody’s game, isn’t passed on', async () => {
  await start();
  const maya = await signIn('maya');
  const { id } = await directWith(maya, 'theo');
  const said = (await maya.ask('POST', `/conversations/${id}/messages`, { body: 'Psst', lantern: true }))
    .json;
  const played = (await maya.ask('POST', `/conversations/${id}/games`, { kind: 'tictactoe' })).json;
  for (const { message } of [said, played]) {
    // The target is the chat that the message already stands in, so a refusal can't come from a
    // lack of access there.
    const forward = maya.ask('POST', `/conversations/messages/${message.id}/forward`, { to: [id] });
    expect(await statusOf(forward)).toBe(400);
  }
});

test('what is passed on names the group that it comes from to its members only', async () => {
  await start();
  const maya = await signIn('maya');
  // A group without Theo whose very name would give the surprise away.
  const surprise = {
    chats: [{ key: 'surprise', name: 'For Theo', members: ['maya', 'kofi', 'priya'] }],
    messages: [{ chat: 'surprise', from: 'kofi', body: 'Look at him dance' }],
  };
  const { chats: made, messages } = (await call('POST', '/_controls/seed', surprise)).json;
  const { id: toTheo } = await directWith(maya, 'theo');
  const pass = async (id: string, to: string) =>
    (await maya.ask('POST', `/conversations/messages/${id}/forward`, { to: [to] })).json.sent[0];
  // Passed on within the group itself, where the readers are members, the copy does name it.
  const again = await pass(messages[0], made.surprise);
  expect(again.forwarded.where).toBe('For Theo');
  // Tries the original and the copy that already carries the group's name, since a second forward
  // could otherwise take that name along. Kofi stays named as the writer in both cases, although
  // Maya passes it on.
  for (const id of [messages[0], again.id]) {
    expect((await pass(id, toTheo)).forwarded).toMatchObject({ name: 'Kofi Mensah', where: null });
  }
});

test('a file is its uploader’s alone until it is sent', async () => {
  await start();
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const { id } = await directWith(maya, 'theo');
  const file = new TextEncoder().encode('A surprise');
  const { attachment } = (await maya.ask('POST', `/conversations/${id}/attachments?name=plan.txt`, file))
    .json;
  const path = `/conversations/${id}/attachments/${attachment.id}/file`;
  expect(await statusOf(maya.ask('GET', path))).toBe(200);
  // Theo is in the chat, but gets 404 rather than 403, so the answer doesn't even confirm that
  // there is a file.
  expect(await statusOf(theo.ask('GET', path))).toBe(404);
  // Sending the message is what opens the file to the chat. An empty body is fine as long as
  // something is attached.
  await maya.ask('POST', `/conversations/${id}/messages`, { body: '', attachmentIds: [attachment.id] });
  expect(await theo.ask('GET', path)).toMatchObject({ status: 200, text: 'A surprise' });
});

test('codes and passwords can’t be found by trying, and a signed-in person isn’t locked out by it', async () => {
  await start();
  const form = { identifier: 'ines', password: 'starlight1' };
  // Each try signs in again for a fresh challenge, so the wrong codes add up for the person and
  // starting over doesn't reset them.
  const challenge = async () => (await call('POST', '/auth/login', form)).json.twoStep.challenge;
  const enter = async (code: string) =>
    call('POST', '/auth/login/code', { challenge: await challenge(), code });
  for (let i = 0; i < 10; i++) expect((await enter('nothing')).status).toBe(401);
  const { code } = (await call('GET', '/_controls/letters')).json.letters.at(-1);
  const refused = await enter(code);
  // After ten wrong codes the status turns from 401 to 429, so it is the count that refuses now,
  // even for a code taken from a letter.
  expect([refused.status, refused.json.message]).toEqual([429, expect.stringContaining('Wait')]);

  // Maya signs in before the wrong tries, because afterwards even her right password gets 429 at
  // the login.
  const maya = await signIn('maya');
  const wrong = { identifier: 'maya', password: 'starlight2' };
  for (let i = 0; i < 10; i++) expect((await call('POST', '/auth/login', wrong)).status).toBe(401);
  expect((await call('POST', '/auth/login', { ...wrong, password: 'starlight1' })).status).toBe(429);
  // The session that she already has still accepts the same password, so somebody else's guessing
  // can't keep her from her own account.
  expect(await statusOf(maya.ask('POST', '/account/delete', { password: 'starlight1' }))).toBe(200);
});
