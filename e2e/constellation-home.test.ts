import type { APIRequestContext, Page } from '@playwright/test';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { button, expect, field, test } from './test';

type Control = <T>(name: string, body: object) => Promise<T>;

/** Two constellations of one owner, which a member has joined. */
async function found(control: Control, request: APIRequestContext, owner: string, member: string) {
  await control('seed', { people: [{ username: owner }, { username: member }] });
  const calls = async (username: string) => {
    const { token } = await control<{ token: string }>('session', { username });
    return async <T>(method: string, path: string, data = {}) => {
      const answer = await request.fetch(path, {
        method,
        data,
        headers: { Authorization: `Bearer ${token}` },
      });
      expect(answer.ok(), `${method} ${path}`).toBe(true);
      return (await answer.json()) as T;
    };
  };
  const [asOwner, asMember] = [await calls(owner), await calls(member)];
  const founded = [];
  for (const name of ['Northern Lights', 'Harbour Choir']) {
    const about = { name, template: 'blank', visibility: 'public', type: null, tags: [], description: null };
    const { constellation } = await asOwner<{ constellation: ConstellationDetail }>(
      'POST',
      '/constellations',
      about,
    );
    await asMember('POST', `/constellations/${constellation.id}/join`);
    founded.push(constellation);
  }
  return { founded: founded as [ConstellationDetail, ConstellationDetail], asOwner };
}

const at = (page: Page) => new URL(page.url()).pathname;

test('who flies to the constellations and home again finds the open chat as it was', async ({ as }) => {
  const page = await as('maya', { wide: true });
  await button(page, /^Priya Raman/).click();
  await field(page).fill('One moment');
  const chat = at(page);
  await button(page, /^Constellations/).click();
  await button(page, /^All constellations|^Home, back to Quivel/)
    .first()
    .waitFor();
  await button(page, /^Quivel home|^Home, back to Quivel/).click();
  await expect(field(page)).toHaveValue('One moment');
  await expect(field(page)).toBeVisible();
  expect(at(page)).toBe(chat);
});

test('who is removed deep inside a constellation is at all of them, with nothing beneath', async ({
  as,
  control,
  request,
}) => {
  const { founded } = await found(control, request, 'olaf', 'nora');
  const [{ id, name, nebulas }] = founded;
  const page = await as('nora', { path: '/constellations' });
  await page.goto(`/constellations/${id}`);
  await button(page, new RegExp(`^${nebulas[0]?.name}`)).click();
  await expect(page.getByText(name).filter({ visible: true })).toBeVisible();
  expect(at(page)).toContain('/nebula/');
  await control('emit', {
    to: ['nora'],
    event: 'constellation:removed',
    payload: { constellationId: id, reason: 'kicked' },
  });
  await expect(page.getByText('You were removed from that constellation.')).toBeVisible();
  await expect(page).toHaveURL(/\/constellations$/);
  await button(page, /^Home, back to Quivel/).click();
  await expect(page).toHaveURL(/\/chats$/);
});

test('news of another constellation show at its icon, and are there after a press', async ({
  as,
  control,
  request,
}) => {
  const { founded, asOwner } = await found(control, request, 'pia', 'sven');
  const [here, there] = founded;
  const page = await as('sven', { path: `/constellations/${here.id}` });
  await expect(button(page, `${here.name}, open now`)).toBeVisible();
  await expect(button(page, there.name)).toBeVisible();
  const chat = there.nebulas[0]?.conversationId;
  await asOwner('POST', `/conversations/${chat}/messages`, { body: 'Rehearsal at eight', clientId: 'one' });
  await button(page, `${there.name}, new messages`).click();
  await expect(button(page, `${there.nebulas[0]?.name}, 1 new`)).toBeVisible();
});
