/*
 * Plays three signed-in people against the running service and checks what lands in their inboxes
 * and what a search brings back. `yard` starts the service anew for each test, seeds one
 * constellation that takes members by approval, and hands back the sessions with a `say` helper
 * for posting. The steps within a test lean on those before them, since counts, order and read
 * marks follow from what was posted so far.
 */
import { call, connect, next, type SignedIn, signIn, start } from '../../test/visitors';

type Item = { key: string; kind: string; unread: boolean; threadId?: string };

async function yard() {
  // Three to a page, so that the four items of the first test spill over onto a second one.
  await start({ pageSize: 3 });
  // Quinn is left out of the members, so a later join has to become a request. Pia hosts an event
  // one minute away, which Ola is told of and Pia, as its host, has no unread item for.
  const { json } = await call('POST', '/_controls/seed', {
    people: ['ola', 'pia', 'quinn'].map((username) => ({ username })),
    constellations: [
      {
        name: 'Yard',
        owner: 'ola',
        template: 'gaming',
        visibility: 'approval',
        members: { pia: [] },
        events: [{ title: 'Quiz', startsInMs: 60_000, host: 'pia' }],
      },
    ],
  });
  const cid: string = json.constellations[0];
  const [ola, pia, quinn] = (await Promise.all(['ola', 'pia', 'quinn'].map(signIn))) as [
    SignedIn,
    SignedIn,
    SignedIn,
  ];
  const { nebulas } = (await ola.ask('GET', `/constellations/${cid}`)).json.constellation;
  const nebula = nebulas.find(({ name }: { name: string }) => name === 'general');
  const gated = nebulas.find(({ name }: { name: string }) => name === 'minecraft');
  // Posts to the general nebula unless told otherwise. `more` carries `replyToId` or `threadId`,
  // and the stored message comes back because later steps need its id.
  const say = async (who: SignedIn, body: string, more = {}, chat = nebula.conversationId) =>
    (await who.ask('POST', `/conversations/${chat}/messages`, { body, ...more })).json.message;
  return { cid, ola, pia, quinn, nebula, gated, say };
}

test('the inbox gathers what is addressed to somebody, until they have read it', async () => {
  const { cid, ola, pia, quinn, nebula, say } = await yard();
  const inbox = async (query = 'tab=all') => (await ola.ask('GET', `/constellations/inbox?${query}`)).json;
  const mine = await say(ola, 'Who brings chairs?');
  // Neither quotes nor names Ola and stands outside a thread, so it must not show up in the counts
  // below.
  await say(pia, 'Nobody asked for me');
  await say(pia, 'Me', { replyToId: mine.id });
  const { thread } = (
    await pia.ask('POST', `/constellations/${cid}/nebulas/${nebula.id}/threads`, { parentMessageId: mine.id })
  ).json;
  // Names Ola under her own message, so it could be a mention or a reply. It counts as a mention
  // only, and `replies` stays at 1.
  await say(pia, 'How many, @ola?', { threadId: thread.id });
  await quinn.ask('POST', `/constellations/${cid}/join`, { note: 'I own a chair' });

  const first = await inbox();
  // The counts cover the whole inbox, though this page holds three of the four items.
  expect(first.counts).toEqual({ all: 4, mentions: 1, replies: 1, events: 1, requests: 1 });
  expect(first.items.map(({ kind }: Item) => kind)).toEqual(['request', 'mention', 'reply']);
  expect(first.items[1].threadId).toBe(thread.id);
  expect(first.items[2]).toMatchObject({ text: 'Me', repliedTo: 'Who brings chairs?' });
  expect(first.more).toBe(true);
  // The `createdAt` of the last item shown is the cursor for the next page. The event dates from
  // the seeding, before the first message, so it alone is left.
  const rest = await inbox(`tab=all&before=${first.items[2].createdAt}`);
  expect([rest.items.map(({ kind }: Item) => kind), rest.more]).toEqual([['event'], false]);
  expect(rest.items[0].key).toMatch(/:soon$/);
  expect((await inbox('tab=requests')).items).toHaveLength(1);

  await ola.ask('POST', '/constellations/inbox/read', { keys: [first.items[1].key] });
  expect((await inbox()).counts).toMatchObject({ all: 3, mentions: 0 });
  // Reading the conversation itself also clears the reply, without its key being sent: 3 falls to
  // 2, the event and the request.
  await ola.ask('POST', `/conversations/${nebula.conversationId}/read`);
  expect((await inbox()).counts).toMatchObject({ all: 2, replies: 0 });
  await ola.ask('POST', '/constellations/inbox/read-all');
  expect((await inbox()).counts.all).toBe(0);
  expect((await pia.ask('GET', '/constellations/inbox')).json.counts.all).toBe(0);
});

test('who is answered in a trail, or has talked there, finds it in the inbox until they stop following', async () => {
  const { cid, ola, pia, quinn, nebula, say } = await yard();
  const replies = async (who: SignedIn) =>
    (await who.ask('GET', '/constellations/inbox?tab=replies')).json.items.map(
      ({ text, repliedTo }: { text: string; repliedTo: string }) => [repliedTo, text],
    );
  const mine = await say(ola, 'Which bell do I ring?');
  const threads = `/constellations/${cid}`;
  const { thread } = (
    await pia.ask('POST', `${threads}/nebulas/${nebula.id}/threads`, { parentMessageId: mine.id })
  ).json;
  await say(pia, 'The small one', { threadId: thread.id });
  expect(await replies(ola)).toEqual([['Which bell do I ring?', 'The small one']]);
  await say(ola, 'It answered!', { threadId: thread.id });
  expect(await replies(pia)).toEqual([['The small one', 'It answered!']]);
  // Quinn never joined, so the same trail yields nothing there.
  expect(await replies(quinn)).toEqual([]);

  // Her devices hear that there is something, though nothing rings.
  await pia.ask('PUT', `/conversations/${nebula.conversationId}/mute`, { duration: '8h' });
  const socket = connect({ token: pia.token, version: '1.0.0' });
  await next(socket, 'connect');
  // Listens before Ola posts, or the event could pass before anybody waits for it.
  const heard = next<{ alert?: string }>(socket, 'constellation:activity');
  await say(ola, 'Twice', { threadId: thread.id });
  expect((await heard).alert).toBeUndefined();
  // The mute takes away the alert, not the item: 'It answered!' and 'Twice' are both there.
  expect(await replies(pia)).toHaveLength(2);

  await pia.ask('PUT', `${threads}/threads/${thread.id}/follow`, { following: false });
  // Following is looked up when the inbox is read, so replies from before this point go too.
  expect(await replies(pia)).toEqual([]);
});

test('a search finds only what somebody sees, with all its words', async () => {
  const { cid, ola, pia, nebula, gated, say } = await yard();
  await say(ola, 'The red kettle is mine', {}, gated.conversationId);
  await say(ola, 'A kettle, https://kettles.example');
  await say(pia, 'My KETTLE is red');
  const find = async (who: SignedIn, query: string) => {
    const { results } = (await who.ask('GET', `/constellations/${cid}/search?${query}`)).json;
    return results.map(({ message }: { message: { body: string } }) => message.body.slice(0, 8));
  };
  // Both words must occur, in whatever order or case, and the newest comes first. Bodies are cut
  // to eight characters, hence 'My KETTL'.
  expect(await find(ola, 'q=kettle%20red')).toEqual(['My KETTL', 'The red ']);
  expect(await find(pia, 'q=kettle')).toEqual(['My KETTL', 'A kettle']);
  expect(await find(pia, `q=kettle&from=${ola.id}`)).toEqual(['A kettle']);
  expect(await find(pia, `in=${nebula.id}&has=link`)).toEqual(['A kettle']);
  // Asking for a nebula that Pia can't see gives an empty list rather than an error.
  expect(await find(pia, `in=${gated.id}&q=kettle`)).toEqual([]);
});
