/*
 * Follows conversations between two pages, from sending, editing and reacting to scrolling through
 * thousands of messages. `send` and `act` do what a person does with the field and with a
 * message's menu, and the outcome is then looked up on the other side. Several tests have the
 * server hold, refuse or fail an answer, which makes the state in between visible. For long chats,
 * `readTo` scrolls and collects the numbers in the message texts, and `numbers` gives the run they
 * are compared with, so a gap shows as a missing number.
 */
import type { Page } from '@playwright/test';
import { button, expect, field, message, pair, restingPlace, type Seeded, test } from './test';

/**
 * `fill` replaces whatever draft was there. The function returns after the press, before the
 * message has arrived anywhere, so callers check that themselves.
 */
async function send(page: Page, text: string) {
  await field(page).fill(text);
  await button(page, 'Send').click();
}

/**
 * The text is looked up as a pattern: callers escape a question mark as `\\?` if it is to be taken
 * literally.
 */
async function act(page: Page, text: string, action: string) {
  await message(page, text).click({ button: 'right' });
  await button(page, action).click();
}

test('two people talk, and each sees what the other does', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('iris', 'hugo'));
  const path = `/chat/${chats.chat}`;
  // hugo starts outside the chat. This way iris's wave can first be seen as merely sent, and turns
  // to seen only when he opens the chat.
  const [iris, hugo] = [await as('iris', { path }), await as('hugo', { path: '/' })];

  await button(iris, 'Wave 👋').click();
  await expect(iris.getByText('Sent', { exact: true })).toBeVisible();
  await hugo.goto(path);
  await expect(message(hugo, '👋')).toBeVisible();
  await expect(iris.getByText(/^Seen \d/)).toBeVisible();

  await field(hugo).pressSequentially('Hi');
  await expect(iris.getByLabel('hugo is typing…')).toBeVisible();
  await button(hugo, 'Send').click();
  await expect(message(iris, 'Hi')).toBeVisible();
  await expect(iris.getByLabel('hugo is typing…')).toBeHidden();

  await act(iris, 'Hi', 'Reply');
  await expect(field(iris)).toBeFocused();
  // Typed to whatever has the focus, not into the field by name. It works only because choosing to
  // reply has put the focus there, which the line before makes sure of.
  await iris.keyboard.type('Hello *you*');
  await button(iris, 'Send').click();
  // The reply's own text contains no `Hi`, so finding it here means that the quoted message is
  // shown with the reply. The asterisks have become formatting and are gone from the text.
  await expect(message(hugo, 'Hello you')).toContainText('Hi');

  // This draft must survive the edit. Editing puts the message's source into the field, asterisks
  // included, and after saving the draft has to be back.
  await field(iris).fill('Unfinished');
  await act(iris, 'Hello you', 'Edit');
  await expect(field(iris)).toHaveValue('Hello *you*');
  await field(iris).fill('Hello there');
  await button(iris, 'Save edit').click();
  await expect(message(hugo, 'Hello there')).toHaveAccessibleName(/, edited$/);
  await expect(field(iris)).toHaveValue('Unfinished');
});

test('a refused edit takes back only itself, and gives back what was typed', async ({ as, control }) => {
  const { chats, messages } = await control<Seeded>('seed', pair('lola', 'milo', 1));
  const path = `/chat/${chats.chat}`;
  const [lola, milo] = [await as('lola', { path }), await as('milo', { path })];
  const refusal = { status: 403, body: { message: 'Too late.' } };
  // Matches only the edit of this one message, and holds the refusal until the release. In the
  // meantime the new wording already shows, and a reaction from milo can arrive.
  await control('answer', {
    method: 'PATCH',
    path: `/conversations/*/messages/${messages[0]}`,
    hold: 'edit',
    ...refusal,
  });

  await act(lola, 'Message 1', 'Edit');
  await field(lola).fill('Better words');
  await button(lola, 'Save edit').click();
  await expect(message(lola, 'Better words')).toBeVisible();
  await act(milo, 'Message 1', 'React 👍');
  await expect(lola.getByRole('button', { name: /^👍 1/ })).toBeVisible();
  // Now the refusal arrives on top of the reaction. Going back to a copy of the message from
  // before the edit would lose the 👍, so only the wording may be undone. The refused words return
  // to the field to be used again.
  await control('release', { hold: 'edit' });

  await expect(lola.getByText('Too late.')).toBeVisible();
  await button(lola, 'OK').click();
  await expect(message(lola, 'Message 1')).toBeVisible();
  await expect(lola.getByRole('button', { name: /^👍 1/ })).toBeVisible();
  await expect(field(lola)).toHaveValue('Better words');
});

test('a message that failed goes out again as the same one', async ({ as, control, calls }) => {
  const { chats } = await control<Seeded>('seed', pair('nora', 'omar', 1));
  const path = `/chat/${chats.chat}`;
  const [nora, omar] = [await as('nora', { path }), await as('omar', { path })];
  // Recording has to start before the first attempt, as both requests are counted at the end.
  const posts = await calls(/\/messages$/);
  // Only the first attempt may meet this failure: the retry is expected to reach omar.
  await control('answer', { method: 'POST', path: '/conversations/*/messages', status: 500 });

  await send(nora, 'Did this arrive?');
  await button(nora, /^Not sent/).click();
  await button(nora, 'Try again').click();
  await expect(message(omar, 'Did this arrive\\?')).toBeVisible();
  await expect(button(nora, /^Not sent/)).toBeHidden();
  await expect(message(nora, 'Did this arrive\\?')).toHaveCount(1);
  // Two requests went out, but with one `clientId` between them, so the set has size 1. A request
  // without an id adds nothing to the list and makes the check for two fail. A retry with a fresh
  // id would look like a second message.
  const ids = (await posts()).flatMap(({ body }) => body?.clientId ?? []);
  expect(ids).toHaveLength(2);
  expect(new Set(ids).size).toBe(1);
});

/** The numbers of the messages, as somebody meets them who scrolls from what is in sight to one of them. */
async function readTo(page: Page, last: number, way: 'up' | 'down' = 'up') {
  // Collects over all passes, since only the rows near the visible part are drawn at any one time.
  const met: number[] = [];
  await page.getByTestId('messages').hover();
  // `toPass` serves as the loop: a pass that throws is repeated after 40 ms, until one succeeds or
  // 30 seconds are over. Each pass reads the drawn rows, scrolls by 400 pixels and then fails
  // unless the message looked for was among them.
  await expect(async () => {
    const shown = await page
      .getByRole('group', { name: /: Message \d+, / })
      .evaluateAll((rows) => rows.map((row) => Number(/Message (\d+)/.exec(row.ariaLabel ?? '')?.[1])));
    // A number drawn twice ends the pass before it scrolls. If the double stays, the loop never
    // gets further and runs into its timeout.
    expect(new Set(shown).size).toBe(shown.length);
    met.push(...shown);
    await page.mouse.wheel(0, way === 'up' ? -400 : 400);
    // The rows that come into view are drawn in the frames after it.
    for (let frame = 0; frame < 3; frame++) await page.evaluate(() => new Promise(requestAnimationFrame));
    // `shown` was read before this pass scrolled, so everything up to `last` has been collected by
    // the time this holds.
    expect(shown).toContain(last);
  }).toPass({ intervals: [40], timeout: 30_000 });
  // Neighbouring passes overlap, hence the set. The comparison by value is needed because `sort`
  // alone orders as text and would put 10 before 9.
  return [...new Set(met)].sort((a, b) => a - b);
}

/**
 * Both ends are included: from 3 to 5 the length is 5 - 3 + 1 = 3, which gives 3, 4, 5.
 */
const numbers = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, at) => from + at);

test('what is sent before the other messages are there stands below their placeholders', async ({
  as,
  control,
}) => {
  const { chats } = await control<Seeded>('seed', pair('tilda', 'ugo', 40));
  const path = `/conversations/${chats.chat}/messages`;
  // Has to be set before the page opens, or the messages would load at once and there would be no
  // placeholders to stand below.
  await control('answer', { method: 'GET', path, hold: 'messages' });
  const tilda = await as('tilda', { path: `/chat/${chats.chat}` });
  await send(tilda, 'Already here');
  await expect(message(tilda, 'Already here')).toBeVisible();
  await expect(tilda.getByRole('progressbar', { name: 'Loading' })).toBeVisible();
  await control('release', { hold: 'messages' });
  await expect(message(tilda, 'Message 40')).toBeVisible();
  // The forty older messages are filled in above it and must not push it out of sight.
  await expect(message(tilda, 'Already here')).toBeInViewport();
});

test('what was written while the network was gone is there afterwards, without a hole or a double', async ({
  as,
  control,
}) => {
  const { chats } = await control<Seeded>('seed', pair('petra', 'rolf', 80));
  const petra = await as('petra', { path: `/chat/${chats.chat}` });
  await expect(message(petra, 'Message 80')).toBeVisible();

  // Going offline first keeps petra's page from connecting again as soon as its connection is cut.
  await petra.context().setOffline(true);
  await control('cut', { username: 'petra' });
  await expect(petra.getByLabel('Reconnecting to Quivel')).toBeVisible();
  await send(petra, 'Written offline');
  // Opens the choices for the unsent message and leaves them open. That `Delete it` is offered now
  // gives its disappearance after the reconnection a meaning.
  await button(petra, /^Not sent/).click();
  await expect(button(petra, 'Delete it')).toBeVisible();
  // Bodies run from `Message 81` to `Message 200`. A minute has 60,000 ms, so the first is dated
  // 120 ms back and the last 1 ms: they keep their order, one millisecond apart.
  const more = Array.from({ length: 120 }, (_, at) => ({
    chat: 'petra+rolf',
    from: 'rolf',
    body: `Message ${at + 81}`,
    minutesAgo: (120 - at) / 60_000,
  }));
  await control('seed', { messages: more });
  await petra.context().setOffline(false);

  await expect(petra.getByLabel('Reconnecting to Quivel')).toBeHidden({ timeout: 20_000 });
  // It went out by itself: nothing is left to delete.
  await expect(button(petra, 'Delete it')).toBeHidden();
  await expect(message(petra, 'Written offline')).toHaveCount(1);
  await expect(message(petra, 'Message 200')).toBeVisible();
  // Exact equality over all 200 numbers: 80 from before the interruption and 120 written during
  // it. One that was skipped where the two meet would be missing here.
  expect(await readTo(petra, 1)).toEqual(numbers(1, 200));
});

test('a quote leads to a message far back, and one button to the newest', async ({ as, control }) => {
  const { chats, messages } = await control<Seeded>('seed', pair('sara', 'tom', 400));
  // Index 4 is `Message 5`, since the ids are listed from 0 and the bodies count from 1.
  await control('seed', {
    messages: [{ chat: 'sara+tom', from: 'tom', body: 'Remember?', replyToId: messages[4] }],
  });
  const sara = await as('sara', { path: `/chat/${chats.chat}` });

  await message(sara, 'Remember\\?')
    .getByRole('button', { name: /Jump to the message$/ })
    .click();
  await expect(message(sara, 'Message 5')).toBeInViewport({ ratio: 1 });
  const place = await restingPlace(message(sara, 'Message 5'));

  const { token } = await control<{ token: string }>('session', { username: 'tom' });
  // Uses the request context of sara's page, but the token makes tom the sender.
  const write = (body: string) =>
    sara.request.post(`/conversations/${chats.chat}/messages`, {
      headers: { Authorization: `Bearer ${token}` },
      data: { body },
    });
  await write('And this?');
  await expect(button(sara, 'Jump to latest, 1 new')).toBeVisible();
  // The new message only raises the count on the button. What sara is reading must keep its exact
  // place.
  expect(await restingPlace(message(sara, 'Message 5'))).toEqual(place);
  await button(sara, 'Jump to latest, 1 new').click();
  await expect(message(sara, 'And this\\?')).toBeInViewport({ ratio: 1 });
  await expect(button(sara, /^Jump to latest/)).toBeHidden();

  // Half a screen up, the button comes once something is out of sight.
  await sara.mouse.move(200, 400);
  await sara.mouse.wheel(0, -300);
  // This has to hold before the next check counts: a button that stays hidden says something only
  // when the newest message really is out of sight.
  await expect(message(sara, 'And this\\?')).not.toBeInViewport();
  await expect(button(sara, /^Jump to latest/)).toBeHidden();
  await write('Are you there?');
  await button(sara, 'Jump to latest, 1 new').click();
  await expect(message(sara, 'Are you there\\?')).toBeInViewport({ ratio: 1 });
  await expect(button(sara, /^Jump to latest/)).toBeHidden();

  // Opened again, the chat draws only the newest of what it holds.
  await button(sara, 'Back').click();
  await button(sara, /^tom,/).click();
  await message(sara, 'Remember\\?')
    .getByRole('button', { name: /Jump to the message$/ })
    .click();
  await expect(message(sara, 'Message 5')).toBeInViewport({ ratio: 1 });
});

test('after a jump over thousands of messages, one reads on without a hole', async ({ as, control }) => {
  const { chats, messages } = await control<Seeded>('seed', pair('uma', 'vito', 2000));
  // The quote points to `Message 300`, at index 299, so the jump passes over about 1,700 messages.
  await control('seed', {
    messages: [{ chat: 'uma+vito', from: 'vito', body: 'Remember?', replyToId: messages[299] }],
  });
  const uma = await as('uma', { path: `/chat/${chats.chat}` });
  await message(uma, 'Remember\\?')
    .getByRole('button', { name: /Jump to the message$/ })
    .click();
  await expect(message(uma, 'Message 300')).toBeInViewport({ ratio: 1 });
  await restingPlace(message(uma, 'Message 300'));

  // Containing the run is enough, because rows just above 300 or beyond 650 may be drawn too.
  // Within the run no number may be missing.
  expect(await readTo(uma, 650, 'down')).toEqual(expect.arrayContaining(numbers(300, 650)));
  await button(uma, 'Jump to latest').click();
  await expect(message(uma, 'Remember\\?')).toBeInViewport({ ratio: 1 });
  // The same upwards from the newest message, so both sides of the stretch that was jumped over
  // are read through.
  expect(await readTo(uma, 1650)).toEqual(expect.arrayContaining(numbers(1650, 2000)));
});

test('a chat is asked for as a finger comes down on it, and not once more as it opens', async ({
  as,
  control,
  calls,
}) => {
  await control<Seeded>('seed', pair('wilma', 'xaver', ['Already there']));
  const xaver = await as('xaver');
  const asked = await calls(/\/messages$/);
  const times = async () => (await asked()).length;
  await button(xaver, /^wilma/).hover();
  // The button is pressed but not yet released, so the request counted next can't come from the
  // completed click.
  await xaver.mouse.down();
  await expect.poll(times).toBe(1);
  await xaver.mouse.up();
  await expect(message(xaver, 'Already there')).toBeVisible();
  // A fixed wait, because the aim is to see that nothing happens. A poll for 1 would pass at once
  // and miss a second request that comes a little later.
  await xaver.waitForTimeout(300);
  expect(await times()).toBe(1);
});

test('what is typed for one chat waits there, and never ends up in another', async ({ as }) => {
  const maya = await as('maya', { wide: true });
  await button(maya, /^Priya Raman/).click();
  // Leaves two things behind in Priya's chat, a chosen reply and a draft. Neither may show in
  // Sam's, and both must be back on return.
  await act(maya, 'Deal 🍋', 'Reply');
  await field(maya).fill('Only for Priya');
  await button(maya, /^Sam Okafor/).click();
  await expect(maya.getByRole('textbox', { name: 'Message Sam' })).toHaveValue('');
  await expect(maya.getByText(/^Replying to/)).toBeHidden();
  await button(maya, /^Priya Raman/).click();
  await expect(maya.getByRole('textbox', { name: 'Message Priya' })).toHaveValue('Only for Priya');
  await expect(maya.getByText('Replying to yourself')).toBeVisible();
  // No click comes before it, so this also checks that the reopened chat has the focus, with the
  // caret behind the draft.
  await maya.keyboard.type(', and her cat');
  await expect(field(maya)).toHaveValue('Only for Priya, and her cat');
});

test('words for the search stay there when the chat beside it comes late', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('tilda', 'ugo', ['Hi']));
  // Without the list of chats the open one isn't complete, so its field appears only after the
  // release, in the middle of the typing.
  await control('answer', { method: 'GET', path: '/conversations', hold: 'late' });
  const tilda = await as('tilda', { wide: true, path: `/chat/${chats.chat}` });
  const search = tilda.getByRole('textbox', { name: 'Find a friend or chat' });
  await search.click();
  await tilda.keyboard.type('What I think');
  await control('release', { hold: 'late' });
  await expect(field(tilda)).toBeVisible();
  // Goes to whatever has the focus now. If the late chat had taken it, these words would be
  // missing from the search.
  await tilda.keyboard.type(' of Ugo');
  await expect(search).toHaveValue('What I think of Ugo');
});

test('between a small phone’s header and its keyboard there is room to write and to mention', async ({
  as,
}) => {
  const maya = await as('maya');
  await button(maya, /^Sunday hikes/).click();
  // Stands for the little that a small phone has left above its keyboard. Opening and closing the
  // search before writing checks that it gives its room back.
  await maya.setViewportSize({ width: 320, height: 300 });
  await button(maya, 'More options').click();
  await button(maya, 'Search this chat').click();
  await button(maya, 'Close search').click();
  await field(maya).pressSequentially('With @');
  await expect(button(maya, 'Mention Jonas Weller')).toBeInViewport({ ratio: 1 });
  await expect(field(maya)).toBeInViewport({ ratio: 1 });

  await field(maya).pressSequentially('th');
  await button(maya, 'Mention Theo Marchetti').press('Enter');
  await expect(field(maya)).toHaveValue('With @theo ');
  await expect(field(maya)).toBeFocused();

  // What else the next message has gives way to the field.
  await button(maya, 'Add photos or files').click();
  // The waiting must begin before the press that opens the chooser, or the event could be missed.
  // It is awaited only afterwards.
  const chooser = maya.waitForEvent('filechooser');
  await button(maya, 'File').click();
  await (await chooser).setFiles({ name: 'map.txt', mimeType: 'text/plain', buffer: Buffer.from('Up') });
  // Attached, not visible: with so little height the attachment may be out of sight. The five
  // lines filled in next make the field taller still, and Send has to stay fully in view.
  await expect(button(maya, 'Remove map.txt')).toBeAttached();
  await field(maya).fill('Up\nand\ndown\nand\nup');
  await expect(button(maya, 'Send')).toBeInViewport({ ratio: 1 });
});
