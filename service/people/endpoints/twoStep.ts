/*
 * Lets somebody who is signed in turn two-step sign-in on or off, and look after its phone number
 * and backup codes. Turning it on takes two requests: the first checks the password and sends a
 * code, the second checks that code and changes the account. What lies between them is held in
 * memory by user. The other changes need the password alone.
 */
import { randomInt } from 'node:crypto';
import type { TwoStepState } from '@/core/records';
import { maskPhone, phoneE164 } from '@/rules';
import { type Family, signedIn } from '../../server/frame';
import { fields, refuse, textOf } from '../../server/http';
import { checkPassword, isRight, newCode } from '../guessing';
import type { Account } from '../state';

/**
 * Leaves out i, l, o, 0 and 1, which are easily mixed up when copied by hand. All are lower case,
 * because login lowers what was typed before comparing.
 */
const LETTERS = 'abcdefghjkmnpqrstuvwxyz23456789';
const letters = () => Array.from({ length: 4 }, () => LETTERS[randomInt(LETTERS.length)]).join('');
const newBackupCodes = () => Array.from({ length: 10 }, () => `${letters()}-${letters()}`);

export const twoStep: Family = (app, service) => {
  /** By user: the code that was sent last, and where texts will go once it's entered. */
  const starting = new Map<string, { code: string; phone: string | null; endsAt: number }>();

  const stateOf = ({ email, emailVerified, twoStep }: Account): TwoStepState => ({
    enabled: twoStep.enabled,
    email,
    phone: twoStep.phone && maskPhone(twoStep.phone),
    smsAvailable: true,
    backupCodesLeft: twoStep.backupCodes.length,
    emailVerified,
  });

  app.get('/account/two-step', (c) => c.json(stateOf(signedIn(c, service).me)));

  app.post('/account/two-step/start', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    if (me.restricted) refuse(403, 'Your family looks after how you sign in.');
    if (!me.emailVerified) refuse(403, 'Confirm your email first.');
    checkPassword(service, me, form.password);
    // A number is kept only in the pending entry until its code comes back, so a mistyped one
    // never reaches the account.
    const phone = form.method === 'sms' ? phoneE164(textOf(form.phone)) : null;
    if (form.method === 'sms' && !phone) refuse(400, "That phone number doesn't look right.");
    const code = newCode();
    // There is one entry per person, so starting again makes the code before it useless.
    starting.set(me.id, { code, phone, endsAt: Date.now() + service.settings.codeMs });
    service.send({ to: phone ?? me.email, text: `Your Quivel code is ${code}`, code });
    return c.json({ sentTo: phone ? maskPhone(phone) : me.email });
  });

  app.post('/account/two-step/confirm', async (c) => {
    const { me } = signedIn(c, service);
    const { code } = await fields(c);
    const started = starting.get(me.id);
    // Looked at before the code itself, so a late code isn't counted as a wrong try.
    if (started && started.endsAt < Date.now()) {
      return refuse(400, 'That code has run out. Send a new one.');
    }
    if (!started || !isRight(service, `new code ${me.id}`, () => started.code === code)) {
      return refuse(400, "That code isn't right. Check it and try again.");
    }
    starting.delete(me.id);
    // Has to be read before the account is changed below, where enabled becomes true.
    const isFirst = !me.twoStep.enabled;
    // Confirming again, say to add a phone, keeps the backup codes already written down. A
    // confirmation by e-mail keeps the phone that was there.
    me.twoStep = {
      enabled: true,
      phone: started.phone ?? me.twoStep.phone,
      backupCodes: isFirst ? newBackupCodes() : me.twoStep.backupCodes,
    };
    // The codes are shown when they're made; later confirmations get null, and the status tells
    // just how many are left.
    return c.json({ status: stateOf(me), backupCodes: isFirst ? me.twoStep.backupCodes : null });
  });

  app.post('/account/two-step/off', async (c) => {
    const { me } = signedIn(c, service);
    checkPassword(service, me, (await fields(c)).password);
    // Nothing is kept for later: turning it on again makes new backup codes and needs the phone
    // anew.
    me.twoStep = { enabled: false, phone: null, backupCodes: [] };
    return c.json(stateOf(me));
  });

  app.post('/account/two-step/remove-phone', async (c) => {
    const { me } = signedIn(c, service);
    checkPassword(service, me, (await fields(c)).password);
    // Two-step sign-in stays on; login codes then go by e-mail.
    me.twoStep.phone = null;
    return c.json(stateOf(me));
  });

  app.post('/account/two-step/backup-codes', async (c) => {
    const { me } = signedIn(c, service);
    checkPassword(service, me, (await fields(c)).password);
    if (!me.twoStep.enabled) refuse(409, 'Two-step sign-in is off.');
    // Replaces the whole set, so any code left from the old one stops working.
    me.twoStep.backupCodes = newBackupCodes();
    return c.json({ status: stateOf(me), backupCodes: me.twoStep.backupCodes });
  });
};
