/*
 * Stands in for the sites whose accounts can be linked. The link page turns a request from
 * siteLinks into a connection once a fitting name is posted. The page of channels lists the
 * streaming connections of all accounts, and its forms start and end streams through goLive and
 * stream, which also tell those concerned.
 */
import { html } from 'hono/html';
import { CONNECTION_NAMES } from '@/rules/connections';
import { isStreamLogin } from '@/rules/streams';
import { connectionOf, goLive, link, stream } from '../people/connections';
import type { Family } from '../server/frame';
import { textOf } from '../server/http';
import { page } from './page';

/** The sites where people stream and play: they sign in there to link an account, and go live. */
export const sites: Family = (app, service) => {
  const { accounts, siteLinks } = service.state;

  // Finds a request that can still be answered, with its account beside it. An unknown code, an
  // account that is gone and a time that has passed all give null, and so the same 404.
  const requestOf = (code: string) => {
    const request = siteLinks.get(code);
    const me = accounts.get(request?.userId ?? '');
    return request && me && request.endsAt > Date.now() ? { ...request, me } : null;
  };

  app.on(['GET', 'POST'], '/outside/link/:code', async (c) => {
    const code = c.req.param('code');
    const request = requestOf(code);
    if (!request) {
      return page(c, "This link doesn't work any more", html`<p>Ask for a new one in Quivel.</p>`, 404);
    }
    const { provider, me } = request;
    const site = CONNECTION_NAMES[provider];
    const isPost = c.req.method === 'POST';
    // On the first visit the username is suggested. After a post the field keeps what was typed,
    // so a name that was turned down can be corrected.
    const typed = isPost ? textOf((await c.req.parseBody()).name).trim() : me.username;
    // Any provider but Twitch, Steam included, is held to the rule for names on Kick.
    const isName = isStreamLogin(provider === 'twitch' ? 'twitch' : 'kick', typed);
    if (isPost && isName) {
      // Uses the request up, so posting the form again later ends at the 404 above. A name that
      // doesn't fit never gets here, and the same link can be tried again.
      siteLinks.delete(code);
      link(service, me, provider, typed);
      return page(
        c,
        `${site} is linked to Quivel`,
        html`<p>Go back to Quivel.</p>
          ${provider !== 'steam' && html`<p><a href="/outside/streams">Go live</a></p>`}`,
      );
    }
    return page(
      c,
      `Sign in to ${site}`,
      html`<p>Quivel wants to know your name here. It never sees your password.</p>
        ${isPost && html`<p role="alert">${site} has nobody of that name.</p>`}
        <form method="post">
          <label>Your name on ${site} <input name="name" value="${typed}" required /></label>
          <button>Link to Quivel</button>
        </form>`,
    );
  });

  app.get('/outside/streams', (c) => {
    // Steam has no streams: its connections become an empty list, which flatMap drops.
    const channels = [...accounts.values()].flatMap((owner) =>
      owner.connections.flatMap(({ provider, displayName }) =>
        provider === 'steam' ? [] : { owner, provider, displayName },
      ),
    );
    return page(
      c,
      'Channels',
      html`${channels.length === 0 && html`<p>Nobody has linked one. In Quivel: Settings, Connections.</p>`}
        <ul>
          ${channels.map(({ owner, provider, displayName }) => {
            const live = owner.streams.find(({ source }) => source === provider);
            return html`<li>
              <form method="post" action="/outside/streams/${owner.id}/${provider}">
                ${displayName} on ${CONNECTION_NAMES[provider]}<br />
                ${
                  live
                    ? html`live: ${live.title} <button>End the stream</button>`
                    : html`<input name="title" aria-label="Title" value="Drawing maps" />
                        <button name="live" value="yes">Go live</button>`
                }
              </form>
            </li>`;
          })}
        </ul>`,
    );
  });

  app.post('/outside/streams/:id/:site', async (c) => {
    const owner = accounts.get(c.req.param('id'));
    const channel = owner && connectionOf(owner, c.req.param('site'));
    // Only the button that goes live has a name. Ending a stream therefore sends no "live", and
    // that is how the two are told apart below.
    const { live, title } = await c.req.parseBody();
    // Without a connection to that site neither branch runs, and the visitor just returns to the
    // list.
    if (owner && channel && live) goLive(service, owner, channel, textOf(title));
    else if (owner && channel && channel.provider !== 'steam') stream(service, owner, channel.provider, null);
    return c.redirect('/outside/streams');
  });
};
