import { chromium, type Page } from '@playwright/test';
import { build } from 'esbuild';
import { CONSTELLATION_MEMBERS_MAX } from '@/rules/constellations';
import { startService } from '../service/service';
import type { ConstellationDetail } from '../src/core/constellationRecords';
import { buildPages, DIST } from './build';
import { getChromium } from './chromium';
import { apart } from './pictureClock';
import { countRows } from './rowCounter';

/**
 * Measures the browser build against a local service of its own, and prints one line a figure: the median of some
 * runs, and what it should be. It asserts nothing.
 * `npm run bench -- Opening Jump` runs only some.
 */

const PHONE = { width: 390, height: 844 };
const WIDE = { width: 1100, height: 800 };
const CHATS = { Short: 100, Long: 10_000, Paged: 400 };

type ChatName = keyof typeof CHATS;

/** The app on a service of its own, whose "reader" has one chat with each of three friends. */
async function setUp() {
  const service = await startService({ controls: true, pages: DIST });
  const browser = await chromium.launch({
    executablePath: getChromium(),
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
  });

  async function post<T>(path: string, body?: object, token?: string, method = 'POST'): Promise<T> {
    const headers = {
      'Content-Type': 'application/json',
      ...(token && { Authorization: `Bearer ${token}` }),
    };
    const answer = await fetch(service.address + path, {
      method,
      headers,
      body: body && JSON.stringify(body),
    });
    if (!answer.ok) throw new Error(`${path}: ${await answer.text()}`);
    return (answer.status === 204 ? undefined : await answer.json()) as T;
  }
  const control = <T>(name: string, body: object) => post<T>(`/_controls/${name}`, body);

  const friends = Object.keys(CHATS).map((name) => ({ username: name.toLowerCase(), displayName: name }));
  const { chats, messages } = await control<{ chats: Record<ChatName, string>; messages: string[] }>('seed', {
    people: [{ username: 'reader' }, ...friends],
    friendships: friends.map(({ username }) => ['reader', username]),
    chats: friends.map(({ username, displayName }) => ({ key: displayName, members: ['reader', username] })),
    messages: Object.entries(CHATS).map(([chat, count]) => ({ chat, count })),
  });
  const signIn = (username: string) => control<{ token: string; user: object }>('session', { username });
  const friend = await signIn('long');

  return {
    control,
    call: post,
    messages,
    /** Does something in the long chat as the friend there. */
    asFriend: <T>(method: string, path: string, body = {}) =>
      post<T>(`/conversations/${chats.Long}${path}`, body, friend.token, method),

    async newPage(viewport = PHONE, username = 'reader') {
      const context = await browser.newContext({ viewport, baseURL: service.address });
      await context.addInitScript(
        ({ token, user }) => {
          localStorage.setItem('session.token', token);
          localStorage.setItem('session.user', JSON.stringify(user));
        },
        await signIn(username),
      );
      // The runner of this script names its functions, also those that it sends into the page.
      await context.addInitScript('globalThis.__name = (named) => named');
      return context.newPage();
    },
    async close() {
      await browser.close();
      await service.close();
    },
  };
}

type Bench = Awaited<ReturnType<typeof setUp>>;

async function medianOf(runs: number, measure: () => Promise<number>) {
  const values: number[] = [];
  for (let run = 0; run < runs; run++) values.push(await measure());
  return values.sort((a, b) => a - b)[Math.floor(runs / 2)] ?? Number.NaN;
}

/** On a busy machine the clock also counts the waiting for a processor: this is the page's own work, in ms. */
async function watchWork(page: Page) {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });
  const work = async () => {
    const { metrics } = await devtools.send('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN);
  };
  /** What an action costs, with all that follows it for a moment. */
  return async (action: () => Promise<unknown>) => {
    const before = await work();
    await action();
    await page.waitForTimeout(400);
    return (await work()) - before;
  };
}

const say = (figure: string, value: string, aim = '') =>
  console.log(`${figure.padEnd(56)}${value.padStart(9)}   ${aim}`.trimEnd());

const chatRow = (page: Page, name: ChatName) => page.getByRole('button', { name: new RegExp(`^${name},`) });
const newestOf = (page: Page, name: ChatName) =>
  page.getByTestId('messages').getByLabel(new RegExp(`: Message ${CHATS[name]},`));

async function openChat(page: Page, name: ChatName) {
  await page.goto('/');
  await chatRow(page, name).click();
  await newestOf(page, name).waitFor();
}

/** What the main thread does at least: the same list with one plain line a message, in a page of its own. */
async function measureBareList({ newPage }: Bench, count: number) {
  const { outputFiles } = await build({
    entryPoints: ['scripts/bareList.ts'],
    bundle: true,
    minify: true,
    write: false,
    define: { 'process.env.NODE_ENV': '"production"' },
  });
  const page = await newPage();
  const body = `<!doctype html><body style="margin: 0"><script>${outputFiles[0]?.text}</script>`;
  await page.route('**/bare', (route) => route.fulfill({ contentType: 'text/html', body }));
  await page.goto('/bare');
  await page.evaluate(`page.count = ${count}`);
  const workOf = await watchWork(page);
  const line = (text: string) => page.getByLabel(text, { exact: true });
  const turn = () => page.evaluate(() => document.querySelector('button')?.click());
  const opened = await medianOf(9, async () => {
    const work = await workOf(async () => {
      await turn();
      await line(`Message ${count}`).waitFor();
    });
    await turn();
    await page.waitForTimeout(300);
    return work;
  });
  await turn();
  let sent = 0;
  const arrived = await medianOf(9, () =>
    workOf(async () => {
      await page.evaluate(`page.add('Arriving ${++sent}')`);
      await line(`Arriving ${sent}`).waitFor();
    }),
  );
  await page.context().close();
  return { opened: Math.round(opened), arrived: Math.round(arrived) };
}

/** A cheap phone on a slow mobile network. */
const SLOW = { offline: false, latency: 150, downloadThroughput: 1.6e6 / 8, uploadThroughput: 0.75e6 / 8 };

/** Loads the app with nothing kept from before, until the chats are there. */
async function startCold({ newPage }: Bench, slow = false) {
  const page = await newPage();
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Network.enable');
  if (slow) {
    await devtools.send('Network.emulateNetworkConditions', SLOW);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  }
  let bytes = 0;
  const code = new Set<string>();
  devtools.on('Network.responseReceived', ({ requestId, type }) => {
    if (type === 'Script' || type === 'Document' || type === 'Stylesheet') code.add(requestId);
  });
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (code.has(requestId)) bytes += encodedDataLength;
  });
  await page.goto('/', { waitUntil: 'commit' });
  // Looked for in every frame, and counted from the first request on.
  const taken = await page.waitForFunction(
    () => document.querySelector('[aria-label^="Long, "]') && performance.now(),
  );
  const ms = Number(await taken.jsonValue());
  await page.context().close();
  return { ms, bytes };
}

async function measureStart(bench: Bench) {
  const { bytes } = await startCold(bench);
  say('First load, compressed', `${Math.round(bytes / 1024)} KB`, 'at most 600 KB');
  const ms = await medianOf(5, async () => (await startCold(bench)).ms);
  say('From a cold start to the chats', `${Math.round(ms)} ms`);
  const slow = await medianOf(3, async () => (await startCold(bench, true)).ms);
  say('The same on a slow phone and network', `${Math.round(slow)} ms`);
}

/** How long something takes to show its newest message: how much time passes, and how much of it is work. */
async function timeOpening(page: Page, row: string, count: number, { control }: Bench) {
  const newest = `: Message ${count}, `;
  const workOf = await watchWork(page);
  const open = () =>
    page.evaluate(
      async ([row, newest]) => {
        const find = (part: string) => document.querySelector<HTMLElement>(`[aria-label*="${part}"]`);
        const start = performance.now();
        find(row)?.click();
        while (!find(newest)?.checkVisibility({ opacityProperty: true })) {
          await new Promise(requestAnimationFrame);
        }
        return performance.now() - start;
      },
      [row, newest] as const,
    );
  const goBack = async () => {
    await page.goBack();
    await page.locator(`[aria-label*="${newest}"]`).waitFor({ state: 'detached' });
    await page.waitForTimeout(300);
  };
  await page.locator(`[aria-label*="${row}"]`).first().waitFor();
  // The first time, all its messages are fetched, and later only the newest page.
  await control('set', { pageSize: count });
  await open();
  await control('set', { pageSize: 50 });
  await goBack();
  const taken: number[] = [];
  const work = await medianOf(9, async () => {
    const work = await workOf(async () => taken.push(await open()));
    await goBack();
    return work;
  });
  return { ms: taken.sort((a, b) => a - b)[4] ?? Number.NaN, work };
}

async function measureOpening(bench: Bench) {
  const page = await bench.newPage();
  const open = async (name: 'Short' | 'Long') => {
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
  say('  the second over the first', (taken.Long.ms / taken.Short.ms).toFixed(2), 'at most 1.3');
  await page.context().close();
}

/** A full constellation with one nebula of 100 messages and one of 10,000. */
async function measureNebula(bench: Bench) {
  const { control, newPage, call } = bench;
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['speaker', 'listener'].map((username) => ({ username, simulated: 'computer' })),
    constellations: [
      {
        ...{ name: 'Open air', owner: 'speaker', members: { listener: ['Moderator'] }, nebulas: 1 },
        crowd: CONSTELLATION_MEMBERS_MAX - 2,
      },
    ],
  });
  const home = `/constellations/${constellations[0]}`;
  const { token } = await control<{ token: string }>('session', { username: 'speaker' });
  const { constellation } = await call<{ constellation: ConstellationDetail }>(home, undefined, token, 'GET');
  const [short, long] = constellation.nebulas.map(({ name, conversationId }) => ({ name, conversationId }));
  if (!short || !long) throw new Error('It has no nebulas.');
  await control('seed', {
    messages: [
      { chat: short.conversationId, count: CHATS.Short },
      { chat: long.conversationId, count: CHATS.Long },
    ],
  });

  const page = await newPage(PHONE, 'listener');
  const drawnBy = await countRows(page);
  const open = async ({ name }: typeof short, count: number) => {
    await page.goto(home);
    return timeOpening(page, name, count, bench);
  };
  const [few, many] = [await open(short, CHATS.Short), await open(long, CHATS.Long)];
  say('Opening a nebula of 100 held messages', `${Math.round(few.ms)} ms`);
  say('Opening a nebula of 10,000 held messages', `${Math.round(many.ms)} ms`, 'at most 1.3 times that');
  say('  main thread', `${Math.round(few.work)}, ${Math.round(many.work)} ms`);

  await page.locator(`[aria-label^="${long.name}"]`).first().click();
  await page.locator(`[aria-label*=": Message ${CHATS.Long}, "]`).waitFor();
  const changed = await drawnBy(async () => {
    await control('set', { people: { speaker: { status: { status: 'dnd', statusText: 'Busy' } } } });
    const payload = { constellationId: constellation.id };
    await control('emit', { to: ['listener'], event: 'constellation:updated', payload });
  });
  say('Message rows drawn when a member says something else', `${changed.messages}`, '0');

  const workOf = await watchWork(page);
  let longest = 0;
  const work = await workOf(async () => {
    longest = await longestTask(page, async () => {
      for (let sent = 0; sent < 100; sent++) {
        const body = `Burst ${sent}`;
        call(`/conversations/${long.conversationId}/messages`, { body, clientId: body }, token);
        await page.waitForTimeout(50);
      }
    });
  });
  say('20 messages a second to an open nebula for 5 s, main thread', `${Math.round(work)} ms`);
  say('  longest piece of work', `${Math.round(longest)} ms`, 'at most 34 ms');
  await page.context().close();
}

async function measureDrawing({ control, newPage, asFriend }: Bench) {
  await control('set', { pageSize: CHATS.Long });
  const page = await newPage(WIDE);
  const drawnBy = await countRows(page);
  await openChat(page, 'Long');

  const { message } = await asFriend<{ message: { id: string } }>('POST', '/messages', { body: 'First' });
  const arrived = await drawnBy(() => asFriend('POST', '/messages', { body: 'Another' }));
  say('Message rows drawn for an arriving message', `${arrived.messages}`, 'at most 2');
  say('Chat rows drawn for it', `${arrived.chats}`, '1');

  const emit = (event: string, payload: object) => control('emit', { to: ['reader'], event, payload });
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
  const left = await drawnBy(() => control('set', { people: { paged: { status: { status: 'dnd' } } } }));
  say('Message rows drawn for a presence change', `${left.messages}`, '0');
  say('Chat rows drawn for it', `${left.chats}`, '1');

  const reaction = `/messages/${message.id}/reactions/${encodeURIComponent('🔥')}`;
  const reacted = await drawnBy(() => asFriend('PUT', reaction));
  say('Message rows drawn for a reaction', `${reacted.messages}`, '1');

  await page.getByPlaceholder('Message Long').click();
  const typed = await drawnBy(() => page.keyboard.type('a'));
  say('Message rows drawn for a typed key', `${typed.messages}`, '0');
  await page.context().close();
}

const MESSAGE = '[data-testid=messages] [aria-label*=": Message "]';

/** Runs in the page: the element that scrolls rows of a kind. */
const scrollerOf = (row: string) => `(() => {
  let element = document.querySelector('${row}');
  while (element.scrollHeight <= element.clientHeight || getComputedStyle(element).overflowY === 'visible') {
    element = element.parentElement;
  }
  return element;
})()`;

async function measureJoining({ control, newPage }: Bench) {
  await control('set', { pageSize: 50 });
  const moved = await medianOf(5, async () => {
    const page = await newPage();
    await openChat(page, 'Paged');
    await control('answer', { method: 'GET', path: '/conversations/*/messages', hold: 'older' });
    await page.evaluate(`${scrollerOf(MESSAGE)}.scrollTop = 600`);
    await page.waitForTimeout(800);
    const watching = page.evaluate(async () => {
      const rows = document.querySelectorAll<HTMLElement>(
        '[data-testid=messages] [aria-label*=": Message "]',
      );
      const read = [...rows].find((row) => row.getBoundingClientRect().top > 300);
      const place = () => read?.getBoundingClientRect().top ?? Number.NaN;
      const start = place();
      let furthest = 0;
      for (const end = performance.now() + 1500; performance.now() < end; ) {
        await new Promise(requestAnimationFrame);
        // What is queued before a frame is drawn runs after it.
        await new Promise((drawn) => setTimeout(drawn));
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

/** Which part of the frames comes late, in a fast scroll upwards. */
const lateFrames = (page: Page, distance: number, row = MESSAGE) =>
  page.evaluate(
    async ([find, distance]) => {
      const scroller: HTMLElement = new Function(`return ${find}`)();
      const frames: number[] = [];
      let last = performance.now();
      for (let gone = 0; gone < distance; gone += 250) {
        scroller.scrollTop -= 250;
        await new Promise(requestAnimationFrame);
        const now = performance.now();
        frames.push(now - last);
        last = now;
      }
      return frames.filter((ms) => ms > 34).length / frames.length;
    },
    [scrollerOf(row), distance] as const,
  );

async function measureScrolling({ control, newPage }: Bench) {
  await control('set', { pageSize: CHATS.Long });
  const page = await newPage();
  await openChat(page, 'Long');
  await page.waitForTimeout(500);
  const late = await medianOf(5, () => lateFrames(page, 20_000));
  say('Frames over 34 ms in a fast scroll through 20,000 px', `${Math.round(late * 100)} %`);
  await page.context().close();
}

async function measureArriving(bench: Bench) {
  const { control, newPage, asFriend } = bench;
  await control('set', { pageSize: CHATS.Long });
  const page = await newPage();
  await openChat(page, 'Long');
  const workOf = await watchWork(page);
  await page.waitForTimeout(1000);
  let sent = 0;
  const work = await medianOf(9, () => {
    const body = `Arriving ${sent++}`;
    return workOf(async () => {
      await asFriend('POST', '/messages', { body });
      await page.getByLabel(`: ${body},`).waitFor();
    });
  });
  const { arrived } = await measureBareList(bench, CHATS.Long);
  say('A message arrives, main thread', `${Math.round(work)} ms`, `a bare list: ${arrived} ms`);
  await page.context().close();
}

async function measureJump({ control, newPage, asFriend, messages }: Bench) {
  await control('set', { pageSize: CHATS.Long });
  await asFriend('POST', '/messages', { body: 'Remember?', replyToId: messages[CHATS.Short + 499] });
  const page = await newPage();
  const taken = await medianOf(5, async () => {
    await page.goto('/');
    await chatRow(page, 'Long').click();
    await page.getByLabel(': Remember?,').waitFor();
    await page.waitForTimeout(500);
    return page.evaluate(async () => {
      const start = performance.now();
      document.querySelector<HTMLElement>('[aria-label$="Jump to the message"]')?.click();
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

/** Messages that come quickly to many chats, while one of them is open. */
async function measureRush({ control, newPage }: Bench) {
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
  const workOf = await watchWork(page);
  const work = await workOf(async () => {
    for (let sent = 0; sent < 200; sent++) {
      const [name, conversationId] = Object.entries(chats)[sent % friends.length] ?? [];
      const message = {
        ...{ id: `rush-${sent}`, conversationId, senderId: people[name ?? ''], body: `Rush ${sent}` },
        ...{ createdAt: new Date().toISOString(), reactions: [], attachments: [], mentions: [] },
      };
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
  const friends = Array.from({ length: 1000 }, (_, at) => ({
    username: `${username}${at}`,
    displayName: `${first[at % 10]} ${first[Math.floor(at / 10) % 10]}son ${at}`,
    simulated: Math.floor(at / 10) % 2 ? 'computer' : null,
  }));
  const friendships = friends.map((friend) => [username, friend.username]);
  return { friends, seed: { people: [{ username }, ...friends], friendships } };
}

/** Types a text letter by letter: the main thread's work for one, and the longest frame meanwhile. */
async function measureTyping(page: Page, text: string) {
  const workOf = await watchWork(page);
  const works: number[] = [];
  const frames: number[] = [];
  for (const letter of text) {
    const watching = page.evaluate(async () => {
      let longest = 0;
      let last = performance.now();
      for (const end = last + 350; last < end; ) {
        await new Promise(requestAnimationFrame);
        const now = performance.now();
        longest = Math.max(longest, now - last);
        last = now;
      }
      return longest;
    });
    works.push(await workOf(() => page.keyboard.type(letter)));
    frames.push(await watching);
  }
  const middle = (values: number[]) => Math.round(values.sort((a, b) => a - b)[values.length >> 1] ?? 0);
  say('A letter typed into the search, main thread', `${middle(works)} ms`);
  say('  the longest frame meanwhile', `${middle(frames)} ms`, 'at most 34 ms');
}

/** Searches as somebody with 500 chats and 1,000 friends, letter by letter. */
async function measureSearch({ control, newPage }: Bench) {
  const { friends, seed } = manyFriends('finder');
  await control('seed', {
    ...seed,
    chats: friends.slice(0, 500).map(({ username }) => ({ members: ['finder', username] })),
  });
  const page = await newPage(PHONE, 'finder');
  await page.goto('/');
  await page.getByRole('button', { name: /^Ada / }).first().waitFor();
  await page.waitForTimeout(2000);
  await page.getByPlaceholder('Find a friend or chat').click();
  await measureTyping(page, 'ada benson 1');
  await page.context().close();
}

/** The friends tab of somebody with 1,000 of them. */
async function measureFriends({ control, newPage }: Bench) {
  await control('seed', manyFriends('popular').seed);
  const page = await newPage(PHONE, 'popular');
  const drawnBy = await countRows(page);
  await page.goto('/friends');
  const row = page.getByRole('button', { name: /^Ada / }).first();
  await row.waitFor();
  const there = '[aria-label^="More options for "]';
  const left = await drawnBy(() =>
    control('set', { people: { popular10: { status: { status: 'dnd', statusText: 'Busy' } } } }),
  );
  say('Rows of 1,000 friends drawn for a presence change', `${left.friends}`, '1');
  await measureScroll(page, there, 15_000);
  await page.getByPlaceholder('Search friends').click();
  await measureTyping(page, 'ada benson 1');
  await page.context().close();
}

async function measureScroll(page: Page, row: string, distance: number) {
  const workOf = await watchWork(page);
  const scrolled = await medianOf(5, async () => {
    await page.evaluate(`${scrollerOf(row)}.scrollTop = ${distance + 5000}`);
    await page.waitForTimeout(400);
    return workOf(() => lateFrames(page, distance, row));
  });
  // In steps of 250 px.
  const work = Math.round((250 * scrolled) / distance);
  say('A frame of a fast scroll through them, main thread', `${work} ms`, 'at most 16 ms');
}

/** The people of a constellation that is full. */
async function measureMembers({ control, newPage }: Bench) {
  const seed = { name: 'Full house', owner: 'host', members: { aaron: [] } };
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['host', 'aaron'].map((username) => ({ username, simulated: 'computer' })),
    constellations: [{ ...seed, crowd: CONSTELLATION_MEMBERS_MAX - 2 }],
  });
  const page = await newPage(PHONE, 'host');
  const drawnBy = await countRows(page);
  await page.goto(`/constellations/${constellations[0]}/members`);
  await page
    .getByRole('button', { name: /^Abel / })
    .first()
    .waitFor();
  const changed = await drawnBy(async () => {
    await control('set', { people: { aaron: { status: { status: 'dnd', statusText: 'Busy' } } } });
    const payload = { constellationId: constellations[0] };
    await control('emit', { to: ['host'], event: 'constellation:updated', payload });
  });
  say('Rows of 250 members drawn when one says something else', `${changed.members}`, '1');
  await measureScroll(page, '[aria-label*=", Member"]', 10_000);
  await page.getByPlaceholder('Search members').click();
  await measureTyping(page, 'abel berg');
  await page.context().close();
}

const REPLIES = [100, 10_000];

/** Signals of a forum, with few replies and with many, and somebody who writes on in the long one. */
async function measureThreads({ control, call, newPage }: Bench) {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['asker', 'helper'].map((username) => ({ username })),
    constellations: [{ name: 'Long talks', owner: 'asker', members: { helper: [] }, forum: true }],
  });
  const cid = constellations[0];
  const { token } = await control<{ token: string }>('session', { username: 'helper' });
  type Nebula = { id: string; kind: string; conversationId: string };
  const { constellation } = await call<{ constellation: { nebulas: Nebula[] } }>(
    `/constellations/${cid}`,
    undefined,
    token,
    'GET',
  );
  const forum = constellation.nebulas.find(({ kind }) => kind === 'forum');
  const signals: string[] = [];
  for (const count of REPLIES) {
    const path = `/constellations/${cid}/nebulas/${forum?.id}/threads`;
    const { thread } = await call<{ thread: { id: string } }>(path, { title: `${count} replies` }, token);
    await control('seed', { messages: [{ chat: forum?.conversationId, threadId: thread.id, count }] });
    signals.push(thread.id);
  }
  const page = await newPage(PHONE, 'asker');
  const drawnBy = await countRows(page);
  const workOf = await watchWork(page);
  await page.goto(`/constellations/${cid}/nebula/${forum?.id}`);
  const newest = (count: number) =>
    page.getByTestId('messages').getByLabel(new RegExp(`: Message ${count},`));
  const works: number[] = [];
  for (const count of REPLIES) {
    const card = page.getByRole('button', { name: new RegExp(`^${count} replies`) });
    const work = await medianOf(5, async () => {
      await card.waitFor();
      await page.waitForTimeout(300);
      const opened = await workOf(async () => {
        await card.click();
        await newest(count).waitFor();
      });
      await page.goBack();
      return opened;
    });
    works.push(work);
  }
  const [few = 0, many = 0] = works.map(Math.round);
  say('Opening a signal of 100 replies, and of 10,000: work', `${few}, ${many} ms`, 'about the same');
  await page.getByRole('button', { name: /^10000 replies/ }).click();
  await newest(10_000).waitFor();
  const replies = `/conversations/${forum?.conversationId}/messages`;
  const drawn = await drawnBy(() => call(replies, { body: 'One more', threadId: signals[1] }, token));
  say('Rows drawn for one more reply there', `${drawn.messages}`, '1 or 2');
  await page.context().close();
}

const PHOTOS = { Few: 100, Many: 2000 };

/** A chat of nothing but photos, and the viewer over it. */
async function measurePhotos({ control, newPage }: Bench) {
  const names = Object.keys(PHOTOS) as (keyof typeof PHOTOS)[];
  await control('seed', {
    people: names.map((name) => ({ username: name.toLowerCase(), displayName: name })),
    friendships: names.map((name) => ['reader', name.toLowerCase()]),
    chats: names.map((name) => ({ key: name, members: ['reader', name.toLowerCase()] })),
    messages: names.map((chat) => ({ chat, count: PHOTOS[chat], photos: ['photo.jpg'] })),
  });
  const times = { chat: [0, 0], late: [0, 0], viewer: [0, 0], turning: [0, 0] };
  for (const [at, name] of names.entries()) {
    await control('set', { pageSize: PHOTOS[name] });
    const page = await newPage();
    /** Presses something, and waits until something else can be seen. */
    const open = (pressed: string, seen: string) =>
      page.evaluate(
        async ([pressed, seen]) => {
          const find = (label: string) => [...document.querySelectorAll<HTMLElement>(label)].at(-1);
          const start = performance.now();
          find(pressed)?.click();
          while (!find(seen)?.checkVisibility({ opacityProperty: true })) {
            await new Promise(requestAnimationFrame);
          }
          return performance.now() - start;
        },
        [pressed, seen] as const,
      );
    const [row, photo, close] = [
      `[aria-label^="${name}, "]`,
      '[aria-label^="Photo: "]',
      '[aria-label="Close"]',
    ];
    await page.goto('/');
    await page.locator(row).waitFor();
    await open(row, photo);
    times.late[at] = await medianOf(3, () => lateFrames(page, 10_000));
    times.viewer[at] = await medianOf(5, async () => {
      const taken = await open(photo, close);
      await page.keyboard.press('Escape');
      await page.locator(close).waitFor({ state: 'detached' });
      return taken;
    });
    await open(photo, close);
    times.turning[at] = await medianOf(9, async () => {
      const before = performance.now();
      await page.keyboard.press('ArrowLeft');
      await page.evaluate(() => new Promise(requestAnimationFrame));
      return performance.now() - before;
    });
    await page.keyboard.press('Escape');
    await page.locator(close).waitFor({ state: 'detached' });
    times.chat[at] = await medianOf(5, async () => {
      await page.goBack();
      await page.locator(photo).first().waitFor({ state: 'detached' });
      return open(row, photo);
    });
    await page.context().close();
  }
  const compare = (figure: string, [few = 0, many = 0]: number[], unit = 'ms', aim = '') =>
    say(figure, `${Math.round(few)}, ${Math.round(many)} ${unit}`, aim);
  compare('Opening a chat of 100 photos, and of 2,000', times.chat, 'ms', 'about the same');
  compare(
    'Frames over 34 ms in a fast scroll through them',
    times.late.map((part) => part * 100),
    '%',
  );
  compare('Opening the viewer there', times.viewer, 'ms', 'about the same');
  compare('Turning a page in it', times.turning, 'ms', 'about the same');
}

async function measureGroups({ control, newPage }: Bench) {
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
      const tab = document.querySelector('[aria-label="Search groups"]')?.closest('[style]');
      return document.querySelectorAll('[aria-label^="Group "]').length >= all && tab;
    }, names.length);
  });
  say('200 groups open, longest piece of work', `${Math.round(longest)} ms`, 'about 50');

  const { x, y, height } = (await rows.nth(2).boundingBox()) ?? { x: 0, y: 0, height: 0 };
  const move = (by: number) => page.mouse.move(x + 100, y + height / 2 + by * height, { steps: 20 });
  await move(0);
  const dragged = await drawnBy(async () => {
    await page.mouse.down();
    await page.waitForTimeout(500);
    await move(4);
  });
  say('Rows drawn while one is dragged past four', `${dragged.chats}`, '0');
  await page.mouse.up();
  await page.context().close();
}

/** The longest that the page's main thread is busy with one thing, in ms of its own work. */
async function longestTask(page: Page, action: () => Promise<unknown>) {
  const browser = page.context().browser();
  await browser?.startTracing(page, { categories: ['toplevel'] });
  await action();
  await page.waitForTimeout(400);
  const trace = (await browser?.stopTracing())?.toString() ?? '{"traceEvents":[]}';
  type Event = { name: string; pid: number; tid: number; tdur?: number; args: { name?: string } };
  const { traceEvents } = JSON.parse(trace) as { traceEvents: Event[] };
  const threadOf = ({ pid, tid }: Event) => `${pid}/${tid}`;
  const main = new Set(traceEvents.filter(({ args }) => args.name === 'CrRendererMain').map(threadOf));
  const tasks = traceEvents.filter((event) => event.name.endsWith('RunTask') && main.has(threadOf(event)));
  return Math.max(...tasks.map(({ tdur = 0 }) => tdur / 1000));
}

/** How far two windows are apart that show the same video, by the clock in its picture. */
async function measureWatching({ control, newPage }: Bench) {
  const [reader, friend] = [await newPage(), await newPage(PHONE, 'short')];
  const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
  const tell = async (when: string, aim = 'at most 0.3 s') => {
    // A player that skips is back in step within a second or two.
    await reader.waitForTimeout(2500);
    const seconds = await medianOf(5, () => apart(reader, friend));
    say(`Windows of a shared video apart, ${when}`, `${seconds.toFixed(2)} s`, aim);
  };
  await Promise.all([reader.goto('/'), friend.goto('/')]);
  await chatRow(reader, 'Short').click();
  await press(reader, 'Voice call');
  await press(friend, 'Answer');
  await press(reader, 'Watch a video together');
  await reader.getByLabel('Video link').fill('https://youtu.be/lighthouse1');
  await press(reader, 'Start watching');
  for (const page of [reader, friend]) await page.getByText('In sync').waitFor();
  await tell('as it begins', 'at most 1.2 s');
  await press(friend, 'Pause for everyone');
  await tell('paused');
  await press(reader, 'Play for everyone');
  await tell('playing again');
  await press(friend, 'Forward 10 seconds for everyone');
  await tell('after a skip');

  await friend.context().setOffline(true);
  await control('cut', { username: 'short' });
  await press(reader, 'Back 10 seconds for everyone');
  await reader.waitForTimeout(5000);
  await friend.context().setOffline(false);
  await friend.getByText('reader went back 10 seconds').waitFor();
  await tell('after a lost network');

  await press(friend, 'Back to chat, call keeps going');
  await friend.getByRole('button', { name: /^Call with / }).click();
  await friend.getByText('In sync').waitFor();
  await tell('joined late', 'at most 1.2 s');
  await press(reader, 'Hang up');
  for (const page of [reader, friend]) await page.context().close();
}

async function main() {
  if (!buildPages()) return 1;
  const bench = await setUp();
  try {
    const all = [
      measureStart,
      measureOpening,
      measureArriving,
      measureJump,
      measureDrawing,
      measureJoining,
      measureScrolling,
      measureRush,
      measureSearch,
      measureFriends,
      measureMembers,
      measureNebula,
      measureThreads,
      measurePhotos,
      measureGroups,
      measureWatching,
    ];
    const asked = process.argv.slice(2);
    for (const measure of all) {
      if (asked.length > 0 && !asked.some((name) => measure.name.endsWith(name))) continue;
      await measure(bench);
    }
  } finally {
    await bench.close();
  }
  return 0;
}

main().then((code) => process.exit(code));
