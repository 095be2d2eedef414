import type { ConstellationDetail } from '@/core/constellationRecords';
import type { Call } from '@/core/records';
import { wait } from '@/core/wait';
import type { NativeEvents } from '@/platform/nativeModuleTypes';
import { openNetwork } from '../../../test/badNetwork';
import { eventually, localService } from '../../../test/client';
import * as mockRooms from '../../../test/falseRooms';
import type { VoiceNebulaRef } from './useCall';

jest.mock('livekit-client', () => mockRooms);
jest.mock('@/navigation', () => {
  const opened: string[] = [];
  const opens = (screen: string) => () => opened.push(screen);
  return {
    opened,
    openCall: opens('call'),
    arriveInVoice: opens('voice'),
    flyToVoice: opens('voice'),
    openChat: opens('chat'),
  };
});
jest.mock('@/platform/callDevices', () => {
  const asked = { answer: 'granted' };
  return { asked, askForCallDevices: async () => asked.answer, askForCallCamera: async () => asked.answer };
});
jest.mock('@/platform/nativeModule', () => {
  const listeners: Record<string, (payload: unknown) => void> = {};
  const asked: string[] = [];
  const { setTimeout: pass } = jest.requireActual('node:timers/promises');
  const lock: { open?: () => void } = {};
  const phone = {
    isLocked: () => lock.open !== undefined,
    unlock: () =>
      new Promise<void>((seen) => {
        lock.open = seen;
      }),
    // It holds no test run up.
    wait: (ms: number) => pass(ms, null, { ref: false }),
    addListener(name: string, listener: (payload: unknown) => void) {
      listeners[name] = listener;
      return { remove() {} };
    },
  };
  const nativeModule = new Proxy(phone, {
    get: (known, name) => Reflect.get(known, name) ?? (() => asked.push(String(name)) && null),
  });
  return {
    nativeModule,
    lock,
    askedOfPhone: asked,
    native: (name: string, payload: unknown) => listeners[name]?.(payload),
  };
});
jest.mock('@/platform/lastWords', () => {
  const ends: (() => void)[] = [];
  const closeApp = () => {
    for (const end of ends) end();
  };
  return { onAppEnd: (end: () => void) => ends.push(end), closeApp };
});
jest.mock('@/core/device/sounds', () => {
  const heard: string[] = [];
  const playing = new Set<string>();
  return {
    heard,
    playing,
    playSound: (key: string) => heard.push(key),
    startLoop(key: string) {
      heard.push(key);
      playing.add(key);
      return () => playing.delete(key);
    },
    tap: { light() {}, firm() {} },
  };
});
// What is loaded later would be loaded for all clients at once.
jest.mock('./loadRoom', () => {
  const room = jest.requireActual('./room');
  return { loadRoom: async () => room };
});
jest.mock('../../../test/modules', () => ({
  ...jest.requireActual('../../../test/modules'),
  ...mockEngine(),
}));

const mockEngine = () => ({
  ...(require('./diagnostics') as typeof import('./diagnostics')),
  ...(require('./enter') as typeof import('./enter')),
  ...(require('./incoming') as typeof import('./incoming')),
  ...(require('./leave') as typeof import('./leave')),
  ...(require('./links') as typeof import('./links')),
  ...(require('./media') as typeof import('./media')),
  ...(require('./members') as typeof import('./members')),
  ...(require('./startCalls') as typeof import('./startCalls')),
  ...(require('./useCall') as typeof import('./useCall')),
  ...(require('@/ui/overlays') as typeof import('@/ui/overlays')),
  ...(require('@/navigation') as { opened: string[] }),
  ...(require('@/platform/callDevices') as { asked: { answer: string } }),
  ...(require('@/platform/lastWords') as { closeApp: () => void }),
  ...(require('@/core/device/sounds') as { heard: string[]; playing: Set<string> }),
  ...(require('@/platform/nativeModule') as {
    askedOfPhone: string[];
    lock: { open?: () => void };
    native: <Name extends keyof NativeEvents>(name: Name, payload: NativeEvents[Name]) => void;
  }),
});

const people: { hangUp(): Promise<void> }[] = [];
// Before they are signed out: the service would wait for them to come back.
afterEach(() => Promise.all(people.splice(0).map((one) => one.hangUp())));

const { address, signIn, steer, calls } = localService();

async function person(username: string, through = '') {
  const client = (await signIn(username, through)) as Awaited<ReturnType<typeof signIn>> &
    ReturnType<typeof mockEngine>;
  people.push(client);
  client.startCalls();
  client.startRealtime();
  const state = client.useCall.getState;
  await eventually(() => {
    expect(client.useStore.getState()).toMatchObject({ connected: true, synced: { conversations: true } });
  });
  // The fetch that the connection began would take away who only seems to ring.
  await client.refreshCalls();
  const chats = Object.values(client.useStore.getState().conversations);
  return {
    ...client,
    state,
    chatWith: (other: string) => chats.find(({ partner }) => partner?.username === other)?.id ?? '',
    call: () => state().call as Call,
    isRung: () => eventually(() => expect(state().incoming).not.toBeNull()),
    isIn: () =>
      eventually(() => expect(state()).toMatchObject({ connecting: false, call: { status: 'ongoing' } })),
    isFree: () =>
      eventually(() => expect(state()).toMatchObject({ connecting: false, call: null, tiles: [] })),
  };
}

const NOBODY = { inside: [], open: [] };
const rooms = () => ({ inside: mockRooms.present(), open: mockRooms.openDevices() });
const MAYA = 'Maya Lindqvist';

/** Both are in a call that the first has started. */
async function inCall(video = false) {
  const [maya, theo] = [await person('maya'), await person('theo')];
  await maya.startCallIn(maya.chatWith('theo'), video);
  await theo.isRung();
  await theo.answer(false);
  await Promise.all([maya.isIn(), theo.isIn()]);
  return { maya, theo };
}

test('called and answered: both are in the room until one hangs up, and hear how far it is', async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  const seen = new Set<string>();
  maya.useCall.subscribe(({ tiles }) => {
    for (const { userId } of tiles) seen.add(userId);
  });
  await maya.startCallIn(maya.chatWith('theo'), false);
  expect([...maya.playing]).toEqual(['outgoing']);
  await theo.isRung();
  expect([...theo.playing]).toEqual(['ringtone']);
  await theo.answer(false);
  await Promise.all([maya.isIn(), theo.isIn()]);
  expect(mockRooms.present()).toEqual([
    [MAYA, 'microphone'],
    ['Theo Marchetti', 'microphone'],
  ]);
  expect([maya.playing.size, theo.playing.size]).toEqual([0, 0]);
  // Nobody else, and never somebody without a name.
  expect([...seen].sort()).toEqual(
    maya
      .call()
      .members.map(({ userId }) => userId)
      .sort(),
  );
  // Whoever calls the one they talk to is led back there.
  const mayaId = maya.useSession.getState().user?.id ?? '';
  const opened = theo.opened.length;
  await theo.startCallWith(mayaId, false);
  expect(theo.opened.slice(opened)).toEqual(['call']);
  await theo.hangUp();
  await Promise.all([maya.isFree(), theo.isFree()]);
  expect([maya.heard, theo.heard]).toEqual([
    ['outgoing', 'connected', 'ended'],
    ['ringtone', 'ended'],
  ]);
  await eventually(() => expect(rooms()).toEqual(NOBODY));
});

test('answered with video on a locked phone: nobody is filmed before it’s unlocked', async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  await maya.startCallIn(maya.chatWith('theo'), false);
  await theo.isRung();
  theo.lock.open = () => {};
  await theo.answer(true);
  await theo.isIn();
  expect(rooms().open).toEqual(['microphone', 'microphone']);
  theo.lock.open();
  await eventually(() => expect(rooms().open).toEqual(['microphone', 'microphone', 'camera']));
});

test('called over a connection that only looks alive: the phone’s own word of it makes it ring', async () => {
  const network = await openNetwork(address(), () => 0);
  const [maya, theo] = [await person('maya'), await person('theo', network.address)];
  const silence = network.fallSilent(3000);
  await maya.startCallIn(maya.chatWith('theo'), false);
  theo.native('called', { callId: maya.call().id });
  await eventually(() => expect(theo.state().incoming).not.toBeNull(), 1000);
  await silence;
  network.close();
});

test('hung up without a connection: the other hears of it with the next one', async () => {
  const { maya, theo } = await inCall();
  jest.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await maya.hangUp();
  expect(theo.call().status).toBe('ongoing');
  await steer('cut', { username: 'maya' });
  await theo.isFree();
});

test('the window is closed: the other is alone at once', async () => {
  const { maya, theo } = await inCall();
  maya.closeApp();
  await theo.isFree();
});

/** The answer is lost, but not before the caller has heard of the call. */
async function callUnanswered(caller: Awaited<ReturnType<typeof person>>, chat: string) {
  await steer('answer', { method: 'POST', path: '/calls', late: true, hold: 'call', lost: true });
  const starting = caller.startCallIn(chat, false);
  await eventually(() => expect(caller.useStore.getState().calls[chat]).toBeDefined());
  await steer('release', { hold: 'call' });
  await starting;
}

test('only the answer is lost: whoever calls and whoever picks up are in the call all the same', async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  await callUnanswered(maya, maya.chatWith('theo'));
  await theo.isRung();
  await steer('answer', { method: 'POST', path: '/calls/*/answer', lost: true });
  await theo.answer(false);
  await Promise.all([maya.isIn(), theo.isIn()]);
  expect(mockRooms.present()).toHaveLength(2);
});

test('an answer is lost, and the next one, too: the other phone stops ringing, and the next call is a new one', async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  const chat = maya.chatWith('theo');
  await steer('answer', { method: 'POST', path: '/calls/*/join', status: 500 });
  const starting = callUnanswered(maya, chat);
  // For a moment only.
  await eventually(() => expect(theo.heard).toContain('ringtone'));
  await eventually(() => expect(maya.dismissTopOverlay()).toBe(true));
  await starting;
  await eventually(() => expect(theo.state().incoming).toBeNull());

  await maya.startCallIn(chat, false);
  const first = maya.call().id;
  maya.hangUp();
  await maya.startCallIn(chat, false);
  expect(maya.call().id).not.toBe(first);
  await theo.isRung();
  expect(theo.state().incoming?.call.id).toBe(maya.call().id);
});

test('picked up, or over, while the connection was lost: it shows once that is back', async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  await maya.startCallIn(maya.chatWith('theo'), false);
  await theo.isRung();
  await steer('cut', { username: 'maya' });
  await theo.answer(false);
  await maya.isIn();
  await steer('cut', { username: 'maya' });
  await theo.hangUp();
  await maya.isFree();
});

test('a third who calls meanwhile rings as soon as the call is over', async () => {
  const { maya, theo } = await inCall();
  const jonas = await person('jonas');
  await jonas.startCallIn(jonas.chatWith('maya'), false);
  await eventually(() => expect(Object.keys(maya.useStore.getState().calls)).toHaveLength(2));
  await jonas.hangUp();
  expect([maya.state().incoming, maya.call().status, theo.state().toast]).toEqual([null, 'ongoing', null]);

  await jonas.startCallIn(jonas.chatWith('maya'), false);
  await maya.hangUp();
  await maya.isRung();
});

test('whoever is being blocked is neither heard any longer nor rings on, and a call with others goes on', async () => {
  const { maya, theo } = await inCall();
  const [mine, theirs] = [maya, theo].map((one) => one.useSession.getState().user?.id ?? '') as [
    string,
    string,
  ];
  maya.endCallWith(mine);
  expect(maya.call().status).toBe('ongoing');
  maya.endCallWith(theirs);
  await Promise.all([maya.isFree(), theo.isFree()]);
  await theo.startCallIn(theo.chatWith('maya'), false);
  await maya.isRung();
  maya.endCallWith(theirs);
  expect([maya.state().incoming, maya.playing.size]).toEqual([null, 0]);
  await theo.isFree();
});

test('people are added, and the call is over before the answer comes: nobody reads that it goes on', async () => {
  const { maya, theo } = await inCall();
  const jonas = await person('jonas');
  await steer('answer', { method: 'POST', path: '/calls/*/add', hold: 'add', late: true });
  const adding = maya.addPeople([jonas.useSession.getState().user?.id ?? '']);
  await jonas.isRung();
  await Promise.all([maya.hangUp(), theo.hangUp()]);
  const going = () => Object.keys(maya.useStore.getState().calls);
  await eventually(() => expect(going()).toEqual([]));
  await steer('release', { hold: 'add' });
  expect(await adding).toBeNull();
  expect(going()).toEqual([]);
});

test('opened from its notification as the caller gives up: it doesn’t begin to ring', async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  await maya.startCallIn(maya.chatWith('theo'), false);
  await theo.isRung();
  const { id } = maya.call();
  await steer('answer', { method: 'GET', path: '/calls/active', hold: 'active', late: true });
  const asked = await calls();
  const opening = theo.openIncomingFromLink(id, false, false);
  await eventually(async () => expect((await asked()).map(({ path }) => path)).toContain('/calls/active'));
  await maya.hangUp();
  await eventually(() => expect(theo.state().incoming).toBeNull());
  await steer('release', { hold: 'active' });
  const told = () => theo.useOverlayStack.getState().stack;
  await eventually(() => expect(told()).toMatchObject([{ options: { title: 'That call is over' } }]));
  expect([theo.state().incoming, theo.useStore.getState().calls]).toEqual([null, {}]);
  theo.dismissOverlays();
  await opening;
});

test('taken out of a group during its call: it says so, and the others go on', async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  const id = theo.useSession.getState().user?.id ?? '';
  const made = await maya.api.createGroup(
    [
      id,
      ...maya.useStore
        .getState()
        .friends.friends.slice(0, 2)
        .map((one) => one.id),
    ],
    'Night owls',
  );
  if (!made.ok) throw new Error(made.message);
  const chat = made.data.id;
  await eventually(() => expect(theo.useStore.getState().conversations[chat]).toBeDefined());
  await maya.startCallIn(chat, false);
  await theo.isRung();
  await theo.answer(false);
  await Promise.all([maya.isIn(), theo.isIn()]);
  await maya.api.removeMember(chat, id);
  await theo.isFree();
  expect(theo.state().toast).toBe("You're no longer in Night owls.");
  expect(maya.call().status).toBe('ongoing');
});

test('whoever is brought into a group during its call sees it end, and one that only seems to go on with the first try', async () => {
  const [maya, theo, jonas] = [await person('maya'), await person('theo'), await person('jonas')];
  const idOf = ({ useSession }: typeof maya) => useSession.getState().user?.id ?? '';
  const { friends } = maya.useStore.getState().friends;
  const third = friends.find(({ id }) => ![theo, jonas].map(idOf).includes(id))?.id ?? '';
  const made = await maya.api.createGroup([idOf(theo), third], 'Early birds');
  const chat = made.ok ? made.data.id : '';
  await maya.startCallIn(chat, false);
  await theo.isRung();
  await theo.answer(false);
  await maya.isIn();
  const held = () => jonas.useStore.getState().calls[chat];

  await maya.api.addMembers(chat, [idOf(jonas)]);
  await eventually(() => expect(held()).toBeDefined());
  const call = maya.call();
  await Promise.all([maya.hangUp(), theo.hangUp()]);
  await eventually(() => expect(held()).toBeUndefined());

  jonas.setCall(call);
  const joining = jonas.joinCallIn(chat, false);
  await eventually(() => expect(held()).toBeUndefined());
  jonas.dismissOverlays();
  await joining;
});

test('whoever is called by a friend they never wrote with has the chat with them at once', async () => {
  await steer('seed', {
    people: [{ username: 'uma' }, { username: 'vera' }],
    friendships: [['uma', 'vera']],
  });
  const [uma, vera] = [await person('uma'), await person('vera')];
  await uma.startCallWith(vera.useSession.getState().user?.id ?? '', false);
  await vera.isRung();
  await eventually(() => {
    const chat = vera.useStore.getState().conversations[uma.call().conversationId];
    expect(chat?.partner?.username).toBe('uma');
  });
});

test('declined with a word, or not answered: the caller reads it, and the tone ends', async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  const chat = maya.chatWith('theo');
  const asked = await calls();
  await maya.startCallIn(chat, false);
  await theo.isRung();
  await theo.decline('On my way!');
  await maya.isFree();
  // What he wrote says enough.
  expect(maya.state().toast).toBeNull();
  const posts = (await asked()).filter(({ user, method }) => user === 'theo' && method === 'POST');
  expect(posts.map(({ path, body }) => [path.split('/').at(-1), body])).toMatchObject([
    ['messages', { body: 'On my way!' }],
    ['decline', null],
  ]);

  await steer('set', { ringMs: 1500 });
  await maya.startCallIn(chat, false);
  await theo.isRung();
  await Promise.all([maya.isFree(), eventually(() => expect(theo.state().incoming).toBeNull())]);
  await steer('set', { ringMs: 23_000 });
  expect(maya.state().toast).toBe("Theo didn't pick up.");
  expect(maya.heard).toEqual(['outgoing', 'noAnswer', 'ended', 'outgoing', 'noAnswer', 'ended']);
  expect([maya.playing.size, theo.playing.size]).toEqual([0, 0]);
  await eventually(() => expect(rooms()).toEqual(NOBODY));
});

test('declined as the connection fails for a moment: nobody rings on for it', async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  await maya.startCallIn(maya.chatWith('theo'), false);
  await theo.isRung();
  jest.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await theo.decline();
  await maya.isFree();
});

test.each(['server', 'connect', 'open', 'publish'] as const)(
  'hung up while waiting for "%s": nobody stays in the room, no microphone open, and the next call works',
  async (step) => {
    const maya = await person('maya');
    const chat = maya.chatWith('theo');
    let release = () => {};
    let started: Promise<void>;
    if (step === 'server') {
      await steer('answer', { method: 'POST', path: '/calls', hold: 'start' });
      started = maya.startCallIn(chat, false);
      await wait(100);
      release = () => steer('release', { hold: 'start' });
    } else {
      const reached = mockRooms.holdAt(step);
      started = maya.startCallIn(chat, false);
      release = await reached;
    }
    await maya.hangUp();
    expect(maya.state()).toMatchObject({ call: null, connecting: false });
    release();
    await started;
    await eventually(() => expect(rooms()).toEqual(NOBODY));
    await eventually(() => expect(maya.useStore.getState().calls).toEqual({}));
    expect(maya.state()).toMatchObject({ call: null, connecting: false, toast: null });

    await maya.startCallIn(chat, false);
    expect(rooms()).toEqual({ inside: [[MAYA, 'microphone']], open: ['microphone'] });
    await maya.hangUp();
  },
);

test('hung up before a late answer: the other phone stops ringing at once, and the next call waits for nothing', async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  const chat = maya.chatWith('theo');
  await steer('answer', { method: 'POST', path: '/calls', late: true, hold: 'late' });
  const started = maya.startCallIn(chat, false);
  await theo.isRung();
  await maya.hangUp();
  await eventually(() => expect(theo.state().incoming).toBeNull());
  await maya.startCallIn(chat, false);
  await theo.isRung();

  await steer('release', { hold: 'late' });
  await started;
  await theo.answer(false);
  await Promise.all([maya.isIn(), theo.isIn()]);
});

test('a lost room is joined again, with the microphone and the camera as they were', async () => {
  const { maya, theo } = await inCall(true);
  await maya.setMic(false);
  await maya.flipCamera();
  await theo.setMic(false);
  const lost: boolean[] = [];
  maya.useCall.subscribe(({ lostAt }, before) => lostAt !== before.lostAt && lost.push(lostAt !== null));
  mockRooms.lose(MAYA);
  mockRooms.lose('Theo Marchetti');
  await eventually(() => {
    expect(maya.callDiagnostics().log.at(-1)).toMatch(/back in the call$/);
    expect(theo.callDiagnostics().log.at(-1)).toMatch(/back in the call$/);
  });
  expect(lost).toEqual([true, false]);
  expect(maya.callDiagnostics().log[0]).toMatch(/connect \(video\)$/);
  expect(mockRooms.present().sort()).toEqual([[MAYA, 'camera'], ['Theo Marchetti']]);
  expect(maya.state()).toMatchObject({ micOn: false, cameraOn: true, frontCamera: false });
  await maya.setMic(true);
  expect(mockRooms.present()).toContainEqual([MAYA, 'camera', 'microphone']);
  expect(maya.heard).toEqual(['outgoing', 'connected']);
});

test.each([
  ['lost again on the way back', 'The call dropped.', undefined],
  [
    'taken over by another device',
    'Your call moved to another device.',
    mockRooms.DisconnectReason.DUPLICATE_IDENTITY,
  ],
  ['sent away', null, mockRooms.DisconnectReason.PARTICIPANT_REMOVED],
])('%s: the call ends here', async (_, toast, reason) => {
  const { maya } = await inCall();
  const asked = await calls();
  const reached = reason === undefined && mockRooms.holdAt('open');
  mockRooms.lose(MAYA, reason);
  if (reached) {
    const release = await reached;
    mockRooms.lose(MAYA);
    release();
  }
  await maya.isFree();
  expect(maya.state().toast).toBe(toast);
  const left = (await asked()).filter(({ path }) => path.endsWith('/leave'));
  expect(left).toEqual([]);
  await eventually(() => expect(mockRooms.present()).not.toContainEqual([MAYA]));
});

test('taken over by another device while it connects: it ends here at once, and nowhere else', async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  await maya.startCallIn(maya.chatWith('theo'), false);
  await theo.isRung();
  const asked = await calls();
  const reached = mockRooms.holdAt('connect');
  const answered = theo.answer(false);
  const release = await reached;
  mockRooms.lose('Theo Marchetti', mockRooms.DisconnectReason.DUPLICATE_IDENTITY);
  expect(theo.state()).toMatchObject({
    call: null,
    connecting: false,
    toast: 'Your call moved to another device.',
  });
  release();
  await answered;
  expect((await asked()).filter(({ path }) => path.endsWith('/leave'))).toEqual([]);
});

test("a room that can't be joined: a plain word, and the call is over for both", async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  mockRooms.refuse('connect');
  await maya.startCallIn(maya.chatWith('theo'), false);
  expect(maya.state()).toMatchObject({
    call: null,
    connecting: false,
    toast: "Couldn't connect the call. Check your connection.",
  });
  await eventually(() => expect(theo.useStore.getState().calls).toEqual({}));
  expect(theo.state().incoming).toBeNull();
  expect(rooms()).toEqual(NOBODY);
});

test('two who call each other at once are in one call, and a second tap does nothing', async () => {
  const [maya, theo] = [await person('maya'), await person('theo')];
  const chat = maya.chatWith('theo');
  await Promise.all([
    maya.startCallIn(chat, false),
    maya.startCallIn(chat, true),
    theo.startCallIn(chat, false),
  ]);
  await Promise.all([maya.isIn(), theo.isIn()]);
  expect(maya.call().id).toBe(theo.call().id);
  expect([maya.state().incoming, theo.state().incoming, maya.state().cameraOn]).toEqual([null, null, false]);
  expect([maya.playing.size, theo.playing.size]).toEqual([0, 0]);
  await maya.hangUp();
});

describe('ringing', () => {
  /** As the server tells of it, from somebody who isn't really there. */
  async function ring(
    client: Awaited<ReturnType<typeof person>>,
    id: string,
    more: { until?: number; at?: number } = {},
  ) {
    const me = client.useSession.getState().user?.id ?? '';
    const { until = 20_000, at = 0 } = more;
    start ||= Date.now();
    const call = {
      id,
      conversationId: `chat of ${id}`,
      callerId: 'somebody',
      video: false,
      status: 'ringing',
      members: [
        { userId: 'somebody', state: 'joined' },
        { userId: me, state: 'ringing', ringingUntil: new Date(start + until).toISOString() },
      ],
      createdAt: new Date(start + at).toISOString(),
    };
    await steer('emit', { to: ['maya'], event: 'call:updated', payload: { call } });
    await eventually(() => expect(client.useStore.getState().calls[call.conversationId]).toEqual(call));
    return client.state().incoming?.call.id;
  }
  /** When the first one of a test rang. */
  let start = 0;
  beforeEach(() => {
    start = 0;
  });

  test('goes on through updates; once dealt with here, only who rings anew is shown', async () => {
    const maya = await person('maya');
    expect(await ring(maya, 'a')).toBe('a');
    expect(await ring(maya, 'a', { at: 1 })).toBe('a');
    expect(maya.heard).toEqual(['ringtone']);
    await maya.decline();
    expect(await ring(maya, 'a', { at: 2 })).toBeUndefined();
    expect(await ring(maya, 'a', { until: 21_000 })).toBe('a');
    expect(maya.heard).toEqual(['ringtone', 'ringtone']);
  });

  test('of two calls the newer one stays, and one that is too old is never shown', async () => {
    const maya = await person('maya');
    expect(await ring(maya, 'late', { until: -1 })).toBeUndefined();
    expect(await ring(maya, 'new', { at: 9 })).toBe('new');
    expect(await ring(maya, 'old', { at: 5 })).toBe('new');
    expect(await ring(maya, 'newest', { at: 10 })).toBe('newest');
    expect(maya.heard).toEqual(['ringtone', 'ringtone']);
  });

  test('makes no sound for whoever wants none, and ends by itself', async () => {
    const maya = await person('maya');
    await maya.setPhonePref('sounds', false);
    expect(await ring(maya, 'a', { until: 1500 })).toBe('a');
    await eventually(() => expect(maya.state().incoming).toBeNull());
    expect(maya.heard).toEqual([]);
  });

  test('whoever answers in a notification answers only that call', async () => {
    const [maya, theo] = [await person('maya'), await person('theo')];
    await ring(maya, 'other', { at: 60_000 });
    await theo.startCallIn(theo.chatWith('maya'), false);
    const { id } = theo.call();
    await maya.openIncomingFromLink(id, true, false);
    expect([maya.state().incoming?.call.id, maya.call(), maya.opened]).toEqual(['other', null, ['chat']]);
    await maya.decline();
    await steer('answer', { method: 'GET', path: '/calls/active', status: 500 });
    maya.openIncomingFromLink(id, true, false);
    const told = () => maya.useOverlayStack.getState().stack;
    await eventually(() => expect(told()).toMatchObject([{ options: { title: "Couldn't open the call" } }]));
    maya.askedOfPhone.length = 0;
    await maya.openIncomingFromLink(id, true, false);
    await maya.isIn();
    // Locked, a phone hides the app then, and opens no microphone any more.
    const steps = maya.askedOfPhone.filter((name) => /OngoingCall|LockScreen/.test(name));
    expect(steps.slice(0, 2)).toEqual(['startOngoingCall', 'showOverLockScreen']);
    maya.native('callMute', { muted: '1' });
    maya.native('callEnd', { callId: id });
    await Promise.all([maya.isFree(), theo.isFree()]);
  });
});

test('in a call on another device: another one asks before it ends that', async () => {
  const { maya: computer } = await inCall();
  const phone = await person('maya');
  await eventually(() => expect(Object.values(phone.useStore.getState().calls)).toHaveLength(1));
  const answer = async (agrees: boolean) => {
    const [asked] = phone.useOverlayStack.getState().stack;
    expect(asked).toMatchObject({ options: { title: 'Leave your call?', confirmLabel: 'Switch' } });
    phone.answerConfirm(asked as Parameters<typeof phone.answerConfirm>[0], agrees);
  };
  const refused = phone.startCallIn(phone.chatWith('kofi'), false);
  await answer(false);
  await refused;
  expect(phone.state()).toMatchObject({ call: null, connecting: false });
  expect(computer.call().status).toBe('ongoing');

  const agreed = phone.startCallIn(phone.chatWith('kofi'), false);
  await answer(true);
  await agreed;
  await computer.isFree();
  expect(phone.call().conversationId).toBe(phone.chatWith('kofi'));

  // What was left here is no reason to ask.
  await phone.hangUp();
  await phone.startCallIn(phone.chatWith('theo'), false);
  expect(phone.call().conversationId).toBe(phone.chatWith('theo'));
});

test('taken over from another device, where I have turned the camera off: nobody sees me here either', async () => {
  const { maya: computer } = await inCall(true);
  await computer.setCamera(false);
  const phone = await person('maya');
  const chat = phone.chatWith('theo');
  await eventually(() => expect(phone.useStore.getState().calls[chat]).toBeDefined());
  await phone.moveCallHere(chat);
  await computer.isFree();
  const present = [
    [MAYA, 'microphone'],
    ['Theo Marchetti', 'microphone'],
  ];
  expect(mockRooms.present().sort()).toEqual(present);
});

test('in a voice nebula on another device, or before a reload: only another nebula asks', async () => {
  const computer = await person('maya');
  const { data } = (await computer.cx.dashboard()) as { data: { constellations: { id: string }[] } };
  const c = (await computer.loadDetail(data.constellations[0]?.id ?? '')) as ConstellationDetail;
  const [steps, workshop] = c.nebulas
    .filter(({ kind }) => kind === 'voice')
    .map((n) => ({ constellationId: c.id, constellationName: c.name, nebulaId: n.id, nebulaName: n.name }));
  await computer.joinVoiceNebula(steps as VoiceNebulaRef);
  const phone = await person('maya');
  await phone.loadDetail(c.id);
  await eventually(() => expect(Object.values(phone.useStore.getState().calls)).toHaveLength(1));
  const switching = phone.joinVoiceNebula(workshop as VoiceNebulaRef);
  expect(phone.dismissTopOverlay()).toBe(true);
  await switching;
  expect(phone.state().call).toBeNull();

  await phone.joinVoiceNebula(steps as VoiceNebulaRef);
  expect(phone.state().voice).toMatchObject({ nebulaId: steps?.nebulaId });
});

test('in a voice nebula, who chose to listen needs no microphone until they talk, and asks before changing', async () => {
  const maya = await person('maya');
  const { data } = (await maya.cx.dashboard()) as { data: { constellations: { id: string }[] } };
  const c = (await maya.loadDetail(data.constellations[0]?.id ?? '')) as ConstellationDetail;
  const [steps, workshop] = c.nebulas
    .filter(({ kind }) => kind === 'voice')
    .map((n) => ({ constellationId: c.id, constellationName: c.name, nebulaId: n.id, nebulaName: n.name }));
  maya.asked.answer = 'missing';
  await maya.joinVoiceNebula(steps as VoiceNebulaRef, { mic: false });
  expect(rooms()).toEqual({ inside: [[MAYA]], open: [] });
  const talking = maya.setMic(true);
  await eventually(() => expect(maya.dismissTopOverlay()).toBe(true));
  await talking;
  expect(maya.state().micOn).toBe(false);
  maya.asked.answer = 'granted';
  await maya.setMic(true);
  expect(rooms()).toEqual({ inside: [[MAYA, 'microphone']], open: ['microphone'] });

  const switching = maya.joinVoiceNebula(workshop as VoiceNebulaRef, { mic: false });
  const [asked] = maya.useOverlayStack.getState().stack;
  expect(asked).toMatchObject({
    options: {
      title: 'Leave Front steps?',
      message: "You'll join Workshop instead.",
      confirmLabel: 'Switch',
    },
  });
  maya.answerConfirm(asked as Parameters<typeof maya.answerConfirm>[0], true);
  await switching;
  expect(maya.state()).toMatchObject({ voice: { nebulaName: 'Workshop' }, micOn: false });
  expect(rooms()).toEqual({ inside: [[MAYA]], open: [] });
  expect(maya.opened).toEqual(['voice', 'voice']);

  // Getting back in shows there. Nobody has pressed anything that should tell of its wait.
  await steer('answer', { method: 'POST', path: '/constellations/*/nebulas/*/voice', hold: 'back' });
  mockRooms.lose(MAYA);
  await wait(500);
  expect(maya.useCx.getState().toast).toBeNull();
  await steer('release', { hold: 'back' });
  await eventually(() => expect(maya.callDiagnostics().log.at(-1)).toMatch(/back in the call$/));

  maya.startConstellations();
  const removed = { constellationId: c.id, reason: 'kicked' };
  const { id } = maya.call();
  await steer('emit', { to: ['maya'], event: 'constellation:removed', payload: removed });
  await maya.isFree();
  expect(maya.state().toast).toBeNull();
  // The service has only said so.
  await maya.api.leaveCall(id);
});

test('timed out by a moderator: I leave the voice nebula, and read why', async () => {
  const people = ['petra', 'quentin'].map((username) => ({ username }));
  const { constellations, people: ids } = await steer<{
    constellations: string[];
    people: Record<string, string>;
  }>('seed', {
    people,
    constellations: [{ name: 'Pier', owner: 'petra', template: 'friends', members: { quentin: [] } }],
  });
  const constellationId = constellations[0] ?? '';
  const [petra, quentin] = [await person('petra'), await person('quentin')];
  quentin.startConstellations();
  const { nebulas = [], name: constellationName = '' } = (await quentin.loadDetail(constellationId)) ?? {};
  const voice = nebulas.find(({ kind }) => kind === 'voice');
  const place = { nebulaId: voice?.id ?? '', nebulaName: voice?.name ?? '' };
  await quentin.joinVoiceNebula({ constellationId, constellationName, ...place });
  await petra.cx.timeout(constellationId, ids.quentin ?? '', '1h');
  await quentin.isFree();
  expect(quentin.state().toast).toMatch(/^You're timed out for now, so you're no longer in /);
});

// The last one: the service takes a while to notice.
test('signed out while connecting: nothing stays open', async () => {
  const maya = await person('maya');
  const reached = mockRooms.holdAt('publish');
  const started = maya.startCallIn(maya.chatWith('theo'), true);
  const release = await reached;
  await maya.endSessionLocally();
  release();
  await started;
  await eventually(() => expect(rooms()).toEqual(NOBODY));
  expect(maya.state()).toMatchObject({ call: null, connecting: false, incoming: null, toast: null });
});
