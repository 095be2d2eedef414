/*
 * Puts four people into one call, through the bare LiveKit client in a page or a caller started by
 * `control`, and tells by WebRTC statistics whether sound and pictures keep arriving. `enter`
 * leaves the page's room on `window`, where `received` and the evaluated strings find it, so it
 * comes first for a page. `goesOn` takes two readings of `received`, and growth between them is
 * the proof. The stages run in one fixed order, because each starts from who is still in the room
 * after the one before.
 */
import type { Page } from '@playwright/test';
import type { Call } from '@/core/records';
import { expect, test } from './test';

/**
 * The entry that Node resolves is swapped for the UMD build beside it, since a plain script tag
 * needs a build that sets the global `LivekitClient` read in `enter`.
 */
const CLIENT = require.resolve('livekit-client').replace(/[^/]+$/, 'livekit-client.umd.js');

type Access = { url: string; token: string; call: Call };
type Person = { username: string; isReached: boolean };

/** Enters a room with the bare client, and shows and plays whatever comes. */
const enter = (page: Page, { url, token }: Access, camera: boolean) =>
  page.evaluate(
    async ({ url, token, camera }) => {
      const { Room } = (window as unknown as { LivekitClient: typeof import('livekit-client') })
        .LivekitClient;
      const room = new Room({ adaptiveStream: true, dynacast: true });
      Object.assign(window, { room });
      // Out of sight, the client would pause a picture.
      room.on('trackSubscribed', (track) => {
        const element = track.attach();
        element.style.cssText = 'position: fixed; inset: 0; width: 300px; height: 200px';
        document.body.append(element);
      });
      room.on('trackUnsubscribed', (track) => {
        for (const element of track.detach()) element.remove();
      });
      await room.connect(url, token);
      await room.localParticipant.setMicrophoneEnabled(true);
      if (camera) await room.localParticipant.setCameraEnabled(true);
    },
    { url, token, camera },
  );

/** What has been heard and seen of others so far, by source. */
const received = (page: Page) =>
  page.evaluate(async () => {
    const { room } = window as unknown as { room: import('livekit-client').Room };
    const so: Record<string, number> = {};
    for (const { trackPublications } of room.remoteParticipants.values()) {
      for (const { source, track, isMuted } of trackPublications.values()) {
        // A muted track keeps its old counters, which would pass for something still being
        // received.
        if (isMuted) continue;
        (await track?.getRTCStatsReport())?.forEach((report) => {
          // Only video reports carry `framesDecoded`, so sound falls through to
          // `totalAudioEnergy`, which doesn't grow during silence.
          if (report.type === 'inbound-rtp') so[source] = report.framesDecoded ?? report.totalAudioEnergy;
        });
      }
    }
    return so;
  });

test('people hear and see each other, whoever comes later and whoever loses the network', async ({
  browser,
  address,
  control,
}) => {
  const context = await browser.newContext({ baseURL: address, viewport: { width: 800, height: 600 } });
  const names = ['wim', 'ola', 'ives', 'pia'];
  const people = async () => {
    const { rooms } = await control<{ rooms: { people: Person[] }[] }>('rooms');
    // In other rooms, other tests may have left somebody.
    return rooms.flatMap((room) => room.people).filter(({ username }) => names.includes(username));
  };
  const { chats } = await control<{ chats: { four: string } }>('seed', {
    people: names.map((username) => ({ username })),
    chats: [{ key: 'four', members: names, name: 'Four' }],
  });

  async function open(username: string) {
    const page = await context.newPage();
    await page.goto('/status');
    await page.addScriptTag({ path: CLIENT });
    // Sound plays only where somebody has touched the page.
    await page.mouse.click(5, 5);
    const { token } = await control<{ token: string }>('session', { username });
    // Both pages share one context, so each request says by its header who is asking.
    const ask = async (path: string, data = {}): Promise<Access> =>
      (await page.request.post(path, { headers: { Authorization: `Bearer ${token}` }, data })).json();
    return { page, ask };
  }

  async function goesOn(page: Page, ...sources: string[]) {
    // Read once and kept, while `now` is read anew on each try. From 40 frames, 41 is enough, as
    // it exceeds 40.01; a source not there yet counts as 0.
    const before = await received(page);
    await expect(async () => {
      const now = await received(page);
      for (const source of sources) expect(now[source] ?? 0).toBeGreaterThan((before[source] ?? 0) + 0.01);
    }).toPass({ timeout: 30_000 });
  }

  const [wim, ola] = [await open('wim'), await open('ola')];
  const access = await wim.ask('/calls', { conversationId: chats.four, video: true });
  await enter(wim.page, access, false);
  await enter(ola.page, await ola.ask(`/calls/${access.call.id}/join`), true);
  await goesOn(ola.page, 'microphone');
  await goesOn(wim.page, 'microphone', 'camera');
  // Off, so that `received` skips her camera and the next pictures counted can't be hers.
  await ola.page.evaluate('room.localParticipant.setCameraEnabled(false)');

  // Whoever comes after somebody has left gets their place in the others' connections.
  await control('caller', { username: 'ives', camera: true });
  await goesOn(wim.page, 'camera');
  await control('caller', { username: 'ives', leaves: true });
  await control('caller', { username: 'pia', camera: true });
  await goesOn(wim.page, 'camera');

  await control('cut-room', { username: 'wim' });
  await expect
    .poll(async () => (await people()).find(({ username }) => username === 'wim')?.isReached)
    .toBe(true);
  // Pictures whose numbers don't run on freeze some 120 frames later.
  const { camera = 0 } = await received(wim.page);
  // From 500 frames the count has to pass 630, beyond the 120 after which a freeze would show.
  await expect.poll(async () => (await received(wim.page)).camera).toBeGreaterThan(camera + 130);
  await goesOn(wim.page, 'microphone');

  for (const { page } of [wim, ola]) await page.evaluate('room.disconnect()');
  // Ives has left before and the two pages have just disconnected, so of the four names only pia
  // remains.
  await expect.poll(async () => (await people()).map(({ username }) => username)).toEqual(['pia']);
  await context.close();
});
