import type { Locator, Page } from '@playwright/test';
import { button, type Control, expect, field, message, pair, restingPlace, test } from './test';

/** From here on, keeps the page's connections, so that one can ask them what is heard. */
const listen = (page: Page) =>
  page.evaluate(() => {
    const peers: RTCPeerConnection[] = [];
    const Real = window.RTCPeerConnection;
    const Kept = class extends Real {
      constructor(settings?: RTCConfiguration) {
        super(settings);
        peers.push(this);
      }
    };
    Object.assign(window, { peers, RTCPeerConnection: Kept });
  });

/** Silence has bytes, too, but no energy. */
const heard = (page: Page) =>
  page.evaluate(async () => {
    let energy = 0;
    for (const peer of (window as unknown as { peers: RTCPeerConnection[] }).peers) {
      (await peer.getStats()).forEach((report) => {
        if (report.type === 'inbound-rtp') energy += report.totalAudioEnergy ?? 0;
      });
    }
    return energy;
  });

async function isHeard(page: Page) {
  const before = await heard(page);
  await expect.poll(() => heard(page)).toBeGreaterThan(before + 0.001);
}

async function isSilent(page: Page) {
  let before = -1;
  // What was said before is still on its way.
  await expect
    .poll(
      async () => {
        const last = before;
        before = await heard(page);
        return before - last;
      },
      { intervals: [2500] },
    )
    .toBeLessThan(0.0001);
}

/** Who of them is in a media room. */
async function stillThere(control: Control, ...names: string[]) {
  const { rooms } = await control<{ rooms: { people: { username: string }[] }[] }>('rooms');
  return rooms.flatMap(({ people }) => people).filter(({ username }) => names.includes(username));
}

const placeOf = async (thing: Locator) => (await restingPlace(thing)).y;

test('two hear each other, go on reading meanwhile, and are back after a lost network', async ({
  as,
  control,
}) => {
  await control('seed', pair('ada', 'bo', ['Are you there?', 'I have news']));
  const [ada, bo] = [await as('ada'), await as('bo')];
  const code = () =>
    ada.evaluate(
      () => performance.getEntriesByType('resource').filter(({ name }) => /\/room-/.test(name)).length,
    );
  await button(ada, /^bo/).first().click();
  await expect(message(ada, 'I have news')).toBeVisible();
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
  await button(ada, 'Mute microphone').click();
  expect(await places()).toEqual(before);
  await isSilent(bo);
  await field(ada).fill('I only listen');
  await button(ada, 'Send').click();
  await expect(message(ada, 'I only listen')).toBeVisible();

  await control('cut-room', { username: 'bo', forgotten: true });
  await control('cut-room', { username: 'ada' });
  await isHeard(ada);
  await button(ada, 'Unmute microphone').click();
  await isHeard(bo);

  await button(ada, 'Hang up').click();
  await expect(bo.getByText(/^Voice call · /).first()).toBeVisible();
  await expect.poll(() => stillThere(control, 'ada', 'bo')).toEqual([]);
  await expect(button(ada, 'Voice call')).toBeEnabled();
});

/** The microphone and the camera fail as they do for this reason. */
const breakDevices = (page: Page, broken: 'audio' | 'video', name: string) =>
  page.evaluate(
    ({ broken, name }) => {
      const { mediaDevices } = navigator;
      const open = mediaDevices.getUserMedia.bind(mediaDevices);
      mediaDevices.getUserMedia = async (wanted) => {
        if (wanted?.[broken]) throw new DOMException('Broken', name);
        return open(wanted);
      };
    },
    { broken, name },
  );

test('without a microphone there is no call, without a camera one is only heard', async ({ as, control }) => {
  await control('seed', pair('cy', 'di', ['Call me']));
  const cy = await as('cy');
  const callBy = async (broken: 'audio' | 'video', reason: string, press: string) => {
    await cy.goto('/');
    await button(cy, /^di/).first().click();
    await breakDevices(cy, broken, reason);
    await button(cy, press).click();
  };
  await callBy('audio', 'NotAllowedError', 'Voice call');
  await expect(cy.getByText(/^Allow it in .* to make calls\.$/)).toBeVisible();
  await callBy('audio', 'NotFoundError', 'Video call');
  await expect(cy.getByText(/^There is none here/)).toBeVisible();
  expect(await stillThere(control, 'cy', 'di')).toEqual([]);

  await callBy('video', 'NotReadableError', 'Video call');
  await expect(cy.getByText("Your camera didn't start.")).toBeVisible();
  await expect(button(cy, 'Turn camera on')).toBeVisible();

  // As the notification's button does.
  const phone = cy.evaluate(
    () => new Promise((done) => window.addEventListener('phone:stopOngoingCall', () => done('stopped'))),
  );
  await cy.evaluate(() => window.dispatchEvent(new CustomEvent('phone:hangUp', { detail: {} })));
  expect(await phone).toBe('stopped');
  await expect(cy.getByText('Call me')).toBeVisible();
});
