/*
 * Browser tests of voice nebulas with several people at once: who is heard, who is muted by whom,
 * and what the other screens show of it. Pages enter the nebula first and join afterwards, so that
 * sound and names can be checked from one person's side at a time. Sound is asked of the
 * listener's page, while the seeded constellation's owner does the moderating. Layout tests
 * measure places only after the change they are about has been seen on the page.
 */
import { isHeard, isSilent, listen } from './sound';
import { button, expect, field, pair, restingPlace, type Seeded, test } from './test';

type Rooms = { rooms: { people: { username: string; publishes: { what: string }[] }[] }[] };

test('three in a voice nebula: whom the moderator muted is heard by nobody, and who only listens sends nothing', async ({
  as,
  control,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['orla', 'pim', 'rik'].map((username) => ({ username })),
    constellations: [
      { name: 'Night Watch', owner: 'orla', template: 'friends', members: { pim: [], rik: [] } },
    ],
  });
  const path = `/constellations/${constellations[0]}`;
  // Stops short of joining, so that the three pages can open side by side while the joins below
  // still happen in a fixed order.
  const open = async (username: string) => {
    const page = await as(username, { path });
    await listen(page);
    await button(page, /^Campfire, voice/).click();
    return page;
  };
  const [orla, pim, rik] = await Promise.all([open('orla'), open('pim'), open('rik')]);

  await button(orla, 'Join voice').click();
  await expect(pim.getByText('orla is here')).toBeVisible();
  await button(pim, 'Join voice').click();
  // rik hasn't joined yet, so the sound orla hears can only be pim's.
  await isHeard(orla);

  await rik.getByRole('switch', { name: 'Microphone on' }).click();
  await button(rik, 'Join voice').click();
  // The argument is the one who listens: rik's microphone is off, so what he hears comes from orla
  // and pim.
  await isHeard(rik);
  await expect(button(rik, 'Unmute microphone')).toBeVisible();
  const { rooms } = await control<Rooms>('rooms');
  // Turns the rooms into pairs of name and number of things sent, such as ['rik', 0]. Looking at
  // the room itself tells a microphone that sends nothing from one that is sent but muted, which
  // would count as 1. A rik missing from the rooms would fail too, since undefined isn't 0.
  const publishes = rooms.flatMap(({ people }) => people).map((one) => [one.username, one.publishes.length]);
  expect(Object.fromEntries(publishes)).toMatchObject({ orla: 1, pim: 1, rik: 0 });
  await expect(button(orla, 'rik, muted')).toBeVisible();

  await button(orla, /^pim/).click();
  await button(orla, 'Mute in voice').click();
  // Above the sheet that has just closed, it would lie on what is watched.
  expect((await restingPlace(orla.getByText('pim is muted in voice.'))).y).toBeGreaterThan(600);
  await expect(pim.getByText('A moderator muted you. You can still listen.')).toBeVisible();
  // rik publishes nothing, so pim is the only one orla could hear, and silence on her page proves
  // that the mute works.
  await isSilent(orla);

  await button(orla, 'pim, muted').click();
  await button(orla, 'Unmute in voice').click();
  await isHeard(orla);
  // Lifting the mute has to give pim the button back as well as the sound.
  await expect(button(pim, 'Mute microphone')).toBeEnabled();

  // A phone's camera is upright: a low tile would cut the face.
  await button(pim, 'Turn camera on').click();
  const face = button(orla, /^pim.*camera on$/);
  // Without a box, both sides fall back to 0, and 0 > 0 is false, so the poll goes on until the
  // tile is laid out and higher than it is wide.
  const isUpright = async () => {
    const { width = 0, height = 0 } = (await face.boundingBox()) ?? {};
    return height > width;
  };
  await expect.poll(isUpright).toBe(true);
  await button(pim, 'Turn camera off').click();

  // Whoever goes on to read is back among the nebulas, still sees that they are heard, and ends it there.
  await button(pim, 'Minimize').click();
  await button(pim, 'general').click();
  await expect(field(pim)).toBeVisible();
  await button(orla, /^pim/).click();
  await button(orla, 'Mute in voice').click();
  // Away from the call's screen, the button itself carries the reason, and it must not let pim
  // undo the moderator's mute.
  await expect(button(pim, 'A moderator muted you')).toBeDisabled();
  await button(orla, 'pim, muted').click();
  await button(orla, 'Unmute in voice').click();
  // Now pim mutes himself, from among the nebulas. The moderator's mute was lifted just before, so
  // the silence comes from this button.
  await button(pim, 'Mute microphone').click();
  await isSilent(orla);
  await button(pim, 'Hang up').click();
  await expect(button(orla, /^pim/)).toBeHidden();
  // Later, the room would have missed them by itself.
  await rik.reload();
  // Keep this limit short: with a long one the test would also pass if the reload told nobody and
  // the room dropped rik in its own time.
  await expect(button(orla, /^rik/)).toBeHidden({ timeout: 10_000 });
  await button(rik, 'Join Campfire').click();
  await expect(button(orla, /^rik/)).toBeVisible();
});

test('an empty nebula offers where people talk, and nobody who comes or goes there moves what was written', async ({
  as,
  control,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['sol', 'tove'].map((username) => ({ username })),
    constellations: [{ name: 'Sleepless', owner: 'sol', template: 'friends', members: { tove: [] } }],
  });
  const path = `/constellations/${constellations[0]}`;
  const [sol, tove] = [await as('sol', { path }), await as('tove', { path })];
  await button(sol, /^general/).click();
  const welcome = sol.getByRole('heading', { name: 'Welcome to #general' });
  // Measured before tove joins, as the place to compare with once both the offer to join and the
  // first message have come.
  const { y: alone } = await restingPlace(welcome);
  await button(tove, /^Campfire, voice/).click();
  await button(tove, 'Join voice').click();
  // The offer must be on the page before the message is written, or `y` below would be measured
  // without it.
  await expect(button(sol, 'Join Campfire')).toBeVisible();

  await field(sol).fill('Who is up?');
  await sol.keyboard.press('Enter');
  const words = sol.getByText('Who is up?');
  const { y } = await restingPlace(words);
  // Both stood at the end from the start, so the first message only moved the welcome up by its own height.
  expect(alone - (await restingPlace(welcome)).y).toBeLessThan(200);
  await button(tove, /^Leave/).click();
  // Waiting for the offer to go comes first; measured earlier, the words would stand in their old
  // place whether or not they move.
  await expect(button(sol, 'Join Campfire')).toBeHidden();
  expect((await restingPlace(words)).y).toBe(y);
});

test('whose recording is cut short by a closed nebula stays muted in voice, and finds it when it opens again', async ({
  as,
  control,
  request,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['ulf', 'vida'].map((username) => ({ username })),
    constellations: [{ name: 'Whisperers', owner: 'ulf', template: 'friends', members: { vida: [] } }],
  });
  const path = `/constellations/${constellations[0]}`;
  // ulf owns the constellation, so his token lets the test close and open the nebula by request,
  // without using his page.
  const { token } = await control<{ token: string }>('session', { username: 'ulf' });
  const headers = { Authorization: `Bearer ${token}` };
  // Here opening includes joining, since both have to be in voice before the recording begins.
  const open = async (username: string) => {
    const page = await as(username, { path });
    await listen(page);
    await button(page, /^Campfire, voice/).click();
    await button(page, 'Join voice').click();
    return page;
  };
  const [ulf, vida] = await Promise.all([open('ulf'), open('vida')]);
  await isHeard(ulf);
  await button(vida, 'Minimize').click();
  await button(vida, /^general/).click();
  await button(vida, /^Record a voice message/).click();
  // The recording has to be under way for at least a second, so that closing the nebula cuts
  // something short.
  await vida.getByRole('timer', { name: /0:01$/ }).waitFor();

  // The id is the last part of the address, so this has to be read after vida has gone to general.
  const nebula = vida.url().split('/').at(-1);
  const close = (readOnly: boolean) =>
    request.patch(`${path}/nebulas/${nebula}`, { headers, data: { readOnly } });
  await close(true);
  await expect(vida.getByText(/^Only .* can post in #general$/)).toBeVisible();
  // That unmuting is offered means she is muted: the end of the recording must not switch her
  // microphone back on unasked.
  await expect(button(vida, 'Unmute microphone')).toBeVisible();
  await isSilent(ulf);
  await close(false);
  await expect(vida.getByText(/^Voice message not sent/)).toBeVisible();
});

test('back from voice leads to the chat from which it was opened', async ({ as, control }) => {
  const { chats, constellations } = await control<Seeded & { constellations: string[] }>('seed', {
    ...pair('wim', 'xenia', ['Are you there?']),
    constellations: [{ name: 'Tinkerers', owner: 'xenia', template: 'friends' }],
  });
  const xenia = await as('xenia', { path: `/constellations/${constellations[0]}` });
  await button(xenia, /^Campfire, voice/).click();
  await button(xenia, 'Join voice').click();
  await button(xenia, 'Minimize').click();
  await button(xenia, /^Home, back to Quivel/).click();
  await button(xenia, /^wim/).click();
  // The order counts. "Minimize" keeps the call, so the second round can go back to it; "Leave"
  // ends it and has to come last.
  for (const back of ['Minimize', /^Leave/]) {
    await button(xenia, /Tap to go back to it$/).click();
    await button(xenia, back).click();
    await expect(xenia).toHaveURL(`/chat/${chats.chat}`);
    await expect(field(xenia)).toBeVisible();
  }
});

test('what ends a shared video is in sight in a low, wide window, on the call’s screen and beside the nebulas', async ({
  as,
  control,
}) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: [{ username: 'yrsa' }],
    constellations: [{ name: 'Matinee', owner: 'yrsa', template: 'friends' }],
  });
  const yrsa = await as('yrsa', { path: `/constellations/${constellations[0]}` });
  await yrsa.setViewportSize({ width: 800, height: 480 });
  await button(yrsa, /^Campfire, voice/).click();
  await button(yrsa, 'Join voice').click();
  await button(yrsa, 'Watch a video together').click();
  await yrsa.getByLabel('Video link').fill('https://youtu.be/musicalsaw0');
  await button(yrsa, 'Start watching').click();
  // A locator is looked up anew at each use, so this one serves both the call's screen and the
  // view beside the nebulas.
  const stop = button(yrsa, 'Stop watching, for everyone');
  // A ratio of 1 asks for the whole button; the edge of one that is cut off wouldn't do.
  await expect(stop).toBeInViewport({ ratio: 1 });
  await button(yrsa, /^Campfire, voice/).click();
  await expect(yrsa).toHaveURL(/\?nebula=/);
  await expect(stop).toBeInViewport({ ratio: 1 });
  // This press only asks; the one after it confirms, and only then does the video end.
  await stop.click();
  await button(yrsa, 'Stop watching').click();
  await expect(stop).toBeHidden();
});
