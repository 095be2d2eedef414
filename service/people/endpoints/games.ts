/*
 * Shows and changes the signed-in account's played games, searches the known ones, and looks up
 * game servers, covers and other people's games. Somebody else's list passes through `profileFor`,
 * which decides whether the viewer gets it. Changes to a single game go through `mine`, which
 * finds it by the key in the path.
 */
import type { Context } from 'hono';
import type { CfxPreview } from '@/core/constellationRecords';
import { isOneOf } from '@/rules';
import { MY_GAMES_VISIBILITY } from '@/rules/constellations';
import { type Family, signedIn } from '../../server/frame';
import { fields, refuse } from '../../server/http';
import { sendPicture } from '../../server/pictures';
import { coverPicture, gameServers, knownGames } from '../playedGames';
import { profileFor } from '../profileParts';
import { account } from '../views';

const visibilities = MY_GAMES_VISIBILITY.map(({ id }) => id);

/** What people play, and the game servers that their messages link to. */
export const games: Family = (app, service) => {
  app.get('/games/me', (c) => {
    const { games, gamesVisibility } = signedIn(c, service).me;
    return c.json({ games, visibility: gamesVisibility });
  });

  app.get('/games/search', (c) => {
    signedIn(c, service);
    const wanted = (c.req.query('q') ?? '').trim().toLowerCase();
    // Every key includes the empty string, so the test of `wanted` keeps an empty search from
    // returning all games.
    return c.json({ games: knownGames.filter(({ key }) => wanted && key.includes(wanted)), available: true });
  });

  app.get('/games/cfx/:code', (c) => {
    signedIn(c, service);
    const code = c.req.param('code').toLowerCase();
    // Looking only at own properties keeps a code such as "constructor" from matching something
    // every object inherits.
    const server = Object.hasOwn(gameServers, code) ? gameServers[code] : undefined;
    return c.json({ code, lookup: true, found: !!server, ...server } satisfies CfxPreview);
  });

  app.get('/games/cover/:cover', (c) => {
    signedIn(c, service);
    const picture = coverPicture(c.req.param('cover'));
    return sendPicture(c, picture, picture?.version ?? '');
  });

  app.get('/games/user/:id', (c) => {
    const { me } = signedIn(c, service);
    const { games } = profileFor(service, me, account(service, c.req.param('id')), c.req.query('as'));
    // `shared` tells a list that is withheld from one that is merely empty.
    return c.json({ games: games ?? [], shared: !!games });
  });

  // Hono tries routes in the order they are added, so this one must stay ahead of
  // `/games/me/:key`, which would otherwise take "settings" for a key.
  app.put('/games/me/settings', async (c) => {
    const { me } = signedIn(c, service);
    const { visibility } = await fields(c);
    if (!isOneOf(visibilities, visibility)) return refuse(400, 'Choose who sees your games.');
    me.gamesVisibility = visibility;
    return c.json({});
  });

  /** Games go by their key, in hexadecimal because it may hold anything. */
  function mine(c: Context) {
    const { me } = signedIn(c, service);
    // For example, 6f7375 becomes "osu". Decoding stops at the first character that isn't
    // hexadecimal, so a malformed key comes out shortened.
    const key = Buffer.from(c.req.param('key') ?? '', 'hex').toString('utf8');
    return {
      me,
      game: me.games.find((one) => one.key === key) ?? refuse(404, "You haven't played that game."),
    };
  }

  app.put('/games/me/:key', async (c) => {
    const { favorite, hidden } = await fields(c);
    const { me, game } = mine(c);
    if (typeof favorite === 'boolean') game.favorite = favorite;
    if (typeof hidden === 'boolean') game.hidden = hidden;
    return c.json({ games: me.games });
  });

  app.delete('/games/me/:key', (c) => {
    const { me, game } = mine(c);
    // `game` is the very object from this list, so comparing by identity removes just that one.
    me.games = me.games.filter((one) => one !== game);
    return c.json({ games: me.games });
  });
};
