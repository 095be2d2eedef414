/*
 * Middleware that refuses calls during a pause or from outdated clients, and the `/status` route
 * that tells of the pause; both read the settings anew on each call.
 */
import type { MiddlewareHandler } from 'hono';
import type { Family, Service } from './frame';
import { refuse } from './http';
import { isOlder } from './live';

/** While the service is paused, or for a client that is too old, nothing else is answered. */
export const gate =
  ({ settings }: Service): MiddlewareHandler =>
  async (c, next) => {
    // These paths stay open during a pause, or no test could end it through the controls.
    if (/^\/(status$|_controls\/)/.test(c.req.path)) return next();
    if (settings.paused) {
      refuse(503, settings.paused.message ?? 'Quivel is taking a short break.', {
        error: 'paused',
        ...settings.paused,
      });
    }
    const version = c.req.header('X-Quivel-Version');
    // A call without the version header passes.
    if (version && settings.leastVersion && isOlder(version, settings.leastVersion)) {
      refuse(426, 'This version of Quivel is too old. Please update it.', {
        error: 'update_required',
        minVersion: settings.leastVersion,
      });
    }
    return next();
  };

export const status: Family = (app, { settings }) => {
  app.get('/status', (c) => c.json({ paused: !!settings.paused, ...settings.paused }));
};
