/*
 * Runs axe over the app's screens and expects an empty list of faults from them. The looks of
 * SCREENS share one signed-in page per worker, and two variables outside the tests say whether the
 * next look can go on in that page or must load it anew. A look passes through faultsHere, which
 * presses what has to be open, and faultsNow, which puts axe into the page and checks it by day
 * and then in other lights. The tests for calls, new members and signing in bring their own pages
 * to the same helpers.
 */
import { createRequire } from 'node:module';
import type { CDPSession, Page } from '@playwright/test';
import { type Look, SCREENS, SIGNED_OUT } from './screens';
import { expect, PHONE, signIn, test, WIDE } from './test';

/**
 * Undefined until a look needs it. That is also the sign for the next look to take a page and sign
 * in again, so it must be cleared once the page is given back.
 */
let maya: Page | undefined;
/** Starting the app costs more than looking at it, so it stays from one look to the next, unless something is pressed. */
let stays = false;

let bars: CDPSession;

test.afterAll(async ({ pages }) => {
  // A worker may have run none of the looks, and then there is neither a page nor a session to let
  // go.
  if (!maya) return;
  await bars.detach();
  await pages.giveBack(maya);
  // With `--repeat-each`, a worker comes here again.
  maya = undefined;
  // The next page hasn't loaded the app yet, and walking to an address needs an app that already
  // runs.
  stays = false;
});

for (const look of SCREENS) {
  // Such a look leaves a menu or another view open, so it starts from a fresh load and makes the
  // next one do so too.
  const isPressed = !!look.held || !!look.open;
  test(`everybody can read and use ${nameOf(look)}`, async ({ pages, address, control }) => {
    if (!maya) {
      maya = await pages.take();
      // As high as the phone's own, which lie over the app.
      bars = await maya.context().newCDPSession(maya);
      await bars.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 40, bottom: 48 } });
      await signIn(maya, await control('session', { username: 'maya' }), address);
    }
    const page = maya;
    await page.setViewportSize(PHONE);
    // With two plain looks, a pressed one and a plain one in a row, the first loads, the second
    // walks, and the third and fourth load.
    if (stays && !isPressed) await walkTo(page, look.at);
    else await page.goto(look.at);
    stays = !isPressed;
    expect(await faultsHere(page, look)).toEqual([]);
    if (look.wide) {
      // A held menu has to be opened anew, from a fresh load. What was opened by a button is still
      // there and is looked at as it stands.
      await page.setViewportSize(WIDE);
      // A menu closes when the window changes.
      expect(await (look.held ? faults(page, look) : faultsNow(page, look.shows))).toEqual([]);
    }
  });
}

/** As a browser's own buttons lead there: the app stays, and shows another address. */
const walkTo = (page: Page, at: string) =>
  page.evaluate((at) => {
    // pushState changes the address without telling anybody, so the event that a router listens
    // for is sent by hand.
    history.pushState(null, '', at);
    dispatchEvent(new PopStateEvent('popstate'));
  }, at);

test('everybody can answer a call, join one that runs, and watch its video', async ({
  as,
  control,
  request,
}) => {
  const { chats } = await control<{ chats: Record<'pair' | 'trio', string> }>('seed', {
    people: ['cleo', 'dag', 'elif'].map((username) => ({ username })),
    friendships: [['cleo', 'dag']],
    chats: [
      { key: 'pair', members: ['cleo', 'dag'] },
      { key: 'trio', members: ['cleo', 'dag', 'elif'], name: 'Trio' },
    ],
  });
  // Whoever calls here never reaches the media room.
  await control('set', { ringMs: 600_000, lostCallMs: 600_000 });
  const session = (username: string) =>
    control<{ token: string; user: { id: string } }>('session', { username });
  const { token } = await session('cleo');
  const { user } = await session('elif');
  // Without `ring` the field drops out of the JSON. The group call names elif alone, so dag meets
  // it as a call that runs and not as one that rings.
  const call = (conversationId: string, ring?: string[]) =>
    request.post('/calls', {
      headers: { Authorization: `Bearer ${token}` },
      data: { conversationId, video: true, ring },
    });
  const dag = await as('dag');
  await call(chats.pair);
  expect(await faults(dag, { at: '/chats', shows: 'Incoming video call' })).toEqual([]);
  const group = (await (await call(chats.trio, [user.id])).json()) as { call: { id: string } };
  const at = `/chat/${chats.trio}`;
  expect(await faults(dag, { at, shows: '1 of 3 in' })).toEqual([]);
  await request.post(`/calls/${group.call.id}/watch`, {
    headers: { Authorization: `Bearer ${token}` },
    data: { link: 'https://youtu.be/musicalsaw0', control: 'everyone' },
  });
  // After the first time, the page that was left still counts as in the call.
  const open = ['(Join with your microphone|You.re in this call)'];
  expect(await faults(dag, { at, open, shows: 'Anyone in the call can' })).toEqual([]);
  expect(await faults(dag, { at, open: [...open, 'Change video'], shows: 'Change the video' })).toEqual([]);
  await dag.setViewportSize({ width: 844, height: 390 });
  expect(await faults(dag, { at, open, shows: 'How to play the musical saw' })).toEqual([]);
  await control('set', { ringMs: 23_000, lostCallMs: 30_000 });
});

test('everybody can answer what a constellation asks its new members', async ({ as, control }) => {
  const answers = [{ id: 'ebb', label: 'At ebb', emoji: '🐚', roleIds: [] }];
  const questions = [{ id: 'when', title: 'When do you walk?', multi: false, required: false, answers }];
  const { constellations } = await control<{ constellations: [string] }>('seed', {
    people: [{ username: 'gerd' }, { username: 'gitte' }],
    constellations: [
      { name: 'Mudflats', owner: 'gerd', members: { gitte: [] }, onboarding: { enabled: true, questions } },
    ],
  });
  const gitte = await as('gitte', { path: `/constellations/${constellations[0]}` });
  // No load between the two looks: "Finish" is pressed on the very screen that was just checked.
  expect(await faultsHere(gitte, { shows: 'You can skip this.' })).toEqual([]);
  expect(await faultsHere(gitte, { open: ['Finish'], shows: 'ALL SET' })).toEqual([]);
});

test('everybody can sign in and up', async ({ page }) => {
  for (const look of SIGNED_OUT) expect(await faults(page, look), nameOf(look)).toEqual([]);
});

/**
 * Resolving gives the path of the script without running it here; it is meant for the page.
 */
const AXE = createRequire(__filename).resolve('axe-core/axe.min.js');
const WCAG = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'];
/**
 * Emulated media stays with a page, so the null takes back the stronger contrast that the look
 * before ended with. The other lights don't name reducedMotion and therefore keep it.
 */
const DAY = { colorScheme: 'light', contrast: null, reducedMotion: 'reduce' } as const;
const OTHER_LIGHT = [
  { colorScheme: 'dark', contrast: null },
  { colorScheme: 'dark', contrast: 'more' },
  { colorScheme: 'light', contrast: 'more' },
] as const;

function nameOf({ at, held, open = [] }: Look) {
  return [at, held, ...open].filter(Boolean).join(', ');
}

async function faults(page: Page, look: Look) {
  await page.goto(look.at);
  return faultsHere(page, look);
}

async function faultsHere(page: Page, { held, open = [], shows }: Omit<Look, 'at'>) {
  // By a mouse, a right click does the same.
  if (held) await page.getByRole('button', { name: new RegExp(`^${held}`) }).click({ button: 'right' });
  // Names are beginnings of a pattern, so "(a|b)" takes either. They are pressed in order, and the
  // last match wins where a name stands in the document more than once.
  for (const name of open) {
    const named = { name: new RegExp(`^${name}`) };
    await page.getByRole('button', named).or(page.getByRole('group', named)).last().press('Enter');
  }
  return faultsNow(page, shows);
}

async function faultsNow(page: Page, shows: string) {
  await page.emulateMedia(DAY);
  await expect(page.getByText(shows).filter({ visible: true }).first()).toBeVisible();
  // A load throws axe away, while a page that was walked in still has it.
  if (!(await page.evaluate(() => 'axe' in globalThis))) await page.addScriptTag({ path: AXE });
  const found = await settledFaults(page, WCAG);
  for (const light of OTHER_LIGHT) {
    await page.emulateMedia(light);
    const pale = await settledFaults(page, ['color-contrast']);
    // The light goes in front, as in "dark, more contrast: …", since the same element may fail in
    // several.
    found.push(...pale.map((fault) => `${light.colorScheme}, ${light.contrast} contrast: ${fault}`));
  }
  return found;
}

/** What is on its way in is still pale: only what stays counts. */
async function settledFaults(page: Page, rules: string[]) {
  // Up to four runs with three waits between them, 1.5 seconds in all. An empty result ends it at
  // once, and otherwise the last run is what counts.
  for (let tries = 0; ; tries++) {
    const found = await page.evaluate(findFaults, rules);
    if (found.length === 0 || tries === 3) return found;
    await page.waitForTimeout(500);
  }
}

type Violation = { id: string; help: string; nodes: { element: HTMLElement; failureSummary: string }[] };
type Axe = { run: (options: object) => Promise<{ violations: Violation[] }> };

/**
 * Runs inside the browser, where it arrives as source text. It can't use anything declared outside
 * itself, which is why its helper is declared within.
 */
async function findFaults(runOnly: string[]) {
  const { axe } = globalThis as unknown as { axe: Axe };
  const { violations } = await axe.run({ runOnly, elementRef: true, resultTypes: ['violations'] });
  /** A row says who or what it is, and may tell the rest, such as a time or a count, in other words. */
  const saysWhatItIs = (row: HTMLElement) =>
    [row, ...row.querySelectorAll('*')].some(({ childElementCount, textContent }) => {
      // Takes the first word of an element without children. For a row labelled "Theo Marchetti",
      // a leaf "Theo" is found in the label, and a leaf "TM" matches the initials "tm". A leaf
      // like "12:30" has no letters and proves nothing.
      const word = childElementCount === 0 && /\p{L}+/u.exec(textContent)?.[0].toLowerCase();
      const name = row.ariaLabel?.toLowerCase() ?? '';
      // In place of a picture stand the initials.
      const initials = name.replace(/(\p{L})\p{L}*\W*/gu, '$1');
      return word && (name.includes(word) || initials.startsWith(word));
    });
  // The exception is for this one rule; faults of other rules are kept whatever the row says.
  return violations.flatMap(({ id, help, nodes }) =>
    nodes
      .filter(({ element }) => id !== 'label-content-name-mismatch' || !saysWhatItIs(element))
      .map(({ element, failureSummary }) => `${help}: ${element.outerHTML.slice(0, 300)} ${failureSummary}`),
  );
}
