import type { FriendStream } from '@/rules/constellationEvents';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse } from '../../server/http';
import { account } from '../views';

/** Nobody has linked an outside account, but some friends stream on one. */
export const linkedAccounts: Family = (app, service) => {
  const nothing = {
    '/connections': { accounts: [], available: { twitch: false, kick: false, steam: false } },
    '/account/game-links': { servers: [] },
    '/account/connected-apps': { apps: [] },
  };
  for (const [path, answer] of Object.entries(nothing)) {
    app.get(path, (c) => {
      signedIn(c, service);
      return c.json(answer);
    });
  }

  app.get('/connections/friends-live', (c) => {
    const { me } = signedIn(c, service);
    const streams = [...me.friends].flatMap((id) =>
      account(service, id).streams.map((stream): FriendStream => ({ userId: id, ...stream })),
    );
    return c.json({ streams, mutedLive: [...me.mutedLive] });
  });

  app.put('/connections/muted-live/:id', async (c) => {
    const { me } = signedIn(c, service);
    const { id } = account(service, c.req.param('id'));
    const { muted } = await fields(c);
    if (muted === true && !me.friends.has(id)) refuse(403, "You aren't friends.");
    if (muted === true) me.mutedLive.add(id);
    else me.mutedLive.delete(id);
    return done(c);
  });
};
