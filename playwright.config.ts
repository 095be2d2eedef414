import { defineConfig } from '@playwright/test';
import { findChromium } from './scripts/chromium';

// Half of what the service leaves out comes as null. With the same number it's the same half again.
if (!process.env.NULLS) {
  process.env.NULLS = String(Date.now() % 1000);
  console.log(`NULLS=${process.env.NULLS}`);
}

export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.test.ts',
  fullyParallel: true,
  workers: process.env.CI ? '65%' : 3,
  retries: process.env.CI ? 1 : 0,
  // Long, for a busy machine: nothing waits longer than it has to.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  reporter: process.env.PLAYWRIGHT_JSON_OUTPUT_NAME ? [['list'], ['json']] : 'list',
  use: {
    viewport: { width: 390, height: 844 },
    // Recording costs half of a test's time.
    trace: 'on-first-retry',
    actionTimeout: 60_000,
    launchOptions: {
      executablePath: findChromium(),
      args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
    },
  },
});
