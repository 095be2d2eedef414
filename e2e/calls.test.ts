/*
 * Runs voice and video calls between seeded users, each in a browser page of their own except for
 * one caller who acts by request alone. The `control` commands prepare the server's side: they
 * seed people, hold or release answers, send events and cut connections. The pages then press the
 * same buttons a person would. Results are read from the sound a page receives, from what it
 * shows, and from the people the server still counts in its rooms. A page has to go through
 * `listen` before `isHeard` or `isSilent` can be asked about it.
 */
import type { Locator, Page } from '@playwright/test';
import { isHeard, isSilent, listen } from './sound';
import { button, type Control, expect, field, message, pair, restingPlace, type Seeded, test } from './test';

/** Who of them is in a media room. */
async function stillThere(control: Control, ...names: string[]) {
  // Flattens the people of all rooms into one list and keeps those named, so an empty array means
  // that none of them is in any room. Others who happen to be in a call don't disturb the result.
  const { rooms } = await control<{ rooms: { people: { username: string }[] }[] }>('rooms');
  return rooms.flatMap(({ people }) => people).filter(({ username }) => names.includes(username));
}

/**
 * Only the height on the page is compared, so a shift sideways would go unnoticed.
 */
const placeOf = async (thing: Locator) => (await restingPlace(thing)).y;

test('two hear each other, go on reading meanwhile, and are back after a lost network', async ({
  as,
  control,
}) => {
  await control('seed', pair('ada', 'bo', ['Are you there?', 'I have news']));
  const [ada, bo] = [await as('ada'), await as('bo')];
  // Counts the resources fetched so far whose URL contains `/room-`. The check for 0 has to stand
  // before the call is started, as it shows that merely opening the chat fetches none of them.
  const code = () =>
    ada.evaluate(
      () => performance.getEntriesByType('resource').filter(({ name }) => /\/room-/.test(name)).length,
    );
  await button(ada, /^bo/).first().click();
  await expect(message(ada, 'I have news')).toBeVisible();
  // A function rather than a value, because the same two heights are measured twice: before the
  // call, and again with the call's strip in view. Both the last message and the field must be
  // exactly where they were.
  const places = async () => [await placeOf(message(ada, 'I have news')), await placeOf(field(ada))];
  const before = await places();
  for (const page of [ada, bo]) await listen(page);
  expect(await code()).toBe(0);

  await button(ada, 'Voice call').click();
  await button(bo, 'Answer').click();
  await isHeard(ada);
  await isHeard(bo);

  // The call stays in view above the chat, which keeps its place.
  await ada.goBack();
  // What comes in at the top of the window leaves the strip in reach.
  const { user } = await control<{ user: unknown }>('session', { username: 'theo' });
  await control('emit', { to: ['ada'], event: 'friend:online', payload: { user, text: null } });
  await expect(ada.getByText('Theo Marchetti is online')).toBeVisible();
  await button(ada, 'Mute microphone').click();
  expect(await places()).toEqual(before);
  await isSilent(bo);
  await field(ada).fill('I only listen');
  await button(ada, 'Send').click();
  await expect(message(ada, 'I only listen')).toBeVisible();

  // Both ends are cut and nobody presses anything to reconnect, so the call has to recover by
  // itself. ada is still muted from before: at first only she can hear bo, and bo hears her once
  // she has unmuted.
  await control('cut-room', { username: 'bo', forgotten: true });
  await control('cut-room', { username: 'ada' });
  await isHeard(ada);
  await button(ada, 'Unmute microphone').click();
  await isHeard(bo);

  // A voice message is for its chat only.
  await button(ada, /^Record a voice message/).click();
  // Recording silences ada for bo although she never pressed mute. Pressing the muted button
  // meanwhile only explains this and must not open the microphone, hence the second check for
  // silence. Deleting the recording brings the sound back without another press.
  await isSilent(bo);
  await button(ada, 'Muted while you record').click();
  await expect(ada.getByText("You're muted here while you record a voice message.")).toBeVisible();
  await isSilent(bo);
  await button(ada, 'Delete recording').click();
  await isHeard(bo);

  await button(ada, 'Hang up').click();
  await expect(bo.getByText(/^Voice call · /).first()).toBeVisible();
  // Polled, since the server may need a moment after the hang-up until its rooms are empty.
  await expect.poll(() => stillThere(control, 'ada', 'bo')).toEqual([]);
  await expect(button(ada, 'Voice call')).toBeEnabled();
  // Nothing of the way there was lost when the call was left.
  await ada.goBack();
  await expect(ada).toHaveURL(/\/chats$/);
});

test('a call rings, tells how long it runs, also where the clock is wrong by hours, and is left by a reload', async ({
  as,
  control,
  calls,
}) => {
  await control('seed', pair('eve', 'flo', ['Ring me']));
  const [eve, flo] = [await as('eve'), await as('flo')];
  // Puts flo's clock five hours ahead, which is 5 × 3,600,000 = 18,000,000 ms. The original is
  // bound first, so that the replacement doesn't call itself. Only `Date.now` in this page
  // changes, and only until the reload. A running time taken from this clock against a correct one
  // would be off by hours, while the pattern further down accepts nothing but `0:` and two digits.
  await flo.evaluate(() => {
    const now = Date.now.bind(Date);
    Date.now = () => now() + 5 * 3_600_000;
  });
  for (const [page, other] of [
    [flo, 'eve'],
    [eve, 'flo'],
  ] as const)
    await page
      .getByRole('button', { name: new RegExp(`^${other}`) })
      .first()
      .click();
  await listen(flo);
  // What was pressed shows before the server has answered, and can be ended, and pressed again.
  const started = await calls(/^\/calls$/);
  await control('answer', { method: 'POST', path: '/calls', hold: 'start' });
  await button(eve, 'Voice call').click();
  await expect(eve.getByText('Connecting…')).toBeVisible();
  // The first request has to be on its way before eve hangs up. Otherwise the call might end
  // before anything was sent, and an answer that comes for an abandoned call would not be covered.
  await expect.poll(async () => (await started()).length).toBe(1);
  await button(eve, 'Hang up').click();
  await expect(message(eve, 'Ring me')).toBeVisible();
  await button(eve, 'Voice call').click();
  await expect(eve.getByText('Connecting…')).toBeVisible();
  // An answer to the call that was already ended may arrive now as well. The page must still go on
  // to ringing for the second press.
  await control('release', { hold: 'start' });
  await expect(eve.getByText('Ringing…')).toBeVisible();
  await button(flo, 'Answer').click();
  await expect(flo.getByText(/^0:\d\d$/)).toBeVisible();
  await isHeard(flo);
  await flo.reload();
  // Later, the server would have missed them by itself.
  await expect(message(eve, 'Ring me')).toBeVisible({ timeout: 10_000 });
});

test("a friend's first call rings on the page of their link", async ({ as, control, request }) => {
  const { chats } = await control<Seeded>('seed', pair('gil', 'hope'));
  const { token } = await control<{ token: string }>('session', { username: 'gil' });
  // gil has no page in this test. His link and his call both go through plain requests that carry
  // his token.
  const headers = { Authorization: `Bearer ${token}` };
  const { code } = await (await request.get('/friends/link', { headers })).json();
  const hope = await as('hope', { path: `/i/${code}` });
  await expect(hope.getByText('You and gil are friends')).toBeVisible();
  // The call begins only after hope's page has shown the friendship, so the ringing meets a page
  // that is already loaded.
  await request.post('/calls', { headers, data: { conversationId: chats.chat, video: false } });
  await button(hope, 'Answer').click();
  await expect(hope).toHaveURL(/call$/);
});

/** The microphone and the camera fail as they do for this reason. */
const breakDevices = (page: Page, broken: 'audio' | 'video', name: string) =>
  page.evaluate(
    ({ broken, name }) => {
      // Replaces `getUserMedia` in the loaded page only, so a navigation undoes it. The original
      // is bound because it fails when called without its `mediaDevices`.
      const { mediaDevices } = navigator;
      const open = mediaDevices.getUserMedia.bind(mediaDevices);
      mediaDevices.getUserMedia = async (wanted) => {
        // Rejects only if the broken kind is asked for. With `video` broken, a request for sound
        // and picture fails, while one for sound alone still reaches the real function. That is
        // what lets a call go on without a camera.
        if (wanted?.[broken]) throw new DOMException('Broken', name);
        return open(wanted);
      };
    },
    { broken, name },
  );

test('without a microphone there is no call, without a camera one is only heard', async ({ as, control }) => {
  await control('seed', pair('cy', 'di', ['Call me']));
  const cy = await as('cy');
  // Loading the page anew removes the failure of the previous round, so two of them never add up.
  // The order matters: the devices must be broken after `goto` and before the press.
  const callBy = async (broken: 'audio' | 'video', reason: string, press: string) => {
    // The way back from the last one is gone to its end first.
    await expect(cy).not.toHaveURL(/call$/);
    await cy.goto('/');
    await button(cy, /^di/).first().click();
    await breakDevices(cy, broken, reason);
    await button(cy, press).click();
  };
  // Each reason has its own explanation: a refused permission tells where to allow it, a missing
  // device says that there is none. The second round asks for a video call, which must fail for
  // want of a microphone too.
  await callBy('audio', 'NotAllowedError', 'Voice call');
  await expect(cy.getByText(/^Allow it in .* to make calls\.$/)).toBeVisible();
  await callBy('audio', 'NotFoundError', 'Video call');
  await expect(cy.getByText(/^There is none here/)).toBeVisible();
  expect(await stillThere(control, 'cy', 'di')).toEqual([]);

  // Here only the camera fails. The button to turn it on shows that the call is running without a
  // picture.
  await callBy('video', 'NotReadableError', 'Video call');
  await expect(cy.getByText("Your camera didn't start.")).toBeVisible();
  await expect(button(cy, 'Turn camera on')).toBeVisible();

  // As the notification's button does.
  const phone = cy.evaluate(
    () => new Promise((done) => window.addEventListener('phone:stopOngoingCall', () => done('stopped'))),
  );
  // The promise in `phone` is deliberately not awaited before this line: its listener has to be in
  // place first, but it resolves only through what this event sets off. Awaiting it earlier would
  // wait forever.
  await cy.evaluate(() => window.dispatchEvent(new CustomEvent('phone:hangUp', { detail: {} })));
  expect(await phone).toBe('stopped');
  await expect(cy.getByTestId('messages').getByText('Call me')).toBeVisible();
});
