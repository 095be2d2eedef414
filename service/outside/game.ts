/*
 * Plays the part of a game that asks who its player is. The form names a server and a player,
 * askIn turns that into a join, and the browser is sent to the page of that join. There it sees
 * the code and reloads every two seconds, until the join has a userId or its time is over.
 */
import { html } from 'hono/html';
import { formatLinkCode, GAME_LINK_GAMES } from '@/rules/gameLinks';
import { askIn, enterGame, GAME_SERVERS, rolesThere } from '../people/gameLinks';
import type { Family } from '../server/frame';
import { textOf } from '../server/http';
import { page } from './page';

/** A game whose servers let people in by their account here: it shows a code, and waits for it to be typed. */
export const game: Family = (app, service) => {
  const { gameJoins } = service.state;

  app.get('/outside/game', (c) =>
    page(
      c,
      'Join a game server',
      html`<form method="post">
        <p><label>Play as <input name="player" value="Captain Lantern" required maxlength="40" /></label></p>
        ${GAME_SERVERS.map(
          ({ game, serverName, constellation }) =>
            html`<p>
              <button name="server" value="${serverName}">${serverName}</button>
              <small>${GAME_LINK_GAMES[game]}, for members of ${constellation}</small>
            </p>`,
        )}
      </form>`,
    ),
  );

  app.post('/outside/game', async (c) => {
    const { server, player } = await c.req.parseBody();
    // The posted name is looked up, as a form can carry any text. An unknown server or a blank
    // player leads back to the form.
    const found = GAME_SERVERS.find(({ serverName }) => serverName === server);
    const name = textOf(player).trim();
    if (!found || !name) return c.redirect('/outside/game');
    // Answers with a redirect, so that reloading the next page shows the same join and doesn't
    // post the form again for another code.
    return c.redirect(`/outside/game/${askIn(service, found.serverName, name).id}`);
  });

  app.get('/outside/game/:id', (c) => {
    const join = gameJoins.get(c.req.param('id'));
    const again = html`<p><a href="/outside/game">Join a server</a></p>`;
    if (!join) return page(c, 'The game has ended', again, 404);
    const { code, endsAt, playerName, serverName, userId } = join;
    // This comes before the look at endsAt: once somebody has typed the code, it no longer matters
    // that its time runs out.
    if (userId) {
      // Asked at each load, so a join that worked before stops letting the player in when the link
      // is gone.
      const player = enterGame(service, join);
      if (!player) return page(c, `You aren't linked to ${serverName} any more`, again);
      const roles = rolesThere(service, player, serverName).join(', ');
      return page(
        c,
        `Welcome to ${serverName}, ${playerName}`,
        html`<p>On Quivel you are ${player.displayName}${roles && `: ${roles}`}.</p>`,
      );
    }
    // This page has no refresh in it, so the reloading ends here.
    if (endsAt < Date.now()) return page(c, 'That code has run out', again);
    return page(
      c,
      `${serverName} asks who you are`,
      html`<meta http-equiv="refresh" content="2" />
        <p>In Quivel, open Settings, then Apps & game servers, and enter this code:</p>
        <p><strong id="code">${formatLinkCode(code)}</strong></p>`,
    );
  });
};
