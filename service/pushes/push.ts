import { inQuietHours } from '@/rules';
import type { Account, Session } from '../people/state';
import { personOf } from '../people/views';
import type { Service } from '../server/frame';

/** What a push carries. On its way, flags are "1", times are in ms, and what isn't there is left out. */
type Value = string | number | boolean | null | undefined;
type Push = { type: 'message' | 'read' | 'call' | 'callEnded' | 'notice' } & Record<string, Value>;

const isSet = (value: Value) => value !== undefined && value !== null && value !== false && value !== '';

const textsOf = (push: Push): Record<string, string> =>
  Object.fromEntries(
    Object.entries(push)
      .filter(([, value]) => isSet(value))
      .map(([name, value]) => [name, value === true ? '1' : String(value)]),
  );

/** Who it's from, in the fields that begin with their role. */
export function from(role: 'sender' | 'caller', account: Account, viewer: Account) {
  const { id, displayName, avatarVersion } = personOf(account, viewer);
  return { [`${role}Id`]: id, [`${role}Name`]: displayName, [`${role}Avatar`]: avatarVersion };
}

/** Whether it may make itself heard. Who isn't to be disturbed hears nothing, and of calls alone learns at all. */
function reach({ status, quietHours }: Account, { type }: Push): 'heard' | 'silent' | 'none' {
  if (type === 'read' || type === 'callEnded') return 'heard';
  const isCall = type === 'call';
  if (status.status === 'dnd') return isCall ? 'silent' : 'none';
  const isQuiet = !!quietHours && inQuietHours(quietHours, Date.now()) && !(isCall && quietHours.calls);
  return isQuiet ? 'silent' : 'heard';
}

/** Sends it to each of somebody's phones that takes pushes. `forPhone` leaves out what a phone doesn't show. */
export function sendPush(
  { state, pushes }: Service,
  account: Account,
  push: Push,
  forPhone: (phone: NonNullable<Session['push']>) => Record<string, Value> = () => ({}),
) {
  const reached = reach(account, push);
  if (reached === 'none') return;
  for (const { userId, push: phone } of state.sessions.values()) {
    if (userId !== account.id || !phone) continue;
    const data = textsOf({ ...push, silent: reached === 'silent', ...forPhone(phone), userId });
    pushes.tell({ userId, data });
  }
}
