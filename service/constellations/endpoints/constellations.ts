/*
 * Answers what somebody wants to know about all their constellations at once: cards, order, pins,
 * news and unread mentions. The handlers find the caller with signedIn and work the answer out
 * afresh from the shared state. The two that change something then emit 'constellations:changed'
 * to the caller alone.
 */
import { leaveUnread } from '../../chats/reading';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textsOf } from '../../server/http';
import { nebulaOfChat, shownNebulas } from '../access';
import { countsOf, inboxOf } from '../inbox';
import { cardOf, countsIn, invitesFor, myConstellations, newsFor, pinsOf } from '../views';

/** What the dashboard, the dock and the news tell of all of somebody's constellations. */
export const constellations: Family = (app, service) => {
  const { state, live } = service;

  app.get('/constellations', (c) => {
    const { me } = signedIn(c, service);
    return c.json({
      constellations: myConstellations(service, me).map((cx) => cardOf(service, cx, me)),
      invites: invitesFor(service, me),
    });
  });

  app.put('/constellations/order', async (c) => {
    const { me } = signedIn(c, service);
    // Ids of constellations that the person isn't in are dropped here.
    const wanted = textsOf((await fields(c)).ids).filter((id) => me.constellations.includes(id));
    // Named ids go first and the Set drops repeats, so a partial list loses nothing: a, b, c with
    // c, a wanted becomes c, a, b.
    me.constellations = [...new Set([...wanted, ...me.constellations])];
    live.emit([me.id], 'constellations:changed');
    return done(c);
  });

  app.get('/constellations/pins', (c) => {
    const { me } = signedIn(c, service);
    return c.json({ pins: pinsOf(service, me) });
  });

  app.get('/constellations/news', (c) => {
    const { me } = signedIn(c, service);
    return c.json({ news: newsFor(service, me) });
  });

  app.get('/constellations/mentions', (c) => {
    const { me } = signedIn(c, service);
    return c.json({ unread: countsOf(inboxOf(service, me)).mentions });
  });

  app.post('/constellations/mentions/read', (c) => {
    const { me } = signedIn(c, service);
    for (const cx of myConstellations(service, me)) {
      for (const nebula of shownNebulas(cx, me.id)) {
        const chat = state.chats.get(nebula.conversationId);
        // Chats without mentions are skipped, so their other unread messages stay unread.
        if (chat && countsIn(service, cx, nebula, me).mentionCount > 0) leaveUnread(chat, me.id, 0);
      }
    }
    live.emit([me.id], 'constellations:changed');
    return done(c);
  });

  app.get('/constellations/chats/:id', (c) => {
    const { me } = signedIn(c, service);
    const chat = state.chats.get(c.req.param('id'));
    // Somebody outside the chat gets the same 404 as for a chat that doesn't exist.
    const place = chat?.members.has(me.id) && nebulaOfChat(state, chat);
    if (!place) return refuse(404, "That chat isn't a nebula.");
    return c.json({ constellationId: place.cx.id, nebulaId: place.nebula.id });
  });
};
