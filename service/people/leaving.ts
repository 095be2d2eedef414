import type { Service } from '../server/frame';
import { DAY, stamp } from '../server/time';
import { tellFriends } from './friendships';
import type { Account } from './state';
import { friendsOf } from './views';

/** From now on nobody finds this account. It keeps its own list of friends, to come back to. */
export function leave(service: Service, me: Account): string {
  me.deleteAfter = stamp(Date.now() + 30 * DAY);
  me.broadcast = null;
  me.hang = null;
  const friends = friendsOf(service, me);
  for (const friend of friends) friend.friends.delete(me.id);
  tellFriends(service, ...friends);
  return me.deleteAfter;
}

/** Whoever logs in before the day comes keeps the account, and finds everything as it was. */
export function comeBack(service: Service, me: Account) {
  if (!me.deleteAfter) return;
  me.deleteAfter = null;
  const friends = friendsOf(service, me);
  for (const friend of friends) friend.friends.add(me.id);
  tellFriends(service, ...friends);
}
