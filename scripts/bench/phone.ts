/*
 * Runs the app in engines against a service that it starts and seeds itself, and prints a line of
 * medians for each action. The build comes first, then the service, then the engines, and the
 * service closes last. Measurements of a start or of a way through the app take a new engine for
 * each run, so that their first figure is really a first one. The others go on in an engine that
 * earlier steps have led somewhere, so the order of those steps matters. Each figure is an
 * engine's answer to a start or an act.
 */
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { idOf } from '../../service/server/ids';
import { startService } from '../../service/service';
import { control } from '../../test/control';
import { buildForEngine, FILES } from '../engine/build';
import { Engine } from '../engine/engine';
import type { Figure, Step } from '../engine/inside/figures';
import { analyze } from '../engine/profile';

/**
 * Measures the phone's own engine: how long the app's thread works there for what somebody does, in ms of its own time,
 * so that other work on this machine doesn't count. A mid-range phone takes 2.5 to 4 times as long, and draws besides.
 * What is there can be seen: a list that is drawn but not shown yet isn't. The first time and each next one are the
 * medians of several engines, of which each does one thing only.
 *
 * `FIGURE="A nebula"` measures only what is named so, `PROFILE=1` says where its time goes, `COUNTED=1` which components
 * are drawn, `SLOWER=3` lets the app be as slow as a phone, and `BUILT=folder` keeps a build to compare with.
 */

const { FIGURE = '', PROFILE, COUNTED } = process.env;
/** How many engines do the same, and how often each does it. */
const RUNS = Number(process.env.RUNS ?? 3);
/**
 * The first time goes into one median and the other three into the next: 3 engines give 3 first
 * figures and 9 later ones.
 */
const TIMES = 4;
/**
 * Made from the text by the service's own function, so the link below can be written without
 * asking for the id.
 */
const STREET = idOf('Lantern Street: constellation');
/**
 * The names are also the chats' keys and, in lower case, their users' names. Short has to stay
 * first: the jump below finds a message of Long by skipping as many as Short has.
 */
const CHATS = { Short: 100, Long: 10_000 };
type ChatName = keyof typeof CHATS;

/**
 * A time that is already over, even a negative one, only waits for the next turn of the timers.
 * The burst below relies on this when it is late.
 */
const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));
/**
 * Sorts a copy, so the caller's order stays. With an even count it takes the mean of the two in
 * the middle: for 1, 2, 3 and 10, `middle` is 1.5 and the result 2.5. Without values it is NaN.
 */
function median(values: number[]) {
  const sorted = [...values].sort((a, b) => a - b);
  const middle = (sorted.length - 1) / 2;
  return ((sorted[Math.floor(middle)] ?? Number.NaN) + (sorted[Math.ceil(middle)] ?? Number.NaN)) / 2;
}
const written = (ms: number) => ms.toFixed(ms < 10 ? 1 : 0);

/** For each engine, what it did the first time and then. */
function say(name: string, engines: Figure[][], aim = '') {
  // The first figure of each engine is kept apart, because later ones profit from what the app
  // already holds.
  const first = engines.flatMap((figures) => figures.slice(0, 1));
  const next = engines.flatMap((figures) => figures.slice(1));
  // Where nothing was repeated, as with a start, the first figures stand on both sides of the
  // slash.
  const both = (part: 'shown' | 'there' | 'longest') =>
    [first, next.length > 0 ? next : first]
      .map((figures) => written(median(figures.map((figure) => figure[part]))))
      .join(' / ')
      .padStart(13);
  const columns = [
    both('there'),
    aim.padStart(9),
    both('shown'),
    both('longest'),
    `${first[0]?.views}`.padStart(6),
  ];
  console.log(`${name.padEnd(40)}${columns.join('')}`);
}

/** "reader" has a chat with each of two friends, and "popular" very many. */
async function setUp() {
  const { address, close } = await startService({ controls: true });
  const friends = Object.keys(CHATS).map((name) => ({ username: name.toLowerCase(), displayName: name }));
  const many = Array.from({ length: 1000 }, (_, at) => ({
    username: `many${at}`,
    displayName: `Many ${at}`,
  }));
  // `chats` gives the id for a chat's key, and `messages` holds ids in the order in which the
  // chats' messages were seeded.
  const { chats, messages } = await control<{ chats: Record<string, string>; messages: string[] }>(
    address,
    'seed',
    {
      people: [{ username: 'reader' }, ...friends, { username: 'popular' }, ...many],
      friendships: [
        ...friends.map(({ username }) => ['reader', username]),
        ...many.map(({ username }) => ['popular', username]),
      ],
      chats: [
        ...friends.map(({ username, displayName }) => ({
          key: displayName,
          members: ['reader', username],
        })),
        ...many.slice(0, 500).map(({ username }) => ({ members: ['popular', username] })),
      ],
      messages: Object.entries(CHATS).map(([chat, count]) => ({ chat, count })),
    },
  );
  const signIn = (username: string) => control<{ token: string }>(address, 'session', { username });
  // The friends write, not the reader, so to the measured app each message comes from somebody
  // else.
  const tokens = { Short: (await signIn('short')).token, Long: (await signIn('long')).token };

  // Posts to the service as the chat's friend. A refusal throws, since the app would otherwise
  // wait for a message that never comes.
  async function write(chat: ChatName, body: string, more: object = {}) {
    const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${tokens[chat]}` };
    const call = { method: 'POST', headers, body: JSON.stringify({ body, ...more }) };
    const answer = await fetch(`${address}/conversations/${chats[chat]}/messages`, call);
    if (!answer.ok) throw new Error(await answer.text());
  }

  /** Starts the app as somebody, until a button of that name is there. */
  async function open(username: string, until: string, isMeasured = false) {
    const app = new Engine(address);
    // Has to be told before the start, or the profile would miss the very thing measured.
    if (PROFILE && isMeasured) app.tell('profile', { hertz: 2000 });
    // Errors inside the app are only printed, but an outcome that didn't appear ends everything:
    // its figure would spoil the median.
    const ask = async (kind: string, message: object) => {
      const { figure, errors } = await app.ask<{ figure: Figure; errors: string[] }>(kind, message);
      for (const error of errors) console.log(`      ${error.slice(0, 300)}`);
      if (!figure.isThere) throw new Error(`It isn't there: ${JSON.stringify(message)}`);
      return figure;
    };
    const started = await ask('start', { bundle: FILES.app, session: await signIn(username), until });
    /** `meanwhile` is what others do. */
    async function act(step: Step, meanwhile?: () => Promise<unknown>) {
      // Asked before `meanwhile` begins and awaited after it, so the engine already has its step
      // when the others' messages come.
      const figure = ask('act', step);
      await meanwhile?.();
      return figure;
    }
    async function profiled() {
      if (!PROFILE) return;
      const path = join(tmpdir(), `quivel-${process.pid}.profile`);
      await app.ask('profiled', { path });
      analyze(path);
    }
    // The 40 components with the highest counts, highest first.
    async function counted() {
      const { counts } = await app.ask<{ counts?: Record<string, number> }>('counts');
      return Object.entries(counts ?? {})
        .sort(([, a], [, b]) => b - a)
        .slice(0, 40)
        .map(([name, count]) => `${name} ${count}`)
        .join(', ');
    }
    // `tell` is handed on without its engine, so it has to be bound to it.
    return { started, act, profiled, counted, tell: app.tell.bind(app), close: () => app.close() };
  }
  return { address, messages, write, open, close };
}

type App = Awaited<ReturnType<Awaited<ReturnType<typeof setUp>>['open']>>;

export async function measurePhone() {
  await buildForEngine();
  const { address, messages, write, open, close } = await setUp();
  // Part of a name is enough, but capitals count: "nebula" finds "A nebula", and "Nebula" doesn't.
  const isWanted = (name: string) => name.includes(FIGURE);
  console.log(
    `${"ms of the phone's thread, first / again".padEnd(40)}        there     goal   first sign longest then views`,
  );

  // Profiling begins only here, so the steps that led to this place aren't in it. Ways back that
  // belong to `once` are, though they have no figure.
  async function play(app: App, once: () => Promise<Figure>, times: number) {
    const figures: Figure[] = [];
    if (PROFILE) app.tell('profile', { hertz: 2000 });
    if (COUNTED) await app.counted();
    for (let time = 0; time < times; time++) figures.push(await once());
    return figures;
  }

  /** In an engine that others have used. */
  async function add(name: string, aim: string, app: App, once: () => Promise<Figure>, times = 3 * RUNS) {
    // Skips the measurement only. The callers' steps in between still run, so a shared engine is
    // in the right place for the next one.
    if (!isWanted(name)) return;
    say(name, [await play(app, once, times)], aim);
    if (COUNTED) console.log(`  ${await app.counted()}`);
    await app.profiled();
  }

  async function start(name: string, aim: string, username: string, until: string) {
    if (!isWanted(name)) return;
    const engines: Figure[][] = [];
    for (let run = 0; run < RUNS; run++) {
      // The start is measured while the engine opens, so each run needs a new one, and `started`
      // is its only figure.
      const app = await open(username, until, true);
      engines.push([app.started]);
      if (run === 0) await app.profiled();
      app.close();
    }
    say(name, engines, aim);
  }
  await start('Start, 18 chats', '125', 'maya', 'Priya');
  await start('Start, 500 chats and 1,000 friends', '', 'popular', 'Many \\d');

  const popular = await open('popular', 'Many \\d');
  await wait(1000);
  await add(
    'Scrolling the chats by 250',
    '9',
    popular,
    () => popular.act({ scroll: 250, ms: 60 }),
    10 * RUNS,
  );
  popular.close();

  /** In engines of its own, each of which first goes the ways that lead there. */
  async function go(name: string, aim: string, there: Step, back: Step, before: Step[] = []) {
    if (!isWanted(name)) return;
    const engines: Figure[][] = [];
    for (let run = 0; run < RUNS; run++) {
      const maya = await open('maya', 'Priya');
      await wait(1000);
      // The step's own `ms` wins over the 2000 here: `home` keeps its 3000, and the bare link gets
      // 2000.
      for (const step of before) await maya.act({ ms: 2000, ...step });
      // Leaves the app where it began, so it can be repeated. Only the way there gives a figure,
      // not the way back.
      const once = async () => {
        const figure = await maya.act(there);
        await maya.act({ ms: 700, ...back });
        return figure;
      };
      engines.push(await play(maya, once, TIMES));
      if (run === 0 && COUNTED) console.log(`  ${await maya.counted()}`);
      if (run === 0) await maya.profiled();
      maya.close();
    }
    say(name, engines, aim);
  }
  await go(
    'Friends',
    '',
    { press: 'Friends', until: 'Add friend|More options for Kofi' },
    { press: 'Chats' },
  );
  await go('Settings', '', { press: 'Settings', until: 'Log out' }, { press: 'Chats' });
  await go('A chat', '35 / 25', { press: 'Priya', until: 'Deal 🍋, ' }, { back: true });
  const home = { press: '(Home, back|Quivel home|Home)', ms: 3000 };
  const night = { press: 'Constellations', until: 'Festival of Small', ms: 2000 };
  await go('Constellations', '60 / 35', night, home);
  const link = `/constellations/${STREET}`;
  const street = { link, until: 'over-the-fence, ' };
  // Constellations has been opened and left before, so the first time here is the first for this
  // constellation, not for the whole section.
  await go('A constellation', '70 / 30', street, { back: true }, [night, home]);
  const nebula = { press: 'over-the-fence', until: 'Somebody left a pie' };
  await go('A nebula', '50 / 35', nebula, { back: true }, [night, home, { link }]);

  // A chat may end with a seeded "Message" or with a "New" one that arrived during a measurement,
  // so either shows that it is open.
  const chat = (name: ChatName) => ({ press: name, until: '(Message|New) \\d+,' });
  /** All that a chat holds comes in one answer, which no server would give: that isn't measured. */
  async function openHolding(name: ChatName) {
    const reader = await open('reader', 'Short');
    await wait(1000);
    // The size holds for the whole service, so it is raised just for this one opening, which
    // fetches everything. Back at 50, later openings ask for little while the app already holds
    // the rest.
    await control(address, 'set', { pageSize: CHATS[name] });
    await reader.act(chat(name));
    await control(address, 'set', { pageSize: 50 });
    await reader.act({ back: true });
    return reader;
  }
  // Shared by both chats, so no text comes twice and no step can end at an older message.
  let sent = 0;
  const arrive = (reader: App, name: ChatName) => () => {
    const body = `New ${++sent}`;
    // What follows the number keeps "New 1" from being found in "New 12".
    return reader.act({ until: `${body}(,| |$)`, ms: 300 }, () => write(name, body));
  };
  // Goes from the list into the chat and leaves the reader there, which typing, the jump and the
  // burst need.
  async function addHolding(name: ChatName) {
    const reader = await openHolding(name);
    await add(`A chat with ${CHATS[name]} messages held`, '', reader, async () => {
      const figure = await reader.act(chat(name));
      await reader.act({ back: true });
      return figure;
    });
    if (name === 'Short') await add('A message arrives in the list', '', reader, arrive(reader, name));
    await reader.act(chat(name));
    await add(`A message arrives, ${CHATS[name]} held`, '8', reader, arrive(reader, name), 5 * RUNS);
    return reader;
  }
  const short = await addHolding('Short');
  let typed = '';
  const type = () => {
    // Each step gets the whole text so far: "a", then "aa", then "aaa".
    typed += 'a';
    return short.act({ type: typed, ms: 300 });
  };
  await add('A letter typed', '', short, type);
  await short.act({ type: '' });

  const long = await addHolding('Long');
  const jump = async () => {
    // Short's 100 messages come first in the list, so index 100 + 499 = 599 is the 500th of Long,
    // 9,500 before its last seeded one.
    await write('Long', 'Remember?', { replyToId: messages[CHATS.Short + 499] });
    // Waits for the reply first, so its arrival isn't part of the jump's figure.
    await long.act({ until: 'Remember' });
    return long.act({ press: '.*Jump to the message', until: ': Message 500,' });
  };
  await add('A jump 9,500 messages back', '', long, jump, 1);
  long.close();

  let last = 0;
  const burst = () =>
    short.act({ until: 'Burst 199,', ms: 2000 }, async () => {
      const start = Date.now();
      for (let count = 0; count < 200; count++) {
        // Not awaited, so the service's answers don't slow the pace.
        write('Short', `Burst ${count}`);
        // Waits for a moment counted from the start instead of a fixed 50 ms, so delays don't add
        // up: if the first wait ends at 53 ms, the next one takes 47, and all 200 still take 10 s.
        await wait(start + (count + 1) * 50 - Date.now());
      }
      last = Date.now();
    });
  const late = async () => {
    const figure = await burst();
    // The last message can be there before `last` is taken, which would give a negative time, so 0
    // is the least.
    console.log(`  The last of 200 was there after ${Math.max(0, figure.at - last)} ms`);
    return figure;
  };
  await add('20 messages a second for 10 s', '1200', short, late, 1);
  short.close();
  await close();
}
