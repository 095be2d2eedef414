/*
 * Puts two signed-in people, each with stores of their own, into one call on a local service, and
 * checks what each sees of the shared video. `steer` bends the service: it sends made-up news,
 * loses or holds answers and cuts connections, while `calls` lists the requests made from then on.
 * What comes by live update is awaited with `eventually`; what a person's own action brings is
 * there once its promise resolves. The last two tests need no second person: one feeds player
 * events to `PlayerSync`, the other sorts addresses.
 */
import type { WatchState } from '@/core/records';
import { whereToLoad } from '@/platform/playerLoads';
import { eventually, localService } from '../../../test/client';

// Jest lifts this above the imports and lets the factory use outside names only if they begin with
// `mock`. The factory must not run before the constant below is set.
jest.mock('../../../test/modules', () => ({
  ...jest.requireActual('../../../test/modules'),
  ...mockWatch(),
}));
/**
 * Required at call time, so the modules come from the registry in use then. `watchStore` counts in
 * module variables, which two people sharing one copy would mix up.
 */
const mockWatch = () => ({
  ...(require('./playerSync') as typeof import('./playerSync')),
  ...(require('./watchStore') as typeof import('./watchStore')),
  ...(require('../engine/useCall') as typeof import('../engine/useCall')),
});

const { signIn, steer, calls } = localService();
const SAW = 'https://youtu.be/musicalsaw0';

/**
 * Waits for the connection, without which steering is refused, and for the conversations, in which
 * `inCall` looks for the chat.
 */
async function person(username: string) {
  const client = (await signIn(username)) as Awaited<ReturnType<typeof signIn>> &
    ReturnType<typeof mockWatch>;
  client.startRealtime();
  client.followCalls();
  const store = client.useStore.getState;
  await eventually(() => expect(store()).toMatchObject({ connected: true, synced: { conversations: true } }));
  return { ...client, watch: () => client.useWatchStore.getState().watch };
}

const leaving: (() => Promise<unknown>)[] = [];
// `splice(0)` empties the list while handing it over, so no call is left a second time after the
// next test.
afterEach(() => Promise.all(leaving.splice(0).map((leave) => leave())));

/** Both are in a call, without its sound and pictures. */
async function inCall() {
  const [maya, theo] = [await person('maya'), await person('theo')];
  const chats = Object.values(maya.useStore.getState().conversations);
  const chat = chats.find(({ partner }) => partner?.username === 'theo');
  const started = await maya.api.startCall(chat?.id ?? '', false, []);
  if (!started.ok) throw new Error(started.message);
  const { call } = started.data;
  await theo.api.answerCall(call.id);
  for (const one of [maya, theo]) {
    // Set by hand, as no call engine runs here. `followCalls` listens to this store, so this is
    // what makes the client follow the call's video.
    one.useCall.setState({ call });
    leaving.push(() => one.api.leaveCall(call.id));
  }
  return { maya, theo, call };
}

test('a video is the same for all: steered from both sides, found again after a lost connection, and over', async () => {
  const { maya, theo, call } = await inCall();
  expect(await maya.startWatching(SAW, 'everyone')).toMatchObject({ ok: true });
  await eventually(() => expect(theo.watch()).toMatchObject({ videoId: 'musicalsaw0', playing: true }));
  await theo.controlWatch('seek', 100);
  await eventually(() => expect(maya.watch()?.position).toBe(100));

  // Older news changes nothing, and neither does another call's.
  const now = maya.watch() as WatchState;
  // One below the newest `seq`, so `take` drops it. The other update carries no video and would
  // clear the screen if its `callId` weren't compared first.
  const older = { ...now, seq: now.seq - 1, playing: false };
  for (const update of [
    { callId: call.id, watch: older, serverNow: Date.now() },
    { callId: 'another', watch: null, serverNow: Date.now() },
  ]) {
    await steer('emit', { to: ['maya'], event: 'watch:updated', payload: update });
  }
  await maya.controlWatch('pause');
  // Needs no waiting: `controlWatch` resolves after the answer has been taken. The pause counts up
  // by one from `now`.
  expect(maya.watch()).toMatchObject({ playing: false, seq: now.seq + 1 });

  // Theo's refresh after the reconnection gets stuck on this one held answer. The video is stopped
  // meanwhile, so the answer may be out of date when it's released; `refresh` notices the live
  // update that came in between and asks again.
  await steer('answer', { method: 'GET', path: '/calls/*/watch', times: 1, hold: 'missed' });
  const asked = await calls();
  await steer('cut', { username: 'theo' });
  await eventually(async () =>
    expect((await asked()).map(({ path }) => path)).toContain(`/calls/${call.id}/watch`),
  );
  await theo.stopWatching();
  await steer('release', { hold: 'missed' });
  await eventually(() => expect([maya.watch(), theo.watch()]).toEqual([null, null]));

  // The store empties within this very call, since its listeners run at once. After that a start
  // is turned down without asking the server.
  theo.useCall.setState({ call: null });
  expect(theo.useWatchStore.getState()).toEqual({ callId: null, watch: null, flying: [] });
  expect(await theo.startWatching(SAW, 'everyone')).toMatchObject({ message: 'Join the call first.' });
});

test.each([
  ['at once', 1],
  ['when it’s pressed again', 2],
])('a video whose start lost its answer is found %s, and doesn’t begin anew', async (_, presses) => {
  const { maya, call } = await inCall();
  const asked = await calls();
  // The server starts the video, only its answer is lost. With one press the look that follows
  // finds it; with two that look is lost as well, and the second press has to find the video.
  await steer('answer', { method: 'POST', path: '/calls/*/watch', lost: true });
  if (presses === 2) {
    await steer('answer', { method: 'GET', path: '/calls/*/watch', lost: true });
    // By then it plays, and whoever changes a video isn't asked who may steer.
    expect(await maya.startWatching(SAW, 'starter')).toMatchObject({ ok: false });
  }
  expect(await maya.startWatching(SAW, 'everyone')).toMatchObject({ ok: true });
  expect(maya.watch()).toMatchObject({ videoId: 'musicalsaw0', playing: true });
  // A start whose answer was lost counts here too, so a repeated one would make two.
  const starts = (await asked()).filter(
    ({ method, path }) => method === 'POST' && path.endsWith(`${call.id}/watch`),
  );
  expect(starts).toHaveLength(1);
  await maya.stopWatching();
});

test('whoever may not steer is told so, and nothing changes', async () => {
  const { maya, theo } = await inCall();
  await maya.startWatching(SAW, 'starter');
  await eventually(() => expect(theo.watch()?.control).toBe('starter'));
  const refused = theo.controlWatch('pause');
  const dialogs = () => theo.useOverlayStack.getState().stack;
  await eventually(() => expect(dialogs()).toMatchObject([{ options: { title: "That didn't work" } }]));
  theo.dismissTopOverlay();
  await refused;
  // `ask` takes over only answers that are ok, so the refused pause never reaches the store.
  expect(theo.watch()?.playing).toBe(true);
});

test('what is pressed without a connection is told at once, and never done later', async () => {
  const { maya, theo } = await inCall();
  await maya.startWatching(SAW, 'everyone');
  await eventually(() => expect(theo.watch()?.playing).toBe(true));
  const asked = await calls();
  // Only the store says so, the network still works. A request would therefore arrive, and the
  // empty list below shows that `steer` returned before making one.
  theo.useStore.setState({ connected: false });
  await theo.controlWatch('pause');
  expect(theo.useOverlayStack.getState().stack).toMatchObject([{ options: { title: "That didn't work" } }]);
  expect((await asked()).filter(({ method }) => method === 'POST')).toEqual([]);
});

test('reactions fly for everybody, a few at a time, and are gone soon', async () => {
  const { maya, theo } = await inCall();
  await maya.startWatching(SAW, 'everyone');
  for (let i = 0; i < 20; i++) maya.reactWatch('heart');
  // Each new one keeps the last 15 and adds itself, so 20 reactions leave 16. They're removed 3.2
  // seconds after they came, hence the longer wait below.
  await eventually(() => expect(theo.useWatchStore.getState().flying).toHaveLength(16));
  // The last of them may still be on their way.
  await eventually(() => expect(theo.useWatchStore.getState().flying).toEqual([]), 10_000);
});

test('a player is loaded, kept in step, given sound, and asked once how long the video is', async () => {
  // The video below is made up, but the call is real: `reportWatch` sends nothing while no call is
  // followed.
  const { maya, call } = await inCall();
  const sent: object[] = [];
  const shown: { status: string; error: string | null }[] = [];
  const watch: WatchState = {
    callId: call.id,
    site: 'vimeo',
    videoId: '1',
    title: 'Vimeo video',
    channel: null,
    live: false,
    durationSec: null,
    startedBy: 'maya',
    control: 'everyone',
    playing: true,
    position: 100,
    at: maya.watchClock.now() - 4050,
    last: null,
    seq: 1,
  };
  // The second argument receives the commands for the player, the third what the screen shows. By
  // the server's clock the video is at 100 + 4.05 = 104.05 seconds, so it's loaded at 104.
  const sync = new maya.PlayerSync(
    watch,
    (command) => sent.push(command),
    (state) => shown.push(state),
  );
  const hear = (event: object) => sync.hear(JSON.stringify({ quivel: 'watch', ...event }));
  const taken = () => sent.splice(0);
  sync.follow(watch);
  // Broken JSON, an empty value, an event without the `quivel` mark and one that isn't text: none
  // may throw or count as loaded.
  for (const foreign of ['{', 'null', '{"ev":"loaded"}', { ev: 'loaded' }]) sync.hear(foreign);
  expect(taken()).toEqual([]);

  const load = { cmd: 'load', videoId: '1', start: 104, play: true, site: 'vimeo' };
  hear({ ev: 'loaded' });
  expect(taken()).toEqual([load]);
  hear({ ev: 'error', code: 150 });
  expect(shown.at(-1)?.error).toEqual(expect.any(String));
  // A page that loads again has lost its video and gets the same command again; `ready` adds none.
  hear({ ev: 'loaded' });
  hear({ ev: 'ready' });
  expect(taken()).toEqual([load]);
  // Whoever touches a video that hasn't begun here starts it here.
  const soundOn = { cmd: 'volume', volume: 100, muted: false };
  sync.touch();
  expect(taken()).toEqual([soundOn, { cmd: 'play' }]);

  const asked = await calls();
  let time = 0;
  for (let i = 0; i < 3; i++) {
    // Exactly where the video should be by now, so no seek is due. The player says three times
    // that it's muted, yet is asked for sound once, until the next touch.
    time = watch.position + (maya.watchClock.now() - watch.at) / 1000;
    hear({ ev: 'state', state: 'playing', time, duration: 300, muted: true, title: 'Paper boats' });
    sync.tick();
  }
  expect(taken()).toEqual([soundOn]);
  expect(shown.at(-1)).toMatchObject({ status: 'sync', error: null, muted: true, hasBegun: true });
  sync.touch();
  expect(taken()).toEqual([soundOn]);
  await eventually(async () => expect(await asked()).toHaveLength(1));
  expect((await asked())[0]?.body).toEqual({ videoId: '1', durationSec: 300, title: 'Paper boats' });

  const steered = shown.length;
  // It pauses where the player already is, so a pause without a seek is enough. Another `videoId`
  // needs a new load.
  sync.follow({
    ...watch,
    seq: 2,
    playing: false,
    position: time,
    last: { userId: 'theo', action: 'pause' },
  });
  expect(taken()).toEqual([{ cmd: 'pause' }]);
  sync.follow({ ...watch, seq: 3, videoId: '2' });
  expect(taken()).toMatchObject([{ cmd: 'load', videoId: '2' }]);
  expect(shown.slice(steered).at(-1)).toMatchObject({ status: 'catching' });
});

// The address alone doesn't decide: a frame inside the page may open anything here, and a YouTube
// page goes to the browser, but not by a submitted form. A host that merely begins like ours opens
// nowhere.
test.each([
  ['here', { url: 'https://quivel.example/watch/player' }],
  ['nowhere', { url: 'https://quivel.example.evil.com/', navigationType: 'reload' }],
  ['here', { url: 'https://ads.example/', isTopFrame: false }],
  ['browser', { url: 'https://www.youtube.com/watch?v=1', navigationType: 'other' }],
  ['nowhere', { url: 'https://www.youtube.com/', navigationType: 'formsubmit' }],
  ['nowhere', { url: 'intent://pay#Intent;end', navigationType: 'click' }],
])('a page opens %s: %p', (where, load) => {
  expect(whereToLoad(load, 'https://quivel.example/watch/player')).toBe(where);
});
