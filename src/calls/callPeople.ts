import type { Call, Person } from '@/core/records';

export type CallPerson = { person: Person; state: 'joined' | 'ringing' };

/** Who is in a call, and who is rung for it right now. Of others than `people`, nothing is known to show. */
export function callPeople({ members }: Call, people: readonly Person[], now: number): CallPerson[] {
  return members.flatMap(({ userId, state, ringingUntil }) => {
    const person = people.find(({ id }) => id === userId);
    const isRung = state === 'ringing' && Date.parse(ringingUntil ?? '') > now;
    if (!person || (state !== 'joined' && !isRung)) return [];
    return { person, state: isRung ? 'ringing' : 'joined' };
  });
}
