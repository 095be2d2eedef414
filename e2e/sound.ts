import { expect, type Page } from '@playwright/test';

/** From here on, keeps the page's connections, so that one can ask them what is heard. */
export const listen = (page: Page) =>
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

/** What has come in from others. Silence has bytes, too, but no energy. */
export const received = (page: Page, figure: 'bytesReceived' | 'totalAudioEnergy') =>
  page.evaluate(async (figure) => {
    let sum = 0;
    for (const peer of (window as unknown as { peers: RTCPeerConnection[] }).peers) {
      (await peer.getStats()).forEach((report) => {
        if (report.type === 'inbound-rtp') sum += report[figure] ?? 0;
      });
    }
    return sum;
  }, figure);

const heard = (page: Page) => received(page, 'totalAudioEnergy');

/** Somebody else says something. */
export async function isHeard(page: Page) {
  const before = await heard(page);
  await expect.poll(() => heard(page)).toBeGreaterThan(before + 0.001);
}

export async function isSilent(page: Page) {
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
