/*
 * Plays out whole stories between several signed-in people: gates, onboarding, unread counts,
 * joining, and templates with voice. Every test starts the server, signs people in and acts over
 * the routes, then compares what different people get back. Ids are found by name through the
 * lists a person can see, so a lookup depends on who does it. Where live events matter, a socket
 * is connected and listening before the action that should reach it.
 */
import type { ConstellationCard, ConstellationDetail } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { upgradeEvents } from '@/rules';
import { eventually } from '../../test/client';
import { connect, next, type SignedIn, signIn, start } from '../../test/visitors';

const cards = async (me: SignedIn): Promise<ConstellationCard[]> =>
  (await me.ask('GET', '/constellations')).json.constellations;
/**
 * Gives an empty id when the person's own list has no such constellation, so a wrong name shows up
 * only in the requests that follow.
 */
const idOf = async (me: SignedIn, name: string) =>
  (await cards(me)).find((card) => card.name === name)?.id ?? '';
const detail = async (me: SignedIn, id: string): Promise<ConstellationDetail> =>
  (await me.ask('GET', `/constellations/${id}`)).json.constellation;
/**
 * Throws instead of giving undefined, so a nebula that somebody can't see stops the test with its
 * name.
 */
const nebula = ({ nebulas }: ConstellationDetail, name: string) => {
  const found = nebulas.find((one) => one.name === name);
  if (!found) throw new Error(`No nebula ${name}`);
  return found;
};
const names = (list: { name: string }[]) => list.map(({ name }) => name);

test('a member sees, reads and hears only the nebulas whose gates are open to them', async () => {
  await start();
  const [kofi, maya, jonas] = [await signIn('kofi'), await signIn('maya'), await signIn('jonas')];
  const id = await idOf(kofi, 'Paper Lanterns Guild');
  const whole = await detail(kofi, id);
  expect(names(whole.nebulas)).toEqual(expect.arrayContaining(['officers', 'high-tower', 'harbour']));

  const mine = await detail(maya, id);
  expect(names(mine.nebulas)).toContain('harbour');
  expect(names(mine.nebulas)).not.toContain('high-tower');
  // The whole answer is searched as text, so these words may not turn up in roles, categories or
  // any other field either.
  expect(JSON.stringify(mine)).not.toMatch(/officers|Bridge/);

  // Waiting for the connection matters: a message sent earlier could miss this socket, and the
  // check for silence below would prove nothing.
  const socket = connect({ token: maya.token, version: '1.0.0' });
  await next(socket, 'connect');
  const heard: unknown[] = [];
  socket.onAny((...event) => heard.push(event));
  // The id has to come from kofi's view, as maya's own list doesn't hold this nebula.
  const { conversationId } = nebula(whole, 'officers');
  await kofi.ask('POST', `/conversations/${conversationId}/messages`, { body: 'Keep it quiet, @maya' });
  const landing = nebula(whole, 'landing').conversationId;
  await kofi.ask('POST', `/conversations/${landing}/messages`, { body: 'Hello @everyone' });
  // The second message marks the end of the wait. Once it has arrived, the one sent before it has
  // had its chance, so its absence means something.
  await eventually(() => expect(JSON.stringify(heard)).toContain('Hello'));
  expect(JSON.stringify(heard)).not.toContain('quiet');
  for (const path of [
    `/conversations/${conversationId}/messages`,
    `/constellations/chats/${conversationId}`,
  ]) {
    // The path stands beside the status so that a failure says which of the two routes let her in.
    expect([path, (await maya.ask('GET', path)).status]).toEqual([path, 404]);
  }
  // The id is taken from maya's list, since a lookup in a list without it would give an empty id
  // and ask for something else.
  expect(
    (await jonas.ask('GET', `/constellations/${await idOf(maya, 'Tidepool Study Circle')}`)).status,
  ).toBe(404);
});

test('answers give roles, roles open nebulas, and another answer shuts them again', async () => {
  await start();
  const maya = await signIn('maya');
  const id = await idOf(maya, 'Paper Lanterns Guild');
  const [question] = (await detail(maya, id)).onboarding?.questions ?? [];
  const answer = async (label: string) => {
    const picked = question?.answers.find((one) => one.label === label)?.id;
    // The made-up second id has to be ignored. With done false, the questions left out are not
    // demanded yet.
    const form = { answers: { [question?.id ?? '']: [picked, 'unknown'] }, done: false };
    return (await maya.ask('POST', `/constellations/${id}/onboarding/answers`, form)).json.constellation;
  };
  expect(names((await answer('Fast')).nebulas)).toContain('high-tower');
  // This replaces the answer before it, so the role that came with Fast has to go as the one for
  // Slowly arrives.
  const slow = await answer('Slowly');
  expect(names(slow.nebulas)).toContain('harbour');
  expect(names(slow.nebulas)).not.toContain('high-tower');

  // One that I shut myself isn't opened by the answer to another question.
  const [early] = slow.roles.filter(({ name }: { name: string }) => name === 'Early boat');
  // The list replaces the roles that maya can pick herself. The one from Slowly isn't in it, so
  // she puts it down and harbour closes.
  const { constellation } = (await maya.ask('PUT', `/constellations/${id}/me/roles`, { roleIds: [early.id] }))
    .json;
  expect(names(constellation.nebulas)).not.toContain('harbour');
  const [, when] = slow.onboarding.questions;
  const evening = { answers: { [when.id]: [when.answers[1].id] }, done: false };
  // The first answer is still Slowly, before and after this request. Its role counts as unchanged
  // and therefore isn't handed out again.
  const after = (await maya.ask('POST', `/constellations/${id}/onboarding/answers`, evening)).json;
  expect(names(after.constellation.nebulas)).not.toContain('harbour');
});

test('a message counts for its readers until they have read it, with an alert by their own wishes', async () => {
  await start();
  const [maya, kofi] = [await signIn('maya'), await signIn('kofi')];
  const id = await idOf(maya, 'Lantern Street');
  const { conversationId, id: nid } = nebula(await detail(kofi, id), 'over-the-fence');
  // Clears what was unread from the start, so the counts below come from the three new messages
  // alone.
  await kofi.ask('POST', `/constellations/${id}/read`);
  await kofi.ask('PUT', `/constellations/${id}/nebulas/${nid}/notify`, { level: 'mentions' });
  const socket = connect({ token: kofi.token, version: '1.0.0' });
  await next(socket, 'connect');
  const alerts: unknown[] = [];
  socket.on('constellation:activity', ({ alert }) => alerts.push(alert));
  for (const body of ['One', 'Two, @kofi', 'Three, @night owl']) {
    await maya.ask('POST', `/conversations/${conversationId}/messages`, { body });
  }
  // The first message still causes an event, only without an alert. The level decides what alerts,
  // not what is counted, hence 3 unread but 2 mentions.
  await eventually(() => expect(alerts).toEqual([undefined, 'mention', 'mention']));
  const card = async () => (await cards(kofi)).find((one) => one.id === id);
  expect(await card()).toMatchObject({ unreadCount: 3, mentionCount: 2 });
  expect((await kofi.ask('GET', '/constellations/mentions')).json.unread).toBe(2);
  await kofi.ask('POST', `/conversations/${conversationId}/read`);
  expect(await card()).toMatchObject({ unreadCount: 0, mentionCount: 0 });
  // Writing works here, so the 403 below belongs to the notice board and not to kofi as such.
  expect((await kofi.ask('POST', `/conversations/${conversationId}/messages`, { body: 'Hi' })).status).toBe(
    200,
  );
  const board = nebula(await detail(kofi, id), 'notice-board').conversationId;
  expect((await kofi.ask('POST', `/conversations/${board}/messages`, { body: 'Hi' })).status).toBe(403);
});

test('people come in by the open door, by asking, by invite and by link, and are greeted', async () => {
  await start();
  const [maya, rafa] = [await signIn('maya'), await signIn('rafa')];
  const { suggestions } = (await maya.ask('GET', '/constellations/discover')).json;
  const [bread, hill] = ['Sourdough Society', 'Observatory Hill'].map(
    (name) => suggestions.find((entry: { name: string }) => entry.name === name).id,
  );
  const { invites } = (await maya.ask('GET', '/constellations')).json;
  const join = async (id: string) => (await maya.ask('POST', `/constellations/${id}/join`, {})).json;
  // Asking gives no constellation back, only the note that the request was made. The invited join
  // and the open one below return the constellation at once.
  expect(await join(hill)).toEqual({ requested: true });
  expect((await join(invites[0].constellation.id)).constellation.me.owner).toBe(false);
  const { constellation } = await join(bread);
  const chat = nebula(constellation, 'general').conversationId;
  const { messages } = upgradeEvents((await maya.ask('GET', `/conversations/${chat}/messages`)).json);
  // The greeting is an event message in the chat, with the newcomer as its sender.
  expect(messages.at(-1)).toMatchObject({
    senderId: maya.id,
    event: { type: 'cxJoined' },
  } as Partial<Message>);
  // Joining isn't the same as being welcomed: this stays null until the welcome route is called.
  expect(constellation.welcomedAt).toBeNull();

  const hidden = await idOf(maya, 'Lantern Street');
  // Without an invite the join fails as if nothing were there. The link below opens the same
  // constellation, and leaving closes it again.
  expect((await rafa.ask('POST', `/constellations/${hidden}/join`, {})).status).toBe(404);
  expect((await rafa.ask('POST', '/constellations/links/LANTERN41/join')).json.constellation.id).toBe(hidden);
  await rafa.ask('POST', `/constellations/${hidden}/leave`);
  expect((await rafa.ask('GET', `/constellations/${hidden}`)).status).toBe(404);
  expect((await rafa.ask('GET', '/constellations/links/nothing1')).status).toBe(404);
});

test('a template becomes a whole constellation, and its voice nebula a room', async () => {
  await start();
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const form = {
    name: 'Campfire',
    template: 'gaming',
    visibility: 'invite',
    type: null,
    tags: [],
    description: null,
  };
  const made: ConstellationDetail = (await maya.ask('POST', '/constellations', form)).json.constellation;
  // The form names no colour, so both values have to be filled in while the constellation is made.
  expect(made).toMatchObject({ color: 'violet', accent: 'violet', me: { owner: true } });
  expect(made.nebulas).toHaveLength(8);
  const socket = connect({ token: theo.token, version: '1.0.0' });
  await next(socket, 'connect');
  // The wait begins before the invite is sent and is awaited after it, so the event can't slip
  // past in between.
  const invited = next<{ invite: { id: string } }>(socket, 'constellation:invited');
  await maya.ask('POST', `/constellations/${made.id}/invites`, { userIds: [theo.id] });
  expect((await invited).invite).toMatchObject({ constellation: { id: made.id }, by: { id: maya.id } });
  const joined: ConstellationDetail = (await theo.ask('POST', `/constellations/${made.id}/join`, {})).json
    .constellation;
  // A newcomer doesn't get every nebula of the template.
  expect(names(joined.nebulas)).not.toContain('minecraft');

  const voice: { userIds: string[] }[] = [];
  socket.on('constellation:voice', (event) => voice.push(event.voice));
  const { id } = nebula(made, 'Squad Up');
  const { call } = (await maya.ask('POST', `/constellations/${made.id}/nebulas/${id}/voice`)).json;
  expect((await detail(theo, made.id)).voice).toMatchObject([{ nebulaId: id, userIds: [maya.id] }]);
  await maya.ask('POST', `/calls/${call.id}/leave`);
  // The exact list allows two events and no more: maya alone in the room, then nobody.
  await eventually(() => expect(voice.map(({ userIds }) => userIds)).toEqual([[maya.id], []]));
});
