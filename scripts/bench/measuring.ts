import type { Page } from '@playwright/test';
import { say } from './app';

export async function medianOf(runs: number, measure: () => Promise<number>) {
  const values: number[] = [];
  for (let run = 0; run < runs; run++) values.push(await measure());
  return values.sort((a, b) => a - b)[Math.floor(runs / 2)] ?? Number.NaN;
}

/** On a busy machine the clock also counts the waiting for a processor: this is the page's own work, in ms. */
export async function watchWork(page: Page) {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });
  const work = async () => {
    const { metrics } = await devtools.send('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN);
  };
  /** What an action costs, with all that follows it for a moment. Looking for its outcome meanwhile would cost, too. */
  return async (action: () => Promise<unknown>) => {
    const before = await work();
    await action();
    await page.waitForTimeout(400);
    return (await work()) - before;
  };
}

/** The longest that the page's main thread is busy with one thing, in ms of its own work. */
export async function longestTask(page: Page, action: () => Promise<unknown>) {
  const browser = page.context().browser();
  await browser?.startTracing(page, { categories: ['toplevel'] });
  await action();
  await page.waitForTimeout(400);
  const trace = (await browser?.stopTracing())?.toString() ?? '{"traceEvents":[]}';
  type Event = { name: string; pid: number; tid: number; tdur?: number; args: { name?: string } };
  const { traceEvents } = JSON.parse(trace) as { traceEvents: Event[] };
  const threadOf = ({ pid, tid }: Event) => `${pid}/${tid}`;
  const main = new Set(traceEvents.filter(({ args }) => args.name === 'CrRendererMain').map(threadOf));
  const tasks = traceEvents.filter((event) => event.name.endsWith('RunTask') && main.has(threadOf(event)));
  return Math.max(...tasks.map(({ tdur = 0 }) => tdur / 1000));
}

/** Runs in the page: the element that scrolls rows of a kind. */
export const scrollerOf = (row: string) => `(() => {
  let element = document.querySelector('${row}');
  while (element.scrollHeight <= element.clientHeight || getComputedStyle(element).overflowY === 'visible') {
    element = element.parentElement;
  }
  return element;
})()`;

export const MESSAGE = '[data-testid=messages] [aria-label*=": Message "]';

/** Which part of the frames comes late, in a fast scroll upwards. */
export const lateFrames = (page: Page, distance: number, row = MESSAGE) =>
  page.evaluate(
    async ([find, distance]) => {
      const scroller: HTMLElement = new Function(`return ${find}`)();
      const frames: number[] = [];
      let last = performance.now();
      for (let gone = 0; gone < distance; gone += 250) {
        scroller.scrollTop -= 250;
        await new Promise(requestAnimationFrame);
        const now = performance.now();
        frames.push(now - last);
        last = now;
      }
      return frames.filter((ms) => ms > 34).length / frames.length;
    },
    [scrollerOf(row), distance] as const,
  );

export async function measureScroll(page: Page, row: string, distance: number) {
  const workOf = await watchWork(page);
  const scrolled = await medianOf(5, async () => {
    await page.evaluate(`${scrollerOf(row)}.scrollTop = ${distance + 5000}`);
    await page.waitForTimeout(400);
    return workOf(() => lateFrames(page, distance, row));
  });
  // In steps of 250 px.
  const work = Math.round((250 * scrolled) / distance);
  say('A frame of a fast scroll through them, main thread', `${work} ms`, 'at most 16 ms');
}

/** Types a text letter by letter: the main thread's work for one, and the longest frame meanwhile. */
export async function measureTyping(page: Page, text: string) {
  const workOf = await watchWork(page);
  const works: number[] = [];
  const frames: number[] = [];
  for (const letter of text) {
    const watching = page.evaluate(async () => {
      let longest = 0;
      let last = performance.now();
      for (const end = last + 350; last < end; ) {
        await new Promise(requestAnimationFrame);
        const now = performance.now();
        longest = Math.max(longest, now - last);
        last = now;
      }
      return longest;
    });
    works.push(await workOf(() => page.keyboard.type(letter)));
    frames.push(await watching);
  }
  const middle = (values: number[]) => Math.round(values.sort((a, b) => a - b)[values.length >> 1] ?? 0);
  say('A letter typed into the search, main thread', `${middle(works)} ms`);
  say('  the longest frame meanwhile', `${middle(frames)} ms`, 'at most 34 ms');
}
