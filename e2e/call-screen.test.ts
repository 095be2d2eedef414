/*
 * Plays whole calls in one real page, while the others in the call are moved by `control`: they
 * join, show a camera or a screen, speak and leave. The page is checked by what can be seen and by
 * whether its videos really move. The first test grows a call from two to three people and ends
 * it; the second leaves the call screen and comes back to it. Both also press twice or by key
 * where a second press could do harm.
 */
import type { Locator, Page } from '@playwright/test';
import { button, expect, message, moves, test } from './test';

const bottomOf = async (thing: Locator) => {
  const { y, height } = (await thing.boundingBox()) ?? { y: 0, height: 0 };
  return y + height;
};

/**
 * Matches a beginning, so "will Lee" fits his tile while it rings and later, and "will Lee,
 * ringing" just the first.
 */
const tile = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^${name}.*Tap to pin`) });

/** Whether a second press, as the button that ends the call has just gone, would meet what has come in its place. */
const pressedAfterCall = (page: Page, end: string, beneath: string) =>
  page.evaluate(
    ([end, beneath]) =>
      new Promise<boolean>((done) => {
        // Screens beneath stay in the document, so the last one that is visible is taken.
        const find = (label: string) =>
          [...document.querySelectorAll(`[aria-label^="${label}"]`)].findLast((one) => one.checkVisibility());
        const look = () => {
          const found = find(beneath);
          // Asks again with each frame until the ending button is gone and the other one is there,
          // which catches the first moment a quick second press could land.
          if (find(end) || !found) return requestAnimationFrame(look);
          const { x, y, width, height } = found.getBoundingClientRect();
          // Tests the middle: a button at 300, 700 that is 40 wide and high is asked about at 320,
          // 720. If something lies over it, the point belongs to that and the answer is false.
          done(found.contains(document.elementFromPoint(x + width / 2, y + height / 2)));
        };
        look();
      }),
    [end, beneath] as const,
  );

test('two see each other, a third is added, and all see a shared screen', async ({ as, control }) => {
  const people = ['uma', 'vera', 'will'].map((username) => ({ username, displayName: `${username} Lee` }));
  await control('seed', {
    people,
    friendships: [
      ['uma', 'vera'],
      ['uma', 'will'],
    ],
    chats: [{ key: 'chat', members: ['uma', 'vera'] }],
    messages: [{ chat: 'uma+vera', from: 'vera', body: 'Call me' }],
  });
  const uma = await as('uma');
  await uma.getByRole('button', { name: /^vera Lee/ }).click();
  await button(uma, 'Voice call').click();
  await expect(uma.getByText('Ringing…')).toBeVisible();
  await expect(button(uma, 'Add people to call')).toBeHidden();

  // Who is seen sees it, also while the other one isn't.
  await control('caller', { username: 'vera' });
  await button(uma, 'Turn camera on').click();
  expect(await moves(uma.getByRole('img', { name: /^Your camera/ }).locator('video'))).toBe(true);
  await button(uma, 'Turn camera off').click();

  // Sent again for somebody already in the call, this changes what she shows and says.
  await control('caller', { username: 'vera', camera: true, speaks: true });
  await expect(uma.getByText('vera is talking')).toBeVisible();
  expect(await moves(uma.locator('video'))).toBe(true);

  await button(uma, 'Add people to call').click();
  await uma.getByRole('checkbox', { name: 'will Lee' }).click();
  await button(uma, 'Add to call').click();
  await expect(tile(uma, 'will Lee, ringing')).toBeVisible();
  await control('caller', { username: 'will' });
  await expect(uma.getByText(/^3 of 3 joined · /)).toBeVisible();
  await expect(tile(uma, 'will Lee')).toBeVisible();
  expect(await moves(tile(uma, 'vera Lee').locator('video'))).toBe(true);

  // Whoever makes a picture big and small again with a key doesn't come to "Leave call" by that.
  await tile(uma, 'vera Lee').focus();
  // Four presses make it big, small, big and small again, with the focus checked after each.
  for (const key of ['Enter', 'Enter', 'Enter', 'Enter']) {
    await uma.keyboard.press(key);
    await expect(tile(uma, 'vera Lee')).toBeFocused();
  }

  // What is written beside the call reaches all three.
  await button(uma, /^Back to chat/).click();
  await expect(uma.getByRole('textbox', { name: 'Message vera and will' })).toBeVisible();
  await uma.getByRole('button', { name: /Tap to go back to it$/ }).click();

  await control('caller', { username: 'will', screen: true });
  const screen = uma.getByRole('img', { name: "will Lee's shared screen" });
  expect(await moves(screen.locator('video'))).toBe(true);
  // The upper edge of the controls; vera's picture has to end above it, also beside a shared
  // screen.
  const controls = (await button(uma, 'Leave call').boundingBox())?.y ?? 0;
  expect(await bottomOf(uma.getByRole('img', { name: 'vera Lee', exact: true }))).toBeLessThan(controls);

  // Not awaited yet: it has to be watching before the button is pressed, or the first frames
  // afterwards would be missed.
  const isPressed = pressedAfterCall(uma, 'Leave call', 'Record a voice message');
  await button(uma, 'Leave call').click();
  await expect(uma.getByRole('textbox', { name: 'Message vera and will' })).toBeVisible();
  expect(await isPressed).toBe(false);
});

test('whoever goes back to the chats stays in the call, and finds it as it was', async ({ as, control }) => {
  await control('seed', {
    people: [{ username: 'xena' }, { username: 'yuri', displayName: 'Yuri Lee' }],
    friendships: [['xena', 'yuri']],
    chats: [{ key: 'chat', members: ['xena', 'yuri'] }],
    messages: [{ chat: 'xena+yuri', from: 'yuri', body: 'Call me' }],
  });
  const xena = await as('xena');
  await xena.getByRole('button', { name: /^Yuri Lee/ }).click();
  // The second press lands on the call screen that has just come up. It must neither end the call
  // nor select text there.
  await button(xena, 'Voice call').dblclick();
  await expect(xena.getByText('Ringing…')).toBeVisible();
  expect(await xena.evaluate(() => String(getSelection()))).toBe('');
  await control('caller', { username: 'yuri' });
  await button(xena, 'Mute microphone').click();
  // Leaves the call screen but not the call, and the microphone has to be found muted on the way
  // back.
  await xena.keyboard.press('Escape');
  await expect(message(xena, 'Call me')).toBeVisible();
  await xena.getByRole('button', { name: /^Call with Yuri Lee/ }).click();
  await expect(button(xena, 'Unmute microphone')).toBeVisible();

  // Also where a link leads while the app runs.
  await xena.evaluate(() => {
    history.pushState({}, '', '/i/nobody-123456');
    dispatchEvent(new PopStateEvent('popstate'));
  });
  await expect(xena.getByText('Invite link')).toBeVisible();
  // Exactly one, so the call isn't drawn a second time over the screen the link led to.
  await expect(button(xena, 'Unmute microphone')).toHaveCount(1);
  await button(xena, 'Unmute microphone').click();
  await xena.getByRole('button', { name: /^Call with Yuri Lee/ }).click();
  await expect(button(xena, 'Mute microphone')).toBeVisible();

  await control('caller', { username: 'yuri', leaves: true });
  await expect(button(xena, 'Mute microphone')).toBeHidden();
});
