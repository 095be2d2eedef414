/**
 * Stands in a browser for what metro.config.js leaves out of the libraries. It can be imported, handed on and extended;
 * whoever calls or draws it is told what is missing.
 */
const leftOut = new Proxy(
  function leftOut() {
    throw new Error('metro.config.js leaves this part of a library out of the browser build.');
  },
  { get: (itself, name) => (typeof name === 'symbol' || name in itself ? itself[name] : leftOut) },
);

module.exports = leftOut;
