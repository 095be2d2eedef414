/*
 * Lets a browser sign in through a phone. Loading the page puts a new request into
 * state.qrRequests and draws a link with its id as a QR code. The script on the page then asks for
 * that request every half second, until it gets a token, which it stores before it opens the
 * chats, or hears that there is nothing left to wait for.
 */
import { randomBytes } from 'node:crypto';
import { html, raw } from 'hono/html';
import { toQR } from 'toqr';
import type { QrRequest } from '../people/state';
import type { Family } from '../server/frame';
import { newId } from '../server/ids';
import { page } from './page';

/** A computer that isn't signed in: it shows a code for the phone's camera, and waits. */
export const computer: Family = (app, { state, settings }) => {
  app.get('/outside/computer', (c) => {
    // The id and the secret part ways here: the id is in the link that the camera reads, while the
    // secret goes only into the page's script, which sends it along with each question.
    const request: QrRequest = {
      id: randomBytes(16).toString('base64url'),
      secret: newId(),
      app: 'web',
      deviceName: browserOf(c.req.header('User-Agent') ?? ''),
      endsAt: Date.now() + settings.qrMs,
    };
    state.qrRequests.set(request.id, request);
    const link = `${new URL(c.req.url).origin}/qr-login/${request.id}`;
    // The script goes in through raw, since html would escape its quotes and break it.
    return page(
      c,
      'Sign in with your phone',
      html`<p id="about">Point your phone's camera at this code.</p>
        ${drawn(link)}
        <p>
          <small>A phone that is only a browser window has no camera. Open this address in it:<br />${link}</small>
        </p>
        <script>
          ${raw(`(${waitForPhone})(${JSON.stringify({ id: request.id, secret: request.secret })})`)};
        </script>`,
    );
  });
};

/** Runs on the page. The app finds the session where a browser keeps it. */
const waitForPhone = `async ({ id, secret }) => {
  for (;;) {
    const reply = await fetch('/auth/qr/' + id, { method: 'POST', body: JSON.stringify({ secret }) });
    const { waits, token, user, message } = await reply.json();
    if (token) {
      localStorage.setItem('session.token', token);
      localStorage.setItem('session.user', JSON.stringify(user));
      return location.replace('/chats');
    }
    if (!waits) {
      document.getElementById('about').textContent = message;
      return document.querySelector('svg').remove();
    }
    await new Promise((next) => setTimeout(next, 500));
  }
}`;

/** Light around the code: without it, cameras don't find it. */
const MARGIN = 4;

/**
 * Takes the dots as one flat list, row after row, of a square. With 441 dots a side is 21, so dot
 * 25 lies in column 4 of row 1 and is drawn at 8 5, moved by the margin; the whole picture is 29
 * wide.
 */
function drawn(text: string) {
  const dots = toQR(text);
  const side = Math.sqrt(dots.length);
  const path = [...dots]
    .map((dot, i) => (dot ? `M${(i % side) + MARGIN} ${Math.floor(i / side) + MARGIN}h1v1h-1z` : ''))
    .join('');
  const size = side + 2 * MARGIN;
  return html`<svg role="img" aria-label="QR code" viewBox="0 0 ${size} ${size}"><path d="${path}" /></svg>`;
}

function browserOf(agent: string) {
  const browser = /Firefox|Edg|Chrome|Safari/.exec(agent)?.[0].replace('Edg', 'Edge') ?? 'Browser';
  const system = /Windows|Mac OS|Android|Linux/.exec(agent)?.[0];
  // Without a system that it knows, only the browser is named: an empty header gives "Browser".
  return system ? `${browser} on ${system}` : browser;
}
