/*
 * Lets a moderator and a member share one nebula in two pages, and follows what one does to the
 * page of the other. The single test is one long story: a reaction, a pin, two commands, a timeout
 * and a kick, in that order, since after the kick the member can't write any more. `openTalk` has
 * to come before `write`, which needs the field on the screen.
 */
import type { Page } from '@playwright/test';
import { button, expect, field, message, test } from './test';

/** A constellation with a moderator, a member and a bot, and the address of its nebula. */
const pier = (moderator: string, member: string) => ({
  people: [moderator, member, `${moderator}s_aunt`].map((username) => ({ username })),
  constellations: [
    {
      name: 'Pier',
      owner: `${moderator}s_aunt`,
      members: { [moderator]: ['Moderator'], [member]: [], harbourmaster: [] },
    },
  ],
});

async function openTalk(page: Page) {
  await button(page, /^general/).click();
  await expect(field(page)).toBeVisible();
}

async function write(page: Page, text: string) {
  await field(page).fill(text);
  await button(page, 'Send').click();
}

test('a moderator and a member talk, ask a bot, and the member has to pause, then to go', async ({
  as,
  control,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', pier('mona', 'mick'));
  const path = `/constellations/${constellations[0]}`;
  const [mona, mick] = [await as('mona', { path }), await as('mick', { path })];
  for (const page of [mona, mick]) await openTalk(page);

  await write(mona, 'Welcome aboard');
  await message(mick, 'Welcome aboard').click({ button: 'right' });
  await button(mick, 'React 👍').click();
  await expect(mona.getByRole('button', { name: /^👍 1, from mick/ })).toBeVisible();
  await message(mona, 'Welcome aboard').click({ button: 'right' });
  await button(mona, 'Pin').click();
  // The pin may reach Mick late, so his sheet is opened again until it offers Unpin; 500 ms keeps
  // each try short.
  await expect(async () => {
    await message(mick, 'Welcome aboard').click({ button: 'right' });
    await expect(button(mick, 'Unpin')).toBeVisible({ timeout: 500 });
  }).toPass();
  await mick.keyboard.press('Escape');

  await write(mick, '/tide');
  await expect(message(mona, 'High water.*')).toBeVisible();
  await write(mick, '/gate');
  await expect(mick.getByText('Only officers can open the harbour.')).toBeVisible();
  // A refused command stays in the field, ready to be changed.
  await expect(field(mick)).toHaveValue('/gate');

  await write(mick, 'Open it!!!');
  // Lets the pause end during the test, although 5 minutes are chosen below; `null` later takes
  // the setting back.
  await control('set', { timeoutMs: 6000 });
  await message(mona, 'Open it!!!').click({ button: 'right' });
  await button(mona, 'Time out mick').click();
  await button(mona, '5 minutes').click();
  await expect(field(mick)).toBeHidden();
  await message(mona, 'Open it!!!').click({ button: 'right' });
  await button(mona, 'Delete message').click();
  await button(mona, 'Delete').click();
  await expect(message(mick, 'Message deleted')).toBeVisible();
  await expect(field(mick)).toBeVisible();
  await control('set', { timeoutMs: null });

  // Halfway through a sentence.
  await field(mick).fill('But I only');
  await button(mona, "mick's profile").last().click();
  await button(mona, /^Kick/).click();
  // The button that asked and the one that confirms can both match, so the last one is taken.
  await button(mona, 'Kick').last().click();
  await button(mona, 'OK').click();
  await expect(mick.getByText(/^You were removed from /)).toBeVisible();
  await expect(field(mick)).toBeHidden();
  await expect(mona.getByText('mick was removed.')).toBeVisible();
});
