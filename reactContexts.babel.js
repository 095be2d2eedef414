/**
 * After each change, React 19.2 looks for each part that has nothing to draw whether a context above it has changed: up
 * through three hundred levels, some hundred times a change, and on a phone that's a quarter of the time to show a
 * message. In most changes no context has changed at all. So it notes that, and looks only then.
 *
 * It can go once React does so itself: `npm run bench -- Phone` tells.
 */
const ADDED = {
  prepareFreshStack: 'hasNewContext = false',
  pushProvider: `if (providerFiber.type === context && providerFiber.alternate !== null)
    hasNewContext ||= !Object.is(providerFiber.alternate.memoizedProps.value, nextValue)`,
  propagateParentContextChanges: 'if (!hasNewContext) return',
};

module.exports = ({ template }) => ({
  visitor: {
    Program(program, { filename = '' }) {
      if (!filename.endsWith('ReactFabric-prod.js')) return;
      const functions = program.get('body').filter((path) => path.isFunctionDeclaration());
      for (const [name, added] of Object.entries(ADDED)) {
        const found = functions.find(({ node }) => node.id.name === name);
        if (!found) throw new Error(`React has no ${name} any more: see ${__filename}`);
        found.get('body').unshiftContainer('body', template.statement.ast(added));
      }
      program.unshiftContainer('body', template.statement.ast('let hasNewContext = false'));
    },
  },
});
