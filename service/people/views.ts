/*
 * Turns stored accounts into what others get to see: people, lists of them and their presence. A
 * single lookup refuses an unknown id with 404, while the lists quietly leave it out. Presence is
 * worked out in one function, which the broadcast to friends uses too.
 */
import type { Person, Presence, SessionUser } from '@/core/records';
import type { Service } from '../server/frame';
import { refuse } from '../server/http';
import type { Account } from './state';

/** A person as others see them, by the viewer's own name for them. */
export const personOf = (account: Account, viewer?: Account): Person => ({
  id: account.id,
  username: account.username,
  displayName: viewer?.nicknames.get(account.id) ?? account.displayName,
  avatarVersion: account.avatar?.version ?? null,
});

export const sessionUser = (account: Account): SessionUser => ({
  ...personOf(account),
  restricted: account.restricted,
});

export function account({ state }: Service, id: string): Account {
  return state.accounts.get(id) ?? refuse(404, "We couldn't find that person.");
}

/**
 * An id given twice yields one person, at its first place, because a Set keeps the order of
 * insertion.
 */
export function peopleOf({ state }: Service, ids: Iterable<string>, viewer?: Account): Person[] {
  return [...new Set(ids)].flatMap((id) => {
    const found = state.accounts.get(id);
    return found ? [personOf(found, viewer)] : [];
  });
}

export const friendsOf = ({ state }: Service, { friends }: Account): Account[] =>
  [...friends].flatMap((id) => state.accounts.get(id) ?? []);

export const isThere = ({ live }: Service, { id, simulated }: Account) =>
  simulated !== null || live.isConnected(id);

/**
 * A simulated device decides alone, whatever sockets are open.
 */
const isOnPhone = ({ live }: Service, { id, simulated }: Account) =>
  simulated
    ? simulated === 'phone'
    : live.connections().some(({ session }) => session.userId === id && session.platform !== 'web');

/**
 * Someone connected but invisible comes out as 'offline', without activity and not mobile, just
 * like someone who is away. The time they were last seen is left out while they are there.
 */
export function presenceOf(service: Service, account: Account): Presence {
  const { status, statusText } = account.status;
  const there = isThere(service, account) && status !== 'invisible';
  return {
    status: there ? status : 'offline',
    statusText,
    lastSeenAt: there || !account.settings.showLastSeen ? null : account.lastSeenAt,
    activity: there ? account.activity : null,
    mobile: there && isOnPhone(service, account),
  };
}

/**
 * The account itself is among the receivers, so its own devices learn of the change too.
 */
export function tellPresence(service: Service, account: Account) {
  service.live.emit([account.id, ...account.friends], 'presence', {
    userId: account.id,
    ...presenceOf(service, account),
  });
}
