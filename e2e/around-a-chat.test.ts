/*
 * Covers what can be done to messages around a chat: search, pins, sending later, forwarding and
 * marking as unread. People and chats are seeded, and pages of both sides, or two pages of one
 * person, are open together so that one sees what the other does. Answers are held back or made up
 * through `control` to bring about moments that are otherwise too short to catch. Two tests also
 * watch that a button stays put while its list changes.
 */
import type { Page } from '@playwright/test';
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

/**
 * A right click opens the message's menu, and the action is then pressed there.
 */
const menuOf = async (page: Page, text: string, action: string) => {
  await message(page, text).click({ button: 'right' });
  await button(page, action).click();
};
const hold = async (page: Page, name: string) => {
  await button(page, name).hover();
  await page.mouse.down();
  // Long enough to count as holding. A short press on "Send" would send the message at once
  // instead of offering times.
  await page.waitForTimeout(600);
  await page.mouse.up();
};
type Session = { token: string; user: { id: string } };

test.use({ actionTimeout: 20_000 });

test('a message far back is found, pinned for both and jumped to', async ({ as, control }) => {
  // With 2100 messages, number 27 lies far above what the chat opens with.
  const { chats } = await control<Seeded>('seed', pair('abel', 'bea', 2100));
  const path = `/chat/${chats.chat}`;
  const [abel, bea] = [await as('abel', { path }), await as('bea', { path })];

  await expect(message(abel, 'Message 2100')).toBeVisible();
  await field(abel).focus();
  await abel.keyboard.press('Control+f');
  const search = abel.getByRole('textbox', { name: 'Search this chat' });
  await expect(search).toBeFocused();
  await abel.keyboard.press('Escape');
  await expect(field(abel)).toBeFocused();
  await abel.keyboard.press('Control+f');
  // Small letters, spaces around and just the first digit still have to find "Message 1999".
  await search.fill(' message 1 ');
  await expect(button(abel, /: Message 1999\. Jump to message$/)).toBeVisible();
  await search.fill('Message 27');
  await button(abel, /: Message 27\. Jump to message$/).click();
  await expect(search).toBeHidden();
  await expect(message(abel, 'Message 27')).toBeInViewport();

  // Whoever has looked something up writes on at once.
  await button(abel, 'Search this chat').click();
  // Typed to wherever the focus is, unlike `fill`, which would put it there itself. So the search
  // has to take the focus when it opens, and the message field when it closes.
  await abel.keyboard.type('27');
  await abel.keyboard.press('Escape');
  await abel.keyboard.type('That one!');
  await expect(field(abel)).toHaveValue('That one!');

  await menuOf(abel, 'Message 27', 'Pin');
  await expect(button(abel, '1 pinned message. Show them')).toBeVisible();
  await button(bea, '1 pinned message. Show them').click();
  await bea.getByRole('button', { name: /^(You|abel|bea) · / }).click();
  await expect(message(bea, 'Message 27')).toBeInViewport();

  await menuOf(abel, 'Message 28', 'Pin');
  await button(bea, '2 pinned messages. Show them').click();
  await restingPlace(button(bea, 'Unpin').last());
  // Started without waiting for it, so that it is already watching when the other page unpins a
  // message. It begins once the button has come to rest, or the opening itself would count as a
  // move.
  const moved = leavesFingerAlone(button(bea, 'Unpin').last());
  await menuOf(abel, 'Message 27', 'Unpin');
  expect(await moved).toBe(true);
});

test('a message waits for its time, is changed and sent, and is never lost', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('cleo', 'dan', ['Hi']));
  const path = `/chat/${chats.chat}`;
  const [cleo, dan] = [await as('cleo', { path }), await as('dan', { path })];

  await field(cleo).fill('Happy birthday');
  await hold(cleo, 'Send');
  await button(cleo, 'Pick a date & time').click();
  await button(cleo, 'Back').click();
  // Holds the request so that "And now" can be typed meanwhile. When the answer comes, it must not
  // empty the field of these newer words.
  await control('answer', { method: 'POST', path: '/conversations/*/scheduled', hold: 'slow' });
  await button(cleo, /^Tomorrow, 1 PM/).click();
  await field(cleo).fill('And now');
  await control('release', { hold: 'slow' });
  const strip = button(cleo, '1 scheduled message. Show them');
  await expect(strip).toBeVisible();
  await expect(field(cleo)).toHaveValue('And now');
  await field(cleo).fill('');
  await strip.click();

  // Refuses one change; the second "Save" below goes through. In between, the edited words must
  // stay in their field.
  await control('answer', {
    method: 'PATCH',
    path: `/conversations/**`,
    status: 403,
    body: { message: 'Not today.' },
  });
  await button(cleo, 'Edit').click();
  const words = cleo.getByRole('textbox', { name: 'Message', exact: true });
  await words.fill('Happy birthday, Dan!');
  await button(cleo, 'Save').click();
  await expect(cleo.getByText('Not today.')).toBeVisible();
  await button(cleo, 'OK').click();
  await expect(words).toHaveValue('Happy birthday, Dan!');
  await button(cleo, 'Save').click();
  await expect(words).toBeHidden();
  // The second press must not send it twice, which dan's side shows by having it exactly once.
  await button(cleo, 'Send now').dblclick();
  await expect(cleo.getByText('Nothing waiting to be sent')).toBeVisible();
  await expect(message(dan, 'Happy birthday, Dan!')).toHaveCount(1);
  await cleo.keyboard.press('Escape');

  // One that goes out while it's edited: the new words come back to the field.
  await field(cleo).fill('Cake?');
  await button(cleo, 'Send').click({ button: 'right' });
  await button(cleo, /^In 1 hour/).click();
  await expect(field(cleo)).toHaveValue('');
  await strip.click();
  await button(cleo, 'Edit').click();
  await words.fill('Cake at five?');
  // The words wait while the chat isn't open, and when the app starts anew.
  await cleo.keyboard.press('Escape');
  await button(cleo, 'Back').click();
  await cleo.reload();
  await cleo.getByRole('button', { name: /^dan,/ }).click();
  await strip.click();
  await expect(words).toHaveValue('Cake at five?');
  // A second page of the same person sends the message with its old words while the first page
  // still has the new ones open.
  const other = await as('cleo', { path });
  await button(other, '1 scheduled message. Show them').click();
  await button(other, 'Send now').click();
  // The text is read as a pattern, so the question mark is escaped. It was "Cake?" that went out,
  // not the edit.
  await expect(message(dan, 'Cake\\?')).toBeVisible();
  // There is nothing left to change by now. A notice comes, and the words move to the message
  // field, where they can still be sent.
  await button(cleo, 'Save').click();
  await button(cleo, 'OK').click();
  await cleo.keyboard.press('Escape');
  await expect(field(cleo)).toHaveValue('Cake at five?');
});

test('a message is forwarded, and marked unread for good', async ({ as, control }) => {
  const { chats } = await control<{ chats: Record<string, string> }>('seed', {
    people: [{ username: 'edda' }, { username: 'finn' }, { username: 'gus' }],
    friendships: [
      ['edda', 'finn'],
      ['edda', 'gus'],
    ],
    chats: [
      { key: 'chat', members: ['edda', 'finn'] },
      { key: 'other', members: ['edda', 'gus'] },
    ],
    messages: [
      { chat: 'chat', from: 'finn', body: 'Look at this' },
      { chat: 'other', from: 'gus', body: 'Hey' },
    ],
  });
  const edda = await as('edda', { path: '/' });
  await edda.getByRole('button', { name: /^finn/ }).first().click();
  await menuOf(edda, 'Look at this', 'Forward');
  await expect(edda.getByText('From finn')).toBeVisible();
  // Browsers keep addresses.
  await expect(edda).toHaveURL(/\/forward\?mid=[\w-]+$/);
  await edda.getByRole('checkbox', { name: /^gus/ }).click();
  await edda.getByRole('checkbox', { name: /^finn/ }).click();
  await edda.getByRole('textbox', { name: 'Add a note (optional)' }).fill('Nice one');
  // The status says 200 while the body says that nobody got it. The page has to go by the body,
  // stay open and show the reason.
  await control('answer', {
    method: 'POST',
    path: '/conversations/messages/*/forward',
    status: 200,
    body: { sent: [], failed: [{ conversationId: chats.other, reason: 'Not today.' }] },
  });
  await button(edda, 'Forward').click();
  await expect(edda.getByRole('alert')).toHaveText('Not today.');
  // One of them is no friend any more.
  const gus = await control<Session>('session', { username: 'gus' });
  const { user } = await control<Session>('session', { username: 'edda' });
  const headers = { Authorization: `Bearer ${gus.token}` };
  // gus ends the friendship with his own token, behind edda's open page. The next try gets the
  // server's real answer: finn is reached and gus isn't.
  await edda.request.delete(`/friends/${user.id}`, { headers });
  await button(edda, 'Forward').click();
  await expect(edda.getByText('Forwarded to 1')).toBeVisible();
  await expect(edda.getByText(/^Not sent to gus: /)).toBeVisible();
  await button(edda, 'OK').click();
  await expect(message(edda, 'Nice one')).toBeVisible();

  // The words stand in this chat twice now, as they came and as they were forwarded, so one has to
  // be picked.
  await edda
    .getByRole('group', { name: /: Look at this, / })
    .first()
    .click({ button: 'right' });
  await button(edda, 'Mark unread').click();
  const unread = edda.getByRole('button', { name: /^finn, 1 unread/ });
  await expect(unread).toBeVisible();
  await expect(edda).toHaveURL(/chats$/);
  // Loading anew shows that the mark was kept and didn't just live in the open page.
  await edda.reload();
  await expect(unread).toBeVisible();
});

test('nothing is forwarded to a chat that has come up under the finger', async ({ as, control }) => {
  const friends = ['jan', 'kai', 'lou'];
  await control('seed', {
    people: ['iva', ...friends].map((username) => ({ username })),
    friendships: friends.map((friend) => ['iva', friend]),
    messages: friends.map((from, at) => ({ chat: `iva+${from}`, from, body: 'Hello', minutesAgo: at + 1 })),
  });
  const iva = await as('iva');
  await iva.getByRole('button', { name: /^jan/ }).first().click();
  await menuOf(iva, 'Hello', 'Forward');
  const kai = iva.getByRole('checkbox', { name: 'kai' });
  await expect(kai).toBeVisible();
  await button(iva, 'Back').click();
  // Puts lou in front, so a list sorted anew would push kai down, right under the finger.
  await control('seed', { messages: [{ chat: 'iva+lou', from: 'lou', body: 'Me first' }] });
  // What there was the last time is shown until the answer is there.
  await control('answer', { method: 'GET', path: '/conversations/forward-targets', hold: 'targets' });
  await menuOf(iva, 'Hello', 'Forward');
  await restingPlace(kai);
  const moved = leavesFingerAlone(kai);
  // The old list stays under watch for a moment before the fresh answer comes in.
  await iva.waitForTimeout(300);
  await control('release', { hold: 'targets' });
  expect(await moved).toBe(true);
});
