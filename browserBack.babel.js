/**
 * In a browser, Expo's router counts by itself at which of its addresses one is. It misses the steps of the browser's
 * own Back and Forward, and the app's next way back led too far: out of the app, and out of a call.
 */
const FILE = 'expo-router/build/fork/createMemoryHistory.js';
const ADDED = `window.addEventListener('popstate', () => {
  index = Math.max(items.findIndex(({ id }) => id === window.history.state?.id), 0);
})`;

module.exports = ({ template }) => ({
  visitor: {
    FunctionDeclaration(path, { filename = '' }) {
      if (!filename.endsWith(FILE) || path.node.id.name !== 'createMemoryHistory') return;
      path.get('body').unshiftContainer('body', template.statement.ast(ADDED));
    },
  },
});
