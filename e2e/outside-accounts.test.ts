/*
 * Links outside accounts and a game player to a user, with second pages playing the outside site
 * and the game, and checks what the app makes of it when word comes late, is refused or gets lost.
 * `link` goes the whole way through the popup for the test that needs accounts only as a start;
 * the first test goes it step by step, to put the app in the background halfway. The small helpers
 * find things by visible text or role, as a user would.
 */
import type { Page } from '@playwright/test';
import { button, expect, pair, setFront, test } from './test';

/**
 * The first match is enough, since a text that stands in several places would otherwise make the
 * assertion fail as ambiguous.
 */
const shows = (page: Page, text: string | RegExp) => expect(page.getByText(text).first()).toBeVisible();
const dialog = (page: Page) => page.getByRole('alertdialog');
const switchOf = (page: Page, name: string) => page.getByRole('switch', { name, exact: true });
const friend = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true });

/** Links a site, on the page that the app opens for it. */
async function link(page: Page, site: string) {
  // Awaited only after the click: a popup that opened before anybody listened would be missed.
  const opened = page.waitForEvent('popup');
  await button(page, `Link ${site}`).click();
  const outside = await opened;
  await outside.getByRole('button', { name: 'Link to Quivel' }).click();
  await shows(outside, `${site} is linked to Quivel`);
  return outside;
}

test('an account is linked outside while the app is in the background, and friends hear of its streams', async ({
  as,
  control,
}) => {
  await control('seed', pair('streamer', 'fan'));
  const page = await as('streamer', { path: '/settings/connections' });
  await shows(page, /^link an account$/i);
  const opened = page.waitForEvent('popup');
  await button(page, 'Link Twitch').click();
  const outside = await opened;
  await shows(page, 'Finish signing in on Twitch, then come back.');
  await setFront(page, false);
  // From then on nothing tells the app of the link.
  await page.waitForTimeout(2500);
  await outside.getByRole('button', { name: 'Link to Quivel' }).click();
  await shows(outside, 'Twitch is linked to Quivel');
  // The site has confirmed the link by now, so silence here means that the app hasn't learnt of it
  // yet.
  await expect(page.getByText('Twitch is linked.')).toHaveCount(0);
  await setFront(page, true);
  await shows(page, 'Twitch is linked.');
  await shows(page, 'Twitch · streamer');

  const fan = await as('fan', { path: '/friends' });
  await outside.getByRole('link', { name: 'Go live' }).click();
  await outside.getByRole('listitem').filter({ hasText: 'streamer' }).getByRole('button').click();
  await shows(page, /live now · Drawing maps$/);
  await expect(fan.getByText('LIVE', { exact: true }).first()).toBeVisible();
  await switchOf(page, 'Show LIVE on my profile and in friends lists').click();
  await expect(fan.getByText('LIVE', { exact: true })).toHaveCount(0);
});

test('a friend who was ticked stays so, whatever comes late or is refused', async ({
  as,
  control,
  calls,
}) => {
  await control('seed', {
    people: ['caster', 'ann', 'ben'].map((username) => ({ username })),
    friendships: [
      ['caster', 'ann'],
      ['caster', 'ben'],
    ],
  });
  const page = await as('caster', { path: '/settings/connections' });
  await (await link(page, 'Kick')).close();
  await page.getByRole('radio', { name: 'Only friends I choose' }).click();
  await (await link(page, 'Twitch')).close();
  await shows(page, 'Twitch is linked.');
  await expect(friend(page, 'ann')).not.toBeChecked();

  const changes = await calls(/^\/connections\/(twitch|kick)$/);
  // Holds back the first two answers until `release`. Each tick changes both accounts, so two
  // ticks make the four requests counted below.
  await control('answer', { method: 'PATCH', path: '/connections/*', times: 2, hold: 'late' });
  await friend(page, 'ann').click();
  await friend(page, 'ben').click();
  // A notice that comes while the ticks still have no answer must not clear them.
  await control('emit', { to: ['caster'], event: 'connections:changed' });
  await expect(friend(page, 'ann')).toBeChecked();
  await expect(friend(page, 'ben')).toBeChecked();
  await control('release', { hold: 'late' });
  await expect.poll(async () => (await changes()).length).toBe(4);
  expect((await changes()).map(({ path }) => path).slice(0, 2)).toEqual([
    '/connections/twitch',
    '/connections/kick',
  ]);
  await expect(friend(page, 'ann')).toBeChecked();
  await expect(friend(page, 'ben')).toBeChecked();

  // Two refusals, one for each account, so that the switch fails as a whole; the ticks have to
  // outlast that.
  await control('answer', {
    method: 'PATCH',
    path: '/connections/*',
    times: 2,
    status: 400,
    body: { message: 'No.' },
  });
  await switchOf(page, 'Tell my friends').click();
  await expect(dialog(page).getByText("Couldn't change that")).toBeVisible();
  await dialog(page).getByRole('button', { name: 'OK' }).click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(friend(page, 'ben')).toBeChecked();
  await switchOf(page, 'Tell my friends').click();
  await expect(friend(page, 'ben')).toHaveCount(0);
  await switchOf(page, 'Tell my friends').click();
  // Turning the switch off drops the chosen friends; turned on again, it starts from all of them.
  await expect(page.getByRole('radio', { name: 'All friends' })).toBeChecked();
});

test('a player in a game is linked by its code, and the screen with the others comes back', async ({
  as,
  page: game,
}) => {
  const showCode = async (server: string, player: string) => {
    await game.goto('/outside/game');
    await game.getByLabel('Play as').fill(player);
    await game.getByRole('button', { name: server }).click();
    return game.locator('#code').innerText();
  };
  const phone = await as('maya', { path: '/settings' });
  await button(phone, /^Apps & game servers/).click();
  await button(phone, 'Enter a code').click();
  const field = phone.getByLabel('Code', { exact: true });
  await expect(field).toBeFocused();
  // Long enough, but with a letter in the last place, so Next stays shut.
  await field.fill('000-00x');
  await expect(button(phone, 'Next')).toBeDisabled();
  // A full code is looked up without pressing Next, and the answer here asks her to join something
  // first, which keeps Link shut.
  await field.fill(await showCode('Crumb Island', 'Baker'));
  await shows(phone, 'Join Sourdough Society on Quivel first, then type the code again.');
  await expect(button(phone, 'Link')).toBeDisabled();
  await button(phone, 'Cancel').click();

  await button(phone, 'Enter a code').click();
  await field.fill('000000');
  await shows(phone, "That code isn't right. Check what the game is showing you.");
  await expect(field).toHaveValue('000000');
  await field.fill(await showCode('Harbour Nights', 'First Mate'));
  await shows(phone, /^This replaces your link to the player Captain Lindqvist/);
  // The answer gets lost, and the code is used up.
  await phone.route(
    '**/account/game-links',
    async (route) => {
      // `fetch` lets the request reach the server, and `abort` then shows the page a failed
      // connection. Only the first request is caught, so a further one can find out that the link
      // exists.
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await button(phone, 'Link').click();
  await shows(phone, "Linked to Harbour Nights. Go back to the game: you'll join in a moment.");
  await shows(phone, /^First Mate · Harbour crew · /);
  await shows(game, 'Welcome to Harbour Nights, First Mate');

  await button(phone, /^Harbour Nights/).click();
  await dialog(phone).getByRole('button', { name: 'Unlink' }).click();
  await expect(button(phone, /^Harbour Nights/)).toHaveCount(0);
  // The message of success has to go with the link, or it would speak of one that is gone.
  await expect(phone.getByText(/^Linked to/)).toHaveCount(0);
  await button(phone, 'Back').click();
  await shows(phone, 'Log out');
});
