import { randomInt } from 'node:crypto';
import type { AccountDetails, DeviceSession } from '@/core/records';
import { isTimeOfDay, isTimeZone, maskPhone, passwordProblem, phoneE164 } from '@/rules';
import { type Family, type Service, signedIn } from '../../server/frame';
import { done, fields, isEmail, refuse, textOf } from '../../server/http';
import { DAY, stamp } from '../../server/time';
import { isRight } from '../guessing';
import { isPassword, keepPassword } from '../passwords';
import { type Account, accountNamed } from '../state';
import { newCode } from './signIn';

const CODE_LETTERS = 'abcdefghjkmnpqrstuvwxyz23456789';
const backupCode = () =>
  Array.from({ length: 9 }, (_, i) => (i === 4 ? '-' : CODE_LETTERS[randomInt(CODE_LETTERS.length)])).join(
    '',
  );

/** Never a 401: that would sign the device out. */
function checkPassword(service: Service, me: Account, password: unknown, field = 'password') {
  if (isRight(service, `password ${me.id}`, () => isPassword(password, me.password))) return;
  const message = "That password isn't right.";
  refuse(403, message, { fields: { [field]: message } });
}

export const account: Family = (app, service) => {
  const { state, live } = service;
  const tell = (me: Account) => live.emit([me.id], 'account:changed');
  const sessionsOf = (me: Account) => [...state.sessions.values()].filter(({ userId }) => userId === me.id);

  app.get('/account', (c) => {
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
    if (form.signOutOthers === true) for (const one of sessionsOf(me)) if (one !== session) live.end(one);
    return c.json({});
  });

  app.post('/account/email', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    if (me.restricted) refuse(403, 'Your family looks after your e-mail address.');
    checkPassword(service, me, form.password);
    const email = textOf(form.newEmail).trim();
    const problem = !isEmail(email)
      ? "That e-mail address doesn't look right."
      : accountNamed(state, email)
        ? 'That e-mail address has an account already.'
        : null;
    if (problem) refuse(400, problem, { fields: { newEmail: problem } });
    me.pendingEmail = email;
    service.send({ to: email, text: 'Confirm that this address is yours.' });
    tell(me);
    return done(c);
  });

  app.delete('/account/email/pending', (c) => {
    const { me } = signedIn(c, service);
    me.pendingEmail = null;
    tell(me);
    return done(c);
  });

  app.post('/account/email/verify', (c) => {
    const { me } = signedIn(c, service);
    service.send({ to: me.pendingEmail ?? me.email, text: 'Confirm that this address is yours.' });
    return done(c);
  });

  app.post('/account/delete', async (c) => {
    const { me } = signedIn(c, service);
    checkPassword(service, me, (await fields(c)).password);
    me.deleteAfter = stamp(Date.now() + 30 * DAY);
    return c.json({ deleteAfter: me.deleteAfter });
  });

  app.get('/account/quiet-hours', (c) => c.json({ quietHours: signedIn(c, service).me.quietHours }));

  app.put('/account/quiet-hours', async (c) => {
    const { me } = signedIn(c, service);
    const quiet = (await fields(c)).quietHours as Record<string, unknown> | null | undefined;
    if (quiet) {
      const { from, to, tz, calls } = quiet;
      if (!isTimeOfDay(from) || !isTimeOfDay(to)) return refuse(400, 'Pick when quiet hours begin and end.');
      me.quietHours = { from, to, tz: isTimeZone(tz) ? tz : 'UTC', calls: calls === true };
    } else me.quietHours = null;
    tell(me);
    return c.json({ quietHours: me.quietHours });
  });

  // Two-step sign-in

  const starting = new Map<string, { code: string; phone: string | null }>();

  const twoStep = (me: Account) => ({
    enabled: me.twoStep.enabled,
    email: me.email,
    phone: me.twoStep.phone && maskPhone(me.twoStep.phone),
    smsAvailable: true,
    backupCodesLeft: me.twoStep.backupCodes.length,
    emailVerified: me.emailVerified,
  });

  app.get('/account/two-step', (c) => c.json(twoStep(signedIn(c, service).me)));

  app.post('/account/two-step/start', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    checkPassword(service, me, form.password);
    const phone = form.method === 'sms' ? phoneE164(textOf(form.phone)) : null;
    if (form.method === 'sms' && !phone) refuse(400, "That phone number doesn't look right.");
    const code = newCode();
    starting.set(me.id, { code, phone });
    service.send({ to: phone ?? me.email, text: `Your Quivel code is ${code}`, code });
    return c.json({ sentTo: phone ? maskPhone(phone) : me.email });
  });

  app.post('/account/two-step/confirm', async (c) => {
    const { me } = signedIn(c, service);
    const { code } = await fields(c);
    const started = starting.get(me.id);
    if (!started || !isRight(service, `new code ${me.id}`, () => started.code === code)) {
      return refuse(400, "That code isn't right. Check it and try again.");
    }
    starting.delete(me.id);
    const isFirst = !me.twoStep.enabled;
    me.twoStep = {
      enabled: true,
      phone: started.phone ?? me.twoStep.phone,
      backupCodes: isFirst ? Array.from({ length: 10 }, backupCode) : me.twoStep.backupCodes,
    };
    return c.json({ status: twoStep(me), backupCodes: isFirst ? me.twoStep.backupCodes : null });
  });

  app.post('/account/two-step/off', async (c) => {
    const { me } = signedIn(c, service);
    checkPassword(service, me, (await fields(c)).password);
    me.twoStep = { enabled: false, phone: null, backupCodes: [] };
    return c.json(twoStep(me));
  });

  app.post('/account/two-step/remove-phone', async (c) => {
    const { me } = signedIn(c, service);
    checkPassword(service, me, (await fields(c)).password);
    me.twoStep.phone = null;
    return c.json(twoStep(me));
  });

  app.post('/account/two-step/backup-codes', async (c) => {
    const { me } = signedIn(c, service);
    checkPassword(service, me, (await fields(c)).password);
    me.twoStep.backupCodes = Array.from({ length: 10 }, backupCode);
    return c.json({ status: twoStep(me), backupCodes: me.twoStep.backupCodes });
  });

  // This device

  app.put('/devices/push', async (c) => {
    const { session } = signedIn(c, service);
    session.push = await fields(c);
    return done(c);
  });

  app.delete('/devices/push', (c) => {
    signedIn(c, service).session.push = null;
    return done(c);
  });
};
