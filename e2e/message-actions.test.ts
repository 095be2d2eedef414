/*
 * Works on chat messages with mouse, touch and keyboard, and checks both what the actions do and
 * where message and sheet stand on the screen. Each test seeds its own pair of people with a chat,
 * and opens it for one or both of them, so that an effect can be read on the other side. Positions
 * are polled or taken with `restingPlace`, because rows and sheets move for a while.
 */
import { button, expect, field, message, pair, restingPlace, type Seeded, test } from './test';

test('what is done with a message is reached by mouse, finger and keyboard, and seen by the other side', async ({
  as,
  control,
}) => {
  const { chats } = await control<Seeded>('seed', pair('nell', 'otto', ['One', 'Two', 'Three']));
  const path = `/chat/${chats.chat}`;
  const [nell, otto] = [await as('nell', { path }), await as('otto', { path })];

  await message(otto, 'One').click({ button: 'right' });
  await button(otto, 'React 👍').click();
  const thumb = nell.getByRole('button', { name: /^👍 1, from Otto/ });
  // Held for 600 ms, the press opens the actions instead of counting as a tap. Had it added Nell's
  // own thumb too, the count would be 2 and `👍 1, from Otto` would no longer match.
  await thumb.click({ delay: 600 });
  await expect(button(nell, 'Copy text')).toBeVisible();
  await nell.keyboard.press('Escape');
  await expect(thumb).toBeVisible();

  await message(otto, 'Two').hover();
  await otto.mouse.down();
  // The button is still down here: holding is enough to open the sheet. Otto may report `Two` but
  // not delete it, while Nell deletes it below.
  await expect(button(otto, 'Report message')).toBeVisible();
  await expect(button(otto, 'Delete')).toBeHidden();
  await otto.mouse.up();
  await otto.keyboard.press('Escape');
  await expect(button(otto, 'Report message')).toBeHidden();

  await message(nell, 'Two').focus();
  await nell.keyboard.press('Enter');
  await button(nell, 'Delete').click();
  // Both buttons are called Delete, so the question has to be there before the second click, or
  // that could meet the first button again.
  await expect(nell.getByText('Delete this message?')).toBeVisible();
  await button(nell, 'Delete').click();
  await expect(message(otto, 'Message deleted')).toBeVisible();

  // Refuses the PUT that carries the next reaction, so the page has to say why and show no 🔥
  // afterwards.
  await control('answer', {
    method: 'PUT',
    path: '/conversations/**',
    status: 403,
    body: { message: 'Not today.' },
  });
  await message(otto, 'Three').click({ button: 'right' });
  await button(otto, 'React 🔥').click();
  await expect(otto.getByText('Not today.')).toBeVisible();
  await button(otto, 'OK').click();
  await expect(otto.getByRole('button', { name: /^🔥/ })).toBeHidden();
});

test('a message dragged to the left shows its time, and springs back', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('quin', 'pia', ['Drag me a little to the left']));
  const page = await as('pia', { path: `/chat/${chats.chat}` });
  const row = message(page, 'Drag me a little to the left');
  // What an address opens takes no touch at once.
  await row.click({ trial: true });
  const { x, y } = await restingPlace(row);
  const shift = async () => Math.round(((await row.boundingBox())?.x ?? 0) - x);

  // By a finger: the browser would rather scroll with it.
  const session = await page.context().newCDPSession(page);
  // Each number is one finger's distance from the row's left edge; `touchEnd` gets none, as the
  // protocol wants an empty list once fingers are lifted.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...at: number[]) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: at.map((by) => ({ x: x + by, y: y + 10 })),
    });
  await touch('touchStart', 150);
  for (const at of [145, 140, 135, 130, 120, 110]) await touch('touchMove', at);
  // From 150 to 110 the finger has gone 40 px and the row 24. At 10 it has gone 140, yet the row
  // stops at 64.
  await expect.poll(shift).toBe(-24);
  await touch('touchMove', 10);
  await expect.poll(shift).toBe(-64);
  await touch('touchEnd');
  await expect.poll(shift).toBe(0);
});

test('the sheet of a message leaves it in sight, in a narrow window and beside it in a wide one', async ({
  as,
  control,
}) => {
  const { chats } = await control<Seeded>('seed', pair('ravi', 'uma', ['Before', 'Look at me']));
  const page = await as('uma', { path: `/chat/${chats.chat}` });
  const text = page.getByTestId('messages').getByText('Look at me');
  const sheet = page.getByRole('dialog', { name: 'Message actions' });
  const isCovered = async () => {
    const [a, b] = [await text.boundingBox(), await sheet.boundingBox()];
    // No box yet counts as covered, so polling for false also waits for the sheet. Edges that only
    // touch don't overlap: a text ending at 120 is clear of a sheet starting there.
    if (!a || !b) return true;
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
  };
  for (const width of [390, 1100]) {
    await page.setViewportSize({ width, height: 700 });
    await message(page, 'Look at me').click({ button: 'right' });
    await expect.poll(isCovered).toBe(false);
    await page.keyboard.press('Escape');
    await expect(sheet).toBeHidden();
  }

  // What is written meanwhile waits, or it would push the message away.
  await message(page, 'Look at me').click({ button: 'right' });
  await expect.poll(isCovered).toBe(false);
  const place = await restingPlace(text);
  const ravi = await as('ravi', { path: `/chat/${chats.chat}` });
  await field(ravi).fill('And at me\nwho am\nmuch\nhigher');
  await button(ravi, 'Send').click();
  // The list of chats has it already.
  await expect(page.getByLabel(/^ravi, .*And at me/)).toBeVisible();
  expect(await restingPlace(text)).toEqual(place);
  await page.keyboard.press('Escape');
  await expect(message(page, 'And at me who am much higher')).toBeInViewport({ ratio: 1 });
});

test('a message stands right above its sheet when the window grows as that opens', async ({
  as,
  control,
}) => {
  const { chats } = await control<Seeded>('seed', pair('vito', 'elin', ['Before', 'Look at me']));
  const page = await as('elin', { path: `/chat/${chats.chat}` });
  const text = page.getByTestId('messages').getByText('Look at me');
  await page.setViewportSize({ width: 390, height: 560 });
  await restingPlace(text);
  await message(page, 'Look at me').click({ button: 'right' });
  const sheet = page.getByRole('dialog', { name: 'Message actions' });
  await expect(sheet).toBeVisible();
  // As it does when a phone's keyboard closes.
  await page.setViewportSize({ width: 390, height: 800 });
  await page.waitForTimeout(1000);
  const [row, { y }] = [await text.boundingBox(), await restingPlace(sheet)];
  // The gap from the message's lower edge to the sheet's upper one: a text at 430, 20 high, above
  // a sheet at 500 leaves 50.
  const room = y - (row?.y ?? 0) - (row?.height ?? 0);
  expect(room).toBeGreaterThan(0);
  expect(room).toBeLessThan(60);
});
