/*
 * Measures what a first visit downloads and how long it takes until the chats show. Each sample
 * gets a page of its own and closes that page's context afterwards, so no sample finds what
 * another one left. The results go to `say`: the size from a single run, the times as medians, of
 * five runs at full speed and of three throttled ones.
 */
import { type Bench, say } from './app';
import { medianOf } from './measuring';

/** A cheap phone on a slow mobile network. */
const SLOW = { offline: false, latency: 150, downloadThroughput: 1.6e6 / 8, uploadThroughput: 0.75e6 / 8 };

/** Loads the app with nothing kept from before, until the chats are there. */
async function startCold({ newPage }: Bench, slow = false) {
  const page = await newPage();
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Network.enable');
  if (slow) {
    await devtools.send('Network.emulateNetworkConditions', SLOW);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  }
  let bytes = 0;
  const code = new Set<string>();
  // A request's type is known here, but its size on the wire only when it finishes, so the id ties
  // the two events together. Pictures and data stay out of the sum.
  devtools.on('Network.responseReceived', ({ requestId, type }) => {
    if (type === 'Script' || type === 'Document' || type === 'Stylesheet') code.add(requestId);
  });
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (code.has(requestId)) bytes += encodedDataLength;
  });
  await page.goto('/', { waitUntil: 'commit' });
  // Looked for in every frame, and counted from the first request on.
  const taken = await page.waitForFunction(
    () => document.querySelector('[aria-label^="Long, "]') && performance.now(),
  );
  // The page's own clock gives the time, so the way back to this process isn't in it.
  const ms = Number(await taken.jsonValue());
  await page.context().close();
  return { ms, bytes };
}

export async function measureStart(bench: Bench) {
  const { bytes } = await startCold(bench);
  say('First load, compressed', `${Math.round(bytes / 1024)} KB`, 'at most 900 KB');
  const ms = await medianOf(5, async () => (await startCold(bench)).ms);
  say('From a cold start to the chats', `${Math.round(ms)} ms`);
  const slow = await medianOf(3, async () => (await startCold(bench, true)).ms);
  say('The same on a slow phone and network', `${Math.round(slow)} ms`);
}
