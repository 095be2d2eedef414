import { compareNames } from './text';

type Named = { displayName: string; username: string };

export const byName = <Person extends Named>(people: readonly Person[]) =>
  [...people].sort((a, b) => compareNames(a.displayName, b.displayName));

/** Those whose name or user name holds what is looked for, in any case and with or without "@". */
export function findPeople<Person extends Named>(people: readonly Person[], search: string) {
  const wanted = search.trim().toLowerCase().replace(/^@/, '');
  return people.filter(({ displayName, username }) =>
    [displayName, username].some((name) => name.toLowerCase().includes(wanted)),
  );
}

/** The username in a search, if it can be one. */
export const usernameIn = (search: string) => /^@?([a-z0-9._-]{2,})$/i.exec(search.trim())?.[1];
