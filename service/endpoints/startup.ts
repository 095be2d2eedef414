import { type Family, signedIn } from '../frame';

/** No accounts are linked and no games are known: the answers for a world without them. */
export const startup: Family = (app, service) => {
  const nothing = {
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
};
