import { expect, test } from './test';

test('the chosen tab stays chosen when the window widens and narrows', async ({ as }) => {
  const page = await as('maya', { wide: true, path: '/groups' });
  // The friends have tabs of their own.
  const chosen = page.getByRole('tab', { selected: true }).and(page.locator('[id^=tab-]'));
  await expect(chosen).toHaveAccessibleName(/Groups/);
  await page.setViewportSize({ width: 390, height: 844 });
  await expect(chosen).toHaveAccessibleName(/Groups/);
  await page.getByRole('tab', { name: 'Friends' }).click();
  await page.setViewportSize({ width: 1100, height: 800 });
  await expect(page.getByText('Pick a friend to message them.')).toBeVisible();
  await expect(chosen).toHaveAccessibleName(/Friends/);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.setViewportSize({ width: 390, height: 844 });
  await expect(chosen).toHaveAccessibleName('Settings');
});
