/*
 * Plays through the running of a constellation, mostly with two people signed in on pages of their
 * own, so that what one does must reach the other without a reload. `found` or a direct seed makes
 * the people and the constellation first, and its path is where the pages open. Each test seeds
 * its own names, so none leans on what another has left behind. Where places matter, coordinates
 * are compared, with y growing downwards.
 */
import type { Page } from '@playwright/test';
import { button, type Control, expect, field, restingPlace, test } from './test';

/**
 * Seeds both people along with the constellation and gives back its path, to which the tests add
 * parts such as `/settings/nebulas`. The member gets an empty list, which is why a nebula kept for
 * Moderators is closed to them.
 */
async function found(control: Control, name: string, owner: string, member: string) {
  const { constellations } = await control<{ constellations: [string] }>('seed', {
    people: [{ username: owner }, { username: member }],
    constellations: [{ name, owner, members: { [member]: [] } }],
  });
  return `/constellations/${constellations[0]}`;
}

const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });

test('a nebula is made and then locked: it’s gone for a member at once, who keeps what they were writing', async ({
  as,
  control,
}) => {
  const home = await found(control, 'Reef', 'vera', 'wout');
  const [vera, wout] = [await as('vera', { path: home }), await as('wout', { path: home })];
  await button(vera, 'Reef settings').click();
  await button(vera, /^Nebulas & categories/).click();
  await button(vera, '+ Nebula').click();
  const sheet = dialog(vera, 'New nebula');
  // The typing that follows goes to whatever has the focus, so the field must have it first.
  await expect(sheet.getByLabel('Name')).toBeFocused();
  await vera.keyboard.type('Secret Plans');
  await button(vera, 'Create nebula').click();
  await expect(sheet).toBeHidden();
  // The name typed as 'Secret Plans' is listed as 'secret-plans', and it turns up on the member's
  // open page by itself.
  await button(wout, /^secret-plans/).click();
  await field(wout).fill('I was about to');

  await button(vera, /^secret-plans/).click();
  await vera.getByRole('radio', { name: /^Only these roles/ }).click();
  await button(vera, '+ Add role').click();
  await button(vera, 'Moderator').click();
  await button(vera, 'Save').click();
  await expect(wout.getByRole('alertdialog').getByText('I was about to')).toBeVisible();
  await button(wout, 'Copy text').click();
  await button(wout, 'Back to Reef').click();
  await expect(button(wout, /^secret-plans/)).toBeHidden();
  // Seeing another nebula shows that the list is there, and that just the locked one has gone from
  // it.
  await expect(button(wout, /^general/)).toBeVisible();
});

test('a nebula that is dragged to the screen’s edge scrolls the list, and a press that slips off a row opens nothing', async ({
  as,
  control,
}) => {
  const { constellations } = await control<{ constellations: [string] }>('seed', {
    people: [{ username: 'nils' }],
    constellations: [{ name: 'Atoll', owner: 'nils', nebulas: 20 }],
  });
  const nils = await as('nils', { path: `/constellations/${constellations[0]}/settings/nebulas` });
  const nebulas = button(nils, /Hold the grip/);
  const last = button(nils, /^more-20/);
  await expect(last).toBeAttached();
  // The last row must start out of sight, or its coming into view would say nothing about
  // scrolling.
  await expect(last).not.toBeInViewport();

  // This press begins on a category and ends elsewhere without a wait, so it must neither drag nor
  // open anything. The dialog count further down covers it together with the drag.
  await button(nils, /^Category .* Rename/)
    .first()
    .hover();
  await nils.mouse.down();
  await nils.mouse.move(200, 500, { steps: 3 });
  await nils.mouse.up();
  await button(nils, /^general/).hover();
  await nils.mouse.down();
  // Only a row that was held for a while can be dragged.
  await nils.waitForTimeout(400);
  await nils.mouse.move(200, 830, { steps: 5 });
  // The mouse button is still down here, so the scrolling comes from holding the row near the
  // edge.
  await expect(last).toBeInViewport();
  await nils.mouse.up();
  await expect(nebulas.last()).toHaveAccessibleName(/^general/);
  await expect(nils.getByRole('dialog')).toHaveCount(0);
  // A press of 300 ms is slow but still a click. It stays below the 400 ms that the drag above was
  // held for.
  await last.click({ delay: 300 });
  await expect(nils.getByRole('dialog')).toBeVisible();
});

test('why a name is refused stands beside the question, covering neither its title nor its field', async ({
  as,
  control,
}) => {
  const home = await found(control, 'Lagoon', 'zora', 'abel');
  const zora = await as('zora', { path: `${home}/settings/nebulas` });
  await control('answer', {
    method: 'POST',
    path: '/constellations/*/categories',
    status: 400,
    body: { message: 'Not that one.' },
  });
  await button(zora, '+ New category').click();
  const question = dialog(zora, 'New category');
  await question.getByRole('textbox').fill('Games');
  await question.getByRole('textbox').press('Enter');
  const { y: refusal } = await restingPlace(zora.getByText('Not that one.'));
  const { y: top } = await restingPlace(question);
  // The refusal has to begin more than 20 pixels above the dialog: with the dialog's top at 300,
  // it must lie above 280.
  expect(refusal).toBeLessThan(top - 20);
  await expect(question.getByRole('textbox')).toHaveValue('Games');
});

test('a constellation is handed over, and deleted by who owns it then', async ({ as, control }) => {
  const home = await found(control, 'Old Harbour', 'xander', 'yara');
  const [xander, yara] = [
    await as('xander', { path: `${home}/settings/members` }),
    await as('yara', { path: `${home}/settings` }),
  ];
  // Yara's page is open before the handover, so the button to delete must reach her there without
  // a reload.
  await expect(yara.getByText("You're a Member")).toBeVisible();
  await button(xander, /^Transfer ownership/).click();
  await button(xander, /^yara/i).click();
  // The button that opened this choice begins with the same words, so the last match is taken to
  // confirm.
  await button(xander, 'Transfer ownership').last().click();
  await expect(xander.getByText('owns Old Harbour now.')).toBeVisible();

  await button(yara, 'Delete constellation').click();
  const remove = button(yara, 'Delete constellation').last();
  await yara.getByLabel('Type Old Harbour to confirm').fill('old harbour');
  await expect(remove).toBeDisabled();
  // Case counts when the name is typed, but a space at its end does not: 'old harbour' leaves the
  // button disabled, 'Old Harbour ' enables it.
  await yara.getByLabel('Type Old Harbour to confirm').fill('Old Harbour ');
  await remove.click();
  await expect(yara.getByText('Old Harbour was deleted.')).toBeVisible();
  await expect(yara).toHaveURL(/\/constellations$/);
  await expect(xander.getByText(/ was deleted\.$/)).toBeVisible();
  await expect(xander).toHaveURL(/\/constellations$/);
  await expect(button(xander, /^Old Harbour/)).toHaveCount(0);
});

test('in a wide window, choices open beside what was pressed in a sheet', async ({ as, control }) => {
  const home = await found(control, 'Delta', 'yuri', 'anouk');
  const yuri = await as('yuri', { path: `${home}/settings/nebulas`, wide: true });
  await button(yuri, /^general/).click();
  const category = button(yuri, /^Category: /);
  // Measured before the click, so that the choices are compared with where the button stood when
  // it was pressed.
  const { x, y } = await restingPlace(category);
  await category.click();
  const choices = await restingPlace(yuri.getByRole('dialog', { name: 'Category', exact: true }));
  expect(choices.x).toBe(x);
  expect(choices.y).toBeGreaterThan(y);
});
