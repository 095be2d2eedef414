import type { FriendsLists, MyStatus, Person, Presence } from '../records';
import { addSlice, store } from './slice';

export type PeopleState = {
  people: Record<string, Person>;
  presence: Record<string, Presence>;
  friends: FriendsLists;
  myStatus: MyStatus | null;
};

addSlice<PeopleState>({
  people: {},
  presence: {},
  friends: { friends: [], incoming: [], outgoing: [], blocked: [] },
  myStatus: null,
});

/** Writes only when somebody changed, so that the many events naming people wake nobody for nothing. */
export function rememberPeople(users: readonly (Person | null | undefined)[]): void {
  const { people } = store.getState();
  const changed: Record<string, Person> = {};
  for (const user of users) {
    if (!user?.id) continue;
    const { id, username, displayName, avatarVersion = null } = user;
    const held = changed[id] ?? people[id];
    if (
      !held ||
      held.username !== username ||
      held.displayName !== displayName ||
      held.avatarVersion !== avatarVersion
    ) {
      changed[id] = { id, username, displayName, avatarVersion };
    }
  }
  if (Object.keys(changed).length > 0) store.setState({ people: { ...people, ...changed } });
}

export function setPresence(userId: string, presence: Presence): void {
  store.setState((state) => ({ presence: { ...state.presence, [userId]: presence } }));
}
