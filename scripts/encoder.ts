import { readFileSync } from 'node:fs';
import path from 'node:path';
import { chromium, type Page } from '@playwright/test';
import { getChromium } from './chromium';

const ENCODER = path.join(import.meta.dirname, '../node_modules/mediabunny/dist/bundles/mediabunny.cjs');

/** Node can't encode films, so a browser does: in a page that has Mediabunny. */
export async function encode(work: (page: Page) => Promise<void>) {
  const browser = await chromium.launch({ executablePath: getChromium() });
  const page = await browser.newPage();
  // Only pages of a safe origin may encode.
  await page.route('http://localhost/', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
  await page.goto('http://localhost/');
  await page.addScriptTag({ content: 'var __name = (it) => it;' });
  await page.addScriptTag({ content: readFileSync(ENCODER, 'utf8') });
  await work(page);
  await browser.close();
}
