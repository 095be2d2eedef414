/*
 * Measures that a chat stays still while somebody reads it, that it draws no more than it needs,
 * and that it marks as read only what was seen. `movedBy` watches the rows frame by frame during
 * an action, and `countRows` counts how often messages are drawn. Most changes come from the other
 * person by request, so that the reader's page has to take them in without any action of its own.
 * Positions are taken only once things have come to rest, since lists move for some frames after a
 * change.
 */
import type { Page } from '@playwright/test';
import { countRows } from '../scripts/rowCounter';
import {
  button,
  expect,
  message,
  PHONE,
  pair,
  restingPlace,
  type Seeded,
  setFront,
  test,
  WIDE,
} from './test';

/**
 * Matches only messages whose text begins with "Message ", as the seeded ones do; those written
 * during a test mostly don't.
 */
const ROWS = '[data-testid=messages] [aria-label*=": Message "]';
/** Moves and grows with the whole list. */
const CONTENT = '[data-testid=messages] > :first-child > :first-child';

/** How far, in any frame that was shown, the messages moved on the screen while something happened. */
async function movedBy(page: Page, action: () => Promise<unknown>) {
  // Not awaited: it runs in the page until the action is over, and its result is returned at the
  // end.
  const furthest = page.evaluate(async (rows) => {
    const watch = { isOn: true, isOver: false };
    const places = new Map<Element, number>();
    for (const row of document.querySelectorAll(rows)) {
      const { top, bottom } = row.getBoundingClientRect();
      // Only rows lying wholly between 100 and 600 pixels are watched, clear of what is at the
      // edges of the screen.
      if (top > 100 && bottom < 600) places.set(row, top);
    }
    // With no row to watch the result is NaN, and it stays so through `Math.max`. The test then
    // fails instead of passing for want of anything that could move.
    let moved = places.size > 0 ? 0 : Number.NaN;
    Object.assign(window, { watch });
    while (!watch.isOver) {
      await new Promise(requestAnimationFrame);
      // What is queued before a frame is drawn runs after it.
      await new Promise((drawn) => setTimeout(drawn));
      // Each frame is compared with the first place, not with the frame before, and the largest
      // distance is kept. A row that jumps 40 pixels and comes back still gives 40. One that is
      // taken out of the document measures 0, so from 300 it counts as 300.
      for (const [row, top] of places)
        moved = Math.max(moved, Math.abs(row.getBoundingClientRect().top - top));
    }
    return moved;
  }, ROWS);
  // The action may begin only when the starting places are known. A watch left over from an
  // earlier call says `true` here, so it isn't mistaken for the new one.
  await page.waitForFunction('window.watch?.isOver === false');
  await action();
  await restingPlace(page.locator(CONTENT));
  await page.evaluate('window.watch.isOver = true');
  return furthest;
}

test('what is being read stays in its place and is drawn once, whatever happens around it', async ({
  as,
  control,
}) => {
  // Of one to five lines, in runs over some hours.
  const seeded = Array.from({ length: 120 }, (_, at) => ({
    chat: 'nora+omar',
    from: at % 3 === 0 ? 'nora' : 'omar',
    body: `Message ${at + 1} ${'and some more words '.repeat((at * 7) % 11)}`.trim(),
    minutesAgo: (120 - at) * (at % 5 === 0 ? 15 : 1),
    unread: 0,
  }));
  // The ids come back in the order of the seeding, so `messages[118]` is "Message 119". The
  // lengths vary with `(at * 7) % 11`: none of the extra words at 0, seven times at 1, three times
  // at 2.
  const { chats, messages } = await control<Seeded>('seed', {
    ...pair('nora', 'omar'),
    messages: seeded,
  });
  const { token } = await control<{ token: string }>('session', { username: 'omar' });
  const nora = await as('nora');
  // Set up before the chat is opened, so that the counter is there when its rows are first drawn.
  const drawnBy = await countRows(nora);
  await nora.goto(`/chat/${chats.chat}`);

  const asOmar = (method: string, path: string, data = {}) =>
    nora.request.fetch(`/conversations/${chats.chat}/messages${path}`, {
      method,
      headers: { Authorization: `Bearer ${token}` },
      data,
    });
  const react = (at: number) => asOmar('PUT', `/${messages[at]}/reactions/${encodeURIComponent('🔥')}`);
  const write = () => asOmar('POST', '', { body: 'A new one' });

  await expect(nora.locator(ROWS).last()).toBeInViewport();
  const newest = nora.getByLabel(/: A new one, /);
  // Writing and looking run together, so the count covers everything up to the moment the message
  // is on the screen.
  const writeAndSee = () => Promise.all([write(), expect(newest).toBeInViewport()]);
  expect((await drawnBy(writeAndSee)).messages).toBeLessThanOrEqual(2);
  await asOmar('POST', '', { body: 'See https://trails.example/fern-gorge' });
  await expect(nora.getByRole('link', { name: /^Fern Gorge loop/ })).toBeInViewport({ ratio: 1 });
  const fire = nora.getByRole('button', { name: /^🔥 1/ });
  // A reaction changes one message, and one is all that may be drawn again.
  expect((await drawnBy(() => Promise.all([react(118), expect(fire).toBeVisible()]))).messages).toBe(1);

  // Keeps the older messages back until the watch is running; otherwise they could arrive during
  // the scrolling, where movement is expected.
  await control('answer', { method: 'GET', path: '/conversations/*/messages', hold: 'older' });
  await nora.mouse.move(200, 400);
  // The wait for the request comes first in the list, because a request that has already gone out
  // would be missed.
  await Promise.all([nora.waitForRequest(/before=/), nora.mouse.wheel(0, -9000)]);
  await restingPlace(nora.locator(CONTENT));
  const height = () => nora.locator(CONTENT).evaluate((content) => content.scrollHeight);
  const before = await height();
  const olderCome = async () => {
    await control('release', { hold: 'older' });
    // The growth of the list proves that the older messages are in it. Without this the watch
    // could end before anything had happened.
    await expect.poll(height).toBeGreaterThan(before);
  };
  expect(await movedBy(nora, olderCome)).toBe(0);
  // Collects the rows that are drawn above the screen, nearest first: a bottom edge at -10 comes
  // before one at -300. "Message 47" becomes 46, its index in `messages`.
  const above = await nora.locator(ROWS).evaluateAll((rows) =>
    rows
      .map((row) => ({ place: row.getBoundingClientRect(), text: row.ariaLabel ?? '' }))
      .filter(({ place }) => place.bottom < 0)
      .sort((one, other) => other.place.bottom - one.place.bottom)
      .map(({ text }) => Number(/Message (\d+)/.exec(text)?.[1]) - 1),
  );
  const reactionsCome = async () => {
    await Promise.all(above.slice(0, 3).map(react));
    // The list lets go of those that they push too far away.
    await expect(fire.first()).toBeAttached();
  };
  expect(await movedBy(nora, reactionsCome)).toBe(0);
  const previewComes = async () => {
    // Turns a message above the screen into a link with a preview. Its row changes height, which
    // must not push down what is being read.
    await asOmar('PATCH', `/${messages[above[1] ?? 0]}`, { body: 'See https://bakers.example/cinnamon' });
    await expect(nora.getByRole('link', { name: /^Cinnamon knots/ })).toBeAttached();
  };
  expect(await movedBy(nora, previewComes)).toBe(0);
  const newOneComes = async () => {
    await write();
    await expect(button(nora, 'Jump to latest, 1 new')).toBeVisible();
  };
  expect(await movedBy(nora, newOneComes)).toBe(0);
  // Four lines make the message field taller and leave the list less room. The rows have to keep
  // their places even then.
  expect(await movedBy(nora, () => nora.getByPlaceholder('Message omar').fill('a\nb\nc\nd'))).toBe(0);
});

test('a chat beneath another screen draws nothing, and ends with what came meanwhile once it is seen again', async ({
  as,
  control,
}) => {
  const { chats } = await control<Seeded>('seed', {
    ...pair('pia', 'rolf'),
    chats: [{ key: 'chat', kind: 'group', name: 'Rowers', members: ['pia', 'rolf'] }],
    messages: [{ chat: 'chat', count: 100 }],
  });
  const { token } = await control<{ token: string }>('session', { username: 'rolf' });
  const pia = await as('pia');
  const drawnBy = await countRows(pia);
  await pia.goto(`/chat/${chats.chat}`);
  await expect(pia.locator(ROWS).last()).toBeInViewport();
  // Opens the group's own screen over the chat, which stays beneath it.
  await button(pia, /^Rowers/).click();
  await expect(pia).toHaveURL(/\/group\//);
  const write = () =>
    pia.request.post(`/conversations/${chats.chat}/messages`, {
      headers: { Authorization: `Bearer ${token}` },
      data: { body: 'Where are you?' },
    });
  // Not a single row may be drawn while the chat is out of sight. The message has to show only
  // after going back.
  expect((await drawnBy(write)).messages).toBe(0);
  await button(pia, 'Back').click();
  await expect(pia.getByLabel(/: Where are you\?, /)).toBeInViewport();
});

test('a lost connection moves nothing that is being read, and leaves no gap after it', async ({
  as,
  control,
}) => {
  const { chats } = await control<Seeded>('seed', pair('ida', 'otto', 120));
  const { token } = await control<{ token: string }>('session', { username: 'otto' });
  const ida = await as('ida', { path: `/chat/${chats.chat}` });
  // The comma ends the text in the label, so "Missed 1" doesn't also find "Missed 13" or "Missed
  // 130".
  const shown = (body: string) => ida.getByLabel(new RegExp(`: ${body},`));
  await expect(shown('Message 120')).toBeInViewport();
  await ida.mouse.move(200, 400);
  const scrollTo = async (body: string, by: number) => {
    // Goes in small steps with a pause, as rows far from the screen aren't kept in the document
    // and have to be drawn on the way. After 80 turns it gives up and the check below fails.
    for (let turns = 0; turns < 80 && !(await shown(body).isVisible()); turns++) {
      await ida.mouse.wheel(0, by);
      await ida.waitForTimeout(50);
    }
    await expect(shown(body)).toBeVisible();
  };
  await scrollTo('Message 60', -500);
  await ida.waitForTimeout(1000);

  const moved = await movedBy(ida, async () => {
    await control('cut', { username: 'ida' });
    // One after the other, so that their order is certain. There are more of them than the 120
    // messages the chat began with.
    for (let at = 1; at <= 130; at++) {
      await ida.request.post(`/conversations/${chats.chat}/messages`, {
        headers: { Authorization: `Bearer ${token}` },
        data: { body: `Missed ${at}` },
      });
    }
    // Leaves time for the connection to return and the missed messages to be fetched while the
    // rows are still watched.
    await ida.waitForTimeout(4000);
  });
  expect(moved).toBe(0);
  // Looks for them downwards from the old end to the new one. A gap would show as a message that
  // never comes into view.
  for (const body of ['Message 120', 'Missed 1', 'Missed 40', 'Missed 80', 'Missed 130'])
    await scrollTo(body, 400);
});

test('a window that turns narrow at once still shows the newest message', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('nell', 'omar', 60));
  const nell = await as('nell', { wide: true, path: `/chat/${chats.chat}` });
  await expect(message(nell, 'Message 60')).toBeInViewport();
  await nell.setViewportSize(PHONE);
  await expect(button(nell, 'Back')).toBeVisible();
  // The check has to wait until the list has settled in its new width, or it might see the state
  // before the change.
  await restingPlace(message(nell, 'Message 60'));
  await expect(message(nell, 'Message 60')).toBeInViewport();
});

test('only what was in view is read: not what comes below it, nor a lantern above a screenful of newer messages', async ({
  as,
  control,
  request,
}) => {
  const { chats } = await control<Seeded>('seed', pair('tess', 'ivo', 40));
  const { token } = await control<{ token: string }>('session', { username: 'ivo' });
  const write = (body: string, more = {}) =>
    request.post(`/conversations/${chats.chat}/messages`, {
      headers: { Authorization: `Bearer ${token}` },
      data: { body, ...more },
    });
  // In the wide layout the list of chats stays beside the open one, so the unread count can be
  // read all the time.
  const tess = await as('tess', { wide: true });
  const row = (news: string) => button(tess, new RegExp(`^ivo, .*${news}`));
  await write('Look up', { lantern: true });
  for (let at = 41; at <= 70; at++) await write(`Message ${at}`);
  // Not before: beside messages that come by the hundredth of a second, a browser's list loses its way to the end.
  const ivo = await as('ivo', { path: `/chat/${chats.chat}` });
  // The lantern and the messages 41 to 70 make 1 + 30 = 31. Opening the chat at its end shows the
  // newest, but the lantern lies further up, so the count has to be the same a second later.
  await row('31 unread').click();
  await expect(message(tess, 'Message 70')).toBeInViewport();
  await tess.waitForTimeout(1000);
  await expect(row('31 unread')).toBeVisible();

  await tess.mouse.move(800, 400);
  // Scrolls up bit by bit until the whole lantern is in view; how far that is depends on the
  // height of the rows.
  await expect(async () => {
    await tess.mouse.wheel(0, -200);
    await expect(message(tess, 'Look up')).toBeInViewport({ ratio: 1, timeout: 300 });
  }).toPass();
  await tess.waitForTimeout(300);
  await write('Look below');
  await expect(button(tess, /^Jump to latest, 1 new/)).toBeVisible();
  // The new message lies below the screen and adds to the count: 31 + 1 = 32. For the same reason
  // ivo may not be told that anything was seen.
  await expect(row('32 unread')).toBeVisible();
  await expect(ivo.getByText(/^Seen/)).toBeHidden();

  await button(tess, /^Jump to latest/).click();
  await expect(message(tess, 'Look below')).toBeInViewport();
  // Now the end has been in view as well as the lantern, so no count is left and ivo learns of it.
  await expect(row('\\d+ unread')).toBeHidden();
  await expect(ivo.getByText(/^Seen/)).toBeVisible();
});

test('a lantern is read of which only the upper edge is out of view', async ({ as, control, request }) => {
  const { chats } = await control<Seeded>('seed', pair('lene', 'arvid', 40));
  const { token } = await control<{ token: string }>('session', { username: 'arvid' });
  const lene = await as('lene', { wide: true, path: `/chat/${chats.chat}` });
  await expect(message(lene, 'Message 40')).toBeInViewport();
  // Messages that come while the window isn't in front stay unread, which leaves time to arrange
  // the lantern before it can be seen.
  await setFront(lene, false);
  for (const body of ['Look up', 'One', 'Two', 'Three'])
    await request.post(`/conversations/${chats.chat}/messages`, {
      headers: { Authorization: `Bearer ${token}` },
      data: { body, lantern: body === 'Look up' },
    });
  await expect(message(lene, 'Three')).toBeInViewport();
  // How far the lantern lies below the upper edge of the list.
  const above =
    (await restingPlace(message(lene, 'Look up'))).y - (await restingPlace(lene.getByTestId('messages'))).y;
  // Takes that distance and 5 pixels more from the window's height. The list keeps to its end, so
  // a lantern 300 pixels down moves up by 305 and ends with its top 5 pixels out of view.
  await lene.setViewportSize({ ...WIDE, height: WIDE.height - Math.round(above) - 5 });
  await restingPlace(message(lene, 'Look up'));
  // All four still wait, the lantern among them; the change of size has read nothing.
  const unread = button(lene, /^arvid, .*4 unread/);
  await expect(unread).toBeVisible();
  // Coming to the front is what reads them. The hidden edge must not keep the lantern, and with it
  // the count, unread.
  await setFront(lene, true);
  await expect(unread).toBeHidden();
});
