/*
 * Signs up phones for pushes, makes things happen through the HTTP calls and reads from the
 * service's log what each phone was sent. One test compares the fields with shared examples, a
 * table of cases covers muting, quiet hours and previews, and the last holds a constant in the
 * phone's Kotlin code against the one used here. A phone has to be registered before anything
 * happens, since sendPush skips sessions without one.
 */
import { readFileSync } from 'node:fs';
import { RING_MS } from '@/rules';
import { eventually } from '../../test/client';
import { call, type SignedIn, signIn, start } from '../../test/visitors';
import list from './examples.json';

type Data = Record<string, string>;
const examples = list as unknown as Data[];

/** What somebody's phone has got, in order. */
async function pushes(username: string): Promise<Data[]> {
  // The log holds more than pushes and belongs to everybody, so it is narrowed to one person and
  // to 'PUSH'. Its order stays, which `last` relies on.
  const { entries } = (await call('GET', '/_controls/log')).json;
  const all = entries as { user: string; method: string; body: Data }[];
  return all.filter(({ user, method }) => user === username && method === 'PUSH').map(({ body }) => body);
}
const last = async (username: string) => (await pushes(username)).at(-1);

/**
 * The phone's preview setting is what pushMessage looks at when it decides whether to drop the
 * text.
 */
async function phoneOf(username: string, preview = true) {
  const me = await signIn(username);
  await me.ask('PUT', '/devices/push', { token: `${username}'s phone`, platform: 'android', preview });
  return me;
}

async function chatWith(me: SignedIn, username: string): Promise<string> {
  const { conversations } = (await me.ask('GET', '/conversations')).json;
  return conversations.find((chat: { partner?: Data }) => chat.partner?.username === username).id;
}
const say = (me: SignedIn, chatId: string, body: string) =>
  me.ask('POST', `/conversations/${chatId}/messages`, { body });

/** Fields of a push by their kind: phones read them by the examples, which their own tests know, too. */
const shape = (data: Data) =>
  Object.entries(data).map(([name, value]) =>
    [name, /^(at|ringingUntil)$/.test(name) ? /^\d{13}$/.test(value) : typeof value].join(' '),
  );

test('phones get pushes of the shape that they know', async () => {
  await start();
  const [maya, theo] = [await phoneOf('maya'), await phoneOf('theo')];
  const chatId = await chatWith(theo, 'maya');
  // The marks for bold are dropped and the covered words become 'Spoiler', so a lock screen
  // doesn't give them away.
  await say(theo, chatId, '**Look**: ||the owl|| is back');
  expect(await last('maya')).toMatchObject({
    type: 'message',
    userId: maya.id,
    conversationId: chatId,
    senderId: theo.id,
    body: 'Look: Spoiler is back',
    path: `/chat/${chatId}`,
  });
  await maya.ask('POST', `/conversations/${chatId}/read`);
  expect(await last('maya')).toMatchObject({ type: 'read', conversationId: chatId });
  const { call: rung } = (await theo.ask('POST', '/calls', { conversationId: chatId, video: true })).json;
  expect(await last('maya')).toMatchObject({ type: 'call', callId: rung.id, callerId: theo.id, video: '1' });
  await theo.ask('POST', `/calls/${rung.id}/leave`);
  // Searches all pushes and tries again, because the end of the call needn't have been logged by
  // the time the request to leave is answered.
  await eventually(async () =>
    expect(
      (await pushes('maya')).some(({ type, callId }) => type === 'callEnded' && callId === rung.id),
    ).toBe(true),
  );
  const stream = {
    source: 'twitch',
    title: 'Stars',
    game: null,
    url: 'https://www.twitch.tv/theo',
    startedAt: null,
  };
  await call('POST', '/_controls/set', { people: { theo: { streams: [stream] } } });
  expect(await last('maya')).toMatchObject({
    type: 'notice',
    body: 'Stars',
    link: expect.stringMatching(/^https:/),
  });

  // Each field of a push must occur in some example of its type, but an example may have fields
  // that the push lacks. A type without examples fails, as nothing is known then and the push has
  // at least its type.
  for (const data of await pushes('maya')) {
    const known = examples.filter(({ type }) => type === data.type).flatMap((one) => shape(one));
    expect(known).toEqual(expect.arrayContaining(shape(data)));
  }
});

// Each row gives a title, what is set up for Maya, and the body and silent flag of each message
// push expected. Fields without a value are left out on the way, so a push that is heard has
// `undefined` for silent, and one without preview has it for the body.
test.each([
  ['a muted chat tells only of what names me', { muted: true }, [['@maya, look', undefined]]],
  ['nothing but calls while not to be disturbed', { status: { status: 'dnd' } }, []],
  [
    'quiet hours make everything silent',
    { quietHours: { from: '00:00', to: '23:59', tz: 'UTC', calls: false } },
    [
      ['Hello', '1'],
      ['@maya, look', '1'],
    ],
  ],
  [
    'a phone without previews gets no text',
    { preview: false },
    [
      [undefined, undefined],
      [undefined, undefined],
    ],
  ],
])('%s', async (_, { muted, preview = true, ...about }: Record<string, unknown>, expected) => {
  await start();
  const [maya, theo] = [await phoneOf('maya', preview as boolean), await signIn('theo')];
  const chatId = await chatWith(theo, 'maya');
  if (muted) await maya.ask('PUT', `/conversations/${chatId}/mute`, { duration: 'forever' });
  // Whatever is left of the row after muted and preview goes straight onto Maya's account, before
  // the two messages are sent.
  await call('POST', '/_controls/set', { people: { maya: about } });
  await say(theo, chatId, 'Hello');
  await say(theo, chatId, '@maya, look');
  const got = (await pushes('maya')).filter(({ type }) => type === 'message');
  expect(got.map(({ body, silent }) => [body, silent])).toEqual(expected);
});

// The Kotlin source is read as text, and a number such as 30_000L would be compared as 30000. If
// the constant is renamed or gone, the match is empty, Number gives NaN and the test fails rather
// than passing unnoticed.
test('a phone whose app is closed rings for as long as one whose app is open', () => {
  const desk = 'modules/quivel-native/android/src/main/java/com/quivel/phone/push/PushDesk.kt';
  const [, ms] = /const val RING_MS = ([\d_]+)L/.exec(readFileSync(desk, 'utf8')) ?? [];
  expect(Number(ms?.replaceAll('_', ''))).toBe(RING_MS);
});
