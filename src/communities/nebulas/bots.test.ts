import type { Message } from '@/core/records';
import { eventually, localService } from '../../../test/client';

const { steer, signIn, calls } = localService();

let names = 0;

/** Somebody alone with a bot in the first nebula of their constellation. */
async function captain() {
  const me = `captain${++names}`;
  const { constellations } = await steer<{ constellations: string[] }>('seed', {
    people: [{ username: me }],
    constellations: [{ name: 'Pier', owner: me, members: { harbourmaster: [] } }],
  });
  const client = await signIn(me);
  const c = await client.loadDetail(constellations[0] ?? '');
  const n = c?.nebulas[0];
  const commands = await client.integrations.commands(c?.id ?? '');
  if (!c || !n || !commands.ok) throw new Error('no nebula');
  const chatId = n.conversationId;
  const send = (text: string, known = commands.data.commands) => {
    client.writeText(chatId, text);
    client.sendInNebula(c.id, n, text, known);
  };
  const toast = () => client.useCx.getState().toast;
  return { ...client, c, n, chatId, send, toast, text: () => client.writingIn(chatId).text };
}

test('a command goes to the bot, and any other text to the people', async () => {
  const me = await captain();
  const asked = await calls();
  const sent = async () =>
    (await asked()).flatMap(({ method, path, body }) => (method === 'POST' ? [{ path, body }] : []));
  me.startReply(me.chatId, { id: 'm', senderId: 'x', attachments: [] } as unknown as Message);
  me.send('/Tide at the PIER');
  expect(me.writingIn(me.chatId)).toMatchObject({ text: '' });
  expect(me.writingIn(me.chatId).reply).toBeUndefined();
  await eventually(async () =>
    expect(await sent()).toEqual([
      {
        path: `/constellations/${me.c.id}/commands/run`,
        body: { nebulaId: me.n.id, input: '/Tide at the PIER' },
      },
    ]),
  );
  me.send('/dance');
  me.send('/tide', []);
  const path = `/conversations/${me.chatId}/messages`;
  await eventually(async () => expect((await sent()).slice(1)).toMatchObject([{ path }, { path }]));
});

test('a refused command stands in front of what was written since, and a silent bot is told of', async () => {
  const me = await captain();
  const path = '/constellations/*/commands/run';
  await steer('answer', { method: 'POST', path, status: 403, body: { message: 'No.' }, hold: 'bot' });
  me.send('/tide');
  me.writeText(me.chatId, 'Hello');
  await steer('release', { hold: 'bot' });
  await eventually(() => expect(me.text()).toBe('/tide\nHello'));
  expect(me.toast()).toBe('No.');
  me.send('/fog');
  await eventually(() => expect(me.toast()).toBe("The bot didn't answer. It may be offline."));
  expect(me.text()).toBe('');
});

test('a pressed button tells what came of it', async () => {
  const me = await captain();
  me.send('/muster');
  const newest = () => me.chatMessages(me.chatId).list.at(-1) as Message;
  await eventually(async () => {
    await me.loadLatest(me.chatId);
    expect(newest().buttons).toHaveLength(4);
  });
  for (const [button, told] of [
    ['sail', /list/],
    ['bell', /^The bot didn't answer. Try again in a moment.$/],
    ['sink', /captain/],
  ] as const) {
    await me.pressButton(me.c.id, newest(), button);
    expect(me.toast()).toMatch(told);
  }
});
