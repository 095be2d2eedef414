/*
 * Checks how messages from friends reach somebody who is on the constellations side, where they
 * can be answered in place or followed to the full chat. The friends write from pages of their
 * own, and the watched page picks the message up through a button labelled with the sender and the
 * text. The tests then look at where the focus is, which draft survives, whether the newest
 * message is in sight after the window changes size, and what the way back leads to.
 */
import { button, expect, field, message, PHONE, pair, restingPlace, test } from './test';

test('a quick reply by night reaches the one for whom it was begun, whoever writes meanwhile', async ({
  as,
  control,
}) => {
  const people = ['stella', 'ada', 'ben'];
  // Each chat is keyed by the friend's name, so `seeded.chats.ada` is the one between stella and
  // ada. The two friends have no friendship or chat with each other here.
  const seeded = await control<{ chats: Record<string, string> }>('seed', {
    people: people.map((username) => ({ username })),
    friendships: [people.slice(0, 2), ['stella', 'ben']],
    chats: ['ada', 'ben'].map((key) => ({ key, members: ['stella', key] })),
  });
  const [stella, ada, ben] = await Promise.all([
    as('stella', { path: '/constellations' }),
    as('ada', { path: `/chat/${seeded.chats.ada}` }),
    as('ben', { path: `/chat/${seeded.chats.ben}` }),
  ]);
  const reply = stella.getByRole('textbox', { name: 'Quick reply' });
  // A right click opens the list of friends' chats over the page. Escape has to close it again
  // before the quick reply is used.
  await button(stella, /^Home, back/).click({ button: 'right' });
  await expect(button(stella, /^ada\. /)).toBeVisible();
  await stella.keyboard.press('Escape');

  await field(ada).fill('Are you coming?');
  await button(ada, 'Send').click();
  // Half a sentence, left unsent on purpose. ada's next message must change neither the text nor
  // the focus.
  await reply.fill('Yes, at');
  await field(ada).fill('And the cake?');
  await button(ada, 'Send').click();
  await expect(button(stella, /^ada: And the cake\?/)).toBeVisible();
  await expect(reply).toHaveValue('Yes, at');
  await expect(reply).toBeFocused();
  // Whatever else comes in stands below it.
  const owls = { id: 'owls', name: 'Night owls', color: 'violet', iconVersion: null, memberCount: 1 };
  const invite = { id: 'owls', constellation: owls, by: { id: 'ben', username: 'ben', displayName: 'Ben' } };
  // Sent as a bare event to stella alone. The constellation in it is made up here and not seeded,
  // so only the notice is tested and closed again.
  await control('emit', { to: ['stella'], event: 'constellation:invited', payload: { invite } });
  await button(stella, 'Close').click();
  await field(ben).fill('Did you see my keys?');
  await button(ben, 'Send').click();
  // Three are ada's two messages and ben's one. The half-written reply has not marked anything as
  // read yet.
  await expect(button(stella, /^Home, .* 3 unread/)).toBeVisible();
  // Escape takes the focus away but must keep the draft. `End` puts the caret behind `Yes, at`, so
  // that the rest is added there.
  await reply.press('Escape');
  await expect(reply).not.toBeFocused();
  await reply.press('End');
  await reply.pressSequentially(' eight');
  await button(stella, 'Send').click();
  // ben wrote last, but the reply was begun for ada and has to reach her. It also counts as having
  // read her messages, though stella never opened the full chat.
  await expect(message(ada, 'Yes, at eight')).toBeVisible();
  await expect(ada.getByText(/^Seen \d/)).toBeVisible();

  await button(stella, /^ben: Did you see my keys\?/).click();
  await field(stella).fill('Under the lamp');
  await field(stella).press('Enter');
  await expect(message(ben, 'Under the lamp')).toBeVisible();
  await button(stella, 'Open in Quivel').click();
  // The pattern ends with the id of ben's chat, so arriving in ada's would fail.
  await expect(stella).toHaveURL(new RegExp(`/chat/${seeded.chats.ben}$`));
  await expect(message(stella, 'Under the lamp')).toBeVisible();
});

test('in a wide window, a chat opens in sight over the night side, with the keyboard in it', async ({
  as,
  control,
}) => {
  await control('seed', pair('selma', 'udo', ['Are you up?']));
  const selma = await as('selma', { wide: true, path: '/constellations' });
  // The page has to be up before udo writes, so that his message comes in live.
  await button(selma, /^Home, back/).waitFor();
  const udo = await as('udo');
  await button(udo, /^selma/).click();
  await field(udo).fill('Hello?');
  await button(udo, 'Send').click();
  await button(selma, /^udo: Hello\?/).click();
  await expect(field(selma)).toBeFocused();
  await expect(selma.getByRole('heading', { name: 'udo' })).toBeInViewport({ ratio: 1 });
});

test('a small chat stays in sight at its end as the phone is turned, and what comes there is read', async ({
  as,
  control,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    ...pair('ebba', 'tor', 40),
    constellations: [{ name: 'Late readers', owner: 'ebba' }],
  });
  const [ebba, tor] = [await as('ebba', { path: `/constellations/${constellations[0]}` }), await as('tor')];
  await button(tor, /^ebba/).click();
  async function write(text: string) {
    await field(tor).fill(text);
    await button(tor, 'Send').click();
  }
  await button(ebba, /^general/).waitFor();
  await write('Awake?');
  await button(ebba, /^tor: Awake\?/).click();
  await expect(message(ebba, 'Awake\\?')).toBeInViewport();
  // Width and height change places, as when the phone is turned.
  await ebba.setViewportSize({ width: PHONE.height, height: PHONE.width });
  // Waits until the channel's own field is there in the turned layout, so the next message arrives
  // in that layout and not in the one before.
  await ebba.getByPlaceholder('Message #general').waitFor();
  await write('Look out of the window');
  await expect(message(ebba, 'Look out of the window')).toBeInViewport();
  await expect(message(tor, 'Look out of the window')).toBeVisible();
  // tor's page shows that the message counts as read, though ebba has neither scrolled nor pressed
  // anything since the turn.
  await expect(tor.getByText(/^Seen/)).toBeVisible();
  await ebba.setViewportSize(PHONE);
  // Measured only for the waiting; the value isn't used. The check after it should apply to the
  // list at rest, not while it is still adjusting to the new height.
  await restingPlace(message(ebba, 'Look out of the window'));
  await expect(message(ebba, 'Look out of the window')).toBeInViewport();
});

test('whoever follows a friend’s message by night leaves what was open there behind', async ({
  as,
  control,
}) => {
  await control('seed', {
    ...pair('runa', 'jes', ['Evening!']),
    constellations: [{ name: 'Night swimmers', owner: 'runa', members: { jes: [] } }],
  });
  const [runa, jes] = [await as('runa'), await as('jes')];
  await button(jes, /^runa/).click();
  // Writes as jes, then follows the message on runa's page into the full chat. The text becomes
  // part of a pattern, so it must not contain characters with a special meaning there.
  async function follow(text: string) {
    await field(jes).fill(text);
    await button(jes, 'Send').click();
    await button(runa, new RegExp(`^jes: ${text}`)).click();
    await button(runa, 'Open in Quivel').click();
    await expect(runa).toHaveURL(/\/chat\//);
  }
  await button(runa, /^Constellations/).click();
  await button(runa, /^Night swimmers\./).click();
  await button(runa, /^general/).click();
  await button(runa, 'Members').click();
  await button(runa, /^jes/).click();
  await button(runa, 'Profile').click();
  await expect(runa).toHaveURL(/\/profile\//);
  await follow('Coming');
  // runa had gone through a constellation, its channel, its members and a profile. One step back
  // must lead to the chats and not to any of these.
  await button(runa, 'Back').click();
  await expect(runa).toHaveURL(/\/chats$/);

  await button(runa, /^Constellations/).click();
  // The second round leaves a menu open instead of a page. `Poll` stands for it: visible before
  // the message is followed, gone afterwards.
  await button(runa, 'Add photos or files').click();
  await expect(button(runa, 'Poll')).toBeVisible();
  await follow('Hurry');
  await expect(message(runa, 'Hurry')).toBeVisible();
  await expect(button(runa, 'Poll')).toBeHidden();
});

test('what a friend wrote is in sight above the keyboard while somebody shares a screen in voice', async ({
  as,
  control,
}) => {
  // A `people` key after the spread replaces one that `pair` may bring, so tom and wren are named
  // again next to ilse.
  await control('seed', {
    ...pair('tom', 'wren', ['Take the left plank']),
    people: ['tom', 'wren', 'ilse'].map((username) => ({ username })),
    constellations: [{ name: 'Bridge', owner: 'wren', template: 'friends', members: { ilse: [] } }],
  });
  const wren = await as('wren', { path: '/constellations' });
  await button(wren, /^Bridge/).click();
  await button(wren, /^Campfire, voice/).click();
  await button(wren, 'Join voice').click();
  // The button for leaving shows that wren has joined. Only then does ilse come in, since she is
  // to share her screen with wren.
  await button(wren, /^Leave/).waitFor();
  await control('caller', { username: 'ilse', with: 'wren', screen: true });
  await wren.getByText("ilse's screen").waitFor();
  await button(wren, 'Minimize').click();
  await button(wren, 'Shared screen. Open voice').waitFor();
  await button(wren, /^Home, back/).click({ button: 'right' });
  await button(wren, /^tom/).click();
  // Leaves about the height that remains above a keyboard. The minimized screen takes some of it,
  // and still the message and the field must both be entirely in view.
  await wren.setViewportSize({ width: 360, height: 440 });
  await expect(message(wren, 'Take the left plank')).toBeInViewport({ ratio: 1 });
  await expect(field(wren)).toBeInViewport({ ratio: 1 });
});
