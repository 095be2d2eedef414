/*
 * Checks that messages which failed in a short network gap go out later without being asked for,
 * and in order. `inGap` makes sending fail while other requests still reach the service, so the
 * live connection can stay up. Each test sends during the gap, ends it, and then compares what the
 * server holds with what is left in the outbox.
 */
import { eventually, localService } from '../../../test/client';

const { signIn, steer } = localService();

/** One of two friends, whose messages don't get through until `end`, though nothing else breaks. */
async function inGap(names: [string, string]) {
  const { chats } = await steer<{ chats: { chat: string } }>('seed', {
    people: names.map((username) => ({ username })),
    friendships: [names],
    chats: [{ key: 'chat', members: names }],
  });
  const chatId = chats.chat;
  const me = await signIn(names[0]);
  // Taken before the spy replaces `fetch`; otherwise the mock would call itself for the requests
  // it lets through.
  const real = fetch;
  const gap = jest.spyOn(globalThis, 'fetch').mockImplementation((url, options) => {
    // Loading the same path is a GET and still works, so `arrived` can ask the server even during
    // the gap.
    const isMessage = options?.method === 'POST' && String(url).endsWith('/messages');
    return isMessage ? Promise.reject(new TypeError('Failed to fetch')) : real(url, options);
  });
  const arrived = async () => {
    const page = await me.api.loadMessages(chatId);
    return page.ok ? page.data.messages.map(({ body }) => body) : [];
  };
  return { me, chatId, arrived, end: () => gap.mockRestore() };
}

// Gives `fetch` back even when a test fails before it calls `end`.
afterEach(() => jest.restoreAllMocks());

test('what broke off in a gap too short to end the connection goes out by itself', async () => {
  const { me, chatId, arrived, end } = await inGap(['ida', 'jon']);
  me.startRealtime();
  await eventually(() => expect(me.useStore.getState().connected).toBe(true));
  await me.sendText(chatId, 'From the lift');
  expect(Object.values(me.useOutbox.getState().items)).toMatchObject([{ status: 'failed', offline: true }]);
  end();
  await eventually(() => expect(me.useOutbox.getState().items).toEqual({}));
  expect(await arrived()).toEqual(['From the lift']);
});

test('what is written after a gap doesn’t overtake what broke off in it', async () => {
  const { me, chatId, arrived, end } = await inGap(['kim', 'lou']);
  await Promise.all([me.sendText(chatId, 'One'), me.sendText(chatId, 'Two')]);
  end();
  // Nothing else prompts the first two here: sending "Three" must get them out ahead of itself.
  await me.sendText(chatId, 'Three');
  expect(await arrived()).toEqual(['One', 'Two', 'Three']);
  expect(me.useOutbox.getState().items).toEqual({});
});
