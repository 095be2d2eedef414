import type { Service } from '../server/frame';
import { refuse } from '../server/http';
import { MINUTE } from '../server/time';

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
