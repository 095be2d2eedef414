/*
 * Follows one member's page through a nebula, while in the first test the owner acts over plain
 * HTTP, without a page of their own. What counts as unread is read from the server with the
 * member's token, so it shows what the page has reported and not merely what it draws. The first
 * test runs through reading, a timeout and removal; the others cover messages that came
 * unannounced and a window that changes between narrow and wide.
 */
import type { ConstellationDetail } from '@/core/constellationRecords';
import { button, expect, field, message, PHONE, test, WIDE } from './test';

test('who comes back sees what is new, has to pause, writes on, and is removed in the middle of a word', async ({
  as,
  control,
  request,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: [{ username: 'quentin' }, { username: 'runa' }],
    constellations: [{ name: 'Quay', owner: 'quentin', members: { runa: [] } }],
  });
  const path = `/constellations/${constellations[0]}`;
  const headersOf = async (username: string) => {
    const { token } = await control<{ token: string }>('session', { username });
    return { Authorization: `Bearer ${token}` };
  };
  const [quentin, runa] = [await headersOf('quentin'), await headersOf('runa')];
  const look = async () => {
    const answer = await request.get(path, { headers: runa });
    const { constellation } = (await answer.json()) as { constellation: ConstellationDetail };
    return constellation;
  };
  const { members, nebulas } = await look();
  const runaId = members.find(({ user }) => user.username === 'runa')?.user.id;
  const chat = `/conversations/${nebulas[0]?.conversationId}/messages`;
  // The address goes along as the message of the assertion, so a refused request names itself.
  const asOwner = async (to: string, data = {}) =>
    expect((await request.post(to, { headers: quentin, data })).ok(), to).toBe(true);
  const write = (body: string) => asOwner(chat, { body, clientId: body });
  const unread = async () => (await look()).nebulas[0]?.unreadCount;

  await write('Read long ago');
  const page = await as('runa', { path });
  await button(page, /^general/).click();
  await message(page, 'Read long ago').waitFor();
  // Must be at 0 first, or the 2 expected further down couldn't stand for the two tides alone.
  await expect.poll(unread).toBe(0);

  // Nobody reads what another screen covers.
  await button(page, 'Members').click();
  await button(page, /^quentin/).waitFor();
  await write('Low tide');
  await write('High tide');
  // Gives the page time to report the messages as read by mistake; a poll for 2 could pass before
  // that happened.
  await page.waitForTimeout(300);
  expect(await unread()).toBe(2);
  await page.goBack();
  await message(page, 'High tide').waitFor();
  await expect.poll(unread).toBe(0);

  await button(page, 'Back to Quay').click();
  await write('Fresh fish');
  // The exact name waits until the app has heard of the message, so the nebula is opened with
  // something unread in it.
  await button(page, 'general, 1 new').click();
  await expect(page.getByLabel(/^New messages since you left at /)).toBeVisible();
  await expect(button(page, /^Jump to first unread, 1 new since /)).toBeVisible();
  await button(page, 'Mark as read').click();
  await expect(page.getByLabel(/^New messages since you left at /)).toBeHidden();

  await field(page).fill('Half a wor');
  await control('set', { timeoutMs: 4000 });
  await asOwner(`${path}/members/${runaId}/timeout`, { length: '1h' });
  // An hour is asked for, but `timeoutMs` makes it 4 seconds: `0:04` fits the pattern, `59:59`
  // wouldn't.
  await expect(page.getByText(/^You're timed out for 0:0\d$/)).toBeVisible();
  await expect(field(page)).toBeHidden();
  // Hidden, the field is still in the page and keeps the draft, which `d` then carries on to `Half
  // a word`.
  await expect(field(page)).toHaveValue('Half a wor');
  await control('set', { timeoutMs: null });

  await field(page).press('d');
  await asOwner(`${path}/members/${runaId}/kick`);
  await expect(page.getByText(/^You were removed from /)).toBeVisible();
  await expect(page).toHaveURL(/\/constellations$/);
});

test('what came while nobody told the app is new all the same to whoever opens its nebula', async ({
  as,
  control,
  request,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: [{ username: 'sanna' }, { username: 'silas' }],
    constellations: [{ name: 'Slipway', owner: 'silas', members: { sanna: [] } }],
  });
  const path = `/constellations/${constellations[0]}`;
  const { token } = await control<{ token: string }>('session', { username: 'sanna' });
  const general = async () => {
    const answer = await request.get(path, { headers: { Authorization: `Bearer ${token}` } });
    const { constellation } = (await answer.json()) as { constellation: ConstellationDetail };
    return constellation.nebulas[0];
  };
  const sanna = await as('sanna', { path });
  await button(sanna, /^general/).waitFor();
  const chat = (await general())?.conversationId;
  // Put in by `seed` once the page has its list, and not posted as in the first test, so opening
  // the nebula has to bring up the 30 by itself.
  await control('seed', { messages: [{ chat, from: 'silas', count: 30, unread: 30 }] });
  await button(sanna, /^general/).click();
  await expect(button(sanna, /^Jump to first unread, 30 new since /)).toBeVisible();
  await expect.poll(async () => (await general())?.unreadCount).toBe(0);
});

test('whoever turns the window stays in the nebula, and one step back are the others', async ({
  as,
  control,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: [{ username: 'tilda' }],
    constellations: [{ name: 'Turnstile', owner: 'tilda', template: 'friends' }],
  });
  const home = `/constellations/${constellations[0]}`;
  const tilda = await as('tilda', { path: home });
  await button(tilda, /^clips/).click();
  await field(tilda).fill('Half a wor');
  for (const size of [WIDE, PHONE, WIDE, PHONE]) {
    await tilda.setViewportSize(size);
    // A wide window has the nebula in the query, a narrow one in the path. Going round twice also
    // tries the address that the first way back produced.
    await expect(tilda).toHaveURL(size === WIDE ? /\?nebula=/ : /\/nebula\//);
    await expect(tilda.getByPlaceholder('Message #clips')).toHaveValue('Half a wor');
  }
  await button(tilda, 'Back to Turnstile').click();
  // One press of the button is enough, even after four changes of size.
  await expect(tilda).toHaveURL(home);
  // Whoever was among the others is there again.
  await tilda.setViewportSize(WIDE);
  await expect(field(tilda)).toBeVisible();
  await tilda.setViewportSize(PHONE);
  await expect(field(tilda)).toBeHidden();
  await expect(tilda).toHaveURL(home);
});
