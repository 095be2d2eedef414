/*
 * Starts, lists, changes, syncs and removes the links between an account and its accounts on other
 * sites, and shows friends' live streams. Linking starts here with a one-time entry in
 * `state.siteLinks`, and the client is sent to a page whose address carries the code. Requests
 * about an existing link go through `mine`, which refuses when there is none.
 */
import { randomBytes } from 'node:crypto';
import type { Context } from 'hono';
import type { ConnectionsList } from '@/core/records';
import { isObject, isOneOf } from '@/rules';
import { CONNECTION_NAMES, CONNECTION_PROVIDERS } from '@/rules/connections';
import type { FriendStream } from '@/rules/constellationPayloads';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse } from '../../server/http';
import { changeSettings, connectionOf, connectionView, showsLive, sync, unlink } from '../connections';
import { account, friendsOf } from '../views';

/** The accounts on other sites that somebody has linked, and what friends see of their streams. */
export const linkedAccounts: Family = (app, service) => {
  const { settings, state } = service;

  app.get('/connections/friends-live', (c) => {
    const { me } = signedIn(c, service);
    const streams = friendsOf(service, me).flatMap((friend) => {
      // Each stream is judged by its own source, so a friend may show one site and keep another
      // hidden.
      const shown = friend.streams.filter(({ source }) => showsLive(friend, source));
      return shown.map((stream): FriendStream => ({ userId: friend.id, ...stream }));
    });
    // Muted friends' streams are still in the list; the ids go along so the client can tell them
    // apart.
    return c.json({ streams, mutedLive: [...me.mutedLive] });
  });

  app.put('/connections/muted-live/:id', async (c) => {
    const { me } = signedIn(c, service);
    const { id } = account(service, c.req.param('id'));
    const { muted } = await fields(c);
    // Only muting needs a friendship. Unmuting works after it has ended, so no entry gets stuck.
    if (muted === true && !me.friends.has(id)) refuse(403, "You aren't friends.");
    if (muted === true) me.mutedLive.add(id);
    else me.mutedLive.delete(id);
    service.live.emit([me.id], 'account:changed');
    return done(c);
  });

  app.get('/connections', (c) => {
    const { me } = signedIn(c, service);
    const accounts = me.connections.map((connection) => connectionView(me, connection));
    return c.json({ accounts, available: settings.linking } satisfies ConnectionsList);
  });

  app.post('/connections/:site/start', (c) => {
    const { me } = signedIn(c, service);
    const site = c.req.param('site');
    // The name is checked first, so that `settings.linking` is only read for a known site. A known
    // site that is switched off gets the same answer as an unknown one.
    if (!isOneOf(CONNECTION_PROVIDERS, site) || !settings.linking[site]) {
      return refuse(404, "That site can't be linked here.");
    }
    // Sixteen random bytes make 22 characters that can go in an address without escaping.
    const code = randomBytes(16).toString('base64url');
    // The entry ties the code to this account, site and end time, as the address itself names none
    // of them.
    state.siteLinks.set(code, { userId: me.id, provider: site, endsAt: Date.now() + settings.codeMs });
    return c.json({ url: `${new URL(c.req.url).origin}/outside/link/${code}` });
  });

  function mine(c: Context) {
    const { me } = signedIn(c, service);
    // The sync route has no `:site` in its path, so it falls back to Steam.
    const site = c.req.param('site') ?? 'steam';
    const name = isOneOf(CONNECTION_PROVIDERS, site) ? CONNECTION_NAMES[site] : 'That site';
    return { me, connection: connectionOf(me, site) ?? refuse(404, `${name} isn't linked any more.`) };
  }

  app.post('/connections/steam/sync', (c) => {
    const { me, connection } = mine(c);
    return c.json({ count: sync(service, me, connection) });
  });

  app.patch('/connections/:site', async (c) => {
    // Inside this handler `settings` means the client's changes and hides the service's own
    // settings.
    const { settings } = await fields(c);
    const { me, connection } = mine(c);
    if (!isObject(settings)) return refuse(400, 'Say what to change.');
    changeSettings(service, me, connection, settings);
    return c.json({ account: connectionView(me, connection) });
  });

  app.delete('/connections/:site', (c) => {
    const { me, connection } = mine(c);
    unlink(service, me, connection);
    return done(c);
  });
};
