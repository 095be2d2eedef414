import { spawn } from 'node:child_process';
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildPages } from './build';
import { getChromium } from './chromium';

/**
 * Everything that must hold before a change lands. `npm test` runs it all; `npm test -- types unit` only some.
 * Each step is one check, except the test runners, which count their own.
 */
const scratch = join(tmpdir(), `quivel-test-${process.pid}`);

type Count = { passed: number; failed: number };

function run(command: string, env: Record<string, string> = {}) {
  return new Promise<boolean>((done) => {
    const child = spawn(command, {
      shell: true,
      env: { ...process.env, ...env },
      stdio: ['ignore', 'inherit', 'inherit'],
    });
    child.on('exit', (code) => done(code === 0));
  });
}

const check = (command: string) => async (): Promise<Count> =>
  (await run(command)) ? { passed: 1, failed: 0 } : { passed: 0, failed: 1 };

/** A runner that broke off before it wrote its numbers counts as one failure. */
function read<T>(file: string, ok: boolean, count: (report: T) => Count): Count {
  try {
    const { passed, failed } = count(JSON.parse(readFileSync(file, 'utf8')));
    return { passed, failed: ok ? failed : Math.max(1, failed) };
  } catch {
    return { passed: 0, failed: 1 };
  }
}

const steps: Record<string, () => Promise<Count>> = {
  types: check('npm run --silent types'),
  lint: check('npm run --silent lint'),
  async unit() {
    const file = join(scratch, 'unit.json');
    const ok = await run(`npx jest --json --outputFile=${file}`);
    return read<{ numPassedTests: number; numFailedTests: number }>(file, ok, (r) => ({
      passed: r.numPassedTests,
      failed: r.numFailedTests,
    }));
  },
  android: check(`npx expo export -p android --output-dir ${join(scratch, 'android')}`),
  'native project': check('npx expo prebuild -p android --no-install'),
  async browser() {
    const chromium = getChromium();
    if (!chromium) {
      console.error('The browser tests need Chromium: install it, or set CHROMIUM to its path.');
      return { passed: 0, failed: 1 };
    }
    if (!buildPages()) return { passed: 0, failed: 1 };
    const file = join(scratch, 'browser.json');
    const ok = await run('npx playwright test', { CHROMIUM: chromium, PLAYWRIGHT_JSON_OUTPUT_NAME: file });
    return read<{ stats: { expected: number; unexpected: number; flaky: number } }>(
      file,
      ok,
      ({ stats }) => ({
        passed: stats.expected + stats.flaky,
        failed: stats.unexpected,
      }),
    );
  },
};

async function main() {
  const asked = process.argv.slice(2);
  const unknown = asked.find((name) => !(name in steps));
  if (unknown) {
    console.error(`There is no step "${unknown}": ${Object.keys(steps).join(', ')}.`);
    process.exitCode = 1;
    return;
  }
  mkdirSync(scratch, { recursive: true });
  const total: Count = { passed: 0, failed: 0 };
  for (const [name, step] of Object.entries(steps)) {
    if (asked.length > 0 && !asked.includes(name)) continue;
    const began = Date.now();
    console.log(`\n── ${name}`);
    const { passed, failed } = await step();
    const seconds = Math.round((Date.now() - began) / 1000);
    console.log(`── ${name}: ${failed === 0 ? 'fine' : `${failed} failed`}, ${seconds} s`);
    total.passed += passed;
    total.failed += failed;
  }
  rmSync(scratch, { recursive: true, force: true });
  console.log(`\n${total.passed} passed, ${total.failed} failed`);
  process.exitCode = total.failed > 0 ? 1 : 0;
}

main();
