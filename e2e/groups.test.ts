/*
 * Takes groups through their whole life, from starting and naming to adding, removing, leaving and
 * sorting, mostly with the pages of two members side by side. `world` builds the seed for several
 * tests, `row` and `order` read the lists and `drag` moves a row. Many steps hinge on an answer
 * that is held back while the user goes on. Such a hold has to be set before the click it concerns
 * and released after the step that it should overlap.
 */
import type { Page } from '@playwright/test';
import { button, expect, field, message, type Seeded, test } from './test';

const FRIENDS = ['Ann', 'Bert', 'Cora'];
const GROUPS = ['Alps', 'Boats', 'Chess', 'Dough'];

/** A user with three friends, and a group with all of them for each name. */
const world = (me: string, groups: string[] = []) => {
  // The usernames carry `me` in front, so `world('gina')` makes gina.ann, gina.bert and gina.cora,
  // and the friends of one test stay apart from those of another. On screen they are plain Ann,
  // Bert and Cora.
  const friends = FRIENDS.map((name) => ({ username: `${me}.${name.toLowerCase()}`, displayName: name }));
  const members = [me, ...friends.map(({ username }) => username)];
  return {
    people: [{ username: me }, ...friends],
    friendships: friends.map(({ username }) => [me, username]),
    chats: groups.map((name) => ({ key: name, kind: 'group', name, members })),
  };
};

/**
 * The anchor and the comma make the name match as a whole: `^Tea, ` doesn't fit "Tea time, group
 * settings". The name goes into the pattern unescaped, so it has to be free of special characters.
 */
const row = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}, `) });

/** The rows from top to bottom. */
const order = (page: Page) =>
  page.getByRole('button', { name: new RegExp(`^(${GROUPS.join('|')}), `) }).evaluateAll((rows) =>
    rows
      .map((row) => ({ name: row.ariaLabel?.split(',')[0], top: row.getBoundingClientRect().top }))
      .sort((a, b) => a.top - b.top)
      .map(({ name }) => name)
      .join(' '),
  );

/** Holds a row and lets it go some rows further down. */
async function drag(page: Page, name: string, rows: number) {
  // The way to go is counted in heights of the row itself: with a height of 60 and `rows` of 2,
  // the pointer ends 120 pixels lower. With 0 it is let go where it was pressed, which opens the
  // row's menu.
  const { x, y, height } = (await row(page, name).boundingBox()) ?? { x: 0, y: 0, height: 0 };
  await page.mouse.move(x + 100, y + height / 2);
  await page.mouse.down();
  // The pause turns the press into a hold. Moving or letting go at once wouldn't pick the row up.
  await page.waitForTimeout(500);
  await page.mouse.move(x + 100, y + height / 2 + rows * height, { steps: 8 });
  await page.mouse.up();
}

test('a group is started, named, joined and left, and both sides see it', async ({ as, control }) => {
  await control('seed', world('gina'));
  const [gina, ann] = [await as('gina'), await as('gina.ann', { path: '/groups' })];

  // A key press waits for nothing, unlike a click, so the page has to be up before the shortcut is
  // sent.
  await expect(button(gina, 'New chat')).toBeVisible();
  await gina.keyboard.press('Control+n');
  await button(gina, 'Create group').click();
  await expect(gina.getByRole('textbox', { name: 'Group name (optional)' })).toBeFocused();
  await gina.keyboard.insertText('Tea\u200b time');
  const search = gina.getByRole('textbox', { name: 'Search friends' });
  await search.pressSequentially('ann');
  await gina.getByRole('checkbox', { name: 'Ann' }).click();
  await expect(button(gina, 'Pick at least 2 friends')).toBeDisabled();
  // Typed without clearing the field: picking Ann has to have emptied it, or the search would be
  // for "annbert" and Bert wouldn't be found.
  await search.pressSequentially('bert');
  await gina.getByRole('checkbox', { name: 'Bert' }).click();
  const refusal = { status: 400, body: { message: 'Not now.' } };
  await control('answer', { method: 'POST', path: '/conversations/group', ...refusal });
  await button(gina, 'Start group (3 people)').click();
  await expect(gina.getByText('Not now.')).toBeVisible();
  await button(gina, 'Start group (3 people)').click();
  await button(gina, 'Tea time, group settings').click();
  await expect(row(ann, 'Tea time')).toBeVisible();

  // What I type while the name is being saved stays, and so does a refused one.
  const field = gina.getByRole('textbox', { name: 'Group name' });
  // In this test `field` is the box for the group's name and hides the imported helper. The blanks
  // around the name and the zero-width space in it have to be gone after saving.
  await field.fill(' Tea\u200b ');
  await button(gina, 'Save name').click();
  await expect(field).toHaveValue('Tea');
  // One more blank is nothing that could be lost.
  await field.fill('Tea ');
  await button(gina, 'Back').click();
  await button(gina, 'Tea, group settings').click();
  await control('answer', { method: 'PATCH', path: '/conversations/*', ...refusal });
  await field.fill('Coffee');
  await button(gina, 'Save name').click();
  await button(gina, 'OK').click();
  await expect(field).toHaveValue('Coffee');
  await control('answer', { method: 'PATCH', path: '/conversations/*', hold: 'name' });
  await button(gina, 'Save name').click();
  await field.fill('Coffee and cake');
  await control('release', { hold: 'name' });
  // Ann's row shows that the held save has gone through. Checking the box any earlier would prove
  // nothing, as the answer couldn't have overwritten it yet.
  await expect(row(ann, 'Coffee')).toBeVisible();
  await expect(field).toHaveValue('Coffee and cake');
  await button(gina, 'Back').click();
  await expect(gina.getByText('Discard changes?')).toBeVisible();
  await button(gina, 'Cancel').click();

  await button(gina, 'Add people').click();
  await gina.getByRole('checkbox', { name: 'Cora' }).click();
  await button(gina, 'Add 1').click();
  await expect(gina.getByRole('heading', { name: '4 members' })).toBeVisible();

  await row(ann, 'Coffee').click({ button: 'right' });
  await button(ann, 'Group settings').click();
  await ann.getByRole('textbox', { name: 'Group name' }).fill('Cake');
  await button(ann, 'Save name').click();
  await expect(button(ann, 'Save name')).toBeHidden();
  await button(ann, 'Leave group').click();
  await expect(ann.getByRole('alertdialog')).toBeVisible();
  // Ann's question about leaving is still open at this moment, so the removal has to close it as
  // well as the chat behind it.
  await button(gina, 'Remove Ann from the group').click();
  await button(gina, 'Remove').click();
  await expect(ann.getByText("You're not in this group any more.")).toBeVisible();
  await expect(ann.getByRole('alertdialog')).toBeHidden();
  await expect(gina.getByRole('heading', { name: '3 members' })).toBeVisible();
  // Nor do others change what I write.
  await expect(field).toHaveValue('Coffee and cake');

  await button(gina, 'Leave group').click();
  await button(gina, 'Leave group').click();
  await expect(gina).toHaveURL(/groups$/);
  await expect(gina.getByText('No groups yet')).toBeVisible();
});

test('a late answer takes nobody out of the chat that they have opened meanwhile', async ({
  as,
  control,
}) => {
  await control('seed', world('greta', ['Alps', 'Boats']));
  const greta = await as('greta', { wide: true, path: '/groups' });
  const boats = greta.getByRole('textbox', { name: 'Message Boats' });
  await control('answer', { method: 'DELETE', path: '/conversations/*/members/*', hold: 'leaving' });
  await row(greta, 'Alps').click({ button: 'right' });
  await button(greta, 'Group settings').click();
  await button(greta, 'Leave group').click();
  await button(greta, 'Leave group').last().click();
  await row(greta, 'Boats').click();
  await expect(boats).toBeVisible();
  await control('release', { hold: 'leaving' });
  // The row's disappearance tells that the late answer has been dealt with; only then does the
  // check of the open chat mean something.
  await expect(row(greta, 'Alps')).toHaveCount(0);
  await expect(boats).toBeVisible();

  await control('answer', { method: 'POST', path: '/conversations/dm', hold: 'first words' });
  await greta.getByRole('tab', { name: 'Friends' }).click();
  await greta.getByRole('tab', { name: 'All', exact: true }).click();
  await row(greta, 'Ann').click();
  await greta.getByRole('tab', { name: 'Chats' }).click();
  // A group's open chat has a button whose name begins with the group's name and a comma, as its
  // row does, so two may match here.
  await row(greta, 'Boats').first().click();
  await control('release', { hold: 'first words' });
  await expect(row(greta, 'Ann')).toBeVisible();
  await expect(boats).toBeVisible();
});

test('a group that is left late closes nothing that was opened meanwhile', async ({ as, control }) => {
  const { chats } = await control<{ chats: Record<string, string> }>('seed', world('hetty', ['Alps']));
  const hetty = await as('hetty', { path: `/chat/${chats.Alps}` });
  await control('answer', { method: 'DELETE', path: '/conversations/*/members/*', hold: 'leaving late' });
  await button(hetty, 'More options').click();
  await button(hetty, 'Leave group').click();
  await button(hetty, 'Leave group').last().click();
  await button(hetty, 'Back').click();
  await hetty.getByRole('tab', { name: 'Settings' }).click();
  await button(hetty, /^About Quivel/).click();
  await expect(hetty.getByText(/^Version /)).toBeVisible();
  // The page on screen shows nothing of the group, so the answer itself is waited for, and the
  // wait is set up before the release.
  const left = hetty.waitForResponse((answer) => answer.request().method() === 'DELETE');
  await control('release', { hold: 'leaving late' });
  await left;
  // One step back must lead from the version page to the settings. Had the late answer already
  // gone back by itself, this click would end somewhere else.
  await button(hetty, 'Back').click();
  await expect(hetty.getByRole('tab', { name: 'Settings' })).toHaveAttribute('aria-selected', 'true');
  await hetty.getByRole('tab', { name: 'Groups' }).click();
  await expect(hetty.getByText('No groups yet')).toBeVisible();
});

test('who is removed with the chat open has no sheet left over it, and reads on once let in again', async ({
  as,
  control,
}) => {
  const { chats } = await control<Seeded>('seed', {
    people: [{ username: 'ida' }, { username: 'jon' }, { username: 'kim' }],
    friendships: [['ida', 'jon']],
    chats: [{ key: 'chat', name: 'Choir', members: ['ida', 'jon', 'kim'] }],
    messages: [{ chat: 'chat', from: 'ida', body: 'La la la' }],
  });
  const ida = await as('ida', { path: `/group/${chats.chat}` });
  const jon = await as('jon', { path: `/chat/${chats.chat}` });
  const remove = async () => {
    await button(ida, 'Remove jon from the group').click();
    await button(ida, 'Remove').click();
    await expect(jon.getByText("This chat isn't available.")).toBeVisible();
    await expect(jon.getByRole('dialog')).toBeHidden();
  };
  const letIn = async () => {
    await button(ida, 'Add people').click();
    await ida.getByRole('checkbox', { name: 'jon' }).click();
    await button(ida, 'Add 1').click();
    await expect(message(jon, 'La la la')).toBeVisible();
  };
  // The sheet is tried in two states: first the menu for attachments, then, after jon has been let
  // in again, the form for a poll.
  await button(jon, 'Add photos or files').click();
  await expect(button(jon, 'Poll')).toBeVisible();
  await remove();
  await letIn();
  await button(jon, 'Add photos or files').click();
  await button(jon, 'Poll').click();
  await expect(jon.getByLabel('Question')).toBeVisible();
  await remove();
});

test('groups and pinned chats are put in order, and a refused order undoes only itself', async ({
  as,
  control,
}) => {
  await control('seed', world('hugo', GROUPS));
  const hugo = await as('hugo', { path: '/groups' });
  await expect(row(hugo, 'Dough')).toBeVisible();
  // The starting order is read and not assumed; a, b, c and d are simply the groups from top to
  // bottom.
  const first = (await order(hugo)).split(' ');
  const put = { method: 'PUT', path: '/conversations/groups/order' };
  const [a = '', b = '', c = '', d = ''] = first;

  // The refusal meets the first order alone. Moving a down by two gives b c a d, and moving d up
  // while that is unanswered gives b c d a. The late refusal must not bring back a b c d, and the
  // reload shows that the second order was saved.
  await control('answer', { ...put, hold: 'refused', status: 400, body: { message: 'Not now.' } });
  await drag(hugo, a, 2);
  await expect.poll(() => order(hugo)).toBe([b, c, a, d].join(' '));
  await row(hugo, d).click({ button: 'right' });
  await button(hugo, 'Move up').click();
  await expect.poll(() => order(hugo)).toBe([b, c, d, a].join(' '));
  await control('release', { hold: 'refused' });
  await expect(hugo.getByText("Couldn't move it")).toBeVisible();
  await button(hugo, 'OK').click();
  await hugo.reload();
  await expect.poll(() => order(hugo)).toBe([b, c, d, a].join(' '));

  // Held and let go, a row opens its menu; a tap still opens the chat.
  await drag(hugo, b, 0);
  await button(hugo, 'Pin to the top of Chats').click();
  await drag(hugo, c, 0);
  await button(hugo, 'Pin to the top of Chats').click();
  await hugo.getByRole('tab', { name: 'Chats' }).click();
  // b was pinned before c, so one step down turns b c into c b. The focus has to go with the row,
  // or whoever uses the keyboard couldn't move it any further.
  await row(hugo, b).press('Alt+ArrowDown');
  await expect(row(hugo, b)).toBeFocused();
  await hugo.reload();
  await expect.poll(() => order(hugo)).toMatch(new RegExp(`^${c} ${b} `));
  await row(hugo, b).click();
  await expect(button(hugo, `${b}, group settings`)).toBeVisible();
});

test('what was written for a group that one is taken out of meanwhile can be kept', async ({
  as,
  control,
}) => {
  const members = ['lea', 'max', 'noa'];
  const { chats } = await control<{ chats: Record<string, string> }>('seed', {
    people: members.map((username) => ({ username })),
    friendships: [members.slice(0, 2)],
    chats: [
      { key: 'group', members, name: 'Train talks' },
      { key: 'pair', members: members.slice(0, 2) },
    ],
  });
  const [lea, max] = [
    await as('lea', { path: `/group/${chats.group}` }),
    await as('max', { path: `/chat/${chats.group}` }),
  ];
  await field(max).waitFor();
  // max must not hear of the removal yet. The chat was loaded first, since it couldn't be once the
  // browser is offline, and `cut` follows for the connection that is already there.
  await max.context().setOffline(true);
  await control('cut', { username: 'max' });
  await field(max).fill('A long story');
  await button(max, 'Send').click();
  await field(max).fill('and half a');
  await button(lea, 'Remove max from the group').click();
  await button(lea, 'Remove').click();
  // The removal has to be complete before max comes back, or the waiting message could still be
  // let through.
  await expect(button(lea, 'Remove max from the group')).toBeHidden();
  await max.context().setOffline(false);
  await button(max, 'Copy text').click();
  await button(max, 'Back').click();
  await button(max, /^lea/).click();
  // Pasting into the chat with lea shows what was copied: the message that never went out, then
  // the unfinished draft, with an empty line between them.
  await field(max).press('ControlOrMeta+V');
  await expect(field(max)).toHaveValue('A long story\n\nand half a');
});
