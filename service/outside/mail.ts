/*
 * Shows what the service has sent, newest first, on a page that reloads every three seconds, and
 * answers the links that sendConfirmLink puts into letters.
 */
import { html } from 'hono/html';
import { confirmAddress } from '../people/confirming';
import type { Family } from '../server/frame';
import { page } from './page';

/** Everybody's letters and text messages, and where the links in them lead. */
export const mail: Family = (app, service) => {
  app.get('/outside/mail', (c) => {
    const letters = service.state.letters.toReversed();
    return page(
      c,
      'Mail and text messages',
      html`<meta http-equiv="refresh" content="3" />
        ${letters.length === 0 && html`<p>Nothing was sent yet.</p>`}
        <ul>
          ${letters.map(
            ({ to, text, link }) =>
              html`<li><small>To ${to}</small><br />${link ? html`<a href="${link}">${text}</a>` : text}</li>`,
          )}
        </ul>`,
    );
  });

  app.get('/outside/confirm/:code', (c) => {
    // A visit is enough to confirm. The link isn't used up by it: while it lasts, a second visit
    // finds the address in place already and gets the same page.
    const email = confirmAddress(service, c.req.param('code'));
    return email
      ? page(c, 'Your email is confirmed', html`<p>${email} belongs to your Quivel account now.</p>`)
      : page(c, "This link doesn't work any more", html`<p>Ask for a new one in Quivel.</p>`, 404);
  });
};
