/*
 * Serves what people manage about themselves: address, password, devices, quiet hours and leaving.
 * The routes start with signedIn, which gives the account and the session of the request, and
 * write to those two directly. Changes of the address and of quiet hours are followed by
 * 'account:changed'. The code after a refuse counts on it not returning.
 */
import type { AccountDetails, DeviceSession } from '@/core/records';
import { isTimeOfDay, isTimeZone, passwordProblem } from '@/rules';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, isEmail, refuse, textOf } from '../../server/http';
import { sendConfirmLink } from '../confirming';
import { checkPassword } from '../guessing';
import { leave } from '../leaving';
import { keepPassword } from '../passwords';
import { type Account, accountNamed } from '../state';

export const account: Family = (app, service) => {
  const { state, live } = service;
  const tell = (me: Account) => live.emit([me.id], 'account:changed');
  // Gives a new array, so sessions can be ended while a caller goes through it.
  const sessionsOf = (me: Account) => [...state.sessions.values()].filter(({ userId }) => userId === me.id);

  app.get('/account', (c) => {
    // Picks the fields by name, because the account object also holds the password.
    const { email, pendingEmail, emailVerified, restricted, createdAt } = signedIn(c, service).me;
    return c.json({ email, pendingEmail, emailVerified, restricted, createdAt } satisfies AccountDetails);
  });

  app.get('/account/sessions', (c) => {
    const { me, session } = signedIn(c, service);
    const sessions = sessionsOf(me)
      .map(
        (one): DeviceSession => ({
          id: one.id,
          current: one === session,
          deviceName: one.deviceName,
          platform: one.platform,
          appVersion: one.appVersion,
          online: live.isSessionConnected(one),
          lastUsedAt: one.lastUsedAt,
        }),
      )
      .sort((a, b) => (a.lastUsedAt < b.lastUsedAt ? 1 : -1));
    return c.json({ sessions });
  });

  app.delete('/account/sessions/:id', (c) => {
    const { me } = signedIn(c, service);
    // Searches only the person's own sessions. An id of somebody else's is treated like an unknown
    // one: nothing ends, and the answer is the same.
    const session = sessionsOf(me).find(({ id }) => id === c.req.param('id'));
    if (session) live.end(session);
    return done(c);
  });

  app.post('/account/password', async (c) => {
    const { me, session } = signedIn(c, service);
    const form = await fields(c);
    checkPassword(service, me, form.currentPassword, 'currentPassword');
    const problem = passwordProblem(textOf(form.newPassword));
    if (problem) refuse(400, problem, { fields: { newPassword: problem } });
    me.password = keepPassword(textOf(form.newPassword));
    // Only a real true signs the others out, and the session that asks stays.
    if (form.signOutOthers === true) for (const one of sessionsOf(me)) if (one !== session) live.end(one);
    return c.json({});
  });

  app.post('/account/email', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    if (me.restricted) refuse(403, 'Your family looks after your e-mail address.');
    checkPassword(service, me, form.password);
    const email = textOf(form.newEmail).trim();
    // The form of the address is checked first, and only a proper one is looked up among the
    // accounts.
    const problem = !isEmail(email)
      ? "That e-mail address doesn't look right."
      : accountNamed(state, email)
        ? 'That e-mail address has an account already.'
        : null;
    if (problem) refuse(400, problem, { fields: { newEmail: problem } });
    // The current address stays in use until the link is opened. This has to be set before the
    // letter goes out: sendConfirmLink writes to pendingEmail if there is one, and would otherwise
    // write to the old address.
    me.pendingEmail = email;
    sendConfirmLink(c, service, me);
    tell(me);
    return done(c);
  });

  app.delete('/account/email/pending', (c) => {
    const { me } = signedIn(c, service);
    // A link that was sent for this address now fits neither address of the account, so
    // confirmAddress turns it down.
    me.pendingEmail = null;
    tell(me);
    return done(c);
  });

  app.post('/account/email/verify', (c) => {
    const { me } = signedIn(c, service);
    // Goes to the pending address if there is one, otherwise to the current one.
    sendConfirmLink(c, service, me);
    return done(c);
  });

  app.post('/account/delete', async (c) => {
    const { me } = signedIn(c, service);
    if (me.restricted) refuse(403, 'Your family looks after your account.');
    checkPassword(service, me, (await fields(c)).password);
    const deleteAfter = leave(service, me);
    // The answer goes out first: it says until when one may come back.
    service.after(0, () => sessionsOf(me).forEach(live.end));
    return c.json({ deleteAfter });
  });

  app.get('/account/quiet-hours', (c) => c.json({ quietHours: signedIn(c, service).me.quietHours }));

  app.put('/account/quiet-hours', async (c) => {
    const { me } = signedIn(c, service);
    // Null or nothing at all switches quiet hours off.
    const quiet = (await fields(c)).quietHours as Record<string, unknown> | null | undefined;
    if (quiet) {
      const { from, to, tz, calls } = quiet;
      if (!isTimeOfDay(from) || !isTimeOfDay(to)) return refuse(400, 'Pick when quiet hours begin and end.');
      // An unknown time zone isn't refused but becomes UTC, and calls counts only if it is exactly
      // true.
      me.quietHours = { from, to, tz: isTimeZone(tz) ? tz : 'UTC', calls: calls === true };
    } else me.quietHours = null;
    tell(me);
    return c.json({ quietHours: me.quietHours });
  });

  // This device

  app.put('/devices/push', async (c) => {
    const { session } = signedIn(c, service);
    // Belongs to the session and not to the account, so signing in on two devices gives two of
    // these, and removing one leaves the other.
    session.push = await fields(c);
    return done(c);
  });

  app.delete('/devices/push', (c) => {
    signedIn(c, service).session.push = null;
    return done(c);
  });
};
