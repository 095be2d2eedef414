/*
 * Tests what the app does when drawing or loading fails. The first test hands incomplete data to a
 * message, the scheduled messages and a profile, and checks that each failure stays in its place
 * and can be left. The second lets the first calls fail and expects a link to arrive all the same.
 * Prepared answers have to be set before the page asks, while an emitted event needs a page that
 * is already open.
 */
import type { ConstellationDetail } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { button, expect, message, pair, type Seeded, test } from './test';

test('what cannot be drawn ends only itself, and there is a way out of it', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('ada', 'bo', ['Good morning']));
  const { user: bo } = await control<{ user: { id: string } }>('session', { username: 'bo' });
  const answer = (path: string, body: object) =>
    control('answer', { method: 'GET', path, times: 99, status: 200, body });
  // Two and a half hours ahead (9,000,000 milliseconds), so the message still counts as scheduled.
  const sendAt = new Date(Date.now() + 9e6).toISOString();
  await answer(`/conversations/${chats.chat}/scheduled`, {
    scheduled: [{ id: 's', body: {}, sendAt, failed: null }],
  });
  await answer(`/users/${bo.id}/profile`, { id: bo.id });
  const page = await as('ada', { path: `/chat/${chats.chat}` });
  const failure = page.getByRole('heading', { name: 'Something went wrong' });

  // A poll with a question and nothing else; the cast keeps the type check from objecting.
  const poll = { question: 'Where?' } as Message['poll'];
  const sent = {
    body: '',
    createdAt: new Date().toISOString(),
    attachments: [],
    mentions: [],
    reactions: [],
  };
  // The chat must be on screen before the event is sent, or nobody would be there to receive it.
  await expect(message(page, 'Good morning')).toBeVisible();
  await control('emit', {
    to: ['ada'],
    event: 'message:new',
    payload: {
      message: { id: 'vote', conversationId: chats.chat, senderId: bo.id, poll, ...sent },
      people: [],
    },
  });
  await expect(page.getByText("This message can't be shown.")).toBeVisible();

  await button(page, '1 scheduled message. Show them').click();
  await expect(failure).toBeVisible();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Close' }).click();
  await expect(failure).toBeHidden();

  await button(page, /profile/)
    .first()
    .click();
  await button(page, 'Try again').click();
  await expect(failure).toBeVisible();
  await button(page, 'Back').click();
  await expect(failure).toBeHidden();
  await expect(message(page, 'Good morning')).toBeVisible();
});

test('a link to a chat or a nebula leads there, though the first calls fail', async ({ as, control }) => {
  const { chats, constellations } = await control<Seeded & { constellations: string[] }>('seed', {
    ...pair('cato', 'dora', ['Good evening']),
    constellations: [{ name: 'Night Shift', owner: 'cato' }],
  });
  const { token } = await control<{ token: string }>('session', { username: 'cato' });
  // Two calls get a 500 and the third goes through, so the link works only if the app asks again.
  const fail = (path: string) => control('answer', { method: 'GET', path, times: 2, status: 500, body: {} });
  const cato = await as('cato', { path: '/' });
  const answer = await cato.request.get(`/constellations/${constellations[0]}`, {
    headers: { Authorization: `Bearer ${token}` },
  });
  const { constellation } = (await answer.json()) as { constellation: ConstellationDetail };

  await fail('/conversations');
  await cato.goto(`/chat/${chats.chat}`);
  await expect(message(cato, 'Good evening')).toBeVisible();
  await fail('/constellations/chats/*');
  // Addressed like a chat, though the id belongs to a nebula; the app has to find its
  // constellation and move there.
  await cato.goto(`/chat/${constellation.nebulas[0]?.conversationId}`);
  await expect(cato).toHaveURL(/constellations/);
});
