import type { Context } from 'hono';
import type { Permission } from '@/rules/constellations';
import { MODERATION_REASON_MAX } from '@/rules/constellations';
import { peopleOf } from '../../people/views';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textOf } from '../../server/http';
import { stamp } from '../../server/time';
import { constellationOf, may, memberBelow } from '../access';
import { admit, quit } from '../members';
import { tellMembers } from '../nebulas';
import { detailOf } from '../views';

/** Who is let in, and who has to go. */
export const moderating: Family = (app, service) => {
  const { state, live } = service;

  function deciding(c: Context, permission: Permission) {
    const { me } = signedIn(c, service);
    const { cx } = constellationOf(service, c.req.param('cid') ?? '', me);
    if (!may(cx, me.id, permission)) refuse(403, `You can't do that in ${cx.name}.`);
    const answer = () => c.json({ constellation: detailOf(service, cx, me) });
    return { me, cx, answer };
  }

  app.get('/constellations/:cid/requests', (c) => {
    const { me, cx } = deciding(c, 'approveRequests');
    const requests = [...cx.requests].flatMap(([userId, request]) =>
      peopleOf(service, [userId], me).map((user) => ({ user, ...request })),
    );
    return c.json({ requests });
  });

  app.post('/constellations/:cid/requests/:userId/:answer{approve|deny}', (c) => {
    const { cx, answer } = deciding(c, 'approveRequests');
    const asking = state.accounts.get(c.req.param('userId'));
    if (!asking || !cx.requests.has(asking.id)) return refuse(404, 'That request is gone.');
    if (c.req.param('answer') === 'approve') admit(service, cx, asking);
    else {
      cx.requests.delete(asking.id);
      tellMembers(service, cx);
    }
    live.emit([asking.id], 'constellations:changed');
    return answer();
  });

  for (const [way, permission, reason] of [
    ['kick', 'timeoutKick', 'kicked'],
    ['ban', 'ban', 'banned'],
  ] as const) {
    app.post(`/constellations/:cid/members/:userId/${way}`, async (c) => {
      const why = textOf((await fields(c)).reason).trim();
      const { me, cx, answer } = deciding(c, permission);
      const other = memberBelow(service, cx, me, c.req.param('userId'));
      if (why.length > MODERATION_REASON_MAX) {
        refuse(400, `Reasons can be at most ${MODERATION_REASON_MAX} characters.`);
      }
      if (way === 'ban') cx.bans.set(other.id, { byId: me.id, reason: why || null, createdAt: stamp() });
      live.emit([other.id], 'constellation:removed', { constellationId: cx.id, reason });
      quit(service, cx, other);
      return answer();
    });
  }

  app.get('/constellations/:cid/bans', (c) => {
    const { me, cx } = deciding(c, 'ban');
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
    const { cx } = deciding(c, 'ban');
    cx.bans.delete(c.req.param('userId'));
    return done(c);
  });
};
