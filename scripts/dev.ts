import { spawn } from 'node:child_process';
import { buildSettings } from './build';

/** The client with live reload and the local service, restarted when its own files change, at one address. */
const METRO = process.env.METRO_PORT ?? '8081';
const { CI: _, ...env } = buildSettings() as NodeJS.ProcessEnv; // Live reload stays off where CI is set.

const children = [
  spawn('npx', ['expo', 'start', '--web', '--port', METRO], {
    env: { ...env, BROWSER: 'none' },
    stdio: ['ignore', 'ignore', 'inherit'],
  }),
  spawn('npx', ['tsx', 'watch', '--include', 'service/**', 'service/main.ts'], {
    env: { ...env, PAGES: `http://127.0.0.1:${METRO}`, CONTROLS: '1' },
    stdio: ['ignore', 'inherit', 'inherit'],
  }),
];

const stop = () => {
  for (const child of children) child.kill();
  process.exit();
};
for (const child of children) child.on('exit', stop);
process.on('SIGINT', stop);
process.on('SIGTERM', stop);
