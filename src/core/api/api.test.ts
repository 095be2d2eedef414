/*
 * Checks against a local service what the client's API functions send and what they make of the
 * answers. One client, signed in as maya before the first test, serves them all. `asked` runs a
 * call and returns the request that the service noted, which the table of calls is compared with.
 * Tests about answers first set the reply with `steer`, then make the call.
 */
import { localService, openClient } from '../../../test/client';

/** Node has no file of the phone's to send. */
jest.mock('@/platform/uploadFile', () => ({
  // Sends a fixed text in place of the file but keeps the method, URL and headers as given, so an
  // upload still reaches the local service as a real request. The reply's body goes back as text,
  // not parsed.
  async uploadFile({ method, url, headers }: { method: string; url: string; headers: HeadersInit }) {
    const reply = await fetch(url, { method, headers, body: 'sound' });
    return { status: reply.status, body: await reply.text() };
  },
}));

/**
 * `calls` gets another name here because the table of cases below takes it.
 */
const { address, steer, sessionOf, calls: notedCalls } = localService();
/**
 * Still undefined while the table below is built, since `beforeAll` runs later. That's why its
 * entries are functions: they read `client` when their test runs.
 */
let client: ReturnType<typeof openClient>;

beforeAll(async () => {
  client = openClient(address());
  const { token, user } = await sessionOf('maya');
  // The session is real, so requests carry it unless a function leaves it out on purpose.
  await client.startSession(token, user, false);
});

/**
 * Noting starts before the call, so that requests of earlier tests don't count. A call that sends
 * several requests is judged by its first. If it sends none, `ask` reads "undefined undefined" and
 * matches no case.
 */
async function asked(call: () => Promise<unknown>) {
  const noted = await notedCalls();
  await call();
  const [first] = await noted();
  return { ask: `${first?.method} ${first?.path}`, ...first };
}

type Expected = { ask: string; query?: object; body?: unknown };
/**
 * The half millisecond is there to show rounding: 1234.5 has to arrive as 1235.
 */
const voice = { durationMs: 1234.5, peaks: [1, 50, 100] };
/**
 * The space and the ampersand would break up the query if the name weren't encoded.
 */
const file = { uri: 'data:,sound', name: 'a & b.ogg' };

/**
 * Each row holds the test's name, the call and the request expected of it. Query values are
 * strings, as they stand in a URL. The long GIF search, for one, starts with a blank and 80
 * letters and has to arrive as 50 letters with offset "25": trimmed and cut.
 */
const calls: [string, () => Promise<unknown>, Expected][] = [
  ['my profile as I see it', () => client.api.getMyProfile(), { ask: 'GET /users/me/profile', query: {} }],
  [
    'my profile as others see it',
    () => client.api.getMyProfile('everyone'),
    { ask: 'GET /users/me/profile', query: { as: 'everyone' } },
  ],
  ['a link code', () => client.api.previewFriendLink('a/b'), { ask: 'GET /friends/link/a%2Fb' }],
  [
    'a group without a name',
    () => client.api.createGroup(['x'], ''),
    { ask: 'POST /conversations/group', body: { userIds: ['x'] } },
  ],
  ['unmuting', () => client.api.muteChat('c'), { ask: 'DELETE /conversations/c/mute', body: null }],
  [
    'the simplest message',
    () => client.api.sendMessage('c', { body: 'Hi', attachmentIds: [], lantern: false }),
    { ask: 'POST /conversations/c/messages', body: { body: 'Hi' } },
  ],
  [
    'forwarding with a blank note',
    () => client.api.forwardMessage('m', ['c'], '  '),
    { ask: 'POST /conversations/messages/m/forward', body: { to: ['c'] } },
  ],
  [
    'forwarding with a note as typed',
    () => client.api.forwardMessage('m', ['c'], ' see '),
    { ask: 'POST /conversations/messages/m/forward', body: { to: ['c'], note: ' see ' } },
  ],
  [
    'a call that rings everybody',
    () => client.api.startCall('c', true, []),
    { ask: 'POST /calls', body: { conversationId: 'c', video: true } },
  ],
  [
    'pausing the video',
    () => client.api.watchControl('k', 'pause'),
    { ask: 'POST /calls/k/watch/control', query: { sites: '2' }, body: { action: 'pause' } },
  ],
  ['popular GIFs', () => client.api.gifs('   '), { ask: 'GET /gifs/trending', query: { offset: '0' } }],
  [
    'a long GIF search',
    () => client.api.gifs(` ${'x'.repeat(80)}`, 25),
    { ask: 'GET /gifs/search', query: { q: 'x'.repeat(50), offset: '25' } },
  ],
  ['hanging out with everybody', () => client.api.hang(), { ask: 'POST /social/hang', body: {} }],
  [
    'taking a vote back',
    () => client.api.vote('c', 'm', []),
    { ask: 'PUT /conversations/c/messages/m/vote', body: { options: [] } },
  ],
  [
    'this phone',
    () => client.api.registerPush('token', true, null, { ringtone: 'doowop' }),
    {
      ask: 'PUT /devices/push',
      body: {
        token: 'token',
        platform: 'android',
        preview: true,
        ringtone: 'doowop',
        features: ['constellations'],
      },
    },
  ],
  ['the directory', () => client.cx.directory(' '), { ask: 'GET /constellations/directory', query: {} }],
  [
    'the directory, filtered',
    () => client.cx.directory(' a b ', 'gaming', 'co-op', 40),
    {
      ask: 'GET /constellations/directory',
      query: { q: 'a b', type: 'gaming', tag: 'co-op', offset: '40' },
    },
  ],
  ['joining without a note', () => client.cx.join('c', ''), { ask: 'POST /constellations/c/join', body: {} }],
  [
    'the signals of a forum',
    () => client.threadsApi.list('c', 'n', { q: '', offset: 0 }),
    { ask: 'GET /constellations/c/nebulas/n/threads', query: {} },
  ],
  [
    'a search for signals',
    () => client.threadsApi.list('c', 'n', { q: 'a+ b', tag: 't' }),
    { ask: 'GET /constellations/c/nebulas/n/threads', query: { q: 'a+ b', tag: 't' } },
  ],
  [
    'taking the answer back',
    () => client.threadsApi.change('c', 't', { answerMessageId: null }),
    { ask: 'PATCH /constellations/c/threads/t', body: { answerMessageId: null } },
  ],
  [
    'the simplest reply',
    () => client.threadsApi.send('c', 't', 'Hi', undefined, false),
    { ask: 'POST /conversations/c/messages', body: { body: 'Hi', threadId: 't' } },
  ],
  ['a game with any name', () => client.cx.removeGame('aé.'), { ask: 'DELETE /games/me/61c3a92e' }],
];

// `toMatchObject` compares the members a row lists, so a row without `query` or `body` says
// nothing about them.
test.each(calls)('%s', async (_, call, expected) => {
  expect(await asked(call)).toMatchObject(expected);
});

test("a friend link's owner is asked for without the session", async () => {
  // A session is running by now, so the missing header shows that this call leaves it out.
  const { headers } = await asked(() => client.api.friendLinkInfo('code'));
  expect(headers).not.toHaveProperty('authorization');
});

// One answer has a body and the other, a 204, has none, yet both must come down to null. `toEqual`
// would fail if the `id` were handed on.
test('answers come down to what the caller needs', async () => {
  await steer('answer', { method: 'POST', path: '/friends/requests/*/accept', status: 200, body: { id: 1 } });
  expect(await client.api.acceptFriendRequest('u')).toEqual({ ok: true, data: null });
  await steer('answer', { method: 'DELETE', path: '/conversations/*/mute', status: 204 });
  expect(await client.api.muteChat('c')).toEqual({ ok: true, data: null });
});

// Upper case and a closing slash are accepted, a path or an explicit port on the cloud host isn't.
// "evil-livekit.cloud" ends in the right letters but has no dot before them, so comparing bare
// endings would let it through. The last row has a good address and fails by its token of 4000
// characters.
test.each([
  ['wss://rooms.livekit.cloud', 'x', true],
  ['WSS://Rooms.LiveKit.Cloud/', 'x', true],
  ['ws://127.0.0.1:7880', 'x', true],
  ['ws://LOCALHOST', 'x', false],
  ['wss://rooms.elsewhere.com', 'x', false],
  ['wss://evil-livekit.cloud', 'x', false],
  ['wss://rooms.livekit.cloud/rtc', 'x', false],
  ['wss://rooms.livekit.cloud:443', 'x', false],
  ['wss://rooms.livekit.cloud', 'x'.repeat(4000), false],
])('a broadcast in %s', async (url, token, accepted) => {
  // The service answers 200 in every row, so a refusal comes from the client's own look at the
  // address and the token.
  await steer('answer', { method: 'POST', path: '/broadcasts/*/watch', status: 200, body: { url, token } });
  const refused = { ok: false, message: "Broadcasts aren't set up correctly on the server." };
  expect(await client.api.watchBroadcast('u')).toMatchObject(accepted ? { data: { url, token } } : refused);
});

test('a voice note goes up with its length and its shape', async () => {
  const upload = () => client.api.uploadAttachment('c', file, { voice });
  const { ask, query } = await asked(upload);
  expect(ask).toBe('POST /conversations/c/attachments');
  // Length and shape travel in the query, beside the sound: the duration as a whole number, the
  // peaks joined by commas. `toEqual` allows no further parameters.
  expect(query).toEqual({ name: 'a & b.ogg', voice: '1', duration: '1235', peaks: '1,50,100' });
});
