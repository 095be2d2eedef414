/*
 * Plays polls and games between three signed-in clients of one local service, to check what each
 * sees when answers are late, refused or lost. Every test starts with a fresh group, lets the
 * clients act on the last message of their chat, and compares what shows at once with what holds
 * after the answers. The first client goes through a network of its own that can lose answers,
 * while the others reach the service directly.
 */
import { openNetwork } from '../../../test/badNetwork';
import { eventually, localService } from '../../../test/client';
import type { Message } from '../records';

const { address, steer, signIn, calls } = localService();
const networks: { close: () => void }[] = [];
let people = 0;

// splice empties the list as it closes the networks, so none is closed a second time after the
// next test.
afterEach(() => {
  for (const network of networks.splice(0)) network.close();
});

/** Three people in a group, each at a phone; the first one's network can be made bad. */
async function group() {
  const names = ['ada', 'bo', 'cy'].map((name) => `${name}${++people}`);
  const { chats } = await steer<{ chats: { chat: string } }>('seed', {
    people: names.map((username) => ({ username })),
    chats: [{ key: 'chat', members: names, name: 'Three' }],
  });
  const network = await openNetwork(address(), () => 0);
  networks.push(network);
  const arrive = async (name: string, through?: string) => {
    const client = await signIn(name, through);
    client.startRealtime();
    await eventually(() => expect(client.useStore.getState().connected).toBe(true));
    await client.refreshAll();
    await client.loadLatest(chats.chat);
    // Looks the message up at each call, because votes and moves change it. The poll or game under
    // test has to be the chat's last message.
    const shown = () => client.chatMessages(chats.chat).list.at(-1) as Message;
    return { ...client, id: client.useSession.getState().user?.id ?? '', shown };
  };
  const [me, bo, cy] = await Promise.all([
    arrive(names[0] ?? '', network.address),
    arrive(names[1] ?? ''),
    arrive(names[2] ?? ''),
  ]);
  return { me, bo, cy, network, chatId: chats.chat };
}

test('votes go out whole, and their late answers take back nobody else’s', async () => {
  const { me, bo, chatId } = await group();
  expect(await me.api.createPoll(chatId, 'When?', ['Now', 'Soon', 'Later'], true)).toMatchObject({
    ok: true,
  });
  for (const { shown } of [me, bo]) await eventually(() => expect(shown()?.poll).toBeTruthy());
  const votes = () => me.shown().poll?.options.map((option) => option.votes);
  const asked = await calls();

  const path = '/conversations/*/messages/*/vote';
  await steer('answer', { method: 'PUT', path, hold: 'votes', late: true });
  const voted = [me.toggleVote(me.shown(), 2), me.toggleVote(me.shown(), 0)];
  // Both votes show at once, though the service has answered neither.
  expect(votes()).toEqual([[me.id], [], [me.id]]);
  // While the first request is held, the second waits on the phone and isn't sent.
  await eventually(async () => expect((await asked()).map(({ body }) => body)).toEqual([{ options: [2] }]));
  await bo.toggleVote(bo.shown(), 0);
  // The vote of the second person comes in live between my vote and its answer. The answer,
  // released next, must not take it away.
  await eventually(() => expect(votes()?.[0]).toHaveLength(2));
  await steer('release', { hold: 'votes' });
  await Promise.all(voted);
  // A request carries the whole choice and not the one option that was added: first [2], then [2,
  // 0].
  expect((await asked()).at(-1)?.body).toEqual({ options: [2, 0] });
  await eventually(() => expect(bo.shown().poll?.options[0]?.votes).toEqual([bo.id, me.id]));
  expect(votes()).toEqual([[bo.id, me.id], [], [me.id]]);
});

test('of two who take the free seat at once one is refused, and sees the other’s move', async () => {
  const { me, bo, cy, chatId } = await group();
  await bo.api.startGame(chatId, 'tictactoe');
  for (const { shown } of [me, bo, cy]) await eventually(() => expect(shown()?.game).toBeTruthy());
  await bo.playMove(bo.shown(), { square: 4 });
  // The first move took X, so the seat of O is free for either of the other two.
  await eventually(() => expect(me.shown().game).toMatchObject({ turn: 'O' }));

  // This holds back the first move to arrive, which is mine. The next one, from the third person,
  // goes straight through and takes the seat.
  await steer('answer', { method: 'POST', path: '/conversations/*/messages/*/move', hold: 'mine' });
  const asked = await calls();
  const mine = me.playMove(me.shown(), { square: 0 });
  // Seat and square show before the service has agreed to them.
  expect(me.shown().game).toMatchObject({ o: me.id, board: ['O', '', '', '', 'X', '', '', '', ''] });
  await eventually(async () => expect(await asked()).toHaveLength(1));
  expect(await cy.playMove(cy.shown(), { square: 8 })).toMatchObject({ ok: true });
  await steer('release', { hold: 'mine' });
  expect(await mine).toMatchObject({ ok: false });
  // The refusal has to undo both parts: square 0 is empty again, and the seat belongs to the one
  // whose move counted.
  await eventually(() =>
    expect(me.shown().game).toMatchObject({ o: cy.id, board: ['', '', '', '', 'X', '', '', '', 'O'] }),
  );
});

test('a guess whose answer was lost counts as made, and one that was made before is refused', async () => {
  const { me, bo, network, chatId } = await group();
  await bo.api.startGame(chatId, 'wordguess');
  await eventually(() => expect(me.shown()?.game).toBeTruthy());
  // The guess reaches the service, as the other player sees below, but its answer doesn't come
  // back.
  network.be({ answerLost: 1 });
  const guessed = me.playMove(me.shown(), { word: 'CRANE' });
  // The marks are empty until the service has judged the word.
  expect(me.shown().game).toMatchObject({ guesses: [{ userId: me.id, word: 'CRANE', marks: [] }] });
  await eventually(() => expect(bo.shown().game).toMatchObject({ guesses: [{ word: 'CRANE' }] }));
  network.be({});
  expect(await guessed).toMatchObject({ ok: true });
  expect(me.shown().game).toMatchObject({ guesses: [{ marks: { length: 5 } }] });
  // The same word again is a new move, not another try of the first, so here the refusal has to
  // come through.
  expect(await me.playMove(me.shown(), { word: 'CRANE' })).toMatchObject({ ok: false });
});
