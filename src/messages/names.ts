import { firstName, wholeName } from '@/core/format';
import type { Person } from '@/core/records';
import { useWorkedOut } from '@/core/stores/useWorkedOut';

export type People = Readonly<Record<string, Person>>;

export function fullName(people: People, userId: string): string {
  const person = people[userId];
  return person ? wholeName(person) : 'Someone';
}

/** The whole name, and "You" for me. */
export const nameOrYou = (people: People, userId: string, meId?: string) =>
  userId === meId ? 'You' : fullName(people, userId);

/** The first name, and "You" for me: how cards and quotes speak of people. */
export const shortName = (people: People, userId: string, meId: string) =>
  userId === meId ? 'You' : firstName(fullName(people, userId), people[userId]?.username);

/** Words in which people are named. Only a name that stands in them has them drawn again. */
export const useNamed = (words: (people: People) => string) => useWorkedOut('people', words);
