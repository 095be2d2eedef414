/*
 * Checks which tab is chosen and what stays open while the window changes between phone and wide
 * size, and where presses and addresses lead. Sizes are changed on the running page, without a
 * reload, so the app has to carry its state from one layout to the other.
 */
import { button, expect, PHONE, test, WIDE } from './test';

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

test('what opens over the tabs stays open, however often the window turns', async ({ as }) => {
  const page = await as('maya', { path: '/friends' });
  const dock = button(page, 'Open Constellations');
  // Held for 600 ms, as a long press, to bring up the dock.
  await button(page, /^Constellations/).click({ delay: 600 });
  for (const size of [WIDE, PHONE, WIDE]) {
    await page.setViewportSize(size);
    // At phone size it must be hidden, so each turn is known to have taken effect before the dock
    // is looked at. `===` works because the list holds the very same objects.
    await expect(page.getByText('Pick a friend to message them.')).toBeVisible({ visible: size === WIDE });
    await expect(dock).toBeInViewport();
  }
  await page.keyboard.press('Escape');
  await expect(dock).toBeHidden();
});

test('a press on "Chats" leaves no tab for the page before the app', async ({ as }) => {
  const page = await as('maya', { path: '/groups' });
  await page.getByRole('button', { name: /^Sunday hikes/ }).click();
  await expect(page.getByRole('textbox', { name: /^Message / })).toBeVisible();
  // The page opened before the app still lies further back in the history; the press must not step
  // onto it.
  await page.goBack();
  const chats = page.getByRole('tab', { name: /^Chats/ });
  await chats.click();
  await expect(page).toHaveURL(/\/chats$/);
  await expect(chats).toHaveAttribute('aria-selected', 'true');
});

test('beside a page of the settings stand the settings, also when its address led there', async ({ as }) => {
  const page = await as('maya', { wide: true, path: '/settings/account' });
  await expect(page.getByRole('tab', { name: 'Settings' })).toHaveAttribute('aria-selected', 'true');
});
