/*
 * Signs people in and out over HTTP, answers who is signed in, and takes new accounts. A login
 * checks the password first, then either opens a session at once or, with two-step sign-in on,
 * parks the login in a challenge held in this process's memory and sends a code. Entering the code
 * finishes that login, while asking for another swaps the challenge for a new one. Password login,
 * code login and registration end in the same step, which opens the session and builds the answer.
 * Wrong passwords and codes are counted per account.
 */
import type { Context } from 'hono';
import {
  BACKUP_CODE_PATTERN,
  birthdayProblem,
  displayNameProblem,
  maskPhone,
  passwordProblem,
  usernameProblem,
} from '@/rules';
import { type Family, type Service, signedIn } from '../../server/frame';
import { done, fields, isEmail, refuse, textOf } from '../../server/http';
import { newId } from '../../server/ids';
import { sendConfirmLink } from '../confirming';
import { befriendByLink, linkOwner } from '../friendships';
import { isRight, newCode } from '../guessing';
import { comeBack } from '../leaving';
import { isPassword, keepPassword } from '../passwords';
import { type Account, accountNamed, newAccount, openSession } from '../state';
import { personOf, sessionUser } from '../views';

type Challenge = { userId: string; code: string; deviceName: string; endsAt: number };

/**
 * Keeps the first character and everything from the last at sign on: "anna" before it becomes
 * "a•••". The number of dots is fixed, so the length of the name doesn't show.
 */
const maskEmail = (email: string) => email.replace(/^(.).*(?=@)/, '$1•••');

/**
 * Gives the reason a username can't be had, or null when it can. The rules come first, so accounts
 * are searched only for a name that passes them.
 */
function usernameTaken({ state }: Service, username: string) {
  return usernameProblem(username) ?? (accountNamed(state, username) ? 'Somebody has that username.' : null);
}

export const signIn: Family = (app, service) => {
  const { state, settings, live } = service;
  const challenges = new Map<string, Challenge>();

  // Callers must have proved who is there before this, since it opens a session without asking
  // anything. It also calls off a planned deletion, which is why that happens after the second
  // step and not already at the password.
  function start(c: Context, account: Account, deviceName: string) {
    // Browsers send Sec-Fetch-Mode by themselves, so its presence means web whatever the app's own
    // header says.
    const platform = c.req.header('Sec-Fetch-Mode')
      ? 'web'
      : (c.req.header('X-Quivel-Platform') ?? 'android');
    const appVersion = c.req.header('X-Quivel-Version') ?? null;
    comeBack(service, account);
    const session = openSession(state, account.id, { deviceName, platform, appVersion });
    return { token: session.token, user: sessionUser(account) };
  }

  // The first code goes by e-mail, as login passes no method. A text is sent only when it's asked
  // for and a phone is on file; otherwise this falls back to e-mail. The alternatives name the
  // other way, or none without a phone.
  function challenge(account: Account, deviceName: string, method = 'email') {
    const { phone } = account.twoStep;
    const byPhone = method === 'sms' && phone !== null;
    const code = newCode();
    const id = newId();
    challenges.set(id, { userId: account.id, code, deviceName, endsAt: Date.now() + settings.codeMs });
    service.send({ to: byPhone ? phone : account.email, text: `Your Quivel code is ${code}`, code });
    return {
      twoStep: {
        challenge: id,
        method: byPhone ? 'sms' : 'email',
        sentTo: byPhone ? maskPhone(phone) : maskEmail(account.email),
        alternatives: phone ? [byPhone ? 'email' : 'sms'] : [],
      },
    };
  }

  // Finds a challenge that still runs, with its account. An unknown id, an account that is gone
  // and a code past its time get the same 410, so the person starts over from the password.
  function open(id: string) {
    const found = challenges.get(id);
    const account = state.accounts.get(found?.userId ?? '');
    if (!found || !account || found.endsAt < Date.now()) {
      return refuse(410, 'That code has run out. Please log in again.');
    }
    return { found, account };
  }

  app.post('/auth/login', async (c) => {
    const form = await fields(c);
    const account = accountNamed(state, textOf(form.identifier));
    // Tries are counted by account id, so typing the username one time and the e-mail address the
    // next adds to the same count.
    const isTheirs = (one: Account) =>
      isRight(service, `log-in ${one.id}`, () => isPassword(form.password, one.password));
    if (!account || !isTheirs(account)) {
      refuse(401, "That username or password isn't right.");
    }
    // Asked after the password, so only somebody who knows it learns of the planned deletion. The
    // client sends the login again with restore set to true to go on.
    if (account.deleteAfter && form.restore !== true) {
      refuse(403, 'This account is set to be deleted.', {
        error: 'deletion_scheduled',
        deleteAfter: account.deleteAfter,
      });
    }
    const deviceName = textOf(form.deviceName).slice(0, 60);
    return c.json(account.twoStep.enabled ? challenge(account, deviceName) : start(c, account, deviceName));
  });

  app.post('/auth/login/code', async (c) => {
    const form = await fields(c);
    const { found, account } = open(textOf(form.challenge));
    const code = textOf(form.code).toLowerCase();
    // A backup code works in place of the sent one, with or without its dash and in either case,
    // as far as the pattern admits it. The index is -1 when nothing matches.
    const backup = BACKUP_CODE_PATTERN.test(code)
      ? account.twoStep.backupCodes.findIndex((one) => one.replace('-', '') === code.replace('-', ''))
      : -1;
    // The count belongs to the account and not to the challenge, so having a new code sent doesn't
    // give fresh tries. A wrong code leaves the challenge open for another go.
    if (!isRight(service, `log-in code ${account.id}`, () => code === found.code || backup >= 0)) {
      refuse(401, "That code isn't right. Check it and try again.");
    }
    // Each backup code works once, and so does a challenge: both are used up before the session
    // opens.
    if (backup >= 0) account.twoStep.backupCodes.splice(backup, 1);
    challenges.delete(textOf(form.challenge));
    return c.json(start(c, account, found.deviceName));
  });

  app.post('/auth/login/resend', async (c) => {
    const form = await fields(c);
    const { found, account } = open(textOf(form.challenge));
    // The old challenge goes first, so its code stops working once a new one is sent. The device
    // name carries over, and the time starts again in full.
    challenges.delete(textOf(form.challenge));
    return c.json(challenge(account, found.deviceName, textOf(form.method)));
  });

  app.get('/auth/signups', (c) => c.json({ mode: settings.signups }));

  app.get('/auth/username-available', (c) => {
    const reason = usernameTaken(service, c.req.query('username') ?? '');
    return c.json(reason ? { available: false, reason } : { available: true });
  });

  app.post('/auth/register', async (c) => {
    const form = await fields(c);
    if (settings.signups === 'closed') refuse(403, 'New accounts are closed for now.');
    const [email, username, displayName] = [form.email, form.username, form.displayName].map((value) =>
      textOf(value).trim(),
    ) as [string, string, string];
    // Every field is checked before answering, so the form can show all its problems at once. Null
    // means that a field is fine, and the filter leaves just the reasons.
    const problems = Object.entries({
      email: !isEmail(email)
        ? 'Enter your e-mail address.'
        : accountNamed(state, email)
          ? 'That e-mail address has an account already.'
          : null,
      username: usernameTaken(service, username),
      displayName: displayNameProblem(displayName),
      password: passwordProblem(textOf(form.password)),
      birthday: birthdayProblem(textOf(form.birthday)),
      acceptTerms: form.acceptTerms === true ? null : 'Accept the terms to go on.',
      inviteCode:
        settings.signups === 'invite' && form.inviteCode !== settings.inviteCode
          ? "That invite code doesn't work."
          : null,
    }).filter((entry): entry is [string, string] => entry[1] !== null);
    if (problems.length > 0) {
      return c.json({ error: 'invalid', fields: Object.fromEntries(problems) }, 400);
    }
    // Unlike the name and address, the password is kept untrimmed, because login compares it
    // exactly as typed.
    const account = newAccount({
      username,
      displayName,
      email,
      password: keepPassword(textOf(form.password)),
      birthday: textOf(form.birthday),
      emailVerified: false,
    });
    state.accounts.set(account.id, account);
    sendConfirmLink(c, service, account);
    // A friend link that leads nowhere doesn't stop the registration: the account is made all the
    // same, and the answer simply has no linkedFriend.
    const owner = linkOwner(service, form.friendLink);
    if (owner) befriendByLink(service, owner, account, 'friend:joined');
    return c.json(
      {
        ...start(c, account, textOf(form.deviceName).slice(0, 60)),
        ...(owner && { linkedFriend: personOf(owner) }),
      },
      201,
    );
  });

  app.post('/auth/forgot-password', async (c) => {
    const account = accountNamed(state, textOf((await fields(c)).identifier));
    // The answer is the same with or without an account, so it doesn't tell which names exist
    // here.
    if (account) service.send({ to: account.email, text: 'Somebody asked for a new Quivel password.' });
    return done(c);
  });

  app.get('/auth/me', (c) => c.json({ user: sessionUser(signedIn(c, service).me) }));

  app.post('/auth/logout', (c) => {
    live.end(signedIn(c, service).session);
    return done(c);
  });
};
