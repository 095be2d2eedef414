/*
 * Seeds one person with very many chats, friends or groups, drives that person's page in a browser
 * and prints what the lists cost: the main thread's own work, or how many rows are drawn. Each
 * measurement seeds before it opens the page, starts counting only once a row has been there, and
 * closes the page's context at the end. The counting itself is left to the helpers from measuring
 * and to countRows, which wrap an action and give back what happened during it.
 */
import { countRows } from '../rowCounter';
import { type Bench, PHONE, say } from './app';
import { longestTask, measureScroll, measureTyping, watchWork } from './measuring';

/** Messages that come quickly to many chats, while one of them is open. */
export async function measureRush({ control, newPage }: Bench) {
  const friends = Array.from({ length: 30 }, (_, at) => `rush${at}`);
  const { chats, people } = await control<{ chats: object; people: Record<string, string> }>('seed', {
    people: ['busy', ...friends].map((username) => ({ username })),
    friendships: friends.map((username) => ['busy', username]),
    chats: friends.map((username) => ({ key: username, members: ['busy', username] })),
  });
  const page = await newPage(PHONE, 'busy');
  const errors: string[] = [];
  page.on('pageerror', ({ message }) => errors.push(message));
  page.on('console', (line) => {
    // The service knows nothing of these messages, so some calls about them are refused.
    if (line.type() === 'error' && !line.text().startsWith('Failed to load')) errors.push(line.text());
  });
  await page.goto('/');
  await page.getByRole('button', { name: /^rush/ }).first().click();
  // Work counts from here on, so neither the start of the page nor the click is part of it. After
  // the last message workOf waits another 400 ms, to catch what that one sets off.
  const workOf = await watchWork(page);
  const work = await workOf(async () => {
    for (let sent = 0; sent < 200; sent++) {
      // Goes round the 30 chats: message 30 is for the same chat as message 0. Of 200 messages the
      // first 20 chats get 7 each and the other 10 get 6.
      const [name, conversationId] = Object.entries(chats)[sent % friends.length] ?? [];
      const message = {
        ...{ id: `rush-${sent}`, conversationId, senderId: people[name ?? ''], body: `Rush ${sent}` },
        ...{ createdAt: new Date().toISOString(), reactions: [], attachments: [], mentions: [] },
      };
      // Not awaited, so that a slow answer doesn't stretch the 50 ms between two messages.
      control('emit', { to: ['busy'], event: 'message:new', payload: { message } });
      await page.waitForTimeout(50);
    }
  });
  say('20 messages a second to 30 chats for 10 s, main thread', `${Math.round(work)} ms`);
  say('  errors', `${errors.length}`, '0');
  if (errors[0]) console.log(`  ${errors[0].slice(0, 200)}`);
  await page.context().close();
}

/** A thousand friends for somebody new, every second of them there. */
function manyFriends(username: string) {
  const first = ['Ada', 'Ben', 'Cleo', 'Dana', 'Emil', 'Fay', 'Gus', 'Hana', 'Ivo', 'June'];
  // The first name follows the last digit and the surname the tens, so both repeat after 100: 10,
  // 110 and 910 are all "Ada Benson", and only the number keeps them apart. `simulated` changes
  // with each ten: 0 to 9 have null, 10 to 19 'computer'.
  const friends = Array.from({ length: 1000 }, (_, at) => ({
    username: `${username}${at}`,
    displayName: `${first[at % 10]} ${first[Math.floor(at / 10) % 10]}son ${at}`,
    simulated: Math.floor(at / 10) % 2 ? 'computer' : null,
  }));
  const friendships = friends.map((friend) => [username, friend.username]);
  return { friends, seed: { people: [{ username }, ...friends], friendships } };
}

/** Searches as somebody with 500 chats and 1,000 friends, letter by letter. */
export async function measureSearch({ control, newPage }: Bench) {
  const { friends, seed } = manyFriends('finder');
  await control('seed', {
    ...seed,
    chats: friends.slice(0, 500).map(({ username }) => ({ members: ['finder', username] })),
  });
  const page = await newPage(PHONE, 'finder');
  await page.goto('/');
  await page
    .getByRole('button', { name: /son \d+, / })
    .first()
    .waitFor();
  // The work of the whole thread is counted, so loading that still goes on would be added to the
  // first letters.
  await page.waitForTimeout(2000);
  await page.getByPlaceholder('Find a friend or chat').click();
  // Ten friends are called Ada Benson, and of their numbers just 10 and 110 begin with a 1, so the
  // whole text fits two names.
  await measureTyping(page, 'ada benson 1');
  await page.context().close();
}

/** The friends tab of somebody with 1,000 of them. */
export async function measureFriends({ control, newPage }: Bench) {
  await control('seed', manyFriends('popular').seed);
  const page = await newPage(PHONE, 'popular');
  const drawnBy = await countRows(page);
  await page.goto('/friends');
  const row = page.getByRole('button', { name: /^Ada / }).first();
  await row.waitFor();
  const there = '[aria-label^="More options for "]';
  // Number 10 is "Ada Benson 10". Nobody else changes, so each further row drawn is for a friend
  // whose data stayed the same.
  const left = await drawnBy(() =>
    control('set', { people: { popular10: { status: { status: 'dnd', statusText: 'Busy' } } } }),
  );
  say('Rows of 1,000 friends drawn for a presence change', `${left.friends}`, '1');
  await measureScroll(page, there, 15_000);
  await page.getByPlaceholder('Search friends').click();
  await measureTyping(page, 'ada benson 1');
  await page.context().close();
}

/**
 * Two costs of a list of 200 groups: the longest single task while its tab opens, and the rows
 * drawn again while one of them is dragged.
 */
export async function measureGroups({ control, newPage }: Bench) {
  const members = ['arranger', 'groupie', 'groupy'];
  const names = Array.from({ length: 200 }, (_, at) => `Group ${at}`);
  await control('seed', {
    people: members.map((username) => ({ username })),
    friendships: [],
    chats: names.map((name) => ({ key: name, kind: 'group', name, members })),
  });
  const page = await newPage(PHONE, 'arranger');
  const drawnBy = await countRows(page);
  await page.goto('/');
  const rows = page.getByRole('button', { name: /^Group \d+, / });
  await rows.first().waitFor();
  await page.waitForTimeout(1000);
  const longest = await longestTask(page, async () => {
    await page.getByRole('tab', { name: 'Groups' }).click();
    await page.waitForFunction((all) => {
      // Rows on other tabs may carry the same labels, so 200 of them aren't enough: without the
      // search field this is null, and the wait goes on.
      const tab = document.querySelector('[aria-label="Search groups"]')?.closest('[style]');
      return document.querySelectorAll('[aria-label^="Group "]').length >= all && tab;
    }, names.length);
  });
  say('200 groups open, longest piece of work', `${Math.round(longest)} ms`, 'about 50');

  const { x, y, height } = (await rows.nth(2).boundingBox()) ?? { x: 0, y: 0, height: 0 };
  // Counts in rows from the middle of the third one: with y = 144 and a height of 72, move(0) goes
  // to 180 and move(4) to 468.
  const move = (by: number) => page.mouse.move(x + 100, y + height / 2 + by * height, { steps: 20 });
  await move(0);
  // The button is released only after the counting, so what the drop draws isn't included.
  const dragged = await drawnBy(async () => {
    await page.mouse.down();
    await page.waitForTimeout(500);
    await move(4);
  });
  say('Rows drawn while one is dragged past four', `${dragged.chats}`, '0');
  await page.mouse.up();
  await page.context().close();
}
