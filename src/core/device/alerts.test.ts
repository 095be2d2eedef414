/*
 * Checks what the client tells the server about push, and which incoming messages make a sound.
 * The phone's module, the announcer and the sound player are mocked and write into `mockPhone`,
 * while requests go to the local service and are read back from its calls. Tests start with
 * `arrive`, which signs in, starts push and waits until the first push request has been seen. The
 * sound tests then set up the stores, emit a live message and count the plays.
 */
import type { QuivelNative } from '@/platform/nativeModuleTypes';
import { eventually, localService } from '../../../test/client';
import { message as written } from '../../../test/records';
import type { ConstellationDetail } from '../constellationRecords';
import type { Conversation, Message, MyStatus } from '../records';

/** Neither a phone nor a loudspeaker is at hand: these note what they are told. */
const mockPhone = { calls: [] as string[], plays: 0, isSilent: false };
// Jest lifts these calls above the imports and lets a factory use outer variables only if their
// names begin with `mock`. `mockPhone` is read inside functions that run later, when it has its
// value.
jest.mock('@/platform/nativeModule', () => ({
  nativeModule: new Proxy({} as QuivelNative, {
    get(_, name: string) {
      // Time passes as everywhere.
      if (name === 'wait') return undefined;
      // Whatever method is asked for exists: it notes its name and hands back its argument, unless
      // one of the lines below gives it a more fitting answer.
      return (argument: unknown) => {
        mockPhone.calls.push(name);
        if (name === 'getPushToken') return Promise.resolve('phone');
        if (name === 'isSilent') return mockPhone.isSilent;
        return name === 'addListener' ? { remove() {} } : argument;
      };
    },
  }),
}));
jest.mock('@/platform/announce', () => ({ announce() {} }));
jest.mock('@/platform/soundPlayer', () => ({
  createSoundPlayer: () => ({
    async play() {
      mockPhone.plays++;
    },
    stop() {},
  }),
}));

const { steer, signIn, calls } = localService();
// A row of the table below silences the phone and the last test replaces `Date.now`; neither may
// reach the next test.
afterEach(() => {
  jest.restoreAllMocks();
  mockPhone.isSilent = false;
});

async function arrive({ notifications = true } = {}) {
  const client = await signIn('maya');
  // Set before push starts, because it decides the first request: PUT with notifications on,
  // DELETE with them off.
  client.usePhonePrefs.setState({ notifications });
  const asked = await calls();
  client.startPush();
  const pushes = async () =>
    (await asked()).flatMap(({ method, path }) => (path === '/devices/push' ? [method] : []));
  await eventually(async () => expect(await pushes()).toEqual([notifications ? 'PUT' : 'DELETE']));
  return { ...client, myId: client.useSession.getState().user?.id ?? '', pushes };
}

// Each method is made to fail once with a 500, so each shows up twice: the failed request and its
// repetition. Another preference and a further refresh then add nothing, which keeps the count at
// four.
test('signed in, or notifications turned off: the server is told until it has heard it', async () => {
  const fail = (method: string) => steer('answer', { method, path: '/devices/push', status: 500 });
  await fail('PUT');
  const me = await arrive();
  await eventually(async () => expect(await me.pushes()).toEqual(['PUT', 'PUT']));
  await fail('DELETE');
  await me.setPhonePref('notifications', false);
  await eventually(async () => expect(await me.pushes()).toEqual(['PUT', 'PUT', 'DELETE', 'DELETE']));
  await me.setPhonePref('hops', true);
  await me.refreshPush();
  expect(await me.pushes()).toHaveLength(4);
});

test('notifications turned off by an app that ended before the server heard it', async () => {
  const me = await arrive({ notifications: false });
  await me.refreshPush();
  expect(await me.pushes()).toEqual(['DELETE']);
});

// The store still says yes when push starts, so a PUT goes out first. Loading the saved preference
// turns it to no, and the DELETE has to follow without anybody touching the setting.
test('notifications turned off long ago, on a phone that gives its preferences late', async () => {
  const me = await arrive();
  await me.prefs.set('phone', { notifications: false });
  await me.loadPhonePrefs();
  await eventually(async () => expect(await me.pushes()).toEqual(['PUT', 'DELETE']));
});

test('a sign-out clears what the phone knows of the user', async () => {
  const me = await arrive();
  // Emptied first, so that only calls made by the sign-out can satisfy the expectation.
  mockPhone.calls = [];
  await me.endSessionLocally();
  expect(mockPhone.calls).toContain('clearPush');
});

type Client = Awaited<ReturnType<typeof arrive>>;

const LATER = '2100-01-01T00:00:00.000Z';
const message = (about: Partial<Message>) => written({ conversationId: 'c', senderId: 'friend', ...about });

/**
 * Returns a function of the client, since the table below is built before anyone has signed in.
 * `counts` has to be true, or a chat message makes no sound at all.
 */
const inChat =
  (about: Partial<Message> = {}) =>
  (me: Client) =>
    me.emitLive('message:new', { message: message(about), counts: true });
const inNebula =
  (about: Partial<Message> = {}) =>
  (me: Client) =>
    me.emitLive('nebula:message', message(about));
/**
 * My id is known only after the sign-in, so the mention is put in when the message is told.
 */
const naming = (tell: typeof inChat | typeof inNebula) => (me: Client) => tell({ mentions: [me.myId] })(me);

const muted = (me: Client) =>
  me.useStore.setState({ conversations: { c: { id: 'c', mutedUntil: LATER } as Conversation } });

/**
 * Holds just the fields that the sound rules read, hence the cast. Its conversation `c` is the one
 * that `message` writes to, which is how an incoming message finds this nebula.
 */
const nebula =
  (nebula: object = {}, mine: object = {}) =>
  (me: Client) =>
    me.putDetail({
      id: 'cx',
      members: [],
      nebulas: [{ id: 'n', conversationId: 'c', notify: null, mutedUntil: null, ...nebula }],
      me: { notify: 'all', ...mine },
    } as unknown as ConstellationDetail);

const nothing = () => {};

// Each row gives a name, what to prepare, what comes in and whether it sounds. Mentions of me get
// through a muted chat and a nebula set to `none`, but not into the nebula on screen.
test.each<[string, (me: Client) => void, (me: Client) => void, boolean]>([
  ['a message', nothing, inChat(), true],
  [
    'on a silent phone',
    () => {
      mockPhone.isSilent = true;
    },
    inChat(),
    false,
  ],
  ['in a muted chat', muted, inChat(), false],
  ['in a muted chat, to everyone', muted, inChat({ mentionEveryone: true }), false],
  ['in a muted chat, to me', muted, naming(inChat), true],
  [
    'while I want no disturbance',
    (me) => me.useStore.setState({ myStatus: { status: 'dnd' } as MyStatus }),
    inChat(),
    false,
  ],
  ['while the app is away', (me) => me.setFront(false), inChat(), false],
  ['in an unknown nebula', nothing, inNebula(), false],
  ['in an unknown nebula, to me', nothing, naming(inNebula), true],
  ['in a nebula', nebula(), inNebula(), true],
  ['in the nebula on screen', (me) => me.useCx.setState({ viewing: 'c' }), naming(inNebula), false],
  ['in a nebula with mentions only', nebula({ notify: 'mentions' }), inNebula(), false],
  ['in a nebula with nothing, to me', nebula({ notify: 'none' }), naming(inNebula), true],
  ['in a muted nebula', nebula({ mutedUntil: LATER }), inNebula(), false],
  ['in a muted constellation', nebula({}, { notifications: { mutedUntil: LATER } }), inNebula(), false],
  ['an event line in a nebula', nebula(), inNebula({ event: { type: 'left' } }), false],
])('sounds or not: %s', async (_, prepare, tell, sounds) => {
  const me = await arrive();
  prepare(me);
  mockPhone.plays = 0;
  tell(me);
  expect(mockPhone.plays).toBe(sounds ? 1 : 0);
});

// The mention at 0 ms is silent with sounds off, yet it starts the spacing. At 1000 ms the next
// message is too early; at 1600 ms one plays, which also shows that the refused one did not start
// the spacing anew.
test('chats and nebulas sound at most once in a second and a half', async () => {
  const me = await arrive();
  let now = Date.now();
  jest.spyOn(Date, 'now').mockImplementation(() => now);
  mockPhone.plays = 0;
  me.usePhonePrefs.setState({ sounds: false });
  // The nebula is unknown here, so only a mention gets as far as the spacing.
  naming(inNebula)(me);
  me.usePhonePrefs.setState({ sounds: true });
  now += 1000;
  inChat()(me);
  expect(mockPhone.plays).toBe(0);
  now += 600;
  inChat()(me);
  expect(mockPhone.plays).toBe(1);
});
