import { type Family, refuse, signedIn } from '../frame';

/** Nobody calls and nobody is in a constellation yet: what clients ask for first is answered with that. */
export const startup: Family = (app, service) => {
  const nothing = {
    '/calls/active': { calls: [] },
    '/constellations': { constellations: [], invites: [] },
    '/constellations/pins': { pins: [] },
    '/constellations/news': { news: [] },
    '/constellations/mentions': { unread: 0 },
  };
  for (const [path, answer] of Object.entries(nothing)) {
    app.get(path, (c) => {
      signedIn(c, service);
      return c.json(answer);
    });
  }
  app.get('/constellations/chats/:id', (c) => {
    signedIn(c, service);
    return refuse(404, "That chat isn't a nebula.");
  });
};
