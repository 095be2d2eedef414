import { test as base, type Locator, type Page } from '@playwright/test';
import { DIST } from '../scripts/build';
import { startService } from '../service/service';
import { control } from '../test/control';
import { Pages } from './pages';

/** One of the service's controls, such as `control('emit', { to: ['maya'], event, payload })`. */
export type Control = <T = unknown>(name: string, body?: unknown) => Promise<T>;
/** A call that the service got. */
type Call = { path: string; query: Record<string, string>; body?: Record<string, unknown> };
type Options = { wide?: boolean; path?: string };
export type As = (username: string, options?: Options) => Promise<Page>;

export const PHONE = { width: 390, height: 844 };
export const WIDE = { width: 1100, height: 800 };

/** Every worker has its own service; the browser build is served from it. */
export const test = base.extend<
  {
    control: Control;
    calls: (path: RegExp) => Promise<() => Promise<Call[]>>;
    as: As;
  },
  { address: string; pages: Pages }
>({
  address: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names from the pattern
    async ({}, use) => {
      const service = await startService({ controls: true, pages: DIST, nulls: Number(process.env.NULLS) });
      await use(service.address);
      await service.close();
    },
    { scope: 'worker' },
  ],
  pages: [async ({ browser }, use) => use(new Pages(browser)), { scope: 'worker' }],
  baseURL: async ({ address }, use) => use(address),

  control: async ({ address }, use) => {
    await use((name, body) => control(address, name, body));
  },

  /** From here on, notes the calls to some paths: `const replies = await calls(/reply$/)`, then `await replies()`. */
  calls: async ({ control }, use) => {
    await use(async (wanted) => {
      const { next } = await control<{ next: number }>('log');
      return async () => {
        const { entries } = await control<{ entries: Call[] }>(`log?since=${next}`);
        return entries.filter(({ path }) => wanted.test(path));
      };
    });
  },

  /** Opens the app in a browser of its own, signed in as a seeded person. */
  as: async ({ pages, address, control }, use, test) => {
    const opened: Page[] = [];
    await use(async (username, { wide, path = '/' } = {}) => {
      const page = await pages.take();
      opened.push(page);
      await page.setViewportSize(wide ? WIDE : PHONE);
      await signIn(page, await control('session', { username }), address);
      await page.goto(path);
      return page;
    });
    // After a failure, what it left is for nobody else: its worker ends, too.
    if (test.status === test.expectedStatus) for (const page of opened) await pages.giveBack(page);
  },
});

/** What `control('session', { username })` answers. */
type Session = { token: string; user: unknown };

/** Whatever address of the app is opened next finds somebody signed in, and nothing else. */
export async function signIn(page: Page, session: Session, address: string) {
  // Some page of the service that doesn't run the app.
  await page.goto(`${address}/_controls/letters`);
  await page.evaluate(({ token, user }) => {
    localStorage.clear();
    sessionStorage.clear();
    localStorage.setItem('session.token', token);
    localStorage.setItem('session.user', JSON.stringify(user));
    // It would lie over what tests press.
    localStorage.setItem('pref.tips.dock', 'true');
  }, session);
}

export { expect } from '@playwright/test';

// What a user finds by its name

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
export const field = (page: Page) => page.getByRole('textbox', { name: /^Message / });
export const message = (page: Page, text: string) =>
  page.getByRole('group', { name: new RegExp(`: ${text}, `) });

/** What `control('seed', pair(…))` answers. */
export type Seeded = { chats: { chat: string }; messages: string[] };

/** Two friends with a chat of their own. In it the first has written some texts, or both many numbered ones. */
export const pair = (a: string, b: string, written: string[] | number = []) => ({
  people: [{ username: a }, { username: b }],
  friendships: [[a, b]],
  chats: [{ key: 'chat', members: [a, b] }],
  messages:
    typeof written === 'number'
      ? [{ chat: `${a}+${b}`, count: written }]
      : written.map((body) => ({ chat: `${a}+${b}`, from: a, body })),
});

/** As when somebody looks at another app, and comes back. */
export const setFront = (page: Page, front: boolean) =>
  page.evaluate(
    (state) => {
      Object.defineProperty(document, 'visibilityState', { configurable: true, value: state });
      document.dispatchEvent(new Event('visibilitychange'));
    },
    front ? 'visible' : 'hidden',
  );

/** Where something stands once it has come to rest. Counted in frames, of which a busy machine draws fewer. */
export const restingPlace = (thing: Locator) =>
  thing.evaluate(async (element) => {
    let place = element.getBoundingClientRect();
    for (let still = 0; still < 30; still++) {
      await new Promise(requestAnimationFrame);
      const now = element.getBoundingClientRect();
      if (now.x !== place.x || now.y !== place.y || now.height !== place.height) still = 0;
      place = now;
    }
    return { x: place.x, y: place.y };
  });

/** True if a finger that was about to press this presses nothing else when it is pushed away by itself. */
export const leavesFingerAlone = (thing: Locator) =>
  thing.evaluate(async (element) => {
    const { x, y, width, height } = element.getBoundingClientRect();
    const isThere = () => {
      const now = element.getBoundingClientRect();
      return now.x === x && now.y === y;
    };
    while (isThere()) await new Promise(requestAnimationFrame);
    for (let frame = 0; frame < 10; frame++) {
      const there = document.elementFromPoint(x + width / 2, y + height / 2);
      if (!there?.closest('button, [role=button], [role=checkbox]')) return true;
      await new Promise(requestAnimationFrame);
    }
    return false;
  });

/** True once the video shows another picture than before. */
export const moves = (video: Locator) =>
  video.evaluate(async (element: HTMLVideoElement) => {
    const start = element.getVideoPlaybackQuality().totalVideoFrames;
    while (element.getVideoPlaybackQuality().totalVideoFrames < start + 5)
      await new Promise((next) => setTimeout(next, 100));
    return element.videoWidth > 0;
  });
