import { readFileSync } from 'node:fs';
import { SourceMap } from 'node:module';
import { relative } from 'node:path';
import { FILES } from './build';

/** Says where the time of a profile went: by function, by file and by library. */

type Frame = { name: string; parent?: number; funcVirtAddr?: string };
type Profile = { samples: { sf: number }[]; stackFrames: Record<string, Frame> };

/** The stand-ins are a script of their own, whose addresses are smaller than those of the app's code. */
const STAND_INS = 100_000;

let maps: SourceMap[] | undefined;

/** From an address in the app's bytecode to its script, and from there to the file that it was written in. */
function placeOf(address: number) {
  maps ??= FILES.maps.map((file) => new SourceMap(JSON.parse(readFileSync(file, 'utf8'))));
  const [bytecode, script] = maps;
  const at = bytecode?.findEntry(0, address);
  if (!at || !('originalLine' in at)) return { file: '?', line: 0 };
  const from = script?.findEntry(at.originalLine, at.originalColumn);
  if (!from || !('originalSource' in from) || !from.originalSource)
    return { file: 'bundle', line: at.originalLine };
  const file = relative(process.cwd(), from.originalSource).replace(/^.*node_modules\/|^(\.\.\/)+/, '');
  return { file, line: from.originalLine + 1 };
}

const named = new Map<string, { name: string; file: string; library: string }>();

function told({ name, funcVirtAddr = '' }: Frame) {
  const key = name + funcVirtAddr;
  let found = named.get(key);
  if (!found) {
    const address = Number(funcVirtAddr);
    const short = name.replace(/\(.*/, '') || '(unnamed)';
    if (!funcVirtAddr) found = { name, file: 'engine', library: 'engine' };
    else if (address < STAND_INS) found = { name: short, file: 'stand-ins', library: 'stand-ins' };
    else {
      const { file, line } = placeOf(address);
      const library = file.startsWith('src/')
        ? file.split('/').slice(0, 2).join('/')
        : /^(@[^/]+\/)?[^/]+/.exec(file)?.[0];
      found = { name: `${short}  ${file}:${line}`, file, library: library ?? file };
    }
    named.set(key, found);
  }
  return found;
}

export function analyze(path: string, top = 40) {
  const counts = { self: new Map(), total: new Map(), libraries: new Map(), inLibraries: new Map() };
  const add = (to: Map<string, number>, key: string) => to.set(key, (to.get(key) ?? 0) + 1);
  let all = 0;
  const { samples, stackFrames } = JSON.parse(readFileSync(path, 'utf8')) as Profile;
  for (const { sf } of samples) {
    const stack: ReturnType<typeof told>[] = [];
    for (let at: number | undefined = sf; at !== undefined && stackFrames[at]; at = stackFrames[at]?.parent)
      stack.push(told(stackFrames[at] as Frame));
    // While it waits, the engine is in nobody's code.
    if (stack.every(({ file }) => file === 'engine')) continue;
    if (stack.some(({ name }) => /^\[HostFunction\] (aside|ask)/.test(name))) continue;
    all++;
    const [first] = stack;
    // What the engine does itself belongs to whoever asked for it.
    const owner = stack.find(({ file }) => file !== 'engine');
    if (first)
      add(counts.self, first.file === 'engine' && owner ? `${first.name} < ${owner.name}` : first.name);
    if (owner) add(counts.libraries, owner.library);
    for (const name of new Set(stack.map(({ name }) => name))) add(counts.total, name);
    for (const library of new Set(stack.map(({ library }) => library))) add(counts.inLibraries, library);
  }
  const print = (title: string, of: Map<string, number>, most = top) => {
    console.log(`\n${title} (${all} samples)`);
    for (const [name, count] of [...of].sort((a, b) => b[1] - a[1]).slice(0, most))
      console.log(`${((100 * count) / all).toFixed(1).padStart(5)} %  ${name}`);
  };
  print('by library', counts.libraries, 14);
  print('by library with what it calls', counts.inLibraries, 14);
  print('by function', counts.self);
  print('by function with what it calls', counts.total, 2 * top);
}
