/*
 * Checks how the night side hangs together with the rest, and that a row under somebody's finger
 * isn't moved when others act. The long last test repeats one pattern for voice, forum threads,
 * friends and members: wait for a row, start `leavesFingerAlone` on it, let another person do what
 * would move the rows, then await the answer. `ilva` watches throughout, while `joram` or `anka`
 * causes the change.
 */
import type { ConstellationDetail } from '@/core/constellationRecords';
import { button, expect, field, leavesFingerAlone, restingPlace, test } from './test';

test('the night side has each of its first screens once, and leads home', async ({ as }) => {
  const maya = await as('maya');
  await button(maya, /^Constellations/).click();
  const tab = (name: string | RegExp) => maya.getByRole('tab', { name });
  await tab('Constellations').click();
  for (const name of ['You', /^Inbox/, 'You', 'Constellations', 'You']) {
    await tab(name).click();
    await expect(tab(name)).toHaveAttribute('aria-selected', 'true');
  }
  // Three screens make three tab lists, hidden ones included; a screen built anew for each of the
  // taps above would add more.
  await expect(maya.getByRole('tablist', { includeHidden: true })).toHaveCount(3);
  await tab('Constellations').click();
  await maya.keyboard.press('Escape');
  // One Escape leads out, however many tabs were visited.
  await expect(maya).toHaveURL(/\/chats$/);
  await expect(button(maya, /^Theo Marchetti/)).toBeVisible();
});

test('what is opened from the night side has the whole window, and is as dark', async ({ as }) => {
  const maya = await as('maya', { wide: true, path: '/constellations/you' });
  await button(maya, 'Edit profile').click();
  const title = maya.getByRole('heading', { name: 'Edit profile' });
  await expect(title).toBeVisible();
  // Beside a list, the heading would start further to the right than 100 px.
  expect((await title.boundingBox())?.x).toBeLessThan(100);
  await button(maya, 'Back').click();
  await expect(button(maya, 'Edit profile')).toBeVisible();
});

test('no tap by night meets somebody or something else because others move the rows just then', async ({
  as,
  control,
  request,
}) => {
  const chats = ['joram', 'kaya'].map((key) => ({ key, members: ['ilva', key] }));
  const seeded = await control<{ constellations: [string]; chats: Record<string, string> }>('seed', {
    people: ['anka', 'ilva', 'joram', 'kaya'].map((username) => ({ username })),
    friendships: [['anka', 'ilva'], ...chats.map(({ members }) => members)],
    chats,
    messages: [{ chat: 'joram', from: 'joram', body: 'Hello' }],
    constellations: [
      { name: 'Yard', owner: 'ilva', members: { anka: [], joram: [] }, template: 'gaming', forum: true },
    ],
  });
  // In a second call, so that kaya's message comes after joram's and joram has somebody to
  // overtake later.
  await control('seed', { messages: [{ chat: 'ilva+kaya', from: 'kaya', body: 'Hello' }] });
  const path = `/constellations/${seeded.constellations[0]}`;
  const [ilva, joram] = await Promise.all([as('ilva', { path }), as('joram', { path })]);

  const beneath = button(ilva, /^Squad Up, voice/);
  await expect(beneath).toBeVisible();
  // Not awaited here: it has to be watching while joram joins, and is asked for its answer only
  // afterwards.
  const pushed = leavesFingerAlone(beneath);
  await button(joram, /^Campfire, voice/).click();
  await button(joram, 'Join voice').click();
  expect(await pushed).toBe(true);

  const { token } = await control<{ token: string }>('session', { username: 'joram' });
  const headers = { Authorization: `Bearer ${token}` };
  const answer = await request.get(path, { headers });
  const { constellation } = (await answer.json()) as { constellation: ConstellationDetail };
  const { id, conversationId } = constellation.nebulas.find(({ kind }) => kind === 'forum') ?? {};
  const ask = async (to: string, data: object) => (await request.post(to, { headers, data })).json();
  // The thread made last is `Newer`, so a reply to `Older` is what gives the forum cause to swap
  // the two.
  for (const title of ['Older', 'Newer']) {
    const { thread } = await ask(`${path}/nebulas/${id}/threads`, { title });
    await ask(`/conversations/${conversationId}/messages`, { threadId: thread.id, body: 'Hello' });
  }
  const forum = `${path}/nebula/${id}`;
  await Promise.all([ilva.goto(forum), joram.goto(forum)]);
  await button(joram, /^Older/).click();
  const reply = joram.getByRole('textbox', { name: /^Reply / });
  await expect(reply).toBeVisible();
  const newer = button(ilva, /^Newer/);
  await expect(newer).toBeVisible();
  const passed = leavesFingerAlone(newer);
  await reply.fill('Any news?');
  await button(joram, 'Send').click();
  expect(await passed).toBe(true);

  await Promise.all([ilva.goto(path), joram.goto(`/chat/${seeded.chats.joram}`)]);
  await button(ilva, /^Home, back/).click({ button: 'right' });
  await button(ilva, 'All chats').click();
  await expect(field(joram)).toBeVisible();
  const friend = button(ilva, /^kaya, 1 unread/).last();
  await expect(friend).toBeVisible();
  // The row has to have stopped first, or the movement of the opening list could be taken for a
  // push.
  await restingPlace(friend);
  const overtaken = leavesFingerAlone(friend);
  await field(joram).fill('Are you there?');
  await button(joram, 'Send').click();
  expect(await overtaken).toBe(true);

  await ilva.goto(`${path}/members`);
  const member = button(ilva, /^joram, Online/);
  await expect(member).toBeVisible();
  const joined = leavesFingerAlone(member);
  // Opening the app brings anka online, a name that sorts before joram's and could push the row
  // down.
  await as('anka');
  expect(await joined).toBe(true);
});
