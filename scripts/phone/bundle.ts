import { execFileSync } from 'node:child_process';
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/** Stands in the bundle for the service's address: the same every time, so that most of the last build can be kept. */
export const SERVER = 'http://quivel.test';

/** What phones run, as one script, and from where in the sources it comes. */
export function buildBundle() {
  const folder = mkdtempSync(join(tmpdir(), 'quivel-phone-'));
  const build = 'expo export -p android --no-bytecode --no-minify --source-maps --output-dir'.split(' ');
  try {
    execFileSync('npx', [...build, folder], {
      env: { ...process.env, EXPO_PUBLIC_SERVER_URL: SERVER },
      stdio: 'pipe',
      encoding: 'utf8',
    });
    const scripts = join(folder, '_expo/static/js/android');
    const [name = ''] = readdirSync(scripts).filter((name) => name.endsWith('.js'));
    const [code = '', map = ''] = [name, `${name}.map`].map((name) =>
      readFileSync(join(scripts, name), 'utf8'),
    );
    // A phone reports a part that can't be loaded, and goes on. Here that's thrown.
    const guard = 'function guardedLoadModule(moduleId, module) {';
    return { code: code.replace(guard, `${guard} return loadModuleImplementation(moduleId, module);`), map };
  } finally {
    rmSync(folder, { recursive: true });
  }
}
