/*
 * Runs the React Compiler over the TypeScript files under src, tests excepted, and fails if it
 * reports a compile error in one that isn't listed as left out.
 */
import { readdirSync } from 'node:fs';
import { transformFileSync } from '@babel/core';

/** Seldom drawn, and plainer as they are. */
const LEFT_OUT = ['messages/viewer/useViewerMotion.ts', 'shell/tabs/TabsLayout.tsx', 'ui/reorder/useDrag.ts'];

test('the React Compiler takes all components and hooks: others are drawn anew for everything', () => {
  const skipped: Record<string, string> = {};
  for (const file of readdirSync('src', { recursive: true, encoding: 'utf8' }).sort()) {
    if (!/(?<!\.test)\.tsx?$/.test(file)) continue;
    const logEvent = (_: string, { kind, detail }: { kind: string; detail?: object }) => {
      if (kind === 'CompileError') skipped[file] = JSON.stringify(detail);
    };
    // No output is generated, as only the logged events count.
    transformFileSync(`src/${file}`, {
      code: false,
      configFile: false,
      parserOpts: { plugins: ['typescript', 'jsx'] },
      plugins: [['babel-plugin-react-compiler', { target: '19', logger: { logEvent } }]],
    });
  }
  for (const file of LEFT_OUT) delete skipped[file];
  // Comparing the whole record makes a failure show each file with its reason.
  expect(skipped).toEqual({});
}, 300_000);
