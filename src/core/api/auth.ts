/*
 * Signs users in, up and out, and turns the server's replies into results that a form can show.
 * `login` either starts the session or returns a two-step challenge, which `loginWithCode` answers
 * and `resendLoginCode` sends anew. Both ways in pass through `signedInUser`, which starts a
 * session only if none is running. `register` starts its own, and falls back on signing in when an
 * earlier sign-up went unanswered.
 */
import { Platform } from 'react-native';
import { cutText, isObject } from '@/rules';
import { type ApiFailure, path, type RawReply, request, requestRaw, UNREACHABLE } from '../http';
import { endOnServerSurely } from '../passingSession';
import type { SessionUser } from '../records';
import { endSessionLocally, startSession, useSession } from '../session';
import { startWelcome } from '../welcome';

export type TwoStepChallenge = {
  /**
   * Goes back to the server with the code, and with a request to send another one.
   */
  challenge: string;
  /** "sms" for a text message, anything else for e-mail. */
  method: string;
  sentTo: string;
  alternatives: string[];
};

type LoginForm = {
  identifier: string;
  password: string;
  /**
   * Goes to the server with the form and also decides here how `startSession` keeps the session.
   */
  keepSignedIn: boolean;
  /** The user has agreed to restore an account that is set to be deleted. */
  restore: boolean;
};

/**
 * `reason` tells which further members there are. A two-step challenge counts as a failure too,
 * because no session has started yet. Only `loginWithCode` sets `expired`.
 */
type LoginFailure = { ok: false; message: string; expired?: boolean } & (
  | {
      reason:
        | 'unreachable'
        | 'update_required'
        | 'wrong_details'
        | 'invalid'
        | 'too_many_requests'
        | 'server_error';
    }
  | { reason: 'two_step'; twoStep: TwoStepChallenge }
  | { reason: 'deletion_scheduled'; deleteAfter: string }
);

export type LoginResult = { ok: true; user: SessionUser } | LoginFailure;

type RegisterForm = {
  email: string;
  username: string;
  displayName: string;
  password: string;
  birthday: string;
  /**
   * The type allows no false, so a form can't be put together without the consent.
   */
  acceptTerms: true;
  inviteCode?: string;
  friendLink?: string;
};

type LinkedFriend = Partial<SessionUser> & { id: string };

export type RegisterResult =
  | { ok: true; user: SessionUser; linkedFriend?: LinkedFriend }
  | { ok: false; fields: Record<string, string>; message?: string };

export type SignupMode = 'open' | 'invite' | 'closed';

/** What the sign-in replies may hold; everything is checked before it's used. */
type AuthBody = {
  token?: unknown;
  user?: SessionUser;
  twoStep?: TwoStepChallenge | null;
  linkedFriend?: LinkedFriend | null;
  error?: unknown;
  message?: unknown;
  deleteAfter?: unknown;
  fields?: unknown;
};

const WENT_WRONG = 'Something went wrong. Try again.';
const MAX_DEVICE_NAME = 60;

/**
 * A body that isn't an object becomes an empty one, so callers can take members from it without
 * asking first.
 */
const bodyOf = ({ json }: RawReply): AuthBody => (isObject(json) ? json : {});

const messageOf = (body: AuthBody) => (typeof body.message === 'string' ? body.message : undefined);

/** How this device is called in the user's list of sessions. */
export function deviceName(): string {
  // A model of nothing but blanks is trimmed to an empty text and counts as none.
  const model = Platform.OS === 'android' ? Platform.constants.Model?.trim() : '';
  return cutText(model ? `Android · ${model}` : 'Android', MAX_DEVICE_NAME);
}

export async function login(form: LoginForm): Promise<LoginResult> {
  const sent = { ...form, deviceName: deviceName(), twoStepAware: true };
  const reply = await requestRaw('POST', '/auth/login', sent);
  if (!reply) return { ok: false, reason: 'unreachable', message: UNREACHABLE };
  const user = await signedInUser(reply, form.keepSignedIn);
  if (user) return { ok: true, user };
  const { twoStep } = bodyOf(reply);
  // Status 200 without a token isn't a failure by itself: the password was right and a code is
  // still due.
  if (reply.status === 200 && twoStep && typeof twoStep === 'object') {
    return { ok: false, reason: 'two_step', message: '', twoStep };
  }
  return loginFailure(reply);
}

export async function loginWithCode(
  challenge: string,
  code: string,
  keepSignedIn: boolean,
): Promise<LoginResult> {
  const reply = await requestRaw('POST', '/auth/login/code', { challenge, code });
  if (!reply) return { ok: false, reason: 'unreachable', message: UNREACHABLE };
  const user = await signedInUser(reply, keepSignedIn);
  if (user) return { ok: true, user };
  // Callers should look at `expired` before `reason`: a 410 isn't in `reasonOfStatus`, so its
  // reason reads "server_error".
  const expired = reply.status === 410 || bodyOf(reply).error === 'expired';
  return { ...loginFailure(reply), expired };
}

/** Starts the session when the reply carries one. */
async function signedInUser(reply: RawReply, keep: boolean): Promise<SessionUser | null> {
  const { token, user } = bodyOf(reply);
  if (reply.status !== 200 || typeof token !== 'string' || !user) return null;
  // Whoever gave this up has signed in otherwise meanwhile.
  if (useSession.getState().token) {
    // The running session stays as it is, and the one just made doesn't linger on the server.
    endOnServerSurely(token);
    return null;
  }
  // Awaited, so that whoever receives the user finds the session started.
  await startSession(token, user, keep);
  return user;
}

function loginFailure(reply: RawReply): LoginFailure {
  const { status } = reply;
  const body = bodyOf(reply);
  const message = messageOf(body) ?? WENT_WRONG;
  // The status alone isn't enough: a 403 with any other error ends up as "server_error" below.
  if (status === 403 && body.error === 'deletion_scheduled') {
    const deleteAfter = String(body.deleteAfter ?? '');
    return { ok: false, reason: 'deletion_scheduled', message, deleteAfter };
  }
  return { ok: false, reason: reasonOfStatus[status] ?? 'server_error', message };
}

/**
 * Statuses that aren't listed give undefined, which `loginFailure` turns into "server_error".
 */
const reasonOfStatus: Record<number, 'invalid' | 'wrong_details' | 'update_required' | 'too_many_requests'> =
  {
    400: 'invalid',
    401: 'wrong_details',
    426: 'update_required',
    429: 'too_many_requests',
  };

export async function resendLoginCode(
  challenge: string,
  method?: string,
): Promise<{ ok: true; twoStep: TwoStepChallenge } | { ok: false; message: string; expired: boolean }> {
  const reply = await requestRaw(
    'POST',
    '/auth/login/resend',
    method ? { challenge, method } : { challenge },
  );
  if (!reply) return { ok: false, message: UNREACHABLE, expired: false };
  const body = bodyOf(reply);
  if (reply.status === 200 && body.twoStep) return { ok: true, twoStep: body.twoStep };
  return { ok: false, message: messageOf(body) ?? WENT_WRONG, expired: reply.status === 410 };
}

/** The username of a sign-up whose answer never came. */
let unanswered: string | null = null;

export async function register(form: RegisterForm): Promise<RegisterResult> {
  const answer = await requestRaw('POST', '/auth/register', { ...form, deviceName: deviceName() });
  if (!answer) unanswered = form.username;
  // Say the answer for "maya" is lost: `unanswered` becomes "maya" and signing in is tried at
  // once. If that fails too, the user presses again, and a refusal of the same name leads to
  // another try. A refusal of a different name doesn't, and a 201 needs none.
  const mayExist = answer?.status !== 201 && unanswered === form.username;
  // If signing in fails, the answer to the sign-up itself is what counts, even if that is null.
  const reply = (mayExist && (await enterAnew(form))) || answer;
  if (!reply) return { ok: false, fields: {}, message: UNREACHABLE };
  const { token, user, linkedFriend, ...body } = bodyOf(reply);
  // A new account answers 201, signing in through `enterAnew` 200.
  if (reply.status <= 201 && typeof token === 'string' && user) {
    // Before the session starts, so that the first signed-in frame already shows the welcome.
    await startWelcome(user.id);
    await startSession(token, user, true);
    return typeof linkedFriend?.id === 'string' ? { ok: true, user, linkedFriend } : { ok: true, user };
  }
  const fields = (isObject(body.fields) ? body.fields : {}) as Record<string, string>;
  const message = messageOf(body);
  if (reply.status === 429) {
    return { ok: false, fields, message: message ?? 'Too many sign-ups from here. Try again later.' };
  }
  // Here the message may be missing, as the fields tell what is wrong. Only a refusal with neither
  // gets the general text.
  if (Object.keys(fields).length > 0) return { ok: false, fields, message };
  return { ok: false, fields, message: message ?? WENT_WRONG };
}

/** The account may have been made all the same: signing up again would only say that its name is taken. */
async function enterAnew({ username, password }: RegisterForm): Promise<RawReply | null> {
  // `restore` stays false: nobody has been asked about restoring an account here.
  const form: LoginForm = { identifier: username, password, keepSignedIn: true, restore: false };
  // Hands back the raw reply without starting the session, because `register` has to prepare the
  // welcome first.
  const reply = await requestRaw('POST', '/auth/login', { ...form, deviceName: deviceName() });
  return reply?.status === 200 ? reply : null;
}

/**
 * Null means that the question went unanswered, which isn't the same as a taken name.
 */
export async function usernameAvailable(
  username: string,
): Promise<{ available: boolean; reason?: string | null } | null> {
  const result = await request<{ available: boolean; reason?: string | null }>(
    'GET',
    path`/auth/username-available?username=${username}`,
    undefined,
    { auth: false },
  );
  return result.ok ? result.data : null;
}

export async function signupMode(): Promise<SignupMode> {
  const result = await request<{ mode: SignupMode }>('GET', '/auth/signups', undefined, { auth: false });
  // Without an answer the sign-up counts as open; the server can still refuse it in `register`.
  return result.ok ? result.data.mode : 'open';
}

export async function forgotPassword(
  identifier: string,
): Promise<{ ok: true } | Pick<ApiFailure, 'ok' | 'message'>> {
  const result = await request('POST', '/auth/forgot-password', { identifier }, { auth: false });
  return result.ok ? { ok: true } : { ok: false, message: result.message };
}

/**
 * Signs out here whatever the server answers, and before it does: it also ends the live connection, which would read
 * as being signed out by somebody else.
 */
export async function logout(): Promise<void> {
  // Read before the session ends here, as the server has to be told which one to end.
  const { token } = useSession.getState();
  const told = token && endOnServerSurely(token);
  await endSessionLocally();
  // Waits for the server only now, when this device is already signed out. Without a token there
  // is nothing to wait for.
  await told;
}

export const me = () => request<{ user: SessionUser }>('GET', '/auth/me');
