import { startService } from '../service/service';
import * as scenes from './phone/scenes';
import { startApp } from './phone/start';

/** Where a call is left while it connects, its library goes on for a moment, and nobody can catch what it says then. */
const LEFT_EARLY = 'PC manager is closed';

/**
 * Runs the phone's bundle here, with stand-ins for its native side and against a local service of its own, and plays
 * scenes on it. `npm run phone -- call` plays only some.
 */
async function main() {
  const asked = process.argv.slice(2);
  const { address } = await startService({ controls: true, pickUpMs: 2500 });
  console.log('Building the client for the phone…');
  await startApp(address, 'maya');
  let failed = 0;
  const check = (what: string, isSo: boolean) => {
    if (!isSo) failed++;
    console.log(`${isSo ? 'ok ' : 'NOT'}  ${what}`);
  };
  process.on('unhandledRejection', (error: Error) => {
    if (error.message !== LEFT_EARLY) check(`nothing fails unseen: ${error.stack}`, false);
  });
  for (const [name, play] of Object.entries(scenes)) {
    if (asked.length > 0 && !asked.includes(name)) continue;
    console.log(`\n── ${name}`);
    await play(check, address);
  }
  return failed === 0 ? 0 : 1;
}

main().then(
  (code) => process.exit(code),
  (error) => {
    console.error(error);
    process.exit(1);
  },
);
