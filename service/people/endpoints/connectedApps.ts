/*
 * Lists, previews, creates and removes the signed-in account's links to game servers, and lists
 * and removes its connected apps. Linking takes two requests that carry the same code: the preview
 * shows what would be joined, and the second resolves the code afresh before linking, since the
 * handlers remember nothing in between.
 */
import type { GameServerLink } from '@/core/records';
import { type Family, signedIn } from '../../server/frame';
import { done, fields } from '../../server/http';
import { joinWith, linkPlayer, previewOf, rolesThere } from '../gameLinks';

/** Game servers and apps that know somebody by their account here. */
export const connectedApps: Family = (app, service) => {
  app.get('/account/game-links', (c) => {
    const { me } = signedIn(c, service);
    // Roles come after the spread, so the freshly worked out ones win over any in the stored link.
    const servers = me.gameLinks.map(
      (link): GameServerLink => ({ ...link, roles: rolesThere(service, me, link.serverName) }),
    );
    return c.json({ servers });
  });

  app.post('/account/game-links/preview', async (c) => {
    const { me } = signedIn(c, service);
    const join = joinWith(service, me, (await fields(c)).code);
    return c.json({ preview: previewOf(service, me, join) });
  });

  app.post('/account/game-links', async (c) => {
    const { me } = signedIn(c, service);
    const join = joinWith(service, me, (await fields(c)).code);
    linkPlayer(service, me, join);
    return c.json({ serverName: join.serverName });
  });

  app.delete('/account/game-links/:id', (c) => {
    const { me } = signedIn(c, service);
    // An id that matches nothing leaves the list as it was and still succeeds.
    me.gameLinks = me.gameLinks.filter(({ id }) => id !== c.req.param('id'));
    return done(c);
  });

  app.get('/account/connected-apps', (c) => c.json({ apps: signedIn(c, service).me.apps }));

  app.delete('/account/connected-apps/:id', (c) => {
    const { me } = signedIn(c, service);
    me.apps = me.apps.filter(({ appId }) => appId !== c.req.param('id'));
    return done(c);
  });
};
