/*
 * Walks from a message to its dialog and on to the confirmation for deleting, checking that Tab
 * stays inside each and that Escape hands the focus back to the message.
 */
import { expect, message, pair, type Seeded, test } from './test';

test('a dialog takes the keyboard, keeps it, and gives it back', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('tess', 'ugo', ['Hello']));
  const page = await as('tess', { path: `/chat/${chats.chat}` });
  const hello = message(page, 'Hello');
  const staysIn = async (role: string) => {
    for (let presses = 0; presses < 12; presses++) {
      await page.keyboard.press('Tab');
      // After the last button it is the browser's own turn.
      const outside = await page.evaluate((role) => {
        const at = document.activeElement;
        return at === document.body || at?.closest(`[role=${role}]`) ? null : at?.outerHTML;
      }, role);
      expect(outside).toBeNull();
    }
  };

  await hello.focus();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog')).toBeFocused();
  await staysIn('dialog');
  await page.getByRole('button', { name: 'Delete' }).focus();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alertdialog')).toBeFocused();
  await staysIn('alertdialog');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('alertdialog')).toBeHidden();
  // The message had the focus before either dialog opened.
  await expect(hello).toBeFocused();
});
