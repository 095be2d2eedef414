import { spawn } from 'node:child_process';
import { type AddressInfo, createServer } from 'node:net';
import { buildSettings } from './build';

/** The client with live reload and the local service, restarted when its own files change, at one address. */
const { CI: _, ...env } = buildSettings() as NodeJS.ProcessEnv; // Live reload stays off where CI is set.

// A restart signs everybody out, so it doesn't follow the files shared with the client. Return restarts it too.
const WATCH = ['watch', '--clear-screen=false', '--include=service/**', '--exclude=src/**'];

/** Nobody needs to know the live build's port: its pages are opened at the service's address. */
function freePort() {
  return new Promise<number>((found) => {
    const probe = createServer().listen(0, 'localhost', () => {
      const { port } = probe.address() as AddressInfo;
      probe.close(() => found(port));
    });
  });
}

async function main() {
  const metro = process.env.METRO_PORT || String(await freePort());
  const run = (script: string, args: string[], more: Record<string, string>, stdin: 'ignore' | 'inherit') =>
    spawn(process.execPath, [require.resolve(script), ...args], {
      env: { ...env, ...more },
      stdio: [stdin, stdin, 'inherit'],
    });
  const page = `http://localhost:${metro}`;
  const children = [
    run('expo/bin/cli', ['start', '--web', '--localhost', '--port', metro], { BROWSER: 'none' }, 'ignore'),
    run('tsx/cli', [...WATCH, 'service/main.ts', ...process.argv.slice(2)], { PAGES: page }, 'inherit'),
  ];

  const stop = () => {
    for (const child of children) child.kill();
    process.exit();
  };
  for (const child of children) child.on('exit', stop);
  process.on('SIGINT', stop);
  process.on('SIGTERM', stop);
}

main();
