/*
 * Serves a constellation to its members and keeps each member's own settings: roles, answers,
 * hidden nebulas, notifications and pins. Routes read the form first, then use inside or
 * insideNebula to find the member's place, which they change directly. Changes that can open or
 * close nebulas call seatMembers before anybody is told, so the chats already fit when devices ask
 * again. Roles concern everyone and go out through tellMembers, while private settings go through
 * tellMe to the member alone.
 */
import type { Context } from 'hono';
import type { NotifyLevel } from '@/core/constellationRecords';
import { isObject, isOneOf, MUTE_CHOICES, muteUntil } from '@/rules';
import { PINNED_NEBULAS_MAX } from '@/rules/constellations';
import { leaveUnread } from '../../chats/reading';
import { profileFor } from '../../people/profileParts';
import type { Account } from '../../people/state';
import { peopleOf } from '../../people/views';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textsOf } from '../../server/http';
import { sendPicture } from '../../server/pictures';
import { stamp } from '../../server/time';
import { inside, insideNebula, openNebulas, seatMembers, shownNebulas } from '../access';
import { tellMembers } from '../nebulas';
import type { Constellation, Place } from '../state';
import { detailOf, pinsOf, unlocksOf } from '../views';

const LEVELS = ['all', 'mentions', 'none'] as const;
const durations = MUTE_CHOICES.map(({ duration }) => duration);

/** So many mutual friends are shown one by one. */
const MUTUALS_SHOWN = 3;

/** One constellation as a member sees it, and the member's own side of it. */
export const constellation: Family = (app, service) => {
  const { state, live } = service;

  const detail = (c: Context, cx: Constellation, me: Account) =>
    c.json({ constellation: detailOf(service, cx, me) });

  /** After a change of what only this member sees, on their other devices. */
  function tellMe(cx: Constellation, me: Account) {
    live.emit([me.id], 'constellation:updated', { constellationId: cx.id });
    live.emit([me.id], 'constellations:changed');
  }

  app.get('/constellations/:cid', (c) => {
    const { cx, me } = inside(c, service);
    return detail(c, cx, me);
  });

  // Pictures

  for (const kind of ['icon', 'banner'] as const) {
    app.get(`/constellations/:cid/${kind}/:version`, (c) => {
      signedIn(c, service);
      // An unknown constellation and one without this picture both arrive as null, so sendPicture
      // decides the answer for either.
      return sendPicture(
        c,
        state.constellations.get(c.req.param('cid'))?.[kind] ?? null,
        c.req.param('version'),
      );
    });
  }

  // Arriving: rules, roles and questions

  /** The roles that people take by themselves. Others stay as they are. */
  function pickRoles(cx: Constellation, place: Place, wanted: string[]) {
    // Roles count as one's own to pick if they are marked selfAssign or have a key in what
    // unlocksOf returns.
    const opening = unlocksOf(cx);
    const own = cx.roles.filter(({ id, selfAssign }) => selfAssign || id in opening).map(({ id }) => id);
    // wanted is the full wish, not an addition. With a and b open to picking, somebody who holds x
    // and a and wants b and y ends up with x and b: x isn't theirs to drop, nor y to take.
    place.roleIds = [
      ...place.roleIds.filter((id) => !own.includes(id)),
      ...own.filter((id) => wanted.includes(id)),
    ];
    seatMembers(service, cx);
    tellMembers(service, cx);
  }

  app.post('/constellations/:cid/welcome', async (c) => {
    const { agreed, roleIds } = await fields(c);
    const { cx, me, place } = inside(c, service);
    if (cx.rules.length > 0 && agreed !== true) refuse(400, 'Agree to the rules first.');
    // Only the first welcome sets the time. Sending the form again leaves it alone.
    place.welcomedAt ??= stamp();
    // Where questions are asked, their answers give the roles.
    const kept = cx.onboarding.enabled ? place.roleIds : [];
    // Roles already held must be part of the wish when questions are on, or pickRoles would put
    // down those that the form leaves out.
    pickRoles(cx, place, [...kept, ...textsOf(roleIds)]);
    return detail(c, cx, me);
  });

  app.put('/constellations/:cid/me/roles', async (c) => {
    const { roleIds } = await fields(c);
    const { cx, me, place } = inside(c, service);
    pickRoles(cx, place, textsOf(roleIds));
    return detail(c, cx, me);
  });

  app.post('/constellations/:cid/onboarding/answers', async (c) => {
    const { answers, done: isDone } = await fields(c);
    const { cx, me, place } = inside(c, service);
    const given = isObject(answers) ? answers : {};
    const before = place.onboarding.answers;
    // A copy, because the old answers are compared with the new ones below. Nothing is stored
    // until the loop is through, so a refusal leaves the place as it was.
    const after = { ...before };
    for (const { id, multi, required, answers: choices } of cx.onboarding.questions) {
      if (!(id in given)) {
        // A question left out keeps its earlier answer. It is demanded only at the end, and only
        // if it is required and was never answered.
        if (isDone === true && required && !before[id]?.length)
          refuse(400, 'One question still needs an answer.');
        continue;
      }
      // Ids that aren't among the question's choices are dropped first, so a required question
      // answered with unknown ids alone counts as empty.
      const picked = textsOf(given[id]).filter((answer) => choices.some((choice) => choice.id === answer));
      if (required && picked.length === 0) refuse(400, 'That question needs an answer.');
      // Where one answer is allowed, the first valid one in the order sent wins.
      after[id] = multi ? picked : picked.slice(0, 1);
    }
    const rolesFor = (chosen: typeof after) =>
      cx.onboarding.questions.flatMap(({ id, answers: choices }) =>
        choices.filter((choice) => chosen[id]?.includes(choice.id)).flatMap(({ roleIds }) => roleIds),
      );
    // Only what changed gives and takes: a role that was put down by hand doesn't come back with another answer.
    const [had, has] = [rolesFor(before), rolesFor(after)];
    // Example: somebody holds x and fast, and changes the answer from fast to slow. fast was given
    // before and isn't now, so x stays and slow is added below.
    const kept = place.roleIds.filter((id) => !had.includes(id) || has.includes(id));
    // Two answers may give the same role, so the set keeps it from being stored twice.
    place.roleIds = [...new Set([...kept, ...has.filter((id) => !had.includes(id))])];
    place.onboarding = {
      answers: after,
      onboardedAt: isDone === true ? stamp() : place.onboarding.onboardedAt,
    };
    seatMembers(service, cx);
    tellMembers(service, cx);
    return detail(c, cx, me);
  });

  app.put('/constellations/:cid/me/nebulas/:nid', async (c) => {
    const { shown } = await fields(c);
    const { cx, me, place } = inside(c, service);
    // Searches the open nebulas and not the shown ones, or a hidden nebula could never be found to
    // show it again.
    const nebula = openNebulas(cx, me.id).find(({ id }) => id === c.req.param('nid'));
    if (!nebula?.optional) return refuse(400, "That nebula can't be hidden.");
    // Anything other than true hides the nebula, a missing value too.
    if (shown === true) place.hidden.delete(nebula.id);
    else place.hidden.add(nebula.id);
    // Hiding takes the member out of the nebula's chat, and showing it seats them again with a new
    // membership.
    seatMembers(service, cx);
    tellMe(cx, me);
    return detail(c, cx, me);
  });

  // Reading and being told

  app.post('/constellations/:cid/read', (c) => {
    const { cx, me } = inside(c, service);
    // Hidden nebulas are passed over, as the member has no seat in their chats.
    for (const { conversationId } of shownNebulas(cx, me.id)) {
      const chat = state.chats.get(conversationId);
      if (chat) leaveUnread(chat, me.id, 0);
    }
    tellMe(cx, me);
    return done(c);
  });

  app.put('/constellations/:cid/notify', async (c) => {
    const form = await fields(c);
    const { cx, me, place } = inside(c, service);
    const { level, mute } = form;
    // Each setting stands alone: one that is missing or not understood keeps its value. For mute,
    // null ends the silence, while a missing field changes nothing.
    if (isOneOf(LEVELS, level)) place.notify = level;
    if (mute === null) place.notifications.mutedUntil = null;
    if (isOneOf(durations, mute)) place.notifications.mutedUntil = muteUntil(mute, Date.now());
    for (const name of ['ignoreEveryone', 'ignoreRoles', 'followAlerts'] as const) {
      if (typeof form[name] === 'boolean') place.notifications[name] = form[name];
    }
    tellMe(cx, me);
    return done(c);
  });

  app.put('/constellations/:cid/nebulas/:nid/notify', async (c) => {
    const { level } = await fields(c);
    const { cx, me, place, nebula } = insideNebula(c, service);
    // null removes the nebula's own level, which differs from storing 'none'.
    if (level === null) place.levels.delete(nebula.id);
    else if (isOneOf(LEVELS, level)) place.levels.set(nebula.id, level satisfies NotifyLevel);
    else refuse(400, 'Choose what to hear of.');
    tellMe(cx, me);
    return done(c);
  });

  for (const method of ['put', 'delete'] as const) {
    app[method]('/constellations/:cid/nebulas/:nid/pin', (c) => {
      const { me, nebula } = insideNebula(c, service);
      // Leaves out this nebula before counting, so pinning it again is no error when the list is
      // full. The pins lie on the account, so the limit spans all constellations.
      const others = me.pinnedNebulas.filter((id) => id !== nebula.id);
      if (method === 'put' && others.length >= PINNED_NEBULAS_MAX) {
        refuse(400, `You can pin at most ${PINNED_NEBULAS_MAX} nebulas.`);
      }
      // Pinning again neither doubles the entry nor moves it.
      if (method === 'delete') me.pinnedNebulas = others;
      else if (!me.pinnedNebulas.includes(nebula.id)) me.pinnedNebulas.push(nebula.id);
      live.emit([me.id], 'constellations:changed');
      return c.json({ pins: pinsOf(service, me) });
    });
  }

  // Others

  app.get('/constellations/:cid/members/:userId/card', (c) => {
    const { cx, me } = inside(c, service);
    const other = state.accounts.get(c.req.param('userId'));
    // An unknown account and a person who isn't a member get the same answer.
    if (!other || !cx.members.has(other.id)) return refuse(404, "They aren't in this constellation.");
    const mutual = profileFor(service, me, other).mutuals?.friends ?? [];
    // The count covers all mutual friends, the list just the first few: with five of them,
    // mutualCount is 5 and at most three are shown.
    return c.json({
      mutualCount: mutual.length,
      mutualFriends: peopleOf(service, mutual.slice(0, MUTUALS_SHOWN), me),
    });
  });
};
