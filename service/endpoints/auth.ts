/*
 * Trades a name and password for a session token, tells a session whose it is, and ends it. Login
 * alone works without a session; the other routes find theirs through signedIn.
 */
import { done, type Family, fields, refuse, signedIn, textOf } from '../frame';
import { sessionUser } from '../people';
import { accountNamed, openSession } from '../state';

export const auth: Family = (app, service) => {
  const { state, live } = service;

  app.post('/auth/login', async (c) => {
    const form = await fields(c);
    const account = accountNamed(state, textOf(form.identifier));
    // Unknown names and wrong passwords share one answer.
    if (!account || account.password !== form.password) {
      refuse(401, "That username or password isn't right.");
    }
    const session = openSession(state, account.id, { deviceName: textOf(form.deviceName) || null });
    return c.json({ token: session.token, user: sessionUser(account) });
  });

  app.get('/auth/me', (c) => c.json({ user: sessionUser(signedIn(c, service).me) }));

  app.post('/auth/logout', (c) => {
    live.end(signedIn(c, service).session);
    return done(c);
  });
};
