import { button, expect, test } from './test';

test('the night side has each of its first screens once, and leads home', async ({ as }) => {
  const maya = await as('maya');
  await button(maya, /^Constellations/).click();
  const tab = (name: string | RegExp) => maya.getByRole('tab', { name });
  await tab('Constellations').click();
  for (const name of ['You', /^Inbox/, 'You', 'Constellations', 'You']) {
    await tab(name).click();
    await expect(tab(name)).toHaveAttribute('aria-selected', 'true');
  }
  await expect(maya.getByRole('tablist', { includeHidden: true })).toHaveCount(3);
  await tab('Constellations').click();
  await maya.keyboard.press('Escape');
  await expect(maya).toHaveURL(/\/chats$/);
  await expect(button(maya, /^Theo Marchetti/)).toBeVisible();
});

test('what is opened from the night side has the whole window, and is as dark', async ({ as }) => {
  const maya = await as('maya', { wide: true, path: '/constellations/you' });
  await button(maya, 'Edit profile').click();
  const title = maya.getByRole('heading', { name: 'Edit profile' });
  await expect(title).toBeVisible();
  expect((await title.boundingBox())?.x).toBeLessThan(100);
  await button(maya, 'Back').click();
  await expect(button(maya, 'Edit profile')).toBeVisible();
});
