/*
 * Lets moderators change a member's roles, time them out, kick or ban them, and read the log of
 * it. Actions on a member go through managingMember, which checks the right and yields both
 * people, then change the constellation, write the log and finish with changed. A kick and a ban
 * share one handler and end in quit, while a timeout keeps the membership and takes the person out
 * of the constellation's calls a moment later.
 */
import { MODERATION_REASON_MAX, TIMEOUT_LENGTHS } from '@/rules/constellations';
import { showOut } from '../../calls/course';
import { peopleOf } from '../../people/views';
import type { Family } from '../../server/frame';
import { fields, refuse, textOf, textsOf } from '../../server/http';
import { stamp } from '../../server/time';
import { may, openNebulas, topRole } from '../access';
import { managing, managingMember } from '../managing';
import { quit } from '../members';
import { writeLog } from '../moderationLog';

/**
 * Milliseconds between a timeout and the moment when showOut goes through the constellation's open
 * calls.
 */
const LEAVES_MS = 1000;

/** What moderators do to members, and the log that tells of it. */
export const moderating: Family = (app, service) => {
  const { settings, live } = service;

  function reasonIn(form: Record<string, unknown>) {
    const reason = textOf(form.reason).trim();
    if (reason.length > MODERATION_REASON_MAX) {
      refuse(400, `Reasons can be at most ${MODERATION_REASON_MAX} characters.`);
    }
    // No reason is undefined here; a ban stores it as null.
    return reason || undefined;
  }

  app.put('/constellations/:cid/members/:userId/roles', async (c) => {
    const wanted = textsOf((await fields(c)).roleIds);
    const { me, cx, other, place, changed } = managingMember(c, service, 'manageRoles', { orOwner: true });
    const mine = topRole(cx, me.id).position;
    // The owner's role and the one of kind 'member' can't be given or taken here, so they are left
    // out of the comparison and the result.
    const given = cx.roles.filter(({ kind }) => kind !== 'owner' && kind !== 'member');
    for (const { id, name, position } of given) {
      const isChanged = place.roleIds.includes(id) !== wanted.includes(id);
      // Only roles that change are compared. With a top position of 5, a moderator can leave a
      // role at 7 where it is, but can neither add nor remove it.
      if (isChanged && cx.ownerId !== me.id && position >= mine) refuse(403, `${name} isn't below you.`);
    }
    // Built from the constellation's own roles, so unknown ids and repeats drop out and the order
    // is that of cx.roles.
    place.roleIds = given.map(({ id }) => id).filter((id) => wanted.includes(id));
    writeLog(cx, 'roles_changed', me, other);
    return changed();
  });

  app.post('/constellations/:cid/members/:userId/timeout', async (c) => {
    const form = await fields(c);
    const reason = reasonIn(form);
    const { me, cx, other, changed } = managingMember(c, service, 'timeoutKick');
    const length = TIMEOUT_LENGTHS.find(({ id }) => id === form.length);
    if (!length) return refuse(400, 'Choose how long.');
    // Stores when the timeout ends, replacing an earlier one. A timeoutMs in the settings
    // overrides the chosen length, though the log still names the choice.
    cx.timeouts.set(other.id, stamp(Date.now() + (settings.timeoutMs ?? length.ms)));
    writeLog(cx, 'timed_out', me, other, { length: length.id, reason });
    // Their own device leaves at once, and tells why.
    service.after(LEAVES_MS, () => {
      for (const open of service.state.calls.values()) {
        if (open.chat.constellationId === cx.id) showOut(service, open, other);
      }
    });
    return changed();
  });

  app.delete('/constellations/:cid/members/:userId/timeout', (c) => {
    const { me, cx, other, changed } = managingMember(c, service, 'timeoutKick');
    // Logged only if there was a timeout to lift.
    if (cx.timeouts.delete(other.id)) writeLog(cx, 'timeout_removed', me, other);
    return changed();
  });

  // One route for each row: the last part of its path, the permission it needs, and the word for
  // the log and the live event.
  for (const [way, permission, reason] of [
    ['kick', 'timeoutKick', 'kicked'],
    ['ban', 'ban', 'banned'],
  ] as const) {
    app.post(`/constellations/:cid/members/:userId/${way}`, async (c) => {
      const why = reasonIn(await fields(c));
      const { me, cx, other, changed } = managingMember(c, service, permission);
      // The ban is set before quit runs, so at no point is the person out but not yet banned.
      if (way === 'ban') cx.bans.set(other.id, { byId: me.id, reason: why ?? null, createdAt: stamp() });
      writeLog(cx, reason, me, other, { reason: why });
      live.emit([other.id], 'constellation:removed', { constellationId: cx.id, reason });
      quit(service, cx, other);
      return changed();
    });
  }

  // The log

  app.get('/constellations/:cid/moderation', (c) => {
    const { me, cx } = managing(
      c,
      service,
      'deleteMessages',
      'timeoutKick',
      'ban',
      'muteVoice',
      'manageRoles',
      'manageConstellation',
    );
    const before = c.req.query('before');
    // Strictly older, so an entry with exactly the time that was sent isn't repeated on the next
    // page.
    const older = before ? cx.log.filter(({ createdAt }) => createdAt < before) : cx.log;
    const person = (id: string | null) => (id ? (peopleOf(service, [id], me)[0] ?? null) : null);
    const seen = openNebulas(cx, me.id).map(({ id }) => id);
    // Entries that name no nebula are shown in full. For one in a nebula that the reader can't
    // open, only the details are blanked, unless they manage nebulas; the entry itself stays, so
    // pages keep their length.
    const isShown = (nebulaId?: string) =>
      nebulaId === undefined || seen.includes(nebulaId) || may(cx, me.id, 'manageNebulas');
    const page = older.slice(0, settings.pageSize);
    const entries = page.map(({ actorId, targetId, nebulaId, details, ...entry }) => ({
      ...entry,
      details: isShown(nebulaId) ? details : null,
      actor: person(actorId),
      target: person(targetId),
    }));
    // With 25 older entries and a page size of 20 this is true; with 20 it is false.
    return c.json({ entries, hasMore: older.length > entries.length });
  });
};
