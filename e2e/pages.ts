import type { Browser, CDPSession, Page } from '@playwright/test';

/**
 * The pages that tests of one worker share, one after the other. A new browser compiles the whole client again, which
 * costs eight seconds of a core; a page that has shown it before needs less than two.
 */
export class Pages {
  private readonly idle: Page[] = [];
  private readonly sessions = new WeakMap<Page, CDPSession>();

  constructor(private readonly browser: Browser) {}

  async take() {
    return this.idle.pop() ?? (await (await this.browser.newContext()).newPage());
  }

  /** Takes a page back as if nobody had ever been there. */
  async giveBack(page: Page) {
    const context = page.context();
    if (page.isClosed()) return context.close();
    for (const other of context.pages()) if (other !== page) await other.close();
    await page.unrouteAll({ behavior: 'ignoreErrors' });
    await context.setOffline(false);
    await context.clearPermissions();
    await page.emulateMedia({ colorScheme: null, contrast: null, reducedMotion: null });
    await page.goto('about:blank');
    const session = this.sessions.get(page) ?? (await context.newCDPSession(page));
    this.sessions.set(page, session);
    try {
      await session.send('Page.resetNavigationHistory');
      this.idle.push(page);
    } catch {
      // Seldom, the browser is still putting another page in place of this one.
      await context.close();
    }
  }
}
