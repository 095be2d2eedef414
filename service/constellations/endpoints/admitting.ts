/*
 * Lets those with the right permission answer requests to join, and list or lift bans. Every route
 * goes through managing first, which checks the permission it is given and supplies the person and
 * the constellation. Changes are made on the shared state and then written to the moderation log.
 */
import { peopleOf } from '../../people/views';
import type { Family } from '../../server/frame';
import { done, refuse } from '../../server/http';
import { managing } from '../managing';
import { admit } from '../members';
import { writeLog } from '../moderationLog';

/** Who is let in, and who has to stay out. */
export const admitting: Family = (app, service) => {
  const { state, live } = service;

  app.get('/constellations/:cid/requests', (c) => {
    const { me, cx } = managing(c, service, 'approveRequests');
    // A request whose account peopleOf finds nobody for adds an empty list, so it is left out.
    const requests = [...cx.requests].flatMap(([userId, request]) =>
      peopleOf(service, [userId], me).map((user) => ({ user, ...request })),
    );
    return c.json({ requests });
  });

  app.post('/constellations/:cid/requests/:userId/:answer{approve|deny}', (c) => {
    const { me, cx, changed } = managing(c, service, 'approveRequests');
    const asking = state.accounts.get(c.req.param('userId'));
    if (!asking || !cx.requests.has(asking.id)) return refuse(404, 'That request is gone.');
    const isLetIn = c.req.param('answer') === 'approve';
    if (isLetIn) admit(service, cx, asking);
    else cx.requests.delete(asking.id);
    writeLog(cx, isLetIn ? 'request_approved' : 'request_denied', me, asking);
    live.emit([asking.id], 'constellations:changed');
    return changed();
  });

  app.get('/constellations/:cid/bans', (c) => {
    const { me, cx } = managing(c, service, 'ban');
    // byId is taken out of the rest, so the answer carries the person instead of the bare id.
    const bans = [...cx.bans].flatMap(([userId, { byId, ...ban }]) =>
      peopleOf(service, [userId], me).map((user) => ({
        user,
        by: peopleOf(service, [byId], me)[0] ?? null,
        ...ban,
      })),
    );
    return c.json({ bans });
  });

  app.delete('/constellations/:cid/bans/:userId', (c) => {
    const { me, cx } = managing(c, service, 'ban');
    const id = c.req.param('userId');
    // delete is true only if there was a ban, so repeating the request logs nothing. The bare id
    // is enough here, even without an account.
    if (cx.bans.delete(id)) writeLog(cx, 'unbanned', me, { id });
    return done(c);
  });
};
