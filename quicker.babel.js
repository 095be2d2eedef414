const { createHash } = require('node:crypto');

/**
 * What takes most of a phone's time in libraries, and isn't needed: a chat that is opened again is there after 24 ms of
 * the phone's thread and not after 41 (`npm run bench -- Phone`). For each file: its own variables, and what its functions
 * begin with, after a hash of each function as it was when that was written. What showed no gain isn't here.
 */
const ADDED = {
  /**
   * After each change, React 19.2 looks for each part that has nothing to draw whether a context above it has changed:
   * up through three hundred levels, some hundred times a change. In most changes no context has changed at all. So it
   * notes that, and looks only then. A message that arrives takes a quarter less.
   */
  'ReactFabric-prod.js': {
    variable: 'let hasNewContext = false',
    prepareFreshStack: ['28e7c70b', 'hasNewContext = false'],
    pushProvider: [
      '6dd375df',
      `if (providerFiber.type === context && providerFiber.alternate !== null)
        hasNewContext ||= !Object.is(providerFiber.alternate.memoizedProps.value, nextValue)`,
    ],
    propagateParentContextChanges: ['6c89a59b', 'if (!hasNewContext) return'],
  },
  /**
   * For each screen that opens, Expo's router makes the patterns of all addresses anew, because their order depends on
   * where one is. Of that, only the groups of routes count, as "(tabs)", which are few: it keeps the patterns of each. A
   * screen opens a tenth quicker.
   */
  'expo-router/build/fork/getStateFromPath.js': {
    variable: 'let kept = {}',
    getConfigResources: [
      '46d2c0a9',
      `{
        if (kept.options !== options) kept = { options, patterns: {} };
        const groups = previousSegments.flatMap((name, at) => (name.startsWith('(') ? at + name : [])).join();
        return (kept.patterns[groups] ??= prepareConfigResources(options, previousSegments));
      }`,
    ],
  },
  '@legendapp/list/react-native.mjs': {
    /**
     * A list remembers how high its rows are for the next time that it's opened, unless it has another `getItemType` by
     * then: it wraps that anew each time, so it never remembered any, and drew half as many rows again as there is room
     * for. A chat opens a sixth quicker when it's opened again.
     */
    getInputs: ['72f3a935', 'ctx = { ...ctx, state: { props: { ...ctx.state.props, getItemType: null } } }'],
    /**
     * A row that the list scrolled to was told that it no longer sticks, though it never did, and was measured again: a
     * sixth of the work for a message that arrives.
     */
    handleStickyRecycling: [
      '30e63b7c',
      `for (const at of ctx.state.stickyContainerPool)
        if (!peek$(ctx, 'containerSticky' + at)) ctx.values.set('containerSticky' + at, false)`,
    ],
    /**
     * No gain, but a fault that one sees: a phone scrolls before it shows what was drawn with that, so a list asks again
     * if it came less far. One that has never scrolled didn't, and the message that first outgrew the screen stayed half
     * below its edge.
     */
    reissueClampedNativeEndScroll: ['52bebac8', 'ctx.state.lastNativeScroll ??= 0'],
  },
};

const hashOf = (text) => createHash('sha256').update(text).digest('hex').slice(0, 8);

module.exports = ({ template }) => ({
  visitor: {
    Program(program, { filename = '', file: { code } }) {
      const file = Object.keys(ADDED).find((name) => filename.endsWith(name));
      if (!file) return;
      const { variable, ...functions } = ADDED[file];
      const there = program
        .get('body')
        .map((path) => (path.isExportDefaultDeclaration() ? path.get('declaration') : path))
        .filter((path) => path.isFunctionDeclaration());
      for (const [name, [hash, added]] of Object.entries(functions)) {
        const found = there.find(({ node }) => node.id.name === name);
        const now = found && hashOf(code.slice(found.node.start, found.node.end));
        if (now !== hash) {
          const what = now
            ? `has changed. If what is added there still holds, write '${now}' for '${hash}', else`
            : 'is gone:';
          throw new Error(`${file}: ${name} ${what} take it out of ${__filename}. The app works without it.`);
        }
        found.get('body').unshiftContainer('body', template.statement.ast(added));
      }
      if (variable) program.unshiftContainer('body', template.statement.ast(variable));
    },
  },
});
