import { type Family, refuse, signedIn } from '../frame';

/** Nobody is in a constellation, nothing is linked: the answers for a world without them. */
export const startup: Family = (app, service) => {
  const nothing = {
    '/constellations': { constellations: [], invites: [] },
    '/constellations/pins': { pins: [] },
    '/constellations/news': { news: [] },
    '/constellations/mentions': { unread: 0 },
    '/connections': { accounts: [], available: { twitch: false, kick: false, steam: false } },
    '/connections/friends-live': { streams: [] },
    '/games/me': { games: [], visibility: 'friends' },
    '/account/game-links': { servers: [] },
    '/account/connected-apps': { apps: [] },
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
