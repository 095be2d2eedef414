/*
 * Browser tests that typed text and fresh changes outlive slow answers, reloads, missing scripts
 * and a stray press. Each test seeds its people through `control`, opens a page per person with
 * `as`, and then delays or replaces what the server says while it looks at the page. Such a rule
 * has to be in place before the click whose request it should catch. The forms are tested the
 * other way round: leaving is tried, refused, and the text is read again.
 */
import { button, expect, field, message, pair, type Seeded, test } from './test';

test('what I change shows at once and stays, however late the server answers', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('rosa', 'sven', ['Old words']));
  const path = `/conversations/${chats.chat}`;
  const rosa = await as('rosa');
  // Makes rosa's page fetch the conversation list while the answer to her change is still held.
  // What she changed has to stay on screen although a list arrives in between. `endsWith` keeps
  // requests for single conversations or their messages from ending the wait.
  const refresh = async () => {
    await control('emit', { to: ['rosa'], event: 'conversations:changed' });
    await rosa.waitForResponse((response) => response.url().endsWith('/conversations'));
  };

  await control('answer', { method: 'PUT', path: `${path}/pin`, hold: 'pin' });
  await rosa.getByRole('button', { name: /^sven/i }).click({ button: 'right' });
  await button(rosa, 'Pin to the top').click();
  await refresh();
  await expect(rosa.getByText('Pinned')).toBeVisible();
  // Released only after the check, so "Pinned" can't have come from the answer to the PUT.
  await control('release', { hold: 'pin' });

  await rosa.getByRole('button', { name: /^sven/i }).click();
  await control('answer', { method: 'PATCH', path: `${path}/messages/*`, hold: 'edit' });
  await message(rosa, 'Old words').click({ button: 'right' });
  await button(rosa, 'Edit').click();
  await rosa.getByRole('textbox').fill('New words');
  await button(rosa, 'Save edit').click();
  await refresh();
  await expect(message(rosa, 'New words')).toBeVisible();
  await control('release', { hold: 'edit' });
});

test('a reload loses neither a half-written text nor a message that is on its way', async ({
  as,
  control,
}) => {
  const { chats } = await control<Seeded>('seed', pair('tom', 'uma'));
  const [tom, uma] = [
    await as('tom', { path: `/chat/${chats.chat}` }),
    await as('uma', { path: `/chat/${chats.chat}` }),
  ];
  const send = { method: 'POST', path: `/conversations/${chats.chat}/messages` };
  // This hold is not released in the test, so tom's message has to be shown without an answer to
  // its POST.
  await control('answer', { ...send, hold: 'for ever' });
  await field(tom).fill('On its way');
  await button(tom, 'Send').click();
  await field(tom).fill('Half a sen');
  await tom.reload();
  await expect(field(tom)).toHaveValue('Half a sen');
  // A count of 1 fails in both directions: 0 means the reload lost the message, 2 means it was
  // sent or drawn twice.
  await expect(message(uma, 'On its way')).toHaveCount(1);
  await expect(message(tom, 'On its way')).toHaveCount(1);
});

test('a page from before an update is renewed when a part of it is gone', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('vera', 'will'));
  const vera = await as('vera', { path: `/chat/${chats.chat}`, wide: true });
  let isOld = true;
  await vera.route('**/screens-*.js', (route) => (isOld ? route.fulfill({ status: 404 }) : route.continue()));
  await vera.route('**/settings/about', (route) => {
    // Only loading the whole page at this address turns `isOld` off. A plain fetch of it gets a
    // short body and leaves the scripts missing, so "Try again" has to end in a real page load
    // before the version can appear.
    if (!route.request().isNavigationRequest()) return route.fulfill({ body: 'The new page' });
    isOld = false;
    return route.continue();
  });
  await field(vera).fill('Half a sen');
  await vera.getByRole('tab', { name: 'Settings' }).click();
  await button(vera, /^About/).click();
  await button(vera, 'Try again').click();
  await expect(vera.getByText('Version 1.0.0')).toBeVisible();
  // A second full load, back in the chat: the draft has to come from storage, not from the memory
  // of the first page.
  await vera.goto(`/chat/${chats.chat}`);
  await expect(field(vera)).toHaveValue('Half a sen');
});

test('what would close a form by the way asks first', async ({ as, control }) => {
  type World = Seeded & { people: { ada: string }; constellations: [string] };
  const { people, chats, constellations } = await control<World>('seed', {
    ...pair('ada', 'ben'),
    constellations: [{ name: 'Reef', owner: 'ada' }],
  });
  const ada = await as('ada', { path: '/new-group', wide: true });
  await ada.getByRole('textbox', { name: 'Group name' }).fill('Evening talks');
  await button(ada, 'Back').click();
  await button(ada, 'Cancel').click();
  const search = ada.getByPlaceholder('Find a friend or chat');
  await search.fill('theme');
  await button(ada, /^Theme/).click();
  await button(ada, 'Cancel').click();
  await search.fill('');
  await button(ada, /^ben/i).first().click();
  // The first press that agrees. The address then shows that the way asked about is taken up, not
  // merely that the form closes.
  await button(ada, 'Discard').click();
  await expect(ada).toHaveURL(`/chat/${chats.chat}`);

  await ada.goto(`/constellations/${constellations[0]}/settings/overview`);
  const about = ada.getByRole('textbox', { name: 'Description' });
  await about.fill('All that glows below');
  const ben = await as('ben', { path: `/chat/${chats.chat}` });
  await field(ben).fill('Hello?');
  await button(ben, 'Send').click();
  // This way out only exists once ben has written, which is why he sends his message after the
  // description was filled in.
  await button(ada, /^ben: Hello\?/).click();
  await button(ada, 'Open in Quivel').click();
  await button(ada, 'Cancel').click();
  await expect(about).toHaveValue('All that glows below');

  // On a phone, the search is a screen that lies beneath.
  await ben.goto(`/profile/${people.ada}`);
  await button(ben, 'Give them a nickname').click();
  const nickname = ben.getByRole('textbox', { name: 'Nickname' });
  await nickname.fill('Captain');
  // Both ways run against the same open form, so "Cancel" in the first round must leave it open
  // with its text for the second.
  for (const close of [() => ben.keyboard.press('Control+k'), () => button(ben, 'Close').last().click()]) {
    await close();
    await button(ben, 'Cancel').click();
    await expect(nickname).toHaveValue('Captain');
  }
});
