const kept = new Map();
globalThis.localStorage = {
  getItem: (key) => kept.get(key) ?? null,
  setItem: (key, value) => kept.set(key, String(value)),
  removeItem: (key) => kept.delete(key),
  clear: () => kept.clear(),
};

// What a client does every few minutes, or seconds later, keeps no test run from its end.
for (const name of ['setTimeout', 'setInterval']) {
  const real = globalThis[name];
  const start = (run, ms, ...given) => {
    const timer = real(run, ms, ...given);
    return ms >= 4000 ? timer.unref() : timer;
  };
  globalThis[name] = Object.assign(start, real);
}
