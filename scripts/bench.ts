import { setUp } from './bench/app';
import { measureCalling } from './bench/calling';
import {
  measureArriving,
  measureDrawing,
  measureJoining,
  measureJump,
  measureOpening,
  measureScrolling,
} from './bench/chat';
import { measureMembers, measureNebula, measureThreads } from './bench/constellations';
import { measureFriends, measureGroups, measureRush, measureSearch } from './bench/lists';
import { measurePhone } from './bench/phone';
import { measurePhotos } from './bench/photos';
import { measureStart } from './bench/start';
import { measureWatching } from './bench/watching';
import { buildPages } from './build';

const IN_BROWSERS = [
  measureStart,
  measureOpening,
  measureArriving,
  measureJump,
  measureDrawing,
  measureJoining,
  measureScrolling,
  measureRush,
  measureSearch,
  measureFriends,
  measureMembers,
  measureNebula,
  measureThreads,
  measurePhotos,
  measureGroups,
  measureCalling,
  measureWatching,
];

/**
 * Measures the client against a local service of its own, in a browser and in the phone's engine, and prints one line a
 * figure: the median of some runs, and what it should be. It asserts nothing.
 * `npm run bench -- Opening Jump` runs only some, `npm run bench -- Phone` all of the phone's.
 */
async function main() {
  const asked = process.argv.slice(2);
  const isAsked = ({ name }: { name: string }) =>
    asked.length === 0 || asked.some((part) => name.endsWith(part));
  const inBrowsers = IN_BROWSERS.filter(isAsked);
  if (inBrowsers.length > 0) {
    if (!(await buildPages())) return 1;
    const bench = await setUp();
    try {
      for (const measure of inBrowsers) await measure(bench);
    } finally {
      await bench.close();
    }
  }
  if (isAsked(measurePhone)) await measurePhone();
  return 0;
}

main().then((code) => process.exit(code));
