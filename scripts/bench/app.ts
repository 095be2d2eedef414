/*
 * Starts a service and a Chromium, fills the service with people, friendships and chats, and
 * returns the helpers that the measurements share. These ask it for pages that are already signed
 * in, drive the service over HTTP through `control` and `call`, and print their figures with
 * `say`. The friend's session for the long chat is made once at the start and serves whatever
 * `asFriend` sends. `close` ends the browser before the service.
 */
import { chromium, type Page } from '@playwright/test';
import { startService } from '../../service/service';
import { DIST } from '../build';
import { getChromium } from '../chromium';

export const PHONE = { width: 390, height: 844 };

export const WIDE = { width: 1100, height: 800 };

/**
 * A key is the seeded chat's key, the friend's display name and, in lower case, the friend's
 * username: `Long` is the chat with `long`. The order counts too, since `measureJump` finds a
 * message's id by adding up the counts before it.
 */
export const CHATS = { Short: 100, Long: 10_000, Paged: 400 };

export type ChatName = keyof typeof CHATS;

/** The app on a service of its own, whose "reader" has one chat with each of three friends. */
export async function setUp() {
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
    // A 204 has no body, and reading it as JSON would throw.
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
      // A context has storage of its own, so two users can be signed in at once. Whoever asks for
      // the page closes its context.
      const context = await browser.newContext({ viewport, baseURL: service.address });
      // Runs before the page's own scripts, so the app finds the session at its first load.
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

export type Bench = Awaited<ReturnType<typeof setUp>>;

export const say = (figure: string, value: string, aim = '') =>
  console.log(`${figure.padEnd(56)}${value.padStart(9)}   ${aim}`.trimEnd());

export const chatRow = (page: Page, name: ChatName) =>
  page.getByRole('button', { name: new RegExp(`^${name},`) });

/**
 * The comma ends the number: `Message 100,` doesn't match message 1000.
 */
export const newestOf = (page: Page, name: ChatName) =>
  page.getByTestId('messages').getByLabel(new RegExp(`: Message ${CHATS[name]},`));

export async function openChat(page: Page, name: ChatName) {
  await page.goto('/');
  await chatRow(page, name).click();
  await newestOf(page, name).waitFor();
}
