import { execFileSync } from 'node:child_process';
import { chmodSync, existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliDecompressSync } from 'node:zlib';
import { transformSync } from '@babel/core';
import { build, type Plugin } from 'esbuild';
import { fingerprint } from '../build';
import { buildBundle } from '../phone/bundle';

/** Makes what a phone's engine runs: the app as a release has it, and the stand-ins for the phone around it. */

const HERE = 'scripts/engine';
/** `BUILT=folder` keeps a build apart, and is taken as it is the next time: to compare with. */
const BUILT = process.env.BUILT ?? 'dist-phone';
const at = (name: string) => join(BUILT, name);
export const FILES = {
  host: at('host'),
  app: at('app.js.hbc'),
  standIns: at('standIns.js.hbc'),
  maps: [at('app.js.hbc.map'), at('app.js.map')],
};

function compile(name: string, code: string) {
  writeFileSync(at(name), code);
  const compiler = 'node_modules/hermes-compiler/hermesc/linux64-bin/hermesc';
  const settings = ['-O', '-w', '-emit-binary', '-output-source-map', '-out', at(`${name}.hbc`), at(name)];
  execFileSync(compiler, settings, { stdio: 'pipe' });
}

/** Counts how often React goes through the tree, and which components it draws. */
function counted(code: string) {
  const count = (name: string) => `var C=globalThis.COUNTS??={},N=${name};C[N]=-~C[N];`;
  const named = "typeof Component==='function'&&(Component.displayName||Component.name)||'(unnamed)'";
  return code
    .replace(/function renderRootSync\([^)]*\) \{/, (start) => start + count("'(all passes)'"))
    .replace(/function renderWithHooks\([^)]*\) \{/, (start) => start + count(named));
}

/** In the engine there is neither Node nor WebAssembly, and only one world. */
const PLAYED_BY: Record<string, string> = {
  'node:vm': 'globals',
  'node:crypto': 'globals',
  './layout': 'layout',
  './motion': 'unplayed',
  './calls': 'unplayed',
};
const standIns: Plugin = {
  name: 'stand-ins',
  setup: ({ onResolve }) =>
    onResolve({ filter: new RegExp(`^(${Object.keys(PLAYED_BY).join('|')})$`) }, ({ path }) => ({
      path: join(process.cwd(), HERE, 'inside', `${PLAYED_BY[path]}.ts`),
    })),
};

export async function buildForEngine() {
  mkdirSync(BUILT, { recursive: true });
  const stamp = at(`.built-from`);
  const now = fingerprint() + (process.env.COUNTED ?? '');
  if (!existsSync(stamp) || !(process.env.BUILT || readFileSync(stamp, 'utf8') === now)) {
    console.log('Building the client for the phone…');
    const { code, map } = buildBundle();
    writeFileSync(at('app.js.map'), map);
    compile('app.js', process.env.COUNTED ? counted(code) : code);
    writeFileSync(stamp, now);
  }
  writeFileSync(FILES.host, brotliDecompressSync(readFileSync(join(HERE, 'host.br'))));
  chmodSync(FILES.host, 0o755);
  const { outputFiles } = await build({
    entryPoints: [join(HERE, 'inside/main.ts')],
    bundle: true,
    write: false,
    inject: [join(HERE, 'inside/globals.ts')],
    define: { 'process.env': '{}' },
    plugins: [standIns],
    target: 'es2022',
    format: 'iife',
    logLevel: 'error',
  });
  // Written as Metro writes the app.
  const presets = ['babel-preset-expo/build/configs/hermes-v1'];
  const written = transformSync(outputFiles[0]?.text ?? '', { presets, configFile: false, babelrc: false });
  compile('standIns.js', written?.code ?? '');
}
