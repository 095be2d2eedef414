/*
 * Measures one chat at work: opening it, a message that arrives, a jump far back, the rows that a
 * change draws, older messages that join, and fast scrolling. A measurement first sets the page
 * size that it needs, opens a page, waits for the chat to settle, and prints what it found. Times
 * are medians of several runs, while counts of drawn rows come from a single one. Opening and
 * arriving are set beside a bare list with as many rows, which shows how much of the work is the
 * app's own.
 */
import { build } from 'esbuild';
import { countRows } from '../rowCounter';
import { type Bench, CHATS, chatRow, newestOf, openChat, say, WIDE } from './app';
import { lateFrames, MESSAGE, medianOf, scrollerOf, watchWork } from './measuring';
import { timeOpening } from './opening';

/** What the main thread does for React Native's own list with one plain line a message, in a page of its own. */
async function measureBareList({ newPage }: Bench, count: number) {
  const { outputFiles } = await build({
    entryPoints: ['scripts/bench/bareList.ts'],
    bundle: true,
    minify: true,
    write: false,
    define: { 'process.env.NODE_ENV': '"production"' },
  });
  const page = await newPage();
  const body = `<!doctype html><body style="margin: 0"><script>${outputFiles[0]?.text}</script>`;
  await page.route('**/bare', (route) => route.fulfill({ contentType: 'text/html', body }));
  await page.goto('/bare');
  // This `page` is the global that the bundled script puts on the window, not the one of
  // Playwright here. The count has to be there before the first press of the button, because the
  // list reads it once, as it mounts.
  await page.evaluate(`page.count = ${count}`);
  const workOf = await watchWork(page);
  const line = (text: string) => page.getByLabel(text, { exact: true });
  const turn = () => page.evaluate(() => document.querySelector('button')?.click());
  const opened = await medianOf(9, async () => {
    const work = await workOf(turn);
    await line(`Message ${count}`).waitFor();
    // Closes the list again, so that the next run mounts a new one. The work was already taken, so
    // neither this nor the pause counts.
    await turn();
    await page.waitForTimeout(300);
    return work;
  });
  // After nine runs of opening and closing the list is closed: this opens it for the arriving
  // lines.
  await turn();
  let sent = 0;
  const arrived = await medianOf(9, async () => {
    // The number goes up within the measured step, so the line awaited below is the one just added
    // and can't be one of an earlier run.
    const work = await workOf(() => page.evaluate(`page.add('Arriving ${++sent}')`));
    await line(`Arriving ${sent}`).waitFor();
    return work;
  });
  await page.context().close();
  return { opened: Math.round(opened), arrived: Math.round(arrived) };
}

export async function measureOpening(bench: Bench) {
  const page = await bench.newPage();
  const open = async (name: 'Short' | 'Long') => {
    // A whole new load for each chat, so the second doesn't profit from what the first left in the
    // page's memory.
    await page.goto('/');
    return timeOpening(page, `${name}, `, CHATS[name], bench);
  };
  const taken = { Short: await open('Short'), Long: await open('Long') };
  say('Opening a chat of 100 held messages', `${Math.round(taken.Short.ms)} ms`);
  say('Opening a chat of 10,000 held messages', `${Math.round(taken.Long.ms)} ms`);
  for (const name of ['Short', 'Long'] as const) {
    const { opened } = await measureBareList(bench, CHATS[name]);
    say(`  main thread, ${CHATS[name]}`, `${Math.round(taken[name].work)} ms`, `a bare list: ${opened} ms`);
  }
  // With 120 ms for the long chat and 100 ms for the short one, this prints 1.20.
  say('  the second over the first', (taken.Long.ms / taken.Short.ms).toFixed(2), 'at most 1.3');
  await page.context().close();
}

export async function measureArriving(bench: Bench) {
  const { control, newPage, asFriend } = bench;
  await control('set', { pageSize: CHATS.Long });
  const page = await newPage();
  await openChat(page, 'Long');
  // Whoever comes back to a chat begins with its newest messages, however many are held.
  await page.goBack();
  await chatRow(page, 'Long').click();
  await newestOf(page, 'Long').waitFor();
  const workOf = await watchWork(page);
  await page.waitForTimeout(1000);
  let sent = 0;
  const work = await medianOf(9, async () => {
    // A text of its own for each run, from `Arriving 0` to `Arriving 8`: with the same one twice,
    // the wait below would end at the row that is already there.
    const body = `Arriving ${sent++}`;
    const work = await workOf(() => asFriend('POST', '/messages', { body }));
    await page.getByLabel(`: ${body},`).waitFor();
    return work;
  });
  const { arrived } = await measureBareList(bench, CHATS.Long);
  say('A message arrives, main thread', `${Math.round(work)} ms`, `a bare list: ${arrived} ms`);
  await page.context().close();
}

export async function measureJump({ control, newPage, asFriend, messages }: Bench) {
  await control('set', { pageSize: CHATS.Long });
  // The ids come in the order in which the chats were seeded. The first 100 belong to the short
  // chat, so index 100 + 499 = 599 is the 500th message of the long one, 9,500 before its newest.
  await asFriend('POST', '/messages', { body: 'Remember?', replyToId: messages[CHATS.Short + 499] });
  const page = await newPage();
  const taken = await medianOf(5, async () => {
    await page.goto('/');
    await chatRow(page, 'Long').click();
    await page.getByLabel(': Remember?,').waitFor();
    await page.waitForTimeout(500);
    // Timed within the page, so that no trip between this script and the browser is part of the
    // figure.
    return page.evaluate(async () => {
      const start = performance.now();
      document.querySelector<HTMLElement>('[aria-label$="Jump to the message"]')?.click();
      // The whole row has to be within the window. While it isn't drawn there is no rectangle,
      // both edges are undefined, and the loop goes on to the next frame.
      const isThere = () => {
        const { top, bottom } =
          document.querySelector('[aria-label*=": Message 500, "]')?.getBoundingClientRect() ?? {};
        return top !== undefined && bottom !== undefined && top > 0 && bottom < innerHeight;
      };
      while (!isThere()) await new Promise(requestAnimationFrame);
      return performance.now() - start;
    });
  });
  say('A jump 9,500 messages back', `${Math.round(taken)} ms`);
  await page.context().close();
}

export async function measureDrawing({ control, newPage, asFriend }: Bench) {
  await control('set', { pageSize: CHATS.Long });
  const page = await newPage(WIDE);
  const drawnBy = await countRows(page);
  await openChat(page, 'Long');

  // Sent before the counting starts. Its id is what the reaction further down goes to.
  const { message } = await asFriend<{ message: { id: string } }>('POST', '/messages', { body: 'First' });
  const arrived = await drawnBy(() => asFriend('POST', '/messages', { body: 'Another' }));
  say('Message rows drawn for an arriving message', `${arrived.messages}`, 'at most 2');
  say('Chat rows drawn for it', `${arrived.chats}`, '1');

  const emit = (event: string, payload: object) => control('emit', { to: ['reader'], event, payload });
  // Nobody that was seeded, and the message is for a conversation that the reader doesn't have. So
  // neither the open chat nor the list of chats has anything to draw.
  const stranger = { id: 'stranger', username: 'stranger', displayName: 'Stranger', avatarVersion: null };
  const about = { id: 'elsewhere', conversationId: 'elsewhere', senderId: 'stranger', body: 'Hi' };
  const met = await drawnBy(() =>
    emit('message:new', {
      nebula: true,
      people: [stranger],
      message: { ...about, attachments: [], reactions: [] },
    }),
  );
  say('Message rows drawn for a new person', `${met.messages}`, '0');
  say('Chat rows drawn for one', `${met.chats}`, '0');
  // `paged` is the friend of another chat than the open one: that friend's row in the list
  // changes, and no message does.
  const left = await drawnBy(() => control('set', { people: { paged: { status: { status: 'dnd' } } } }));
  say('Message rows drawn for a presence change', `${left.messages}`, '0');
  say('Chat rows drawn for it', `${left.chats}`, '1');

  const reaction = `/messages/${message.id}/reactions/${encodeURIComponent('🔥')}`;
  const reacted = await drawnBy(() => asFriend('PUT', reaction));
  say('Message rows drawn for a reaction', `${reacted.messages}`, '1');

  // The click comes before the counting, so that what the focus draws isn't taken for the key's.
  await page.getByPlaceholder('Message Long').click();
  const typed = await drawnBy(() => page.keyboard.type('a'));
  say('Message rows drawn for a typed key', `${typed.messages}`, '0');
  await page.context().close();
}

export async function measureJoining({ control, newPage }: Bench) {
  // Far fewer than the 400 messages of this chat, so that there are older ones left to ask for.
  await control('set', { pageSize: 50 });
  const moved = await medianOf(5, async () => {
    const page = await newPage();
    await openChat(page, 'Paged');
    // Set once the chat is open, or it would hold back the first messages as well. The answer that
    // the scrolling asks for then waits for `release`.
    await control('answer', { method: 'GET', path: '/conversations/*/messages', hold: 'older' });
    await page.evaluate(`${scrollerOf(MESSAGE)}.scrollTop = 600`);
    await page.waitForTimeout(800);
    // Not awaited here: the watching has to be under way when the older messages are let go, and
    // runs for 1.5 s. Awaited at once, it would be over before they join.
    const watching = page.evaluate(async () => {
      const rows = document.querySelectorAll<HTMLElement>(
        '[data-testid=messages] [aria-label*=": Message "]',
      );
      const read = [...rows].find((row) => row.getBoundingClientRect().top > 300);
      // Without such a row this gives NaN, which `Math.max` passes on: the figure then reads NaN
      // and not a perfect 0.
      const place = () => read?.getBoundingClientRect().top ?? Number.NaN;
      const start = place();
      let furthest = 0;
      for (const end = performance.now() + 1500; performance.now() < end; ) {
        await new Promise(requestAnimationFrame);
        // What is queued before a frame is drawn runs after it.
        await new Promise((drawn) => setTimeout(drawn));
        // The furthest that the row was from its start in any watched frame, up or down. A jump
        // that is put right a frame later still counts, which comparing just the start and the end
        // would miss.
        furthest = Math.max(furthest, Math.abs(place() - start));
      }
      return furthest;
    });
    await control('release', { hold: 'older' });
    const furthest = await watching;
    await page.context().close();
    return furthest;
  });
  say('The row being read moves, as 50 older ones join', `${moved} px`, '0 px');
}

export async function measureScrolling({ control, newPage }: Bench) {
  await control('set', { pageSize: CHATS.Long });
  const page = await newPage();
  await openChat(page, 'Long');
  await page.waitForTimeout(500);
  const late = await medianOf(5, () => lateFrames(page, 20_000));
  // `late` is a share: 0.03 is printed as 3 %.
  say('Frames over 34 ms in a fast scroll through 20,000 px', `${Math.round(late * 100)} %`);
  await page.context().close();
}
