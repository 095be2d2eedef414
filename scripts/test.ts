import { spawn } from 'node:child_process';
import { closeSync, mkdirSync, openSync, readFileSync, rmSync } from 'node:fs';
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
type Run = (command: string, env?: Record<string, string>) => Promise<boolean>;
type Step = (run: Run) => Promise<Count>;

const check =
  (command: string): Step =>
  async (run) =>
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

const browser: Step = async (run) => {
  const chromium = getChromium();
  if (!chromium) {
    console.error('The browser tests need Chromium: install it, or set CHROMIUM to its path.');
    return { passed: 0, failed: 1 };
  }
  if (!(await buildPages())) return { passed: 0, failed: 1 };
  const file = join(scratch, 'browser.json');
  const ok = await run('npx playwright test', { CHROMIUM: chromium, PLAYWRIGHT_JSON_OUTPUT_NAME: file });
  return read<{ stats: { expected: number; unexpected: number; flaky: number } }>(file, ok, ({ stats }) => ({
    passed: stats.expected + stats.flaky,
    failed: stats.unexpected,
  }));
};

const unit: Step = async (run) => {
  const file = join(scratch, 'unit.json');
  const ok = await run(`npx jest --maxWorkers=50% --json --outputFile=${file}`);
  return read<{ numPassedTests: number; numFailedTests: number }>(file, ok, (r) => ({
    passed: r.numPassedTests,
    failed: r.numFailedTests,
  }));
};

const NATIVE_PROJECT = 'npx expo prebuild -p android --no-install';

/**
 * Compiles the phone's own module and runs its tests: by Gradle where there is an Android SDK (`ANDROID_HOME`), or by
 * what `MODULE_CHECK` names, which is given the module's folder.
 */
const phoneModule: Step = async (run) => {
  const { MODULE_CHECK, ANDROID_HOME } = process.env;
  if (MODULE_CHECK) return check(`${MODULE_CHECK} modules/quivel-native`)(run);
  if (ANDROID_HOME)
    return check(`${NATIVE_PROJECT} && cd android && ./gradlew :quivel-native:testDebugUnitTest`)(run);
  console.log('\n── phone module: its tests need an Android SDK, whose place ANDROID_HOME names');
  return { passed: 0, failed: 0 };
};

/** What runs side by side. The browser tests take as long as all others together. */
const LANES: Record<string, Step>[] = [
  { browser },
  { phone: check('npm run --silent phone') },
  {
    types: check('npm run --silent types'),
    lint: check('npm run --silent lint'),
    unit,
    android: check(`npx expo export -p android --output-dir ${join(scratch, 'android')}`),
    'native project': check(NATIVE_PROJECT),
    'phone module': phoneModule,
  },
];

/** Runs a command and answers whether it went well. What it prints goes into the `log`, or is shown at once. */
const runner =
  (log: number | 'inherit'): Run =>
  (command, env) =>
    new Promise((done) => {
      const child = spawn(command, {
        shell: true,
        env: { ...process.env, ...env },
        stdio: ['ignore', log, log],
      });
      child.on('exit', (code) => done(code === 0));
    });

const verdicts: string[] = [];

/** Of the first lane one reads what happens as it happens, of the others once a step is over. */
async function runLane(steps: [string, Step][], isFirst: boolean) {
  const total: Count = { passed: 0, failed: 0 };
  for (const [name, step] of steps) {
    const began = Date.now();
    const file = join(scratch, `${name}.txt`);
    const log = isFirst ? 'inherit' : openSync(file, 'w');
    if (isFirst) console.log(`\n── ${name}`);
    const { passed, failed } = await step(runner(log));
    if (log !== 'inherit') {
      closeSync(log);
      console.log(`\n── ${name}\n${readFileSync(file, 'utf8')}`);
    }
    const seconds = Math.round((Date.now() - began) / 1000);
    const outcome = passed + failed === 0 ? 'skipped' : failed === 0 ? 'fine' : `${failed} failed`;
    const verdict = `── ${name}: ${outcome}, ${seconds} s`;
    console.log(`${verdict}\n`);
    verdicts.push(verdict);
    total.passed += passed;
    total.failed += failed;
  }
  return total;
}

async function main() {
  const asked = process.argv.slice(2);
  const names = LANES.flatMap(Object.keys);
  const unknown = asked.find((name) => !names.includes(name));
  if (unknown) {
    console.error(`There is no step "${unknown}": ${names.join(', ')}.`);
    process.exitCode = 1;
    return;
  }
  mkdirSync(scratch, { recursive: true });
  const lanes = LANES.map((steps) =>
    Object.entries(steps).filter(([name]) => asked.length === 0 || asked.includes(name)),
  ).filter((steps) => steps.length > 0);
  const counts = await Promise.all(lanes.map((steps, at) => runLane(steps, at === 0)));
  rmSync(scratch, { recursive: true, force: true });
  const sum = (part: keyof Count) => counts.reduce((all, count) => all + count[part], 0);
  if (verdicts.length > 1) console.log(verdicts.join('\n'));
  console.log(`${sum('passed')} passed, ${sum('failed')} failed`);
  process.exitCode = sum('failed') > 0 ? 1 : 0;
}

main();
