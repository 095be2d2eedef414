/*
 * Checks that a reply in a thread stands there once, in its place, however its echo, its answer,
 * its live copy and a loaded page follow on one another. `meet` opens a thread in a nebula and
 * brings its clients to the same loaded state; the tests then hold, slow, refuse or lose what the
 * server answers. Some look at the server's own state too, to tell a reply that was stored twice
 * from one that is merely shown twice. The field is checked along with the list, because words
 * that got no answer are given back there.
 */
import { openNetwork } from '../../../test/badNetwork';
import { eventually, localService } from '../../../test/client';
import { wait } from '../wait';

/**
 * Pages of five are what the tests with missed messages and with a quote count on: their numbers
 * of messages are chosen to overflow a page.
 */
const { address, signIn, steer, state } = localService({ pageSize: 5 });

/** Some people in a trail of their own, each with a client. */
const meetInTrail = (...usernames: string[]) => meet(usernames.map((name) => signIn(name)));

/**
 * Takes sign-ins that are under way rather than names, so that a test can pass a client which goes
 * through a bad network.
 */
async function meet(arriving: ReturnType<typeof signIn>[]) {
  const clients = await Promise.all(arriving);
  const [first] = clients;
  if (!first) throw new Error('Nobody is there.');
  await first.refreshCards();
  const { id: cid } = first.useCx.getState().cards.find(({ name }) => name === 'Lantern Street') ?? {
    id: '',
  };
  const detail = await first.loadDetail(cid);
  const nebula = detail?.nebulas.find(({ name }) => name === 'over-the-fence');
  if (!nebula) throw new Error('The nebula is gone.');
  const { id: nid, conversationId: chatId } = nebula;
  const parent = await first.api.sendMessage(chatId, { body: 'Who is in?' });
  const started = await first.threadsApi.start(cid, nid, {
    parentMessageId: parent.ok ? parent.data.id : '',
  });
  const threadId = started.ok ? started.data.thread.id : '';
  for (const client of clients) {
    client.startConstellations();
    client.startRealtime();
    // `loadLatest` gets nothing but the thread's id below, so the chat it belongs to is made known
    // first.
    client.rememberThread(threadId, chatId);
    await eventually(() => expect(client.useStore.getState().connected).toBe(true));
    await client.loadLatest(threadId);
    await client.loadLatest(chatId);
    await client.loadThread(cid, threadId);
  }
  // Without arguments it reads the thread as the first client sees it. Others, or the nebula's
  // chat, have to be passed.
  const bodies = (client = first, of = threadId) => client.chatMessages(of).list.map(({ body }) => body);
  return { clients, cid, chatId, threadId, bodies };
}

test.each([
  ['the answer', 'POST', '/conversations/*/messages', 0],
  ['the live copy', 'POST', '/conversations/*/messages', 300],
])('equal replies stand there once each, whichever comes last: %s', async (_, method, path, delayMs) => {
  const { clients, chatId, threadId, bodies } = await meetInTrail('maya', 'theo');
  const [maya, theo] = clients as [(typeof clients)[0], (typeof clients)[0]];
  if (delayMs) await steer('answer', { method, path, delayMs, times: 3 });
  const say = (body: string) => maya.sendReply({ chatId, threadId, body, also: false });
  // None is awaited: `sendReply` puts its echo in the list before it first waits, so all three can
  // be checked on the next line. The posts themselves go out one after another.
  const sent = [say('Me'), say('Me'), say('And me')];
  expect(bodies()).toEqual(['Me', 'Me', 'And me']);
  await sent[0];
  // One of the two equal echoes has given way to the stored reply. Had both gone, or none, there
  // would be one 'Me' or three.
  expect(bodies()).toEqual(['Me', 'Me', 'And me']);
  await Promise.all(sent);
  await eventually(() => expect(bodies(theo)).toEqual(['Me', 'Me', 'And me']));
  expect(bodies()).toEqual(['Me', 'Me', 'And me']);
  expect(maya.chatMessages(threadId).list.some(maya.isLocal)).toBe(false);
});

test('a lost connection leaves no hole in a thread, and takes no echo away', async () => {
  const { clients, chatId, threadId, bodies } = await meetInTrail('maya', 'theo');
  const [maya, theo] = clients as [(typeof clients)[0], (typeof clients)[0]];
  await maya.sendReply({ chatId, threadId, body: 'First', also: false });
  maya.setFront(false);
  await eventually(() => expect(maya.useStore.getState().connected).toBe(false), 4000);
  // With 'First' that makes 13 stored replies. The reload brings Missed 8 to 12, the first older
  // page 3 to 7, and the second Missed 2, Missed 1 and 'First'.
  const missed = Array.from({ length: 12 }, (_, i) => `Missed ${i + 1}`);
  for (const body of missed) await theo.threadsApi.send(chatId, threadId, body);
  // As long as the post is held, 'Last' is a mere echo, which the pages loaded meanwhile must
  // leave at the end.
  await steer('answer', { method: 'POST', path: '/conversations/*/messages', hold: 'slow' });
  const sent = maya.sendReply({ chatId, threadId, body: 'Last', also: false });
  maya.setFront(true);
  const all = ['First', ...missed];
  await eventually(() => expect(bodies().slice(-6)).toEqual([...all.slice(-5), 'Last']));
  await maya.loadOlder(threadId);
  await maya.loadOlder(threadId);
  expect(bodies()).toEqual([...all, 'Last']);
  await steer('release', { hold: 'slow' });
  await sent;
  expect(bodies().filter((body) => body === 'Last')).toHaveLength(1);
});

test('what is edited, deleted or refused in a thread never shows in the nebula’s chat', async () => {
  const { clients, cid, chatId, threadId, bodies } = await meetInTrail('theo', 'maya');
  const [theo, maya] = clients as [(typeof clients)[0], (typeof clients)[0]];
  // What the nebula's chat shows before any reply, to be compared once they have all been changed.
  const inChat = bodies(maya, chatId);
  const reply = await theo.sendReply({ chatId, threadId, body: 'Tee', also: false });
  if (!reply.ok) throw new Error(reply.message);
  await theo.api.editMessage(chatId, reply.data.id, 'Tea');
  await eventually(() => expect(bodies(maya)).toEqual(['Tea']));
  await theo.api.deleteMessage(chatId, reply.data.id);
  await eventually(() => expect(bodies(maya)).toEqual(['']));
  // A copy that doesn't name its thread, of a reply that is held, and of one that isn't.
  const { threadId: _, ...bare } = reply.data;
  const last = await theo.sendReply({ chatId, threadId, body: 'Cake', also: false });
  await eventually(() => expect(bodies(maya)).toEqual(['', 'Cake']));
  // The unknown id is held nowhere, and without its thread nothing tells it from a message of the
  // chat: it must not be stored. The other is found in the thread, where 'Cake' becomes 'Pie'.
  for (const id of ['unknown', last.ok && last.data.id]) {
    await steer('emit', {
      to: ['maya'],
      event: 'message:updated',
      payload: { message: { ...bare, id, body: 'Pie' } },
    });
  }
  await eventually(() => expect(bodies(maya)).toEqual(['', 'Pie']));
  expect(bodies(maya, chatId)).toEqual(inChat);
  // The deleted reply still counts beside 'Cake', and the copies of 'Pie' add nothing: 2, in the
  // thread as in its parent.
  expect(maya.useThreads.getState()[threadId]).toMatchObject({
    thread: { replyCount: 2, following: false },
    parent: { thread: { replyCount: 2 } },
  });

  // Set in the server's own state, so the client doesn't know of it and shows the echo until the
  // refusal takes it away.
  const timeouts = state().constellations.get(cid)?.timeouts;
  timeouts?.set(theo.useSession.getState().user?.id ?? '', '2100-01-01T00:00:00.000Z');
  expect(await theo.sendReply({ chatId, threadId, body: 'Hey', also: false })).toMatchObject({ ok: false });
  // Still 'Cake' here, as the copies with 'Pie' went to maya alone.
  expect(bodies(theo)).toEqual(['', 'Cake']);
  timeouts?.clear();
});

test('what is deleted shows in no quote of it either, also when only the quote is held', async () => {
  const { clients, chatId, bodies } = await meetInTrail('theo', 'maya');
  const [theo, maya] = clients as [(typeof clients)[0], (typeof clients)[0]];
  const secret = await theo.api.sendMessage(chatId, { body: 'Secret' });
  const replyToId = secret.ok ? secret.data.id : '';
  // Five messages after 'Secret' fill a page, so it falls just outside. Only the last one quotes
  // it.
  for (const body of ['1', '2', '3', '4', 'Really?'])
    await theo.api.sendMessage(chatId, { body, ...(body === 'Really?' && { replyToId }) });
  await maya.refreshAll();
  // The messages may have come live, 'Secret' among them. Forgetting them and loading one page
  // leaves nothing of it but the quote.
  maya.forgetHistory([chatId]);
  await maya.loadLatest(chatId);
  expect(bodies(maya, chatId)).toEqual(['1', '2', '3', '4', 'Really?']);
  const quoted = () => maya.chatMessages(chatId).list.at(-1)?.replyTo?.body;
  expect(quoted()).toBe('Secret');
  await theo.api.deleteMessage(chatId, replyToId);
  await eventually(() => expect(quoted()).toBe(''), 1000);
  expect(bodies(maya, chatId)).toEqual(['1', '2', '3', '4', 'Really?']);
});

test('a reply that is edited or loaded again while mine is on its way stands there once', async () => {
  const { clients, chatId, threadId, bodies } = await meetInTrail('theo', 'maya');
  const [theo, maya] = clients as [(typeof clients)[0], (typeof clients)[0]];
  await steer('answer', { method: 'POST', path: '/conversations/*/messages', hold: 'slow' });
  const sent = maya.sendReply({ chatId, threadId, body: 'Mine', also: false });
  await eventually(() => expect(bodies(maya)).toEqual(['Mine']));
  await wait(100);
  const reply = await theo.threadsApi.send(chatId, threadId, 'Tee');
  // 'Tee' is written at least 100 ms after 'Mine' and yet stands before it: an echo stays behind
  // what is stored until it is answered.
  await eventually(() => expect(bodies(maya)).toEqual(['Tee', 'Mine']));
  await theo.api.editMessage(chatId, reply.ok ? reply.data.id : '', 'Tea');
  // Waits just for the new word; the whole list is then checked at once, so a second copy that
  // would vanish later is noticed.
  await eventually(() => expect(bodies(maya)).toContain('Tea'));
  expect(bodies(maya)).toEqual(['Tea', 'Mine']);
  await maya.reloadLatest(threadId);
  expect(bodies(maya)).toEqual(['Tea', 'Mine']);
  await steer('release', { hold: 'slow' });
  await sent;
});

test('refused replies stand in the field again, in their order and before what was typed since', async () => {
  const { clients, chatId, threadId } = await meetInTrail('maya');
  const [maya] = clients as [(typeof clients)[0]];
  const first = await maya.sendReply({ chatId, threadId, body: 'Listen', also: false });
  if (!first.ok) throw new Error(first.message);
  await steer('answer', { method: 'POST', path: '/conversations/*/messages', status: 503, times: 2 });
  // The second reply waits for its turn behind the first. Words are given back only when the last
  // turn of the thread has ended, so 'One' and 'Two' return together, joined by a line break, in
  // front of 'Three'.
  const sent = ['One', 'Two'].map((body) =>
    maya.sendReply({ chatId, threadId, body, replyTo: first.data, also: false }),
  );
  maya.writeText(threadId, 'Three');
  await Promise.all(sent);
  expect(maya.writingIn(threadId)).toMatchObject({ text: 'One\nTwo\nThree', reply: { id: first.data.id } });
  // The words are kept by thread alone: nothing may be left in the field of the nebula's chat.
  expect(Object.keys(maya.useWriting.getState())).toEqual([threadId]);
});

test('a reply of which only the answer gets lost was sent', async () => {
  const network = await openNetwork(address(), () => 0.5);
  const { clients, chatId, threadId, bodies } = await meet([signIn('maya', network.address)]);
  const [maya] = clients as [(typeof clients)[0]];
  network.be({ answerLost: 1, delayMs: 200 });
  // The live copy has taken the echo's place, and `sendReply` finds it by that echo. So it answers
  // ok, and no words return to the field.
  expect(await maya.sendReply({ chatId, threadId, body: 'Once', also: false })).toMatchObject({ ok: true });
  network.close();
  expect([bodies(), maya.writingIn(threadId).text]).toEqual([['Once'], '']);
});

test('a reply that arrived, though answer and connection were lost, leaves the field again', async () => {
  const network = await openNetwork(address(), () => 0.5);
  const { clients, chatId, threadId, bodies } = await meet([signIn('maya', network.address)]);
  const [maya] = clients as [(typeof clients)[0]];
  const say = (body: string) => maya.sendReply({ chatId, threadId, body, also: false });
  // An equal reply that is already there must not pass for the one whose answer gets lost: only
  // what was stored after it can be that.
  await say('Twice');
  network.be({ answerLost: 1 });
  // While the connection is silent no live copy comes either, so the reply counts as unsent and
  // its words are given back.
  const silence = network.fallSilent(500);
  expect(await say('Twice')).toMatchObject({ ok: false });
  expect([bodies(), maya.writingIn(threadId).text]).toEqual([['Twice'], 'Twice']);
  network.be({});
  await silence;
  // Once the reply is heard of again, it is matched with the one left unsure, and its words are
  // taken out of the field.
  await eventually(() => expect(bodies()).toEqual(['Twice', 'Twice']));
  expect(maya.writingIn(threadId).text).toBe('');
  network.close();
});

test('a reply that arrived, though its answer was lost, is there once when it’s sent again at once', async () => {
  const network = await openNetwork(address(), () => 0.5);
  const { clients, chatId, threadId, bodies } = await meet([signIn('maya', network.address)]);
  const [maya] = clients as [(typeof clients)[0]];
  const say = (body: string) => maya.sendReply({ chatId, threadId, body, also: false });
  network.be({ answerLost: 1 });
  const silence = network.fallSilent(500);
  expect(await say('Once')).toMatchObject({ ok: false });
  network.be({});
  // `sendReply` doesn't empty the field, so the words given back are cleared here before they are
  // sent again.
  maya.endWriting(threadId);
  // Before posting, the thread is loaded again for words that got no answer. The first 'Once' is
  // found there and answers for this one, so the server holds a single message.
  expect(await say('Once')).toMatchObject({ ok: true });
  await silence;
  expect(state().chats.get(chatId)?.threads.get(threadId)?.messages).toHaveLength(1);
  expect(bodies()).toEqual(['Once']);
  // Nothing is unsure any more, so the same words now are a new reply and must not be swallowed.
  await say('Once');
  await eventually(() => expect(bodies()).toEqual(['Once', 'Once']));
  network.close();
});

test('a reply stands there once, also when a page of the thread brings it before its own answer', async () => {
  const network = await openNetwork(address(), () => 0.5);
  const { clients, chatId, threadId, bodies } = await meet([signIn('maya', network.address)]);
  const [maya] = clients as [(typeof clients)[0]];
  // Here the reply is stored and only its answer is held, as the wait for the server's state below
  // relies on. The silence keeps the live copy away, so the page is the first to bring it.
  await steer('answer', { method: 'POST', path: '/conversations/*/messages', hold: 'slow', late: true });
  const silence = network.fallSilent(500);
  const sent = maya.sendReply({ chatId, threadId, body: 'Once', also: false });
  await eventually(() => expect(state().chats.get(chatId)?.threads.get(threadId)?.messages).toHaveLength(1));
  await maya.reloadLatest(threadId);
  expect(bodies()).toEqual(['Once']);
  await steer('release', { hold: 'slow' });
  await Promise.all([sent, silence]);
  // The answer finds the message already held under its id and adds nothing.
  expect(bodies()).toEqual(['Once']);
  network.close();
});
