import { keepSame } from '../keepSame';
import type { Friend, FriendsLists, MyStatus, Person, Presence } from '../records';
import { type Place, withUnsaved } from '../unsaved';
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

const NO_TEXT = { statusText: null, statusTextEndsAt: null };

/** My status for `change`. It can be set before it's known, and a refusal leaves it unknown then. */
export const myStatusPlace: Place<Partial<MyStatus>> = {
  key: 'myStatus',
  getState: () => store.getState().myStatus ?? {},
  setState: (fields) =>
    store.setState(({ myStatus }) => {
      const { status, ...text } = { ...NO_TEXT, ...myStatus, ...fields };
      return { myStatus: status ? { status, ...text } : null };
    }),
};

/** One of my friends, for `change`. */
export const friendPlace = (id: string): Place<Friend> => ({
  key: `friend ${id}`,
  getState: () => store.getState().friends.friends.find((friend) => friend.id === id),
  setState: (fields) =>
    store.setState(({ friends: lists }) => {
      const friends = lists.friends.map((friend) => (friend.id === id ? { ...friend, ...fields } : friend));
      return { friends: { ...lists, friends } };
    }),
});

/** Takes what the server says of my status. */
export function putMyStatus(status: MyStatus): void {
  const shown = withUnsaved(myStatusPlace.key, status);
  store.setState(({ myStatus }) => ({ myStatus: keepSame(myStatus, shown) }));
}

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
