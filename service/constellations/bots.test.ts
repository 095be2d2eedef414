/*
 * Runs bot commands and button presses against a started server and checks who gets an answer.
 * Each test calls start first, then guild, which signs somebody in and returns helpers bound to
 * that person's view of one constellation. Replies are read back over the message route, as a
 * member would read them.
 */
import type { ConstellationCard, ConstellationDetail } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { signIn, start } from '../../test/visitors';

/**
 * The nebulas are those this person saw at the time of the call. For another name, nebula gives
 * undefined.
 */
async function guild(username: string) {
  const me = await signIn(username);
  const { constellations } = (await me.ask('GET', '/constellations')).json;
  const { id } = constellations.find(({ name }: ConstellationCard) => name === 'Paper Lanterns Guild');
  const cx: ConstellationDetail = (await me.ask('GET', `/constellations/${id}`)).json.constellation;
  const nebula = (name: string) => cx.nebulas.find((one) => one.name === name);
  const talk = async (name: string): Promise<Message[]> =>
    (await me.ask('GET', `/conversations/${nebula(name)?.conversationId}/messages`)).json.messages;
  const run = (input: string, nebulaId = nebula('landing')?.id) =>
    me.ask('POST', `/constellations/${id}/commands/run`, { nebulaId, input });
  return { me, id, cx, nebula, talk, run };
}

test('a bot answers where it was asked, refuses, or stays silent', async () => {
  await start();
  const { talk, run, id, me } = await guild('maya');
  const { commands } = (await me.ask('GET', `/constellations/${id}/commands`)).json;
  expect(commands).toContainEqual(
    expect.objectContaining({ name: 'tide', bot: expect.objectContaining({ displayName: 'Harbourmaster' }) }),
  );
  // The handler compares command names exactly, so this passes only if parsing turns the capitals
  // into small letters.
  expect((await run('/TIDE East pier')).json).toEqual({ delivered: true });
  expect((await talk('landing')).at(-1)?.body).toContain('East pier');
  expect((await run('/fog')).json).toEqual({ delivered: false });
  // The same nebula took /tide above, so this 403 comes from the command and not from the right to
  // write.
  expect(await run('/gate')).toMatchObject({ status: 403, json: { message: expect.any(String) } });
  expect((await run('/dance')).status).toBe(404);
  expect((await run('/tide', 'elsewhere')).status).toBe(404);
  const { run: runAsOfficer } = await guild('theo');
  expect((await runAsOfficer('/gate')).json).toEqual({ delivered: true });
});

test('only the buttons that stand under a message can be pressed, and only by who sees it', async () => {
  await start();
  const { talk, id, me } = await guild('maya');
  const asked = (await talk('landing')).find(({ buttons }) => buttons);
  const press = (button: string, who = me) =>
    who.ask('POST', `/constellations/${id}/messages/${asked?.id}/buttons/${button}`);
  expect((await press('sail')).json).toEqual({ delivered: true, message: expect.stringContaining('Maya') });
  expect((await press('bell')).json).toEqual({ delivered: false });
  expect((await press('sink')).status).toBe(403);
  // Plain objects inherit a toString, so this id must be looked for among the message's own
  // buttons first.
  expect((await press('toString')).status).toBe(404);
  expect((await press('sail', await signIn('priya'))).status).toBe(404);
});
