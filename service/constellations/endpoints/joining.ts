/*
 * Covers founding a constellation, finding listed ones, and joining, asking to join or leaving.
 * Joining either admits at once or, where approval is needed, leaves a request in cx.requests that
 * those with 'approveRequests' are told about. Discover and directory both draw on listed, so
 * constellations by invite alone turn up in neither.
 */
import type { Context } from 'hono';
import { CONSTELLATIONS_OWNED_MAX, JOIN_REQUEST_NOTE_MAX } from '@/rules/constellations';
import { CONSTELLATION_TEMPLATES } from '@/rules/constellationTemplates';
import { say } from '../../chats/writing';
import type { Account } from '../../people/state';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textOf } from '../../server/http';
import { stamp } from '../../server/time';
import { aboutIn } from '../about';
import { canReach, inside, may } from '../access';
import { found } from '../founding';
import { admit, mayJoin, quit } from '../members';
import { writeLog } from '../moderationLog';
import { tellMembers } from '../nebulas';
import type { Constellation } from '../state';
import { detailOf, entryOf } from '../views';

/**
 * How many suggestions the discover page shows at most.
 */
const SUGGESTIONS = 6;

/** Founding a constellation, finding one, and the way in and out. */
export const joining: Family = (app, service) => {
  const { state, settings, live } = service;

  const detail = (c: Context, cx: Constellation, me: Account) =>
    c.json({ constellation: detailOf(service, cx, me) });

  app.post('/constellations', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    if (me.restricted) refuse(403, 'Your family looks after what you join.');
    const about = aboutIn(form);
    const template = CONSTELLATION_TEMPLATES.find(({ id }) => id === form.template);
    if (!template) return refuse(400, "We don't know that template.");
    // Counts those owned, not those joined; somebody who has reached the limit can still join
    // others.
    const owned = [...state.constellations.values()].filter(({ ownerId }) => ownerId === me.id);
    if (owned.length >= CONSTELLATIONS_OWNED_MAX) {
      refuse(409, `You can own at most ${CONSTELLATIONS_OWNED_MAX} constellations.`);
    }
    const cx = found(service, me, template, about);
    // The welcome goes into the chat of the first nebula, as a message from the founder. Without a
    // nebula or a welcome text nothing is posted.
    const front = state.chats.get(cx.nebulas[0]?.conversationId ?? '');
    if (front && template.welcome) say(service, front, { senderId: me.id, body: template.welcome });
    live.emit([me.id], 'constellations:changed');
    return detail(c, cx, me);
  });

  // Finding one

  const listed = () => [...state.constellations.values()].filter(({ visibility }) => visibility !== 'invite');

  app.get('/constellations/discover', (c) => {
    const { me } = signedIn(c, service);
    const counts = new Map<string, number>();
    // Tallies how many listed constellations carry a tag, so the tags below can run from the most
    // used to the least.
    for (const tag of listed().flatMap(({ tags }) => tags)) counts.set(tag, (counts.get(tag) ?? 0) + 1);
    // Friends decide first and size only breaks ties: 2 friends among 10 members comes before 1
    // friend among 500. Entries are built for all candidates before the cut, because the order
    // needs their friends and member counts.
    const suggestions = listed()
      .filter(({ members }) => !members.has(me.id))
      .map((cx) => entryOf(service, cx, me))
      .sort((a, b) => b.friends.length - a.friends.length || b.memberCount - a.memberCount);
    return c.json({
      tags: [...counts].sort((a, b) => b[1] - a[1]).map(([tag]) => tag),
      suggestions: suggestions.slice(0, SUGGESTIONS),
    });
  });

  app.get('/constellations/directory', (c) => {
    const { me } = signedIn(c, service);
    const { q = '', type, tag, offset = '0' } = c.req.query();
    const words = q.trim().toLowerCase();
    // Type and tag must both fit where they are given, while the searched text may stand in the
    // name, the description or a tag.
    const matches = listed()
      .filter((cx) => (!type || cx.type === type) && (!tag || cx.tags.includes(tag)))
      .filter(({ name, description, tags }) =>
        [name, description ?? '', ...tags].some((text) => text.toLowerCase().includes(words)),
      )
      .sort((a, b) => b.members.size - a.members.size);
    // An offset that isn't a number starts at the beginning.
    const start = Number(offset) || 0;
    // With 45 matches, a page size of 20 and start 20, the page ends at 40 and hasMore is true;
    // from 40 it holds the last 5 and hasMore is false.
    const page = matches.slice(start, start + settings.pageSize);
    return c.json({
      results: page.map((cx) => entryOf(service, cx, me)),
      hasMore: matches.length > start + page.length,
    });
  });

  // In and out

  app.post('/constellations/:cid/join', async (c) => {
    const { me } = signedIn(c, service);
    const note = textOf((await fields(c)).note).trim();
    if (note.length > JOIN_REQUEST_NOTE_MAX) {
      refuse(400, `Notes can be at most ${JOIN_REQUEST_NOTE_MAX} characters.`);
    }
    const cx = state.constellations.get(c.req.param('cid'));
    // A constellation that doesn't exist and one out of reach get the same answer.
    if (!cx || !canReach(cx, me)) return refuse(404, 'You need an invite to join that constellation.');
    const isInvited = cx.invites.some(({ userId }) => userId === me.id);
    // Only a newcomer without an invite to an 'approval' constellation has to ask; everybody else
    // who got this far goes to admit.
    if (cx.visibility !== 'approval' || isInvited || cx.members.has(me.id)) {
      admit(service, cx, me);
      return detail(c, cx, me);
    }
    // The request passes this check before it is noted, so a refusal leaves none behind for the
    // deciders.
    mayJoin(cx, me);
    // Keyed by person, so asking again replaces the earlier note and time instead of adding a
    // second request.
    cx.requests.set(me.id, { note: note || null, createdAt: stamp() });
    tellRequests(cx);
    return c.json({ requested: true });
  });

  // Used when a request comes and when it is withdrawn, since both change what the deciders find
  // in their inbox.
  function tellRequests(cx: Constellation) {
    tellMembers(service, cx);
    const deciders = [...cx.members.keys()].filter((id) => may(cx, id, 'approveRequests'));
    live.emit(deciders, 'inbox:changed');
  }

  app.delete('/constellations/:cid/request', (c) => {
    const { me } = signedIn(c, service);
    const cx = state.constellations.get(c.req.param('cid'));
    // Members are told only if there was a request to take back; otherwise the call quietly
    // succeeds.
    if (cx?.requests.delete(me.id)) tellRequests(cx);
    return done(c);
  });

  app.post('/constellations/:cid/leave', (c) => {
    const { me, cx } = inside(c, service);
    // Stops here for the owner, before anything is told, logged or changed.
    if (cx.ownerId === me.id) refuse(400, `${cx.name} is yours. Hand it over or delete it first.`);
    service.live.emit([me.id], 'constellation:removed', { constellationId: cx.id, reason: 'left' });
    writeLog(cx, 'left', me);
    quit(service, cx, me);
    return done(c);
  });
};
