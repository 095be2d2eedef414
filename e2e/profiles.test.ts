/*
 * Follows a profile as its owner, friends and strangers see it, and as it changes while it is
 * open. Each page belongs to one person, and profiles are opened by id, which a session or the
 * seeding has to supply first. Changes made by request with the owner's token show whether open
 * pages keep up. Further tests cover a profile that fails to load, and text too long for its card.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './test';

/**
 * Without `exact`, Playwright also accepts a part of a name, so "Message" could match a longer
 * label.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('two people become friends from their profiles, and stop it again', async ({ as, control }) => {
  await control('seed', { people: [{ username: 'ella' }] });
  // Asks for a session merely to learn the person's id.
  const idOf = async (username: string) =>
    (await control<{ user: { id: string } }>('session', { username })).user.id;
  const maya = await as('maya', { path: `/profile/${await idOf('ella')}` });
  await button(maya, 'Add friend').click();
  // The second tap of two, meant for the first.
  await button(maya, 'Cancel request').click();

  const ella = await as('ella', { path: `/profile/${await idOf('maya')}` });
  // Maya shows her games to friends only.
  await expect(ella.getByText('My games', { exact: true })).toBeHidden();
  // There is a request to accept only if the early tap on Cancel request has done nothing.
  await button(ella, 'Accept').click();
  await expect(button(ella, 'Message')).toBeVisible();
  await expect(ella.getByText('My games', { exact: true })).toBeVisible();
  await expect(button(maya, 'Message')).toBeVisible();

  await button(maya, 'Block').click();
  // The first press opens a question that has a Block button too. It comes later in the document,
  // hence the last one.
  await button(maya, 'Block').last().click();
  await expect(maya).toHaveURL(/chats$/);
  await ella.reload();
  await expect(ella.getByText("This profile isn't available.")).toBeVisible();
});

test('a profile shows strangers less than friends, and its owner how much', async ({ as, control }) => {
  await control('seed', { people: [{ username: 'finn' }] });
  // With the token the profile can be changed past the page, as from another device.
  const { token, user } = await control<{ token: string; user: { id: string } }>('session', {
    username: 'maya',
  });
  const maya = await as('maya', { path: '/profile/me' });
  await maya.request.patch('/users/me/profile', {
    headers: { Authorization: `Bearer ${token}` },
    data: { privacy: { board: 'friends' } },
  });
  await expect(maya.getByRole('tab', { name: 'Board' })).toBeVisible();
  await expect(maya.getByText('Packing for the hike')).toBeVisible();
  // Shows maya her own profile through a stranger's eyes. Her board has just been limited to
  // friends, so both the tab and its content have to go.
  await maya.getByRole('radio', { name: 'Anyone else' }).click();
  await expect(maya.getByText('Packing for the hike')).toBeHidden();
  await expect(maya.getByRole('tab', { name: 'Board' })).toBeHidden();

  // Finn is the real stranger, who must find the same as the preview promised.
  const finn = await as('finn', { path: `/profile/${user.id}` });
  await expect(button(finn, 'Add friend')).toBeVisible();
  await expect(finn.getByRole('tab', { name: 'Board' })).toBeHidden();
  const theo = await as('theo', { path: `/profile/${user.id}` });
  await expect(theo.getByText('Ask me about the lighthouse trip.')).toBeVisible();

  // What is changed elsewhere shows on the profiles that are open.
  const bio = 'Lost on purpose.';
  await maya.request.patch('/users/me/profile', {
    headers: { Authorization: `Bearer ${token}` },
    data: { bio },
  });
  for (const page of [maya, theo]) await expect(page.getByText(bio)).toBeVisible();
});

test('a profile that did not come can be asked for again', async ({ as, control }) => {
  const { user } = await control<{ user: { id: string } }>('session', { username: 'theo' });
  // Once connected: a connection asks again by itself for what is missing.
  const maya = await as('maya');
  await maya.getByRole('button', { name: /^Theo Marchetti,/ }).click();
  // Set after the chat is open, so that opening the profile is what meets the failure. Trying
  // again counts on a proper answer.
  await control('answer', { method: 'GET', path: `/users/${user.id}/profile`, status: 503 });
  await maya.getByRole('button', { name: /^Theo Marchetti.*, view profile/ }).click();
  await button(maya, 'Try again').click();
  await expect(maya.getByRole('heading', { name: 'Theo Marchetti' })).toBeVisible();

  await button(maya, 'Give them a nickname').click();
  await maya.getByLabel('Nickname').fill('Bread man');
  await maya.keyboard.press('Enter');
  await expect(maya.getByText('their name is Theo Marchetti')).toBeVisible();
  await button(maya, 'Message').click();
  await expect(maya.getByLabel('Message Bread')).toBeVisible();
});

test('a long name and a long link in a status stay on the card', async ({ as, control }) => {
  // Neither the name nor the link has a space at which a line could break, and W is among the
  // widest letters.
  const displayName = 'W'.repeat(32);
  const status = { status: 'online', statusText: `https://pictures.example/${'w'.repeat(50)}` };
  const { people } = await control<{ people: Record<string, string> }>('seed', {
    people: [{ username: 'wanda', displayName, status, simulated: 'phone' }, { username: 'emil' }],
    friendships: [['wanda', 'emil']],
  });
  const emil = await as('emil', { path: `/profile/${people.wanda}` });
  for (const text of [emil.getByRole('heading', { name: displayName }), emil.getByText(status.statusText)]) {
    await expect(text).toBeVisible();
    // Text that runs out of the card still counts as visible, so its right edge is measured as
    // well.
    expect(await text.evaluate((element) => element.getBoundingClientRect().right)).toBeLessThan(390);
  }
});
