/*
 * Browser tests for the constellation screens: being removed, unread marks, swiping, keys, typing
 * and the way back. Where a test seeds, it does so through `control` before `as` opens a signed-in
 * page, and then compares what the page shows with the address in its bar. Three tests share
 * `found`, whose `asOwner` changes things over HTTP while the member's page stays open, so the
 * page has to learn of them by itself. Many steps wait for something visible first, because a
 * later press or a single read of the address doesn't wait for the app to settle.
 */
import type { APIRequestContext, Page } from '@playwright/test';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { button, expect, field, message, test } from './test';

/**
 * The caller names the type of the answer; nothing checks at run time that the answer has that
 * shape.
 */
type Control = <T>(name: string, body: object) => Promise<T>;

/** Two constellations of one owner, who has let somebody in, and the owner's calls. */
async function found(control: Control, request: APIRequestContext, owner: string, member: string) {
  // Spread into both constellations, so the member belongs to each, and losing one leaves the
  // other to test with.
  const one = { owner, members: { [member]: [] } };
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: [{ username: owner }, { username: member }],
    constellations: [
      { ...one, name: 'Northern Lights' },
      { ...one, name: 'Harbour Choir' },
    ],
  });
  const { token } = await control<{ token: string }>('session', { username: owner });
  const headers = { Authorization: `Bearer ${token}` };
  // The requests start together, but `Promise.all` keeps the order of the ids. Callers rely on it:
  // the first is taken for Northern Lights, the second for Harbour Choir.
  const details = constellations.map(async (id) => {
    const answer = await request.get(`/constellations/${id}`, { headers });
    return ((await answer.json()) as { constellation: ConstellationDetail }).constellation;
  });
  return {
    founded: (await Promise.all(details)) as [ConstellationDetail, ConstellationDetail],
    // A refused call fails right here with its path as the message, instead of later as a timeout
    // on the page.
    asOwner: async (path: string, data = {}) =>
      expect((await request.post(path, { headers, data })).ok(), path).toBe(true),
  };
}

/**
 * Leaves out the query, so `?nebula=` plays no part in a comparison. It reads the address once and
 * doesn't retry, so wait for the page to settle before calling it.
 */
const at = (page: Page) => new URL(page.url()).pathname;

test('who flies to the constellations and home again finds the open chat as it was', async ({ as }) => {
  const page = await as('maya', { wide: true });
  await button(page, /^Priya Raman/).click();
  await field(page).fill('One moment');
  const chat = at(page);
  await button(page, /^Constellations/).click();
  // Either label may be there, or both, and `waitFor` refuses a locator with two matches, hence
  // `first()`. Without this wait, the way home could be pressed before the constellations have
  // opened.
  await button(page, /^All constellations|^Home, back to Quivel/)
    .first()
    .waitFor();
  await button(page, /^Quivel home|^Home, back to Quivel/).click();
  await expect(field(page)).toHaveValue('One moment');
  // Needed besides the value, since `toHaveValue` also passes on a field that is hidden.
  await expect(field(page)).toBeVisible();
  expect(at(page)).toBe(chat);
});

test('who is removed deep inside a constellation is at all of them, with nothing beneath', async ({
  as,
  control,
  request,
}) => {
  const { founded, asOwner } = await found(control, request, 'olaf', 'nora');
  const [{ id, nebulas, members }, other] = founded;
  const page = await as('nora', { path: `/constellations/${id}` });
  await button(page, new RegExp(`^${nebulas[0]?.name}`)).click();
  await expect(page).toHaveURL(/\/nebula\//);
  // The kick is addressed by the user's id, not the username. The id belongs to the person, so it
  // serves for the second constellation too.
  const nora = members.find(({ user }) => user.username === 'nora')?.user.id;
  await asOwner(`/constellations/${id}/members/${nora}/kick`);
  await expect(page.getByText('You were removed from Northern Lights.')).toBeVisible();
  await expect(page).toHaveURL(/\/constellations$/);
  // One press has to reach the chats. A screen of the lost constellation left in between would
  // show up here.
  await button(page, /^Home, back to Quivel/).click();
  await expect(page).toHaveURL(/\/chats$/);

  // Just opened by its address, and nothing pressed yet.
  await page.goto(`/constellations/${other.id}`);
  // Waits until the constellation is drawn, so that the kick meets an open page and not one that
  // is still loading.
  await expect(button(page, `${other.name}, open now`)).toBeVisible();
  await asOwner(`/constellations/${other.id}/members/${nora}/kick`);
  await expect(page.getByText('You were removed from Harbour Choir.')).toBeVisible();
  await expect(page).toHaveURL(/\/constellations$/);
});

test('news of another constellation show at its icon, and are there after a press', async ({
  as,
  control,
  request,
}) => {
  const { founded, asOwner } = await found(control, request, 'pia', 'sven');
  const [here, there] = founded;
  const [nebula] = there.nebulas;
  const page = await as('sven', { path: `/constellations/${here.id}` });
  // Both icons are awaited before the message is sent; otherwise it could already be part of the
  // first load, and nothing would have arrived live.
  await expect(button(page, `${here.name}, open now`)).toBeVisible();
  await expect(button(page, there.name)).toBeVisible();
  await asOwner(`/conversations/${nebula?.conversationId}/messages`, {
    body: 'Rehearsal at eight',
    clientId: 'a',
  });
  // The label gains ", new messages" only once the news has come, so this press waits for it. The
  // count on the nebula afterwards shows that opening the constellation alone doesn't mark it as
  // read.
  await button(page, `${there.name}, new messages`).click();
  await expect(button(page, `${nebula?.name}, 1 new`)).toBeVisible();
});

test('a swipe turns to the next constellation, and opens nothing beneath the finger', async ({
  as,
  control,
  request,
}) => {
  const { founded } = await found(control, request, 'rosa', 'timo');
  const [first, second] = founded;
  const page = await as('timo', { path: `/constellations/${first.id}` });
  const row = button(page, new RegExp(`^${first.nebulas[0]?.name}`));
  // Hovering scrolls the row into view, so the box is measured where the drag will happen. The
  // drag runs 20 pixels below the row's top edge, where a swipe mistaken for a press would open
  // the nebula.
  await row.hover();
  const y = ((await row.boundingBox())?.y ?? 0) + 20;
  const drag = async (from: number, to: number) => {
    await page.mouse.move(from, y);
    await page.mouse.down();
    // Eight steps make a movement out of the jump: from 300 to 180 the pointer goes 15 pixels at a
    // time.
    await page.mouse.move(to, y, { steps: 8 });
    await page.mouse.up();
  };
  await drag(300, 180);
  await expect(button(page, `${second.name}, open now`)).toBeVisible();
  // A second drag to the left, with no third constellation to turn to. One drag to the right must
  // then be enough to reach the first again.
  await drag(300, 180);
  await drag(180, 300);
  await expect(button(page, `${first.name}, open now`)).toBeVisible();
  // The exact path, without a `/nebula/` part, shows that no row was opened by the drags.
  expect(at(page)).toBe(`/constellations/${first.id}`);
});

test('a wide window shows the nebula of its address, the one picked last, and the next by a key', async ({
  as,
  control,
}) => {
  // `nebulas: 2` gives Reef the nebulas more-1 and more-2 beside general, which the steps below
  // walk through.
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: [{ username: 'wim' }],
    constellations: [
      { name: 'Reef', owner: 'wim', nebulas: 2 },
      { name: 'Dune', owner: 'wim' },
    ],
  });
  const page = await as('wim', { wide: true, path: `/constellations/${constellations[0]}` });
  const shown = (name: string) => expect(page.getByRole('heading', { name: `#${name}` })).toBeVisible();
  await shown('general');
  // From a trail above them, too, another nebula takes the keyboard.
  await field(page).fill('Low tide');
  await page.keyboard.press('Enter');
  await message(page, 'Low tide').click({ button: 'right' });
  await button(page, 'Start a trail').click();
  await expect(page.getByText('NO REPLIES YET')).toBeVisible();
  await button(page, 'more-1').click();
  await shown('more-1');
  await expect(field(page)).toBeFocused();
  // In a wide window the nebula stands in the query, while the narrow window above has it in the
  // path as `/nebula/`.
  await expect(page).toHaveURL(/nebula=/);
  // Dune opens at general, and Reef comes back at more-1: the last pick is kept for each
  // constellation on its own.
  await button(page, 'Dune').click();
  await shown('general');
  await button(page, 'Reef').click();
  await shown('more-1');
  await page.keyboard.press('Alt+ArrowDown');
  await shown('more-2');
  // The key changed the nebula from more-1 to more-2, and a reload has to bring back that one, not
  // the one that was clicked.
  await page.reload();
  await shown('more-2');

  // Whoever flies home from what opened by itself comes back there.
  await page.goto(`/constellations/${constellations[0]}`);
  await shown('general');
  await button(page, /^Quivel home/).click();
  await button(page, /^Constellations/).click();
  await shown('general');
  await expect(field(page)).toBeFocused();
});

test('what one types goes to the nebula that it is for, or to none', async ({ as, control, request }) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: [{ username: 'yves' }, { username: 'zara' }],
    constellations: [{ name: 'Cliff', owner: 'yves', nebulas: 1, members: { zara: [] } }],
  });
  const path = `/constellations/${constellations[0]}`;
  const { token } = await control<{ token: string }>('session', { username: 'yves' });
  const zara = await as('zara', { wide: true, path });
  await button(zara, 'more-1').click();
  // They aren't friends.
  await button(zara, /^yves,/).click();
  await button(zara, 'Message').click();
  // No field is clicked first, so the letters go to whatever has the focus. They must not turn up
  // in a message field.
  await zara.keyboard.type('Psst');
  await expect(zara.getByText(/once you're friends/)).toBeVisible();
  await expect(field(zara)).toHaveValue('');

  await button(zara, /^yves,/).click();
  await expect(button(zara, 'Profile')).toBeVisible();
  // Closing the card by Escape has to give the keyboard back to the nebula, as the next letters
  // are typed without a click.
  await zara.keyboard.press('Escape');
  await zara.keyboard.type('Between us, ');
  await expect(field(zara)).toHaveValue('Between us, ');
  // Read while more-1 is open, so the owner deletes the very nebula that holds Zara's half-written
  // message.
  const nebula = new URL(zara.url()).searchParams.get('nebula');
  await request.delete(`${path}/nebulas/${nebula}`, { headers: { Authorization: `Bearer ${token}` } });
  await expect(zara.getByText("That nebula isn't there any more.")).toBeVisible();
  // These letters come after the page has moved on. Neither they nor the kept "Between us, " may
  // land in general, whose field is checked to be empty.
  await zara.keyboard.type('he-snores');
  await expect(zara.getByRole('alertdialog', { name: "This wasn't sent" })).toContainText('Between us,');
  await button(zara, 'Copy text').click();
  await expect(zara.getByRole('textbox', { name: 'Message #general' })).toHaveValue('');

  // Pinned, it opens over the chats.
  await button(zara, 'general').click({ button: 'right' });
  await zara.getByText('Pin to Quivel dock').click();
  await button(zara, /^Quivel home/).click();
  await button(zara, 'Constellations').click({ button: 'right' });
  await button(zara, /^general/).click();
  await button(zara, 'Open general').waitFor();
  // Typed without a click again: a nebula opened from the dock must take the keyboard by itself.
  await zara.keyboard.type('Evening!');
  await zara.keyboard.press('Enter');
  await expect(message(zara, 'Evening!')).toBeVisible();
});

test('going back leads where one was, after a reload and from what a search found', async ({
  as,
  control,
}) => {
  const people = ['uma', 'ugo'];
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: people.map((username) => ({ username })),
    constellations: [{ name: 'Umbra', owner: 'ugo', template: 'gaming', members: { uma: [] } }],
  });
  const page = await as('uma', { path: `/constellations/${constellations[0]}` });
  const talkOf = (nebula: string) => page.getByRole('textbox', { name: `Message #${nebula}` });
  await button(page, /^clips/).click();
  // Sent in clips and not in general, so that jumping to the search result later changes the
  // nebula.
  await talkOf('clips').fill('A comet!');
  await page.keyboard.press('Enter');
  await button(page, 'Back to Umbra').click();
  await button(page, /^general/).click();
  await talkOf('general').waitFor();

  await page.reload();
  await button(page, 'Search Umbra').click();
  await page.keyboard.type('comet');
  await button(page, /A comet!. Jump to it$/).click();
  await talkOf('clips').waitFor();
  // The steps back are undone one at a time: from clips to the search with its text, then to
  // general, then to the list. General was opened before the reload, so its place must outlast it.
  await page.goBack();
  await expect(page.getByRole('textbox', { name: 'Search Umbra' })).toHaveValue('comet');
  await page.goBack();
  await expect(talkOf('general')).toBeVisible();
  await page.goBack();
  await expect(button(page, /^general/)).toBeVisible();
});

test("after the browser's own way back, the next one in the app doesn't lead out of it", async ({
  as,
  control,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: [{ username: 'uta' }],
    constellations: [{ name: 'Undertow', owner: 'uta' }],
  });
  const page = await as('uta', { path: `/constellations/${constellations[0]}` });
  await button(page, /^general/).click();
  await page.getByRole('textbox', { name: 'Message #general' }).waitFor();
  await page.goBack();
  // The browser's back has already left the nebula, so this press mustn't count on that entry and
  // step back once more. It has to end at the chats.
  await button(page, /^Home/).click();
  await expect(page.getByRole('tab', { name: /^Chats/ })).toBeVisible();

  // From another page, too: not to what the service has answered at the same address.
  await page.goto('/constellations');
  await button(page, /^Undertow/).waitFor();
  // Leaves the app altogether, so going back has to bring up the page again. The calls in `found`
  // get JSON under `/constellations/`, where a browser gets the app.
  await page.goto('about:blank');
  await page.goBack();
  await expect(button(page, /^Undertow/)).toBeVisible();
});
