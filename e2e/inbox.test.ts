/*
 * Follows two mentions and a request to join into the inbox of a constellation's owner, and from
 * there to the message itself. inga's page is open before the others act, so everything has to
 * arrive there without a reload.
 */
import { button, expect, field, leavesFingerAlone, test } from './test';

test('what is addressed to somebody waits in their inbox, and leads to its place', async ({
  as,
  control,
  request,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['inga', 'ilja', 'imke'].map((username) => ({ username })),
    constellations: [{ name: 'Boat House', owner: 'inga', visibility: 'approval', members: { ilja: [] } }],
  });
  const path = `/constellations/${constellations[0]}`;
  const inga = await as('inga', { path: '/constellations/mentions' });
  await expect(inga.getByText("You're all caught up")).toBeVisible();

  const ilja = await as('ilja', { path });
  await button(ilja, /^general/).click();
  await field(ilja).fill('@inga The oars are wet');
  await button(ilja, 'Send').click();
  const { token } = await control<{ token: string }>('session', { username: 'imke' });
  await request.post(`${path}/join`, {
    headers: { Authorization: `Bearer ${token}` },
    data: { note: 'I can row' },
  });

  await expect(inga.getByText('imke wants to join')).toBeVisible();
  // Begun before the second mention is sent and awaited after it, so the button is watched while
  // the list changes around it.
  const pushed = leavesFingerAlone(button(inga, 'Let in'));
  await field(ilja).fill('@inga And the boat');
  await button(ilja, 'Send').click();
  expect(await pushed).toBe(true);
  await button(inga, 'Let in').click();
  await expect(inga.getByText('imke wants to join')).toBeHidden();
  // The request is settled and gone, which leaves the two mentions.
  await expect(button(inga, 'All 2')).toBeVisible();
  // Set up before the jump, since the answer could come before anyone waited for it; the inbox is
  // checked only after it.
  const isRead = inga.waitForResponse(/\/conversations\/[^/]+\/read$/);
  await button(inga, 'Jump to message').last().click();
  await expect(inga.getByText('The oars are wet').last()).toBeVisible();
  await expect(field(inga)).toBeVisible();
  // Whoever is led there by a click and has a keyboard answers at once.
  await inga.keyboard.press('Shift+S');
  await inga.keyboard.type('orry!');
  await expect(field(inga)).toHaveValue('Sorry!');

  // Nobody reads at a glance.
  await isRead;
  await button(inga, 'Back to Boat House').click();
  await inga.getByRole('tab', { name: 'Inbox', exact: true }).click();
  await expect(button(inga, 'Mark all read')).toBeDisabled();
  await expect(inga.getByText('ilja mentioned you').first()).toBeVisible();
});
