import type { Page } from '@playwright/test';
import type { Bench } from './app';
import { medianOf, watchWork } from './measuring';

/** How long something takes to show its newest message: how much time passes, and how much of it is work. */
export async function timeOpening(page: Page, row: string, count: number, { control }: Bench) {
  const newest = `: Message ${count}, `;
  const workOf = await watchWork(page);
  const open = () =>
    page.evaluate(
      async ([row, newest]) => {
        const find = (part: string) => document.querySelector<HTMLElement>(`[aria-label*="${part}"]`);
        const start = performance.now();
        find(row)?.click();
        while (!find(newest)?.checkVisibility({ opacityProperty: true })) {
          await new Promise(requestAnimationFrame);
        }
        return performance.now() - start;
      },
      [row, newest] as const,
    );
  const goBack = async () => {
    await page.goBack();
    await page.locator(`[aria-label*="${newest}"]`).waitFor({ state: 'detached' });
    await page.waitForTimeout(300);
  };
  await page.locator(`[aria-label*="${row}"]`).first().waitFor();
  // The first time, all its messages are fetched, and later only the newest page.
  await control('set', { pageSize: count });
  await open();
  await control('set', { pageSize: 50 });
  await goBack();
  const taken: number[] = [];
  const work = await medianOf(9, async () => {
    const work = await workOf(async () => taken.push(await open()));
    await goBack();
    return work;
  });
  return { ms: taken.sort((a, b) => a - b)[4] ?? Number.NaN, work };
}
