/*
 * Signs in a computer through a phone. The phone, already signed in, reads the request and
 * approves or declines it, while the computer keeps asking with its secret until there is an
 * answer. Both sides meet in the shared `qrRequests` map: the phone writes `answer`, and the
 * computer's next call uses it up.
 */
import type { Context } from 'hono';
import type { QrSignInRequest } from '@/core/records';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse } from '../../server/http';
import { stamp } from '../../server/time';
import { openSession } from '../state';
import { sessionUser } from '../views';

const RAN_OUT = 'That QR code has run out. Show a new one on the computer.';

/** A computer asks to be signed in, and a phone that is signed in answers. */
export const qrSignIn: Family = (app, service) => {
  const { accounts, qrRequests } = service.state;

  /** What may still be answered: each request is, once. */
  function open(c: Context) {
    const { me } = signedIn(c, service);
    const request = qrRequests.get(c.req.param('id') ?? '');
    // An answered request is closed even if its time isn't up, so a second phone can't change the
    // outcome.
    if (!request || request.answer || request.endsAt < Date.now()) return refuse(410, RAN_OUT);
    return { me, request };
  }

  app.get('/account/qr/:id', (c) => {
    const { id, endsAt, deviceName, app } = open(c).request;
    return c.json({ id, expiresAt: stamp(endsAt), deviceName, app } satisfies QrSignInRequest);
  });

  app.post('/account/qr/:id/approve', (c) => {
    const { me, request } = open(c);
    request.answer = { userId: me.id };
    return done(c);
  });

  app.post('/account/qr/:id/decline', (c) => {
    open(c).request.answer = 'declined';
    return done(c);
  });

  /** The computer asks here until there is an answer. */
  app.post('/auth/qr/:id', async (c) => {
    const request = qrRequests.get(c.req.param('id'));
    // A wrong secret is answered like an unknown id, and the id alone, which the phone also knows,
    // isn't enough to collect the session.
    if (!request || request.secret !== (await fields(c)).secret) return refuse(404, RAN_OUT);
    const { id, answer, app, deviceName, endsAt } = request;
    // An answer given in time counts even if the computer asks late: approved one second before
    // the end and asked for one second after, it still signs in.
    if (!answer && endsAt > Date.now()) return c.json({ waits: true });
    // The request goes before a session is opened, so one approval yields one session at most.
    qrRequests.delete(id);
    if (answer === 'declined') return refuse(410, 'Declined on the phone. Nobody was signed in.');
    const account = accounts.get(answer?.userId ?? '');
    if (!account) return refuse(410, RAN_OUT);
    const { token } = openSession(service.state, account.id, { deviceName, platform: app });
    return c.json({ token, user: sessionUser(account) });
  });
};
