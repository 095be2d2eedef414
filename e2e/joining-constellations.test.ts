/*
 * Covers the ways into a constellation: founding one, following an invite, asking to be let in,
 * and joining from the directory or from a card in a chat. Each test seeds what it needs and then
 * acts in the page of one person, while `control` refuses or holds back single answers. Where an
 * older answer is to come last, the newer one has to be on screen before the release, because the
 * older must then change nothing.
 */
import type { Page } from '@playwright/test';
import { button, expect, restingPlace, test } from './test';

/**
 * `exact` keeps "Moth Club" from also matching "Welcome to Moth Club, emil!".
 */
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const radio = (page: Page, name: string) => page.getByRole('radio', { name });

test('somebody founds a constellation with an icon, and it opens', async ({ as, control, calls }) => {
  await control('seed', { people: [{ username: 'edda' }] });
  const edda = await as('edda', { path: '/constellations' });
  await expect(edda.getByText('No constellations yet')).toBeVisible();
  const created = await calls(/^\/constellations$/);
  await button(edda, 'Create').click();
  await expect(edda.getByLabel('Name')).toBeFocused();
  // The button is named after the chosen template, so this locator holds until "Friends hangout"
  // is picked further down.
  const create = button(edda, 'Create Gaming squad');
  await create.click();
  await expect(edda.getByRole('alert')).toHaveText('Give your constellation a name.');

  await edda.getByLabel('Name').fill('  Tin Can Radio ');
  const chooser = edda.waitForEvent('filechooser');
  await button(edda, 'Choose an icon').click();
  await (await chooser).setFiles('assets/icon.png');
  await button(edda, 'Choose').click();
  await expect(button(edda, 'Change the icon')).toBeVisible();
  await radio(edda, 'Public: Anyone can find it and join').click();
  await expect(button(edda, 'Pick a kind')).toBeInViewport();
  await create.click();
  await expect(edda.getByRole('alert')).toContainText('Pick what kind');
  await button(edda, 'Pick a kind').click();
  await button(edda, 'Music').click();
  await button(edda, '+ Tag').click();
  // Tidied on entry: the hashes go, the two blanks become one and the capitals small, which leaves
  // "short wave".
  await edda.getByRole('textbox', { name: 'Add a tag' }).fill('##Short  Wave');
  await edda.keyboard.press('Enter');
  await expect(button(edda, 'Remove #short wave')).toBeVisible();
  await radio(edda, 'Friends hangout: ').click();
  // A second tap founds nothing more.
  await button(edda, 'Create Friends hangout').dblclick();

  await expect(heading(edda, 'Tin Can Radio').filter({ visible: true })).toBeVisible();
  // The same path also serves the list, so the filter keeps the requests that carry a body.
  // `toMatchObject` compares the length of an array too, so a second founding from the double
  // click would fail here.
  const posts = (await created()).filter(({ body }) => body);
  expect(posts.map(({ body }) => body)).toMatchObject([
    { name: 'Tin Can Radio', template: 'friends', visibility: 'public', type: 'music', tags: ['short wave'] },
  ]);
  await edda.goBack();
  const card = button(edda, /^Tin Can Radio\. 1 member, 1 online\. You're the Owner/);
  await expect(card.locator('img')).toBeVisible();
});

test('an icon that is refused is told, and the constellation opens without it', async ({ as, control }) => {
  await control('seed', { people: [{ username: 'ebbe' }] });
  const ebbe = await as('ebbe', { path: '/constellations' });
  // The icon is sent in a request of its own, after the founding, so its refusal can't undo the
  // constellation.
  await control('answer', {
    method: 'PUT',
    path: '/constellations/*/icon',
    status: 400,
    body: { message: 'Too many colours.' },
  });
  await button(ebbe, 'Create').click();
  await ebbe.getByLabel('Name').fill('Grey Days');
  const chooser = ebbe.waitForEvent('filechooser');
  await button(ebbe, 'Choose an icon').click();
  await (await chooser).setFiles('assets/icon.png');
  await button(ebbe, 'Choose').click();
  await expect(button(ebbe, 'Change the icon')).toBeVisible();
  await button(ebbe, 'Create Gaming squad').click();
  await expect(ebbe.getByText('Too many colours.')).toBeVisible();
  await expect(heading(ebbe, 'Grey Days').filter({ visible: true })).toBeVisible();

  // Whoever closes the sheet before the answer doesn't find the same words there.
  await ebbe.goBack();
  await control('answer', { method: 'POST', path: '/constellations', hold: 'founded' });
  await button(ebbe, 'Create').click();
  await ebbe.getByLabel('Name').fill('Bright Days');
  await button(ebbe, 'Create Gaming squad').click();
  await ebbe.keyboard.press('Escape');
  await control('release', { hold: 'founded' });
  await expect(button(ebbe, /^Bright Days/)).toBeVisible();
  await button(ebbe, 'Create').click();
  await expect(ebbe.getByLabel('Name')).toHaveValue('');
});

test('an invite link shows where it leads, and lets in whoever may come', async ({ as, control }) => {
  // The owner and a crowd of 249 make 250 members, which is where "Full House" counts as full.
  // "Old Quarrel" has emil as a member at first, so that he can be banned from it.
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['elke', 'emil'].map((username) => ({ username })),
    constellations: [
      { name: 'Moth Club', owner: 'elke', template: 'gaming', links: ['MOTHS123'] },
      { name: 'Full House', owner: 'elke', links: ['HOUSE123'], crowd: 249 },
      { name: 'Old Quarrel', owner: 'elke', links: ['QUARREL1'], members: { emil: [] } },
    ],
  });
  const { token } = await control<{ token: string }>('session', { username: 'elke' });
  const { user } = await control<{ user: { id: string } }>('session', { username: 'emil' });
  const emil = await as('emil', { path: '/constellations' });
  // Nobody is told of a ban before they are connected: the service has told them something by then.
  const socket = emil.waitForEvent('websocket');
  // The wait for the socket is set up before the reload, or the new connection could be missed.
  // Frames that don't start with 42 don't end the wait below.
  await emil.reload();
  await (await socket).waitForEvent('framereceived', ({ payload }) => String(payload).startsWith('42'));
  await expect(button(emil, /^Old Quarrel/)).toBeVisible();
  await emil.request.post(`/constellations/${constellations[2]}/members/${user.id}/ban`, {
    headers: { Authorization: `Bearer ${token}` },
    data: {},
  });
  await expect(emil.getByText(/^You were banned from /)).toBeVisible();
  await expect(button(emil, /^Old Quarrel/)).toHaveCount(0);

  await button(emil, 'Join with an invite').click();
  const field = emil.getByRole('textbox', { name: 'Invite link or code' });
  await field.fill('not an invite');
  await expect(emil.getByText("That doesn't look like a Quivel invite.")).toBeVisible();
  await field.fill('NOWHERE99');
  await expect(emil.getByText("This invite has expired or doesn't work any more.")).toBeVisible();
  // The codes are tried inside a full link with a query behind it, so the code has to be picked
  // out of it. Either constellation can still be looked up; the refusal comes only with the click
  // on "Join".
  for (const [code, name, why] of [
    ['HOUSE123', 'Full House', 'Full House is full.'],
    ['QUARREL1', 'Old Quarrel', 'You were banned from Old Quarrel.'],
  ] as const) {
    await field.fill(`https://quivel.example/c/${code}?from=elke`);
    await button(emil, `Join ${name}`).click();
    await expect(emil.getByRole('alert')).toHaveText(why);
  }

  // The answer for an earlier code comes last, and changes nothing.
  await control('answer', { method: 'GET', path: '/constellations/links/HOUSE123', hold: 'slow' });
  await field.fill('HOUSE123');
  // Gives the lookup for HOUSE123 time to go out. If the next code replaced it sooner, there might
  // be no older answer to hold.
  await emil.waitForTimeout(400);
  await field.fill('MOTHS123');
  const join = button(emil, 'Join Moth Club');
  await expect(join).toBeEnabled();
  // The button for Moth Club is ready by now, so the answer for Full House really comes second,
  // and the click below must still lead to Moth Club.
  await control('release', { hold: 'slow' });
  await join.click();
  await expect(heading(emil, 'Welcome to Moth Club, emil!')).toBeVisible();
  await button(emil, 'Next').click();
  await emil.getByRole('checkbox', { name: 'I agree to the house rules' }).click();
  await button(emil, 'Continue').click();
  await button(emil, 'Minecraft').click();
  await expect(emil.getByText("You'll see: minecraft")).toBeVisible();
  await button(emil, 'Open').click();
  await expect(heading(emil, 'Moth Club').filter({ visible: true })).toBeVisible();
  // The channel shown as a preview of the choice has to be there once the constellation is open.
  await expect(button(emil, /^minecraft/)).toBeVisible();
});

test('whoever asks to join can take it back, and is told when nobody more fits in', async ({
  as,
  control,
}) => {
  await control('seed', {
    people: ['enid', 'enno'].map((username) => ({ username })),
    constellations: [
      { name: 'Enid asks first', owner: 'enid', visibility: 'approval', type: 'sports' },
      { name: 'Enid is full', owner: 'enid', visibility: 'public', type: 'sports', crowd: 249 },
    ],
  });
  const enno = await as('enno', { path: '/constellations/directory?type=sports' });
  await expect(enno.getByRole('textbox', { name: 'Find a constellation' })).not.toBeFocused();
  await button(enno, 'Join, Enid is full').click();
  await expect(enno.getByText('Enid is full is full.')).toBeVisible();
  await expect(button(enno, 'Join, Enid is full')).toBeEnabled();

  await button(enno, 'Ask to join, Enid asks first').click();
  const note = enno.getByRole('textbox', { name: 'Note to the moderators (optional)' });
  await note.fill('I run slowly');
  await control('answer', { method: 'POST', path: '/constellations/*/join', status: 500, body: {} });
  await button(enno, 'Send request').click();
  await expect(enno.getByRole('alert')).toBeVisible();
  await expect(note).toHaveValue('I run slowly');
  // The failed try must leave the note in its field, so that it can be sent again without being
  // retyped.
  await button(enno, 'Send request').click();
  await expect(enno.getByText('Request sent. You’ll get in when a moderator lets you in.')).toBeVisible();
  await button(enno, 'Requested · Cancel, Enid asks first').click();
  await button(enno, 'Take it back').click();
  await expect(button(enno, 'Ask to join, Enid asks first')).toBeVisible();
});

test('the directory never mixes two searches, and fills its screen', async ({ as, control, calls }) => {
  // With 10 to a page, the 28 entries tagged "doors" take three pages. The size isn't part of the
  // seed, so the test sets it to 50 again when it is done.
  await control('set', { pageSize: 10 });
  await control('seed', {
    people: ['ella', 'egon'].map((username) => ({ username })),
    constellations: [
      { name: 'Closed door', owner: 'ella', visibility: 'approval', tags: ['doors'], count: 25 },
      { name: 'Open door', owner: 'ella', visibility: 'public', tags: ['doors'], count: 3 },
      { name: 'Window', owner: 'ella', visibility: 'public', tags: ['panes'] },
    ],
  });
  // The first search fails, and can be tried again. Before the app is connected, it would do so by itself.
  const refusal = { method: 'GET', path: '/constellations/directory', status: 500, body: {} };
  await control('answer', { ...refusal, hold: 'first' });
  const egon = await as('egon', { path: '/constellations/directory?tag=doors' });
  // Leaves the app time to connect while the first search is still held, so that the failure
  // reaches it afterwards and stays on screen until "Try again" is clicked.
  await egon.waitForTimeout(1500);
  await control('release', { hold: 'first' });
  await button(egon, 'Try again').click();
  await expect(egon.getByText('10+ constellations')).toBeVisible();

  // All those that are open stand on the last page.
  const asked = await calls(/^\/constellations\/directory$/);
  // The tagged entries come in pages from 0, 10 and 20. The first was loaded before counting began
  // and holds none that is open, so the app has to go on by itself to 10 and 20 until it has found
  // all 3.
  await egon.getByRole('switch', { name: 'Open to join' }).click();
  await expect(egon.getByText('3 constellations')).toBeVisible();
  expect((await asked()).map(({ query }) => query.offset)).toEqual(['10', '20']);
  await egon.getByRole('switch', { name: 'Open to join' }).click();

  await control('answer', { method: 'GET', path: '/constellations/directory', hold: 'slow' });
  await button(egon, 'Tag doors. Remove').click();
  // Lets the search without the tag go out and be held before the words for the newer one are
  // typed.
  await egon.waitForTimeout(100);
  await egon.getByRole('textbox', { name: 'Find a constellation' }).fill('window');
  await expect(egon.getByText('1 constellation', { exact: true })).toBeVisible();
  await control('release', { hold: 'slow' });
  // That nothing changes can't be waited for, so the late answer gets a moment to do harm before
  // the same count is checked again.
  await egon.waitForTimeout(300);
  await expect(egon.getByText('1 constellation', { exact: true })).toBeVisible();
  await control('set', { pageSize: 50 });
});

test('joined from a card in a chat, a constellation welcomes in the middle of a wide window', async ({
  as,
  control,
}) => {
  await control('seed', {
    people: ['ebba', 'egon'].map((username) => ({ username })),
    friendships: [['ebba', 'egon']],
    constellations: [{ name: 'Owl Club', owner: 'ebba', template: 'gaming', links: ['OWLS1234'] }],
    messages: [{ chat: 'ebba+egon', from: 'ebba', body: 'https://quivel.example/c/OWLS1234' }],
  });
  const egon = await as('egon', { path: '/chats', wide: true });
  await button(egon, /^ebba,/).click();
  await button(egon, 'Join Owl Club').click();
  const welcome = egon.getByRole('dialog').filter({ has: heading(egon, 'Welcome to Owl Club, egon!') });
  // The dialog is measured only when it has come to rest; while it still moves, its middle would
  // be somewhere else.
  await restingPlace(welcome);
  const { x, width } = (await welcome.boundingBox()) ?? { x: 0, width: 0 };
  // Compares the middle of the dialog with that of the window: an `x` of 400 and a width of 480
  // give 640, the middle of a window 1280 wide. A precision of 0 allows less than half a pixel of
  // difference.
  expect(x + width / 2).toBeCloseTo((egon.viewportSize()?.width ?? 0) / 2, 0);
});
