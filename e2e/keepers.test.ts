/*
 * Two people work on one constellation at the same time, and what one of them does has to reach
 * the other's page without a reload. Each test seeds its own people and constellation through
 * `control`, builds its paths from the id that comes back, and opens a page per person with `as`.
 * The steps build on each other, so a check often also serves to hold back the next press until
 * the other side has caught up.
 */
import type { Page } from '@playwright/test';
import { button, expect, field, test } from './test';

const radio = (page: Page, name: RegExp) => page.getByRole('radio', { name });

test('two keepers edit one role at a time, and each keeps what the other changed', async ({
  as,
  control,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['kaya', 'karl'].map((username) => ({ username })),
    constellations: [{ name: 'Boathouse', owner: 'kaya', members: { karl: ['Admin'] } }],
  });
  const path = `/constellations/${constellations[0]}/settings/roles`;
  const [kaya, karl] = [await as('kaya', { path }), await as('karl', { path })];
  // A slow press takes hold of the row, to drag it, and opens it all the same.
  for (const page of [kaya, karl]) await button(page, /^Moderator,/).click({ delay: 300 });
  // Filled in but not saved yet: this draft has to outlive what kaya saves meanwhile.
  await karl.getByLabel('Role name').fill('Harbour watch');
  const ban = (page: Page) => page.getByRole('switch', { name: 'Ban people' });
  await ban(kaya).click();
  await button(kaya, 'Save').click();
  // karl hasn't touched this switch, so it's on through kaya's save alone. Waiting for it also
  // puts his save after hers; without it the two could race.
  await expect(ban(karl)).toBeChecked();
  await button(karl, 'Save').click();

  // The new name shows that karl's save arrived, and the switch below that it didn't undo kaya's.
  await button(kaya, /^Harbour watch,/).click();
  await expect(ban(kaya)).toBeChecked();
  await kaya.goBack();

  // A new one opens at once, to be named, and leads back when it's deleted.
  await button(kaya, 'New role').click();
  const name = kaya.getByLabel('Role name');
  await expect(name).toBeFocused();
  // What stands there is selected a moment later.
  await expect.poll(() => name.evaluate((field: HTMLInputElement) => field.selectionEnd)).toBeGreaterThan(0);
  // Goes to whatever has focus, and replaces what is selected. Typed before the selection is
  // there, it would be added to the old name.
  await kaya.keyboard.type('Cooks');
  await expect(name).toHaveValue('Cooks');
  await button(kaya, 'Delete this role').click();
  await button(kaya, 'Delete').click();
  await expect(button(kaya, /^Harbour watch,/)).toBeVisible();
  await expect(button(kaya, /^New role,/)).toBeHidden();
});

test('somebody is let in, banned while they write, and may come back', async ({ as, control }) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: [{ username: 'kurt' }, { username: 'kim', displayName: 'Kim Okoye' }],
    constellations: [{ name: 'Signal Box', owner: 'kurt', visibility: 'approval' }],
  });
  const { token } = await control<{ token: string }>('session', { username: 'kim' });
  const home = `/constellations/${constellations[0]}`;
  const kurt = await as('kurt', { path: `${home}/settings/members` });
  // Sent through kurt's page but with kim's token, so kim can act before having a page.
  const asKim = (way: string, data: object) =>
    kurt.request.post(`${home}/${way}`, { headers: { Authorization: `Bearer ${token}` }, data });
  const ask = () => asKim('join', { note: 'I know all the levers' });
  await ask();
  await radio(kurt, /^Requests · 1/).click();
  await expect(kurt.getByText('“I know all the levers”')).toBeVisible();
  await button(kurt, 'Let in Kim Okoye').click();
  await expect(kurt.getByText('Kim is in.')).toBeVisible();

  await asKim('welcome', { agreed: true });
  const kim = await as('kim', { path: home });
  await button(kim, /^general/).click();
  // Left unsent, so that the ban meets a page on which somebody is still writing.
  await field(kim).fill('Which lever was');
  await radio(kurt, /^Everyone/).click();
  await button(kurt, /^Kim Okoye, /).click();
  await button(kurt, 'Ban').click();
  await expect(kurt.getByText('Ban Kim Okoye?')).toBeVisible();
  await button(kurt, 'Ban').last().click();
  await kurt.getByRole('textbox', { name: /^Why ban Kim/ }).fill('Pulled the wrong one');
  await kurt.keyboard.press('Enter');
  await expect(kim.getByText('You were banned from Signal Box.')).toBeVisible();
  await expect(kim.getByText('No constellations yet')).toBeVisible();

  await radio(kurt, /^Bans · 1/).click();
  await expect(kurt.getByText(/^By kurt · .*· Pulled the wrong one$/)).toBeVisible();
  // The same request as at the start: refused during the ban, and taken again once it's lifted.
  expect((await ask()).status()).toBe(403);
  await button(kurt, 'Unban Kim Okoye').click();
  await expect(kurt.getByText("Nobody's banned.")).toBeVisible();
  expect((await ask()).status()).toBe(200);
  await expect(radio(kurt, /^Requests · 1/)).toBeVisible();
});
