const LIST = '@legendapp/list/react-native.mjs';

/**
 * What takes most of a phone's time in libraries, and isn't needed. `npm run bench -- Phone` tells whether they do so
 * themselves by now. For each file: its own variables, and what its functions begin with.
 */
const ADDED = {
  /**
   * After each change, React 19.2 looks for each part that has nothing to draw whether a context above it has changed:
   * up through three hundred levels, some hundred times a change, and on a phone that's a quarter of the time to show a
   * message. In most changes no context has changed at all. So it notes that, and looks only then.
   */
  'ReactFabric-prod.js': {
    variable: 'let hasNewContext = false',
    prepareFreshStack: 'hasNewContext = false',
    pushProvider: `if (providerFiber.type === context && providerFiber.alternate !== null)
      hasNewContext ||= !Object.is(providerFiber.alternate.memoizedProps.value, nextValue)`,
    propagateParentContextChanges: 'if (!hasNewContext) return',
  },
  /**
   * For each screen that opens, Expo's router makes the patterns of all addresses anew, because their order depends on
   * where one is. Of that, only the groups of routes count, as "(tabs)", which are few: it keeps the patterns of each.
   */
  'expo-router/build/fork/getStateFromPath.js': {
    variable: 'let kept = {}',
    getConfigResources: `{
      if (kept.options !== options) kept = { options, patterns: {} };
      const groups = previousSegments.flatMap((name, at) => (name.startsWith('(') ? at + name : [])).join();
      return (kept.patterns[groups] ??= prepareConfigResources(options, previousSegments));
    }`,
  },
  /**
   * Whoever opens a screen had React draw the router's outermost part once, only to hear of it afterwards. The screen
   * opens as late as before: once all is done that belongs to the touch.
   */
  'expo-router/build/imperative-api.js': {
    useImperativeApiEmitter: `{
      const open = () => routing_1.routingQueue.run(ref);
      react_1.useEffect(() => {
        open();
        return routing_1.routingQueue.subscribe(() => queueMicrotask(open));
      }, [ref]);
      return null;
    }`,
  },
  /**
   * What lists do for nothing, and React goes through some two hundred levels each time:
   * - A list remembers how high its rows are for the next time that it's opened, unless it has another `getItemType` by
   *   then: it wraps that anew each time, so it never remembered any, and drew half as many rows again as there is room for.
   * - Beside the places of the rows that it draws, it keeps twice as many for later, or thirty-two in all. Half as many
   *   again are enough, as whenever it needs more.
   * - Its height is drawn anew whenever that changes, and was also animated: a frame later, all was drawn once more.
   * - A row that the list scrolled to was told that it no longer sticks, though it never did, and measured again.
   * - For each row that joins, it reckons how much room is left above them all, also once they fill the screen.
   * - It sets what is set already, which React only finds out by drawing it: when it's laid out, and once it's shown.
   * - One that opens at its end stays out of sight for a frame after the phone said that it's there. If it began there,
   *   it also scrolled back and forth to hear that once more.
   *
   * And what they miss: a phone scrolls before it shows what was drawn with that, so a list asks again if it came less
   * far. One that has never scrolled didn't, and the message that first outgrew the screen stayed half below its edge.
   */
  [LIST]: {
    checkFinishedScroll: `if (!options && ctx.state.scrollingTo?.isInitialScroll)
      return checkFinishedScrollFrame(ctx)`,
    checkFinishedScrollFallback: `{
      const { lastNativeScroll, scrollingTo } = ctx.state;
      if (scrollingTo?.isInitialScroll && Math.abs(lastNativeScroll - scrollingTo.targetOffset) < 1)
        initialScrollCompletion.markSilentInitialScrollRetry(ctx.state);
    }`,
    getInputs: 'ctx = { ...ctx, state: { props: { ...ctx.state.props, getItemType: null } } }',
    getInitialContainerPoolSize: 'return getExpandedContainerPoolSize(dataLength, numContainers)',
    useValue$: `if (key === 'totalSize') return useArr$([key])[0] ?? 0`,
    handleStickyRecycling: `for (const at of ctx.state.stickyContainerPool)
      if (!peek$(ctx, 'containerSticky' + at)) ctx.values.set('containerSticky' + at, false)`,
    handleLayout: 'if (ctx.state.lastLayout) setCanRender = () => {}',
    reissueClampedNativeEndScroll: 'ctx.state.lastNativeScroll ??= 0',
    updateContentMetricsState: `if (ctx.state.totalSize > ctx.state.scrollLength && !peek$(ctx, 'alignItemsAtEndPadding'))
      return`,
    useFreshDataTransitionVisibility: `{
      const [drawn, setDrawn] = useState(transitionEpoch);
      useLayoutEffect(() => {
        if (drawn !== transitionEpoch) setDrawn(transitionEpoch);
      }, [drawn, transitionEpoch]);
      return readyToRender && drawn === transitionEpoch;
    }`,
  },
  /** Each color of each view is read by up to nine regular expressions, though an app has a few hundred colors. */
  'react-native/Libraries/StyleSheet/normalizeColor.js': {
    variable: 'const kept = Object.create(null)',
    normalizeColor: `if (typeof color === 'string') return (kept[color] ??= _normalizeColor(color))`,
  },
  /** The same for shadows: the night's golden stars have one each, and so has every face in a row. */
  'react-native/Libraries/StyleSheet/processBoxShadow.js': {
    variable: 'const kept = Object.create(null)',
    processBoxShadow: `if (typeof rawBoxShadows === 'string')
      return (kept[rawBoxShadows] ??= processBoxShadow(parseBoxShadowString(rawBoxShadows)))`,
  },
};

/** What React Native's `View` translates for the phone, or gives a second name. */
const TRANSLATED = /^(aria-.*|accessibilityState|accessibilityValue|id|tabIndex)$/;

const OWN_SOURCES = `${__dirname}/src/`;

/**
 * Each `View` is two levels for React: one that looks whether there is something to translate, and the phone's own,
 * which is enough for most.
 */
function takeNativeViews(program, types, filename) {
  if (filename.endsWith(LIST)) {
    const { path } = program.scope.getBinding('View$1');
    path.node.imported.name = 'unstable_NativeView';
  }
  if (!filename.startsWith(OWN_SOURCES)) return;
  const views = program.scope.getBinding('View');
  if (views?.path.parent.source?.value !== 'react-native') return;
  const isPlain = ({ attributes = [] }) =>
    attributes.every(({ type, name }) => type === 'JSXAttribute' && !TRANSLATED.test(name.name));
  const name = program.scope.generateUid('NativeView');
  let isUsed = false;
  for (const { parentPath, parent } of views.referencePaths) {
    if (parent.type !== 'JSXOpeningElement' || !isPlain(parent)) continue;
    const element = parentPath.parent;
    element.openingElement.name = types.jsxIdentifier(name);
    if (element.closingElement) element.closingElement.name = types.jsxIdentifier(name);
    isUsed = true;
  }
  if (!isUsed) return;
  const imported = types.importSpecifier(types.identifier(name), types.identifier('unstable_NativeView'));
  program.unshiftContainer('body', types.importDeclaration([imported], types.stringLiteral('react-native')));
  // Without it, an import that nobody is known to use is left out.
  program.scope.crawl();
}

module.exports = ({ template, types }) => ({
  visitor: {
    Program(program, { filename = '', file: { opts } }) {
      // Tests look for a `View`.
      if (opts.envName !== 'test') takeNativeViews(program, types, filename);
      const file = Object.keys(ADDED).find((name) => filename.endsWith(name));
      if (!file) return;
      const { variable, ...beginnings } = ADDED[file];
      const functions = program
        .get('body')
        .map((path) => (path.isExportDefaultDeclaration() ? path.get('declaration') : path))
        .filter((path) => path.isFunctionDeclaration());
      for (const [name, added] of Object.entries(beginnings)) {
        const found = functions.find(({ node }) => node.id.name === name);
        if (!found) throw new Error(`${file} has no ${name} any more: see ${__filename}`);
        found.get('body').unshiftContainer('body', template.statement.ast(added));
      }
      if (variable) program.unshiftContainer('body', template.statement.ast(variable));
    },
  },
});
