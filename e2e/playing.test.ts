/*
 * Plays through what can be done inside a chat besides plain writing: polls, two games, lantern
 * messages and fireflies. Most tests seed a chat, open it as two people and check that what one
 * does shows at the other. Server answers are held back or refused to see what a page shows before
 * it knows the outcome. The tests of the games also watch that nothing slides away under a finger
 * or a half-typed guess while others write.
 */
import type { Locator, Page } from '@playwright/test';
import {
  button,
  expect,
  field,
  leavesFingerAlone,
  message,
  pair,
  restingPlace,
  type Seeded,
  test,
} from './test';

const trio = {
  people: [{ username: 'uma' }, { username: 'vic' }, { username: 'wes' }],
  chats: [{ key: 'chat', members: ['uma', 'vic', 'wes'], name: 'Trio' }],
};
/**
 * Opens the menu beside the message field and then presses the named buttons in the order given,
 * each on what the one before has opened.
 */
const choose = async (page: Page, ...names: (string | RegExp)[]) => {
  await button(page, 'Add photos or files').click();
  for (const name of names) await button(page, name).click();
};
/**
 * The computed style is a string such as "0.5"; as a number it can be compared.
 */
const opacity = (thing: Locator) => thing.evaluate((element) => Number(getComputedStyle(element).opacity));

test('a poll is written and voted on; a vote shows before its answer, and a refused one goes again', async ({
  as,
  control,
}) => {
  const { chats } = await control<Seeded>('seed', trio);
  const path = `/chat/${chats.chat}`;
  const [uma, vic] = [await as('uma', { path }), await as('vic', { path })];
  await choose(uma, 'Poll');
  await uma.getByRole('textbox', { name: 'Question' }).fill('Lake or hill?');
  // Closing the form keeps what was written; the question has to be there when it is opened again.
  await uma.keyboard.press('Escape');
  await choose(uma, 'Poll');
  await expect(uma.getByRole('textbox', { name: 'Question' })).toHaveValue('Lake or hill?');
  await uma.getByRole('textbox', { name: 'Choice 1' }).fill('Lake');
  // Differs from the first choice only by the spaces around it. Those don't count, so two choices
  // are the same and the poll can't be posted.
  await uma.getByRole('textbox', { name: 'Choice 2' }).fill(' Lake ');
  await expect(button(uma, 'Post poll')).toBeDisabled();
  await uma.getByRole('textbox', { name: 'Choice 2' }).fill('Hill');
  await button(uma, '+ Add a choice').click();
  // Typed without choosing a field: the new choice has to have the focus by itself.
  await uma.keyboard.type('Stay at home');
  await button(uma, 'Post poll').click();

  const option = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });
  const vote = { method: 'PUT', path: '/conversations/*/messages/*/vote' };
  // Uma's vote gets no answer until the release further down, so the count of 1 and the checked
  // choice have to come from her own page.
  await control('answer', { ...vote, hold: 'vote' });
  await expect(option(vic, 'Stay at home, 0 votes')).toBeVisible();
  await option(uma, 'Lake, 0 votes').click();
  await expect(option(uma, 'Lake, 1 vote')).toBeChecked();
  await option(vic, 'Lake, 0 votes').click();
  // Vic's vote has arrived here while uma's own answer is still held back; the two must add up to
  // 2 and not replace each other.
  await expect(option(uma, 'Lake, 2 votes')).toBeChecked();
  await control('release', { hold: 'vote' });
  await expect(option(vic, 'Lake, 2 votes')).toBeChecked();
  await expect(uma.getByText('2 votes · vic, You')).toBeVisible();

  // This time the server says no. Vic's choice has to return to the lake, with its 2 votes as
  // before.
  await control('answer', { ...vote, status: 403, body: { message: 'Not today.' } });
  await option(vic, 'Hill, 0 votes').click();
  await expect(vic.getByText('Not today.')).toBeVisible();
  await button(vic, 'OK').click();
  await expect(option(vic, 'Lake, 2 votes')).toBeChecked();

  await button(uma, 'Close poll').click();
  await expect(vic.getByText('Closed')).toBeVisible();
  // Closing leaves the result readable but takes no more votes.
  await expect(option(vic, 'Lake, 2 votes')).toBeDisabled();
});

test('a poll whose answer was lost counts as posted, and arrows only look at its choices', async ({
  as,
  control,
}) => {
  // Hides the `trio` above, as this test needs names of its own.
  const trio = ['una', 'vera', 'will'];
  const people = trio.map((username) => ({ username }));
  const { chats } = await control<Seeded>('seed', {
    people,
    chats: [{ key: 'chat', members: trio, name: 'Lost' }],
  });
  const una = await as('una', { path: `/chat/${chats.chat}` });
  // The request does reach the server, and the poll shows in the chat before the page is told that
  // the request failed. That order is the case in question: the poll exists although its sender
  // sees an error.
  await una.route('**/polls', async (route) => {
    await route.fetch();
    await expect(una.getByText('No votes yet')).toBeAttached();
    await route.abort();
  });
  await choose(una, 'Poll');
  await expect(una.getByRole('textbox', { name: 'Question' })).toBeFocused();
  // Enter leads from the question to the first choice and on to the second, so three lines fill
  // the form without a click.
  for (const line of ['Tea?', 'Yes', 'No']) {
    await una.keyboard.type(line);
    await una.keyboard.press('Enter');
  }
  await button(una, 'Post poll').click();
  await expect(una.getByRole('dialog')).toHaveCount(0);
  // Exactly one: the failure may neither keep the form open nor lead to a second poll.
  await expect(una.getByText('Tea?')).toHaveCount(1);

  await una.getByRole('radio', { name: 'Yes, 0 votes' }).focus();
  // In ordinary radio buttons an arrow key also selects. Here that would cast a vote in passing,
  // so the choice still has 0 votes after the arrow and gets its vote with Space.
  await una.keyboard.press('ArrowDown');
  await expect(una.getByRole('radio', { name: 'No, 0 votes' })).toBeFocused();
  await una.keyboard.press('Space');
  await expect(una.getByRole('radio', { name: 'No, 1 vote' })).toBeChecked();
  await expect(una.getByText('1 vote · You')).toBeVisible();
});

test('two play a whole game, each seeing the other’s moves', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('xia', 'yan'));
  const path = `/chat/${chats.chat}`;
  const [xia, yan] = [await as('xia', { path }), await as('yan', { path })];
  await choose(xia, 'Play a game', /^Tic-tac-toe/);
  await expect(yan.getByText("xia's turn")).toBeVisible();
  await expect(button(yan, 'Square 1, empty')).toBeDisabled();
  // Nothing else stands in this chat, so the list has nowhere to scroll.
  const risen = leavesFingerAlone(button(xia, 'Square 5, empty'));
  // The watch on the square was started without waiting for it, so it is running while yan begins
  // to write. Its result is collected afterwards.
  await field(yan).fill('Hm');
  expect(await risen).toBe(true);

  // The squares count row by row from 1 to 9, so xia's 5, 3 and 7 make a diagonal, complete with
  // the fifth move. Yan's 1 and 2 are no line.
  const moves: [Page, number][] = [
    [xia, 5],
    [yan, 1],
    [xia, 3],
    [yan, 2],
    [xia, 7],
  ];
  // A click waits until its square is enabled, and it is enabled for a player only on their turn.
  // So each move also waits for the other's to arrive.
  for (const [page, square] of moves) await button(page, `Square ${square}, empty`).click();
  await expect(xia.getByText('You win! 🎉')).toBeVisible();
  await expect(yan.getByText('xia wins! 🎉')).toBeVisible();
  await expect(button(yan, 'Square 4, empty')).toBeDisabled();
});

test('a press meant for one square is no move in another that comes there as a friend begins or stops writing', async ({
  as,
  control,
}) => {
  // Twenty messages give the list something to scroll, unlike in the game above.
  const { chats } = await control<Seeded>('seed', pair('xeno', 'yuri', 20));
  const path = `/chat/${chats.chat}`;
  const [xeno, yuri] = [await as('xeno', { path }), await as('yuri', { path })];
  await choose(xeno, 'Play a game', /^Tic-tac-toe/);
  const middle = button(xeno, 'Square 5, empty');
  await restingPlace(middle);
  const risen = leavesFingerAlone(middle);
  await field(yuri).fill('Hm');
  expect(await risen).toBe(true);
  // Yuri types no more from here on. The square is watched again from its new place, for the
  // moment when the sign of his writing goes away.
  await restingPlace(middle);
  expect(await leavesFingerAlone(middle)).toBe(true);
  await middle.click();
  // Checked at yuri's side, so it is the square that was really played that counts.
  await expect(button(yuri, 'Square 5, X')).toBeVisible();
});

test('whoever types a guess keeps their field, while the others write below it', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', { ...trio, messages: [{ chat: 'chat', count: 20 }] });
  const path = `/chat/${chats.chat}`;
  const [uma, vic] = [await as('uma', { path }), await as('vic', { path })];
  await choose(vic, 'Play a game', /^Word guess/);
  const guess = uma.getByRole('textbox', { name: 'Your five-letter guess' });
  await guess.pressSequentially('sto');
  // Taken with three letters typed; both later measurements are compared with this place.
  const place = await restingPlace(guess);
  for (const text of ['Something with an O', 'Or an E']) {
    await field(vic).fill(text);
    await button(vic, 'Send').click();
  }
  await expect(button(uma, 'Jump to latest, 2 new')).toBeVisible();
  expect(await restingPlace(guess)).toEqual(place);
  // Goes to whatever has the focus. Only if the field has kept both focus and text does "sto"
  // become STONE.
  await uma.keyboard.type('ne');
  await uma.keyboard.press('Enter');
  await expect(uma.getByRole('img', { name: /^You: STONE/ })).toBeVisible();
  // Leaving the field must not make the list catch up with the newest message by itself; that is
  // left to the button.
  await guess.blur();
  expect(await restingPlace(guess)).toEqual(place);
  await button(uma, 'Jump to latest, 2 new').click();
  await expect(message(uma, 'Or an E')).toBeInViewport();
});

for (const reducedMotion of ['no-preference', 'reduce'] as const) {
  test(`fireflies fly for both, and a lantern fades once both have read it: ${reducedMotion}`, async ({
    as,
    control,
  }) => {
    // Slow enough for the opacity to be read twice while it falls.
    await control('set', { lanternFadeMs: 8000 });
    // Names of its own for each run, so that the second doesn't open a chat in which the first has
    // already written.
    const names = reducedMotion === 'reduce' ? (['zoe', 'abe'] as const) : (['bea', 'cal'] as const);
    const { chats } = await control<Seeded>('seed', pair(names[0], names[1], ['Look up']));
    const path = `/chat/${chats.chat}`;
    // The other stays outside the chat for now. The lantern isn't read, and so doesn't begin to
    // fade, until they go there.
    const [one, other] = [await as(names[0], { path }), await as(names[1])];
    for (const page of [one, other]) {
      await page.emulateMedia({ reducedMotion });
      await page.reload();
    }
    await choose(one, /^Lantern message/);
    await one.keyboard.type('Psst');
    await button(one, 'Send').click();
    await expect(one.getByText('Lantern · fades once read')).toBeVisible();
    await expect(button(one, 'Turn off lantern')).toBeHidden();
    await other.goto(path);
    // The fading is measured on the element inside the row, not on the row itself.
    const bubble = message(one, 'Psst').locator('> *').first();
    await expect(one.getByText('Fading away…')).toBeVisible();
    const first = await opacity(bubble);
    expect(first).toBeGreaterThan(0.1);
    await expect.poll(() => opacity(bubble)).toBeLessThan(first);
    await expect(one.getByText('A lantern message faded away')).toBeVisible();
    expect(await opacity(message(one, 'A lantern message faded away').locator('> *').first())).toBe(1);

    await message(one, 'Look up').click({ button: 'right' });
    await button(one, 'React 🔥').hover();
    // Held down, not clicked: the fire has to be sent while the button is still pressed.
    await one.mouse.down();
    await expect(one.getByText('You sent fire')).toBeVisible();
    await one.mouse.up();
    await expect(other.getByText(`${names[0]} sent fire`)).toBeVisible();
    const flies = other.locator('[aria-live] [aria-hidden]').getByText('🔥');
    // With reduced motion nothing flies, but the words about the fire appear all the same.
    await expect(flies).toHaveCount(reducedMotion === 'reduce' ? 0 : 12);
    await expect(other.getByText(`${names[0]} sent fire`)).toBeHidden();
  });
}
