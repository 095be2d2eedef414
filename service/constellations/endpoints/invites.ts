/*
 * Handles two ways into a constellation: links that anybody with the code can use, and invites
 * addressed to one person. Links live on their constellation and are found by going through all
 * constellations, then checked for expiry and uses each time. Personal invites are also kept on
 * the constellation, and the invited person hears of them live. Making either, and listing or
 * deleting links, goes through inviting, which demands the 'invite' permission.
 */
import { randomBytes } from 'node:crypto';
import type { Context } from 'hono';
import type { InviteLink } from '@/core/constellationRecords';
import { LINK_LIFETIMES } from '@/rules/constellations';
import { guests } from '../../people/friendships';
import type { Account } from '../../people/state';
import { peopleOf, personOf } from '../../people/views';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse } from '../../server/http';
import { newId } from '../../server/ids';
import { stamp } from '../../server/time';
import { inside, may } from '../access';
import { admit } from '../members';
import type { Constellation } from '../state';
import { detailOf, entryOf, inviteOf } from '../views';

const DEAD_LINK = "This invite has expired or doesn't work any more.";

/** Links that lead into a constellation, and invites to single people. */
export const invites: Family = (app, service) => {
  const { state, live } = service;

  // Null means no limit. A link with maxUses 5 works while uses is 0 to 4 and stops once the fifth
  // person has joined.
  const working = ({ expiresAt, maxUses, uses }: Constellation['links'][number]) =>
    (expiresAt === null || Date.parse(expiresAt) > Date.now()) && (maxUses === null || uses < maxUses);

  // Unknown, expired and used-up codes all end in the same 404, so callers get a link that works
  // or none.
  function linkCalled(code: string) {
    for (const cx of state.constellations.values()) {
      const link = cx.links.find((one) => one.code === code);
      if (link && working(link)) return { cx, link };
    }
    return refuse(404, DEAD_LINK);
  }

  app.get('/constellations/links/:code', (c) => {
    const { me } = signedIn(c, service);
    const { cx, link } = linkCalled(c.req.param('code'));
    // Null when peopleOf has nobody to give for the maker.
    const [by = null] = peopleOf(service, [link.byId], me);
    return c.json({ constellation: entryOf(service, cx, me), by, expiresAt: link.expiresAt });
  });

  app.post('/constellations/links/:code/join', (c) => {
    const { me } = signedIn(c, service);
    const { cx, link } = linkCalled(c.req.param('code'));
    // Members who open the link again get the constellation without spending a use.
    if (!cx.members.has(me.id)) {
      admit(service, cx, me);
      // Counted after admit, so a refusal there costs the link nothing.
      link.uses++;
    }
    return c.json({ constellation: detailOf(service, cx, me) });
  });

  function inviting(c: Context) {
    const { me, cx } = inside(c, service);
    if (!may(cx, me.id, 'invite')) refuse(403, `You can't invite people to ${cx.name}.`);
    return { me, cx };
  }

  // Puts a person, as the viewer sees them, in the place of the maker's bare id.
  const shown = ({ byId, ...link }: Constellation['links'][number], me: Account): InviteLink => ({
    ...link,
    createdBy: peopleOf(service, [byId], me)[0] ?? null,
  });

  app.get('/constellations/:cid/links', (c) => {
    const { me, cx } = inviting(c);
    // Links that ran out stay stored and are only left out of the list.
    return c.json({ links: cx.links.filter(working).map((link) => shown(link, me)) });
  });

  app.post('/constellations/:cid/links', async (c) => {
    const { lifetime, maxUses } = await fields(c);
    const { me, cx } = inviting(c);
    const span = LINK_LIFETIMES.find(({ id }) => id === lifetime);
    if (!span) return refuse(400, 'Choose how long the link works.');
    const link = {
      id: newId(),
      code: randomBytes(5).toString('hex'),
      uses: 0,
      maxUses: typeof maxUses === 'number' ? maxUses : null,
      expiresAt: span.ms === null ? null : stamp(Date.now() + span.ms),
      createdAt: stamp(),
      byId: me.id,
    };
    // Put in front, so the list runs from the newest link to the oldest.
    cx.links.unshift(link);
    return c.json({ link: shown(link, me) });
  });

  app.delete('/constellations/:cid/links/:id', (c) => {
    const { cx } = inviting(c);
    cx.links = cx.links.filter(({ id }) => id !== c.req.param('id'));
    return done(c);
  });

  // Invites to single people

  app.post('/constellations/:cid/invites', async (c) => {
    const form = await fields(c);
    const { me, cx } = inviting(c);
    const userIds = guests(service, me, form.userIds);
    const [banned] = peopleOf(
      service,
      userIds.filter((id) => cx.bans.has(id)),
      me,
    );
    // Refuses the whole request before any invite is stored, and names only the first banned
    // person.
    if (banned) refuse(403, `${banned.displayName} was banned from ${cx.name}.`);
    for (const userId of userIds) {
      // Invites pushed earlier in this loop count too, so an id that comes twice is invited once.
      const isKnown = cx.members.has(userId) || cx.invites.some((invite) => invite.userId === userId);
      if (isKnown) continue;
      const invite = { id: newId(), userId, byId: me.id };
      cx.invites.push(invite);
      // The inviter is described for the invited person, not for the caller.
      const by = personOf(me, state.accounts.get(userId));
      live.emit([userId], 'constellation:invited', { invite: inviteOf(cx, invite.id, by) });
    }
    return done(c);
  });

  app.post('/constellations/invites/:id/dismiss', (c) => {
    const { me } = signedIn(c, service);
    for (const cx of state.constellations.values()) {
      // Drops an invite only if both its id and its person match, so somebody else's invite stays.
      // An unknown id is still answered as done.
      cx.invites = cx.invites.filter(({ id, userId }) => id !== c.req.param('id') || userId !== me.id);
    }
    live.emit([me.id], 'constellations:changed');
    return done(c);
  });
};
