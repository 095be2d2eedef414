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
import { measurePhotos } from './bench/photos';
import { measureStart } from './bench/start';
import { measureWatching } from './bench/watching';
import { buildPages } from './build';

/**
 * Measures the browser build against a local service of its own, and prints one line a figure: the median of some
 * runs, and what it should be. It asserts nothing.
 * `npm run bench -- Opening Jump` runs only some.
 */
async function main() {
  if (!(await buildPages())) return 1;
  const bench = await setUp();
  try {
    const all = [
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
    const asked = process.argv.slice(2);
    for (const measure of all) {
      if (asked.length > 0 && !asked.some((name) => measure.name.endsWith(name))) continue;
      await measure(bench);
    }
  } finally {
    await bench.close();
  }
  return 0;
}

main().then((code) => process.exit(code));
