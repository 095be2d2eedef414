import { randomInt } from 'node:crypto';
import { TWO_STEP_CODE_LENGTH } from '@/rules';
import type { Service } from '../server/frame';
import { refuse } from '../server/http';
import { MINUTE } from '../server/time';
import { isPassword } from './passwords';
import type { Account } from './state';

const WRONG_MAX = 10;
const SPAN = 10 * MINUTE;

/**
 * Whether a password or code is right. `what` names whose and what for: after some wrong ones it isn't even looked
 * at for a while, so that nobody finds it by trying.
 */
export function isRight({ state: { wrongTries } }: Service, what: string, check: () => boolean) {
  const recent = (wrongTries.get(what) ?? []).filter((at) => at > Date.now() - SPAN);
  if (recent.length >= WRONG_MAX) refuse(429, 'That was wrong too often. Wait ten minutes, then try again.');
  const right = check();
  wrongTries.set(what, right ? [] : [...recent, Date.now()]);
  return right;
}

/** Of somebody who is signed in. Never a 401: that would sign the device out. */
export function checkPassword(service: Service, me: Account, password: unknown, field = 'password') {
  if (isRight(service, `password ${me.id}`, () => isPassword(password, me.password))) return;
  const message = "That password isn't right.";
  refuse(403, message, { fields: { [field]: message } });
}

export const newCode = () =>
  String(randomInt(10 ** TWO_STEP_CODE_LENGTH)).padStart(TWO_STEP_CODE_LENGTH, '0');
