import { type Family, signedIn } from '../../server/frame';

/** No outside accounts are linked: the answers for a world without them. */
export const linkedAccounts: Family = (app, service) => {
  const nothing = {
    '/connections': { accounts: [], available: { twitch: false, kick: false, steam: false } },
    '/connections/friends-live': { streams: [] },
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
