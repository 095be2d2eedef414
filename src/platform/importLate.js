const importPart = require('expo/internal/async-require-module');

// What late parts share. In a browser it waits in the page: scripts/build.ts keeps it from being loaded at the start.
const shared = globalThis.document?.querySelector('script[type="shared"]')?.src;
let isSharedThere = !shared;

/** What Metro makes of `import()`: the first part that is loaded late brings along what all of them share. */
async function importLate(id, paths, name) {
  if (!isSharedThere) {
    // The part itself is fetched meanwhile, but may only run afterwards.
    const link = { rel: 'preload', as: 'script', href: paths?.[id] };
    if (link.href) document.head.append(Object.assign(document.createElement('link'), link));
    await globalThis.__loadBundleAsync(shared);
    isSharedThere = true;
  }
  return importPart(id, paths, name);
}

module.exports = Object.assign(importLate, importPart);
