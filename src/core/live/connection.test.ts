/*
 * Checks when the live connection opens, closes and comes back, and what its events leave in the
 * stores. A test signs a client in at a local service, moves the app between front and background
 * or has `steer` make the server act, then waits until the client's state follows. Two tests put
 * something else in the way: a server of their own that refuses once, and a network that can go
 * away. Real time passes, so the waits are fitted to the delays in connection.ts and have to
 * change with them.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as pass } from 'node:timers/promises';
import { Server } from 'socket.io';
import { openNetwork } from '../../../test/badNetwork';
import { eventually, localService, openClient } from '../../../test/client';
import { wait } from '../wait';

/** The phone's own timer. It holds no test run up. */
jest.mock('@/platform/nativeModule', () => {
  // Jest lifts the mock above the imports, so the factory fetches its own `pass`. It doesn't go
  // through `globalThis.setTimeout`, which lets a test silence that one while the phone's timer
  // runs on.
  const { setTimeout: pass } = jest.requireActual('node:timers/promises');
  return { nativeModule: { wait: (ms: number) => pass(ms, null, { ref: false }) } };
});

const { address, steer, signIn, calls } = localService();

async function connected(username = 'maya') {
  const client = await signIn(username);
  client.startRealtime();
  const isConnected = () => client.useStore.getState().connected;
  await eventually(() => expect(isConnected()).toBe(true));
  return { ...client, isConnected };
}

test('in the background the connection closes after a moment, unless a call holds it', async () => {
  const client = await connected();
  // The first departure starts a 1.5 s timer and the return cancels it; the second departure
  // starts another. The call doesn't cancel that one: it runs out before the 1700 ms are over,
  // finds a holder and leaves the connection open.
  client.setFront(false);
  client.setFront(true);
  client.setFront(false);
  client.keepConnected('call', true);
  await wait(1700);
  expect(client.isConnected()).toBe(true);
  // Letting go in the background starts a fresh 1.5 s, so the connection still stands after 1000
  // ms and is gone within the next 1000.
  client.keepConnected('call', false);
  await wait(1000);
  expect(client.isConnected()).toBe(true);
  await eventually(() => expect(client.isConnected()).toBe(false), 1000);
});

test('a call that is out of sight finds its way back, though the language has no timers there', async () => {
  let isAway = false;
  const start = globalThis.setTimeout;
  // `isAway` is read when a timer fires, not when it is set, so timers that were already running
  // are swallowed too.
  const timer = jest
    .spyOn(globalThis, 'setTimeout')
    .mockImplementation(((run: () => void, ms?: number) =>
      start(() => isAway || run(), ms)) as typeof setTimeout);
  const client = await connected();
  client.keepConnected('call', true);
  client.setFront(false);
  isAway = true;
  await steer('cut', { username: 'maya' });
  // Both waits use Node's promise timer, as the global one is silent now. By default socket.io
  // first tries again after 0.5 to 1.5 s, which the 2000 ms cover.
  while (client.isConnected()) await pass(10);
  await pass(2000);
  timer.mockRestore();
  expect(client.isConnected()).toBe(true);
});

test('a start and a return fetch everything once, except that a start brings the first screen before', async () => {
  const asked = await calls();
  const fetches = async () => {
    const paths = (await asked()).map(({ path }) => path);
    return ['/conversations', '/account', '/friends'].map(
      (list) => paths.filter((path) => path === list).length,
    );
  };
  const client = await connected();
  await wait(3500);
  // With no chats synced yet, the start fetches conversations and account at once, and the connect
  // then refreshes all three lists: 2, 2, 1. After the return the chats are there, so just the
  // connect fetches and each count grows by one.
  expect(await fetches()).toEqual([2, 2, 1]);
  client.setFront(false);
  await eventually(() => expect(client.isConnected()).toBe(false));
  client.setFront(true);
  await wait(3500);
  expect(await fetches()).toEqual([3, 3, 2]);
});

test('signed out by the server: the note, an empty store, no connection', async () => {
  const client = await connected('theo');
  // The store has to hold something first, or finding it empty at the end would prove nothing.
  await eventually(() => expect(Object.keys(client.useStore.getState().people)).not.toEqual([]));
  await steer('end-session', { username: 'theo' });
  await eventually(() => expect(client.useSession.getState().status).toBe('signedOut'));
  expect(client.useSession.getState().signedOutNote).toBe('You were signed out. Please log in again.');
  expect(client.useStore.getState()).toEqual(client.useStore.getInitialState());
});

test('a pause keeps the connection closed until it ends', async () => {
  const client = await connected();
  await steer('emit', {
    to: ['maya'],
    event: 'server:paused',
    payload: { error: 'paused', message: 'Soon.' },
  });
  await eventually(() => expect(client.useSession.getState().paused?.message).toBe('Soon.'));
  // Coming to the front normally connects, but `follow` looks at the pause first and closes. The
  // app is left in front, so that the end of the pause can open the connection.
  client.setFront(false);
  client.setFront(true);
  await wait(100);
  expect(client.isConnected()).toBe(false);
  client.useSession.getState().setPaused(null);
  await eventually(() => expect(client.isConnected()).toBe(true));
});

test('a connection refused to an old version leaves the details that the server gave', async () => {
  const client = await connected();
  await steer('set', { leastVersion: '9.0.0' });
  const notice = () => client.useSession.getState().updateRequired;
  await eventually(() => expect(notice()?.minVersion).toBe('9.0.0'));
  // `keepConnected` connects without asking `follow`, so the old version is refused once more.
  // That refusal carries no details and must not replace the 9.0.0 with null.
  client.keepConnected('call', true);
  await wait(200);
  expect(notice()?.minVersion).toBe('9.0.0');
  await steer('set', { leastVersion: null });
});

test('a server that is busy when we connect is asked again', async () => {
  const http = createServer();
  const busy = new Server(http, { transports: ['websocket'] });
  let asked = 0;
  // An error from the middleware reaches the client as `connect_error`, after which socket.io
  // doesn't try again by itself. The client's own retry comes after 1 s and is let in, which makes
  // two.
  busy.use((_, next) => (asked++ === 0 ? next(new Error('busy')) : next()));
  await new Promise<void>((ready) => http.listen(0, '127.0.0.1', ready));
  const { user } = (await signIn('maya')).useSession.getState();
  const address = `http://127.0.0.1:${(http.address() as AddressInfo).port}`;
  const client = openClient(address);
  if (user) await client.startSession('any', user, false);
  client.startRealtime();
  await eventually(() => expect(client.useStore.getState().connected).toBe(true));
  expect(asked).toBe(2);
  await client.endSessionLocally();
  // This server has no handler for the app's ordinary requests, so they stay open, and closing
  // would wait for them.
  http.closeAllConnections();
  await busy.close();
});

test('after a tunnel, the first call that gets through brings the connection back at once', async () => {
  const network = await openNetwork(address(), () => 0.5);
  const client = await signIn('maya', network.address);
  client.startRealtime();
  const isConnected = () => client.useStore.getState().connected;
  await eventually(() => expect(isConnected()).toBe(true));
  // Tries are 1, 2 and 4 s apart then.
  const random = jest.spyOn(Math, 'random').mockReturnValue(0);
  // Tries fail about 1 s and 3 s after the break, and the next is due at 7 s. Being back within
  // 1.5 s of the call can therefore only come from `hurry`.
  await network.beGone(3500);
  random.mockRestore();
  await client.api.activeCalls();
  await eventually(() => expect(isConnected()).toBe(true), 1500);
  await client.endSessionLocally();
  network.close();
});

test('typing is told once in three seconds for each chat', async () => {
  const client = await connected();
  const asked = await calls();
  for (const chat of ['a', 'b', 'a', 'b']) {
    client.sendTyping(chat);
    await wait(50);
  }
  // The second "a" comes about 100 ms after the first and is dropped, while "b" has a time of its
  // own.
  const told = (await asked()).filter(({ method }) => method === 'EVENT');
  expect(told.map(({ body }) => body)).toEqual([{ conversationId: 'a' }, { conversationId: 'b' }]);
});

test('whoever sent or edited a message has stopped writing, also in a nebula and in a chat that is new here', async () => {
  const client = await connected();
  const message = { senderId: 'x', body: 'Hi', createdAt: new Date().toISOString(), reactions: [] };
  for (const [conversationId, nebula] of [
    ['new', undefined],
    ['nebula', true],
  ]) {
    const tell = (event: string, payload: object) => steer('emit', { to: ['maya'], event, payload });
    const writers = () => Object.keys(client.useStore.getState().typing[`${conversationId}`] ?? {});
    // The edit carries the same id as the new message before it, and its `editedAt` is what marks
    // it as an edit.
    for (const [event, editedAt] of [
      ['message:new', null],
      ['message:updated', message.createdAt],
    ] as const) {
      await tell('typing', { conversationId, userId: 'x' });
      await eventually(() => expect(writers()).toEqual(['x']));
      await tell(event, {
        message: { ...message, id: `in ${conversationId}`, conversationId, editedAt },
        nebula,
      });
      await eventually(() => expect(writers()).toEqual([]));
    }
  }
});

test('what the server tells is checked and applied before the listeners hear it', async () => {
  const client = await connected();
  const me = client.useSession.getState().user?.id ?? '';
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  const heard: unknown[] = [];
  // Listeners are told in the order they were added, so this one throws before the recording one
  // gets its turn.
  client.onLive(() => {
    throw new Error('broken');
  });
  client.onLive((kind, payload) => heard.push([kind, payload]));
  const events: [string, unknown][] = [
    ['message:new', { message: { body: 'No id' } }],
    ['presence', { userId: 'x', status: 'invisible' }],
    ['presence', { userId: 'x', status: 'away', activity: { name: 'Chess' }, mobile: 1 }],
    ['presence', { userId: me, status: 'online' }],
    ['call:updated', { call: { id: 'c', conversationId: 'd', status: 'ringing' }, caller: null }],
    ['typing', { conversationId: 'd', userId: 7 }],
    ['hang:ping', { userId: 'x', until: '2030', more: 1 }],
    ['constellation:updated', {}],
    ['pins:changed', {}],
    ['pins:changed', { conversationId: 'd' }],
  ];
  for (const [event, payload] of events) await steer('emit', { to: ['maya'], event, payload });
  // The last event is a valid one and serves as the end mark: once it is heard, those sent before
  // it have been dealt with.
  await eventually(() => expect(heard.at(-1)).toEqual(['pins:changed', 'd']));
  expect(heard.map((event) => (event as [string])[0])).toEqual([
    'presence:me',
    'call:updated',
    'hang:ping',
    'pins:changed',
  ]);
  expect(heard).toContainEqual(['hang:ping', { userId: 'x', until: '2030' }]);
  const { presence, calls, callers, typing } = client.useStore.getState();
  expect(presence.x).toEqual({
    status: 'away',
    statusText: null,
    lastSeenAt: null,
    activity: null,
    mobile: false,
  });
  // Calls are kept by conversation, hence "d" and not the call's id "c". The null caller and the
  // typing with a number as user leave nothing behind.
  expect([Object.keys(calls), callers, typing]).toEqual([['d'], {}, {}]);
  expect(warn).toHaveBeenCalledWith('live listener failed', expect.any(Error));
  warn.mockRestore();
});
