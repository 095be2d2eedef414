/*
 * Checks trails under messages and signals in a forum, by way of HTTP answers, socket events and
 * the pushes noted in the control log. The same things are read back as different people, because
 * unread counts, followers and pushes depend on who asks. Steps add up within a test, so each
 * expected count includes what was written before it.
 */
import type { ConstellationDetail, Nebula, Thread } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { call, connect, next, type SignedIn, signIn, start } from '../../test/visitors';

const STREET = 'Lantern Street';

/**
 * Finds the constellation by its name in the list of those joined, then asks for its detail.
 * Nothing is kept between calls, so counts are as fresh as the request.
 */
async function detailOf(me: SignedIn): Promise<ConstellationDetail> {
  const { constellations } = (await me.ask('GET', '/constellations')).json;
  const { id } = constellations.find(({ name }: { name: string }) => name === STREET);
  return (await me.ask('GET', `/constellations/${id}`)).json.constellation;
}
const nebulaOf = async (me: SignedIn, name: string) =>
  (await detailOf(me)).nebulas.find((one) => one.name === name) as Nebula;

/** What somebody's phone was told. */
async function pushed(username: string) {
  const { entries } = (await call('GET', '/_controls/log')).json;
  return (entries as { user: string; method: string; body: Record<string, string> }[])
    .filter(({ user, method }) => user === username && method === 'PUSH')
    .map(({ body }) => body);
}

test('what is written in a trail stays there, and reaches the phones of those who follow it', async () => {
  await start();
  const [maya, theo, jonas] = [await signIn('maya'), await signIn('theo'), await signIn('jonas')];
  // Everybody gets a device, so that an empty list of pushes later on means they weren't told, not
  // that there was nothing to push to.
  for (const one of [maya, theo, jonas]) {
    await one.ask('PUT', '/devices/push', { token: one.id, platform: 'android', preview: true });
  }
  const { id: nid, conversationId } = await nebulaOf(maya, 'over-the-fence');
  const cid = (await detailOf(maya)).id;
  const messages = `/conversations/${conversationId}/messages`;
  const { message: parent } = (await maya.ask('POST', messages, { body: 'Who has the big pot?' })).json;
  // Brings Theo's unread count to zero, so that whatever shows up later comes from the trail.
  await theo.ask('POST', `/conversations/${conversationId}/read`);
  const begin = (by: SignedIn) =>
    by.ask('POST', `/constellations/${cid}/nebulas/${nid}/threads`, { parentMessageId: parent.id });
  const { thread } = (await begin(maya)).json;
  // Beginning a trail twice on the same message leads to the same one, whoever asks.
  expect((await begin(jonas)).json.thread.id).toBe(thread.id);

  const socket = connect({ token: theo.token, version: '1.0.0' });
  await next(socket, 'connect');
  const heard: string[] = [];
  // Listening starts after the parent message was posted, so that one isn't among the events
  // counted below.
  socket.onAny((event) => heard.push(event));
  const reply = (by: SignedIn, body: string, more = {}) =>
    by.ask('POST', messages, { body, threadId: thread.id, ...more });
  const answer: Message = (await reply(jonas, 'I do')).json.message;
  const inChat: Message[] = (await theo.ask('GET', messages)).json.messages;
  // The reply stays out of the chat itself: the parent is still its last message and only carries
  // the new reply count.
  expect(inChat.at(-1)).toMatchObject({ id: parent.id, thread: { id: thread.id, replyCount: 1 } });
  expect((await nebulaOf(theo, 'over-the-fence')).unreadCount).toBe(0);
  expect((await theo.ask('GET', `${messages}?thread=${thread.id}`)).json.messages).toEqual([answer]);

  // The listener has to be there before the edit is sent, or the event could pass unheard.
  const updated = next<{ message: Message }>(socket, 'message:updated');
  await jonas.ask('PATCH', `${messages}/${answer.id}`, { body: 'I did' });
  expect((await updated).message).toMatchObject({ threadId: thread.id, body: 'I did' });
  await reply(maya, 'Stew for everybody', { alsoInNebula: true });
  expect((await theo.ask('GET', messages)).json.messages.at(-1)).toMatchObject({
    body: 'Stew for everybody',
  });
  expect((await nebulaOf(theo, 'over-the-fence')).unreadCount).toBe(1);
  // Two replies were written, so there are two `thread:message` events. Only the stew was also put
  // in the nebula, which makes one `message:new` and raises Theo's unread count to 1.
  expect(heard.filter((event) => event === 'message:new')).toHaveLength(1);
  expect(heard.filter((event) => event === 'thread:message')).toHaveLength(2);

  const path = `/constellations/${cid}/thread/${thread.id}?nid=${nid}`;
  // Maya began the trail and is told of Jonas's reply, but not of her own. Theo doesn't follow it,
  // so no push leads him there.
  expect((await pushed('maya')).filter((push) => push.path === path)).toMatchObject([{ body: 'I do' }]);
  expect((await pushed('theo')).filter((push) => push.path === path)).toEqual([]);
  // Jonas had been following since his reply, so the stew reached him. After this, "It is ready"
  // doesn't.
  await jonas.ask('PUT', `/constellations/${cid}/threads/${thread.id}/follow`, { following: false });
  await reply(maya, 'It is ready');
  expect((await pushed('jonas')).filter((push) => push.path === path)).toMatchObject([
    { body: 'Stew for everybody' },
  ]);
});

test('a forum counts the signals that have something new, and its own rules hold for them', async () => {
  await start();
  const [maya, sam, theo] = [await signIn('maya'), await signIn('sam'), await signIn('theo')];
  const cid = (await detailOf(maya)).id;
  const forum = await nebulaOf(maya, 'swap-shelf');
  const [give, gone] = ['give', 'gone'].map((name) => forum.forum?.tags.find((tag) => tag.name === name)?.id);
  const threads = `/constellations/${cid}/nebulas/${forum.id}/threads`;
  const before = forum.unreadCount;
  const start1 = (title: string, tagIds: unknown[]) => sam.ask('POST', threads, { title, tagIds });
  for (const [title, tagIds] of [
    ['', [give]],
    ['No tag', []],
    ['Another place’s tag', ['x']],
    ['x'.repeat(101), [give]],
  ] as const) {
    // The title stands on both sides so that a failure names its case. Refused are an empty title,
    // no tag, an unknown tag and a title of 101 characters.
    expect([title, (await start1(title, [...tagIds])).status]).not.toEqual([title, 200]);
  }
  const thread: Thread = (await start1('A chair with a past', [give])).json.thread;
  const find = async (me: SignedIn, query: string): Promise<Thread[]> =>
    (await me.ask('GET', `${threads}?${query}`)).json.threads;
  // A signal without any message isn't listed yet, although its title matches.
  expect(await find(maya, 'q=chair')).toEqual([]);
  const messages = `/conversations/${forum.conversationId}/messages`;
  const say = (me: SignedIn, body: string) => me.ask('POST', messages, { body, threadId: thread.id });
  const { message: opening } = (await say(sam, 'Three legs, one opinion')).json;
  const { message: answer } = (await say(theo, 'I have a leg')).json;
  // The opening isn't a reply, so two messages make a `replyCount` of 1 but 2 unread. The search
  // spans both texts: "chair" is in the title, "opinion" in the opening.
  expect(await find(maya, `tag=${give}&q=chair+opinion`)).toMatchObject([
    { id: thread.id, replyCount: 1, unread: 2, preview: 'Three legs, one opinion', following: false },
  ]);
  // The forum counts signals and not messages, so two unread messages add just 1.
  expect((await nebulaOf(maya, 'swap-shelf')).unreadCount).toBe(before + 1);
  const one = `/constellations/${cid}/threads/${thread.id}`;
  await maya.ask('POST', `${one}/read`);
  expect((await nebulaOf(maya, 'swap-shelf')).unreadCount).toBe(before);
  // Reading the forum as a whole also clears the signals that were unread from the start.
  await maya.ask('POST', `/conversations/${forum.conversationId}/read`);
  expect((await nebulaOf(maya, 'swap-shelf')).unreadCount).toBe(0);

  const kofi = await signIn('kofi');
  expect((await kofi.ask('PATCH', one, { tagIds: [gone] })).status).toBe(403);
  // The opening can't be marked as its own answer, but Theo's reply can.
  expect((await sam.ask('PATCH', one, { answerMessageId: opening.id })).status).toBe(400);
  const solved = await sam.ask('PATCH', one, { answerMessageId: answer.id, tagIds: [give, gone] });
  expect(solved.json.thread).toMatchObject({ answerMessageId: answer.id, tagIds: [give, gone] });
  // Sam may edit the signal he began, yet not delete it now that Theo has answered in it. Maya
  // may, and then it is gone for Sam too.
  expect((await sam.ask('DELETE', one)).status).toBe(403);
  expect((await maya.ask('DELETE', one)).status).toBe(204);
  expect((await sam.ask('GET', one)).status).toBe(404);
});
