import { execFile } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompressSync, constants } from 'node:zlib';

export const DIST = 'dist';
const STAMP = join(DIST, '.built-from');
const SOURCES = [
  'src',
  'assets',
  'public',
  'app.json',
  'babel.config.js',
  'quicker.babel.js',
  'metro.config.js',
  'package-lock.json',
];

/** Without a server of its own, the build asks the local service for what other hosts would give. */
export const buildSettings = () =>
  process.env.EXPO_PUBLIC_SERVER_URL
    ? process.env
    : { EXPO_PUBLIC_GIF_MEDIA_URL: '', EXPO_PUBLIC_VIDEO_PICTURES_URL: '', ...process.env };

/** Changes with every file and build setting that the client is made from. */
export function fingerprint() {
  const hash = createHash('sha256');
  const add = (path: string) => {
    const stat = statSync(path, { throwIfNoEntry: false });
    if (stat?.isDirectory()) for (const name of readdirSync(path).sort()) add(join(path, name));
    else if (stat) hash.update(path).update(readFileSync(path));
  };
  SOURCES.forEach(add);
  for (const [name, value] of Object.entries(buildSettings()).sort())
    if (name.startsWith('EXPO_PUBLIC_')) hash.update(`${name}=${value}`);
  return hash.digest('hex');
}

/** Text files that a browser loads get a smaller copy beside them, which the service hands out. */
function compress() {
  // One step below the best, which takes twice as long for 2 % less.
  const params = { [constants.BROTLI_PARAM_QUALITY]: 10, [constants.BROTLI_PARAM_LGWIN]: 22 };
  for (const name of readdirSync(DIST, { recursive: true, encoding: 'utf8' })) {
    if (!/\.(js|css|html|svg)$/.test(name)) continue;
    const file = join(DIST, name);
    writeFileSync(`${file}.br`, brotliCompressSync(readFileSync(file), { params }));
  }
}

/** Builds the client for the browser into `dist`, unless what stands there is up to date. */
export async function buildPages(): Promise<boolean> {
  const now = fingerprint();
  if (existsSync(STAMP) && readFileSync(STAMP, 'utf8') === now) return true;
  console.log('Building the client for the browser…');
  const build = ['expo', 'export', '-p', 'web', '--output-dir', DIST];
  try {
    await promisify(execFile)('npx', build, { env: buildSettings(), maxBuffer: 1e8 });
  } catch (error) {
    const { stdout, stderr } = error as { stdout: string; stderr: string };
    console.error(`${stdout}${stderr}\nThe browser build failed; the reason stands above.`);
    return false;
  }
  compress();
  writeFileSync(STAMP, now);
  return true;
}
