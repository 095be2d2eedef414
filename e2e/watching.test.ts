/*
 * Browser tests of watching together: a friend's broadcast screen, and a video that the people in
 * a call see at the same second. `control` plays the server's side and the people without a page,
 * who join, speak, share a screen or leave on demand. The video tests share `inCall`, which brings
 * one page into a running call, and `watch`, which starts a video from there. How a player should
 * behave is set before the video starts.
 */
import type { Page } from '@playwright/test';
import { CALL_SOLO_MS } from '@/rules';
import { apart } from '../scripts/pictureClock';
import { isHeard, isSilent, listen } from './sound';
import { type As, button, type Control, expect, moves, pair, type Seeded, setFront, test } from './test';

test("a friend's screen is watched, without its sound, until they end it", async ({ as, control }) => {
  const { chats, people } = await control<Seeded & { people: Record<string, string> }>(
    'seed',
    pair('nia', 'omar', ['Look at my screen']),
  );
  const nia = await as('nia');
  await listen(nia);
  // The line checked further down is made of these values: a start of now reads "just started",
  // and `viewers: 2` reads "2 watching".
  const broadcast = { title: 'Paper Lanterns', startedAt: new Date().toISOString(), viewers: 2 };
  // Only says that omar is live. His picture comes with the `caller` below, and the gap between
  // the two is what shows "Waiting for the screen…".
  await control('set', { people: { omar: { broadcast } } });
  await button(nia, 'omar, live now. Watch').click();
  await expect(nia.getByText('Waiting for the screen…')).toBeVisible();
  await control('caller', { username: 'omar', screen: true, speaks: true });
  expect(await moves(nia.locator('video'))).toBe(true);
  await expect(nia.getByText('Paper Lanterns · just started · 2 watching')).toBeVisible();

  // A call that rings is heard alone.
  await isHeard(nia);
  // No call is started on the server; the page only gets the event. The ids come from the seed, so
  // the call belongs to a chat and a caller that nia's page knows.
  const ringing = {
    ...{ id: 'ringing', conversationId: chats.chat, callerId: people.omar, video: false, status: 'ringing' },
    members: [{ userId: people.nia, state: 'ringing' }],
    createdAt: new Date().toISOString(),
  };
  await control('emit', { to: ['nia'], event: 'call:updated', payload: { call: ringing } });
  await expect(button(nia, 'Decline')).toBeVisible();
  await isSilent(nia);
  await button(nia, 'Decline').click();
  // Sound has to return by itself after declining: the ringing only suspends it and doesn't change
  // nia's own setting.
  await isHeard(nia);

  await button(nia, 'Mute').click();
  await expect(button(nia, 'Unmute')).toBeVisible();
  expect(await moves(nia.locator('video'))).toBe(true);

  // Opened by its address alone, it asks first.
  await nia.reload();
  await button(nia, 'Watch').click();
  expect(await moves(nia.locator('video'))).toBe(true);

  await control('set', { people: { omar: { broadcast: null } } });
  await expect(nia.getByText('The broadcast ended')).toBeVisible();
  await button(nia, 'Back to chats').click();
  await expect(nia.getByText('Look at my screen')).toBeVisible();
  await expect(nia.getByRole('button', { name: /live now/ })).toBeHidden();
});

/** In a group's call with somebody recorded, and one more who may join. */
async function inCall(control: Control, as: As, [me, recorded, later]: [string, string, string]) {
  const members = [me, recorded, later];
  const { chats } = await control<Seeded>('seed', {
    people: members.map((username) => ({ username })),
    friendships: [[me, recorded]],
    chats: [{ key: 'chat', name: 'Film club', members }],
    messages: [
      { chat: 'chat', count: 40 },
      { chat: 'chat', from: recorded, body: 'Popcorn?', photos: ['bowl.jpg'] },
    ],
  });
  const page = await as(me, { path: `/chat/${chats.chat}` });
  await button(page, 'Voice call').click();
  await expect(page.getByText(/^Ringing/)).toBeVisible();
  await control('caller', { username: recorded });
  // Returning earlier would let a test start its video while the call is still only ringing.
  await expect(page.getByText(/^2 of 3 joined/)).toBeVisible();
  return { page, chat: chats.chat };
}

/**
 * The last press fits both names the button can have, for a first video and for one that replaces
 * another. `opener` names the button that leads to the form.
 */
async function watch(page: Page, link: string, opener = 'Watch a video together') {
  await button(page, opener).click();
  await page.getByLabel('Video link').fill(link);
  await button(page, /^(Start watching|Watch this instead)$/).click();
}

test('whoever is in a call sees the same second of a video, and steers it if the starter lets them', async ({
  as,
  control,
}) => {
  const { page: pia, chat } = await inCall(control, as, ['pia', 'quin', 'rhea']);
  await button(pia, 'Watch a video together').click();
  await expect(pia.getByLabel('Video link')).toBeFocused();
  // Goes to whatever has the focus, which is why the check before it matters: the link's field
  // must be ready without a click.
  await pia.keyboard.insertText('https://youtu.be/musicalsaw0');
  await expect(pia.getByText('How to play the musical saw')).toBeVisible();
  await button(pia, 'Start watching').click();
  await expect(pia.getByText('In sync')).toBeVisible();

  // rhea joins while the video is already running, so she has to catch up with it rather than
  // begin at the start.
  const rhea = await as('rhea', { path: `/chat/${chat}` });
  await button(rhea, 'Answer').click();
  await expect(rhea.getByText('In sync')).toBeVisible();
  // Polled, because a player needs a moment to catch up. The limit is wider here, where both play,
  // than after the pause or the skip, where it is 0.3.
  await expect.poll(() => apart(pia, rhea)).toBeLessThan(0.5);

  await button(rhea, 'Pause for everyone').click();
  await expect(pia.getByText('rhea paused for everyone')).toBeVisible();
  await expect.poll(() => apart(pia, rhea)).toBeLessThan(0.3);
  await button(rhea, 'Send a firefly reaction').click();
  await rhea.keyboard.press('Escape');
  await expect(button(rhea, 'Send a firefly: heart')).toBeHidden();
  await rhea.getByLabel("Message the call's chat").fill('Look at his hands');
  // Whoever taps twice doesn't mean what comes in the button's place.
  await button(rhea, 'Send').dblclick();
  await expect(pia.getByText('rhea Look at his hands')).toBeInViewport();
  await expect(button(rhea, 'Send a firefly: heart')).toBeHidden();

  // A press right after rhea's would have been meant to pause it, too.
  await pia.waitForTimeout(500);
  // The same player goes on in every form.
  await button(pia, 'Play for everyone').last().click();
  // Marks the very element that is playing. Were the player built anew when the video changes its
  // form, the mark would be gone, and the check for `video[data-same]` further down would fail.
  await pia
    .frameLocator('iframe')
    .locator('video')
    .evaluate((film) => film.setAttribute('data-same', ''));
  await button(pia, 'Make the video small and see everyone').click();
  // It lies over nobody's face.
  await expect
    .poll(async () => {
      // A film at y 100 with a height of 200 needs the highest of the three tiles at 300 or lower.
      // A missing film gives null, and a tile without a box counts as 0, so the poll goes on in
      // both cases.
      const film = await pia.locator('iframe').boundingBox();
      const tiles = await button(pia, /Tap to pin$/).all();
      const tops = await Promise.all(tiles.map(async (tile) => (await tile.boundingBox())?.y ?? 0));
      return film && tops.length === 3 && Math.min(...tops) >= film.y + film.height;
    })
    .toBe(true);
  await pia.setViewportSize({ width: 844, height: 390 });
  await button(pia, 'Forward 10 seconds for everyone').click();
  await expect(rhea.getByText('pia skipped ahead 10 seconds')).toBeVisible();
  await expect.poll(() => apart(pia, rhea)).toBeLessThan(0.3);
  // Over the whole window one still reads, writes, mutes, and leaves.
  await button(pia, 'Write in the chat').click();
  await pia.getByLabel("Message the call's chat").fill('No hands');
  await pia.keyboard.press('Enter');
  await expect(pia.getByText('You No hands')).toBeVisible();
  await button(pia, 'Close the chat').click();
  // Two different points, so that the pointer surely moves over the window before the buttons are
  // looked for.
  await pia.mouse.move(200, 150);
  await pia.mouse.move(210, 160);
  await expect(button(pia, 'Mute microphone')).toBeVisible();
  await expect(button(pia, 'Hang up')).toBeVisible();
  await button(pia, 'Leave full screen').click();
  await expect(pia.getByText('Watching together · 3')).toBeVisible();
  await pia.setViewportSize({ width: 390, height: 844 });
  await button(pia, /^Make the video big again/).click();
  await expect(pia.frameLocator('iframe').locator('video[data-same]')).toBeVisible();

  await button(pia, 'Only me').click();
  await expect(rhea.getByText('Only pia can pause or skip.')).toBeVisible();
  // The button stays there for rhea and explains itself when pressed. pia's "In sync" then shows
  // that the press left the video alone.
  await button(rhea, 'Pause for everyone').click();
  await expect(rhea.getByText('Only pia can pause and skip this video.')).toBeVisible();
  await expect(pia.getByText('In sync')).toBeVisible();
  await expect(button(rhea, 'Stop watching, for everyone')).toBeHidden();

  await button(pia, 'Stop watching, for everyone').click();
  await button(pia, 'Stop watching').click();
  for (const page of [pia, rhea]) await expect(button(page, 'Watch a video together')).toBeVisible();

  // Whoever writes as somebody else stops it presses nothing by that.
  await watch(pia, 'https://youtu.be/musicalsaw0');
  // rhea can stop this one, so "Only me" held for the earlier video and doesn't carry over to the
  // next.
  await pia.getByLabel("Message the call's chat").focus();
  // Not awaited yet, so that rhea's presses fall into the typing: 80 characters at 50 ms take
  // about 4 s. Each "So good " holds two spaces, and a space presses a button that has the focus.
  const writing = pia.keyboard.type('So good '.repeat(10), { delay: 50 });
  await button(rhea, 'Stop watching, for everyone').click();
  await button(rhea, 'Stop watching').click();
  await writing;
  await expect(button(pia, 'Watch a video together')).toBeVisible();
  await expect(pia.getByLabel('Video link')).toBeHidden();
});

test('the last one at a video reads that the call ends, and can stay', async ({ as, control }) => {
  const { page, chat } = await inCall(control, as, ['vera', 'wim', 'xenia']);
  await control('caller', { username: 'xenia' });
  await watch(page, 'https://youtu.be/musicalsaw0');

  // What friends only name below the video is a press away.
  await button(page, /Photo · Popcorn\?$/).click();
  await expect(button(page, 'Photo: bowl.jpg. Open')).toBeInViewport();
  await button(page, /Tap to go back to it$/).click();

  // What came while one was elsewhere is read below it, a lantern too.
  const headersOf = async (username: string) => {
    const { token } = await control<{ token: string }>('session', { username });
    return { Authorization: `Bearer ${token}` };
  };
  const [vera, wim] = [await headersOf('vera'), await headersOf('wim')];
  const unread = async () => {
    const { conversations } = await (await page.request.get('/conversations', { headers: vera })).json();
    return conversations.find(({ id }: { id: string }) => id === chat).unreadCount;
  };
  await setFront(page, false);
  for (const data of [{ body: 'Look, the saw', lantern: true }, { body: 'Did you see?' }])
    await page.request.post(`/conversations/${chat}/messages`, { headers: wim, data });
  await expect(page.getByText('wim Did you see?')).toBeInViewport();
  // Both messages are in sight and still count as unread, because the page isn't in front.
  // Bringing it to the front has to be enough to read them.
  expect(await unread()).toBe(2);
  await setFront(page, true);
  await expect.poll(unread).toBe(0);

  // The time allowed alone is changed before the two leave and put back right after. vera is alone
  // only once the second of them, xenia, has gone.
  await control('set', { aloneMs: 50_000 });
  for (const username of ['wim', 'xenia']) await control('caller', { username, leaves: true });
  await control('set', { aloneMs: CALL_SOLO_MS });

  // Nothing lies over it, neither below the video nor when that fills the window.
  await button(page, 'Stay in the call').click({ trial: true });
  await page.setViewportSize({ width: 844, height: 390 });
  await button(page, 'Stay in the call').click();
  await expect(page.getByText(/^You're the only one here/)).toBeHidden();
});

test('a player begins without sound, waits for a touch, or fails, and says so', async ({ as, control }) => {
  const { page } = await inCall(control, as, ['sol', 'tara', 'udo']);
  // Looked up anew at each use, so it also finds the player of a later video.
  const film = page.frameLocator('iframe').locator('video');
  const isMuted = () => film.evaluate((video: HTMLVideoElement) => video.muted);
  // Presses a point of the window instead of an element, so it lands on whatever lies on top
  // there, as a finger would.
  const touchVideo = () => page.mouse.click(195, 120);

  await control('set', { player: { muted: true } });
  await watch(page, 'https://vimeo.com/100200300');
  await expect(page.getByText('Video is muted · Turn on sound')).toBeVisible();
  // The notice alone could be wrong; this asks the player itself.
  expect(await isMuted()).toBe(true);
  await touchVideo();
  await expect(page.getByText('Video is muted · Turn on sound')).toBeHidden();
  await expect(page.getByText('In sync')).toBeVisible();

  // Stops the running video first, so each case gets a fresh player, and sets the new behaviour
  // before that player starts.
  const again = async (player: object) => {
    await button(page, 'Stop watching, for everyone').click();
    await button(page, 'Stop watching').click();
    await control('set', { player });
    await watch(page, 'https://youtu.be/rainonatent');
  };
  await again({ refuses: true });
  // All eight tries of one that only lags behind would take 12 s.
  await expect(page.getByText('Tap the video to start it')).toBeVisible({ timeout: 10_000 });
  await touchVideo();
  await expect(page.getByText('In sync')).toBeVisible();

  await again({ error: 150 });
  await expect(page.getByText("This video can't be played outside YouTube.")).toBeVisible();

  // Whoever comes back to it without a network sees it once there is one.
  await again({});
  await expect(page.getByText('In sync')).toBeVisible();
  await button(page, /^Back to chat/).click();
  // The network goes while the page shows the chat, so coming back to the video has to cope
  // without it and then recover with no further press.
  await page.context().setOffline(true);
  await button(page, /Tap to go back to it$/).click();
  await expect(page.getByText('Catching up…')).toBeVisible();
  await page.context().setOffline(false);
  await expect(page.getByText('In sync')).toBeVisible();
});
