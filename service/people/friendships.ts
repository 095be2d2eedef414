import { endCallBetween } from '../calls/course';
import type { Service } from '../server/frame';
import { refuse, textsOf } from '../server/http';
import type { Account } from './state';
import { account, personOf } from './views';

export const tellFriends = ({ live }: Service, ...accounts: Account[]) =>
  live.emit(
    accounts.map(({ id }) => id),
    'friends:changed',
  );

const eachWay = (a: Account, b: Account) =>
  [
    [a, b],
    [b, a],
  ] as const;

/** Makes two people friends; what they had asked each other is settled by it. */
export function befriend(service: Service, a: Account, b: Account) {
  for (const [one, other] of eachWay(a, b)) {
    // Who is free to hang with all their friends is so with a new one, too.
    if ([...one.friends].every((id) => one.hang?.with.includes(id))) one.hang?.with.push(other.id);
    one.friends.add(other.id);
    one.asked.delete(other.id);
    one.blocked.delete(other.id);
  }
  tellFriends(service, a, b);
}

export function part(a: Account, b: Account) {
  for (const [one, other] of eachWay(a, b)) {
    one.friends.delete(other.id);
    one.asked.delete(other.id);
    one.onlineAlerts.delete(other.id);
    one.mutedLive.delete(other.id);
  }
}

export function block(service: Service, me: Account, other: Account) {
  endCallBetween(service, me, other);
  part(me, other);
  me.blocked.add(other.id);
  tellFriends(service, me, other);
}

/**
 * Whose friend link it is. Those of people whose family looks after their friends lead nowhere, and so do those of
 * whoever blocked me.
 */
export const linkOwner = ({ state }: Service, code: unknown, me?: Account) =>
  [...state.accounts.values()].find(
    ({ link, restricted, deleteAfter, blocked }) =>
      link.code === code && !restricted && !deleteAfter && !(me && blocked.has(me.id)),
  );

/** `event` tells the owner whether somebody new has joined, or somebody who was here. */
export function befriendByLink(
  service: Service,
  owner: Account,
  other: Account,
  event: 'friend:joined' | 'friend:linked',
) {
  owner.link.joined++;
  befriend(service, owner, other);
  service.live.emit([owner.id], event, { user: personOf(other) });
}

/** Who may be asked, and by whom. Somebody who blocked me looks like nobody at all. */
export function mayBefriend(me: Account, other: Account | undefined): asserts other is Account {
  if (!other || other.deleteAfter || other.blocked.has(me.id)) refuse(404, "We couldn't find that person.");
  if (other.id === me.id) refuse(400, "That's you!");
  if (me.blocked.has(other.id)) refuse(400, 'Unblock them first.');
}

export function mayChooseFriends(me: Account) {
  if (me.restricted) refuse(403, 'Your family looks after your friends list.');
}

/** People whom I may bring into a group: my friends. */
export function guests(service: Service, me: Account, value: unknown) {
  const ids = [...new Set(textsOf(value))].filter((id) => id !== me.id);
  for (const id of ids) {
    const other = account(service, id);
    if (!me.friends.has(id)) {
      refuse(403, `You can only add friends, and ${other.displayName} isn't one yet.`);
    }
  }
  return ids;
}
