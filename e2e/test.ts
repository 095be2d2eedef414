import { type BrowserContext, test as base, type Page } from '@playwright/test';
import { DIST } from '../scripts/build';
import { startService } from '../service/service';

/** One of the service's controls, such as `control('emit', { to: ['maya'], event, payload })`. */
type Control = <T = unknown>(name: string, body?: unknown) => Promise<T>;
/** A call that the service got. */
type Call = { path: string; query: Record<string, string>; body?: Record<string, unknown> };
type Options = { wide?: boolean; path?: string };

const PHONE = { width: 390, height: 844 };
const WIDE = { width: 1100, height: 800 };

/** Every worker has its own service; the browser build is served from it. */
export const test = base.extend<
  {
    control: Control;
    calls: (path: RegExp) => Promise<() => Promise<Call[]>>;
    as: (username: string, options?: Options) => Promise<Page>;
  },
  { address: string }
>({
  address: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names from the pattern
    async ({}, use) => {
      const service = await startService({ controls: true, pages: DIST });
      await use(service.address);
      await service.close();
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ address }, use) => use(address),

  control: async ({ address }, use) => {
    await use(async (name, body) => {
      const answer = await fetch(`${address}/_controls/${name}`, {
        method: body === undefined ? 'GET' : 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: body === undefined ? undefined : JSON.stringify(body),
      });
      if (!answer.ok) throw new Error(`${name}: ${answer.status} ${await answer.text()}`);
      return answer.status === 204 ? undefined : await answer.json();
    });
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
  as: async ({ browser, address, control }, use) => {
    const opened: BrowserContext[] = [];
    await use(async (username, { wide, path = '/' } = {}) => {
      const context = await browser.newContext({ viewport: wide ? WIDE : PHONE, baseURL: address });
      opened.push(context);
      const session = await control<{ token: string; user: unknown }>('session', { username });
      await context.addInitScript(({ token, user }) => {
        if (sessionStorage.getItem('signed-in')) return;
        sessionStorage.setItem('signed-in', 'yes');
        localStorage.setItem('session.token', token);
        localStorage.setItem('session.user', JSON.stringify(user));
      }, session);
      const page = await context.newPage();
      await page.goto(path);
      return page;
    });
    await Promise.all(opened.map((context) => context.close()));
  },
});

export { expect } from '@playwright/test';
