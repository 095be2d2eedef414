import { firstNameOf } from '@/core/format';
import { useStore } from '@/core/stores/store';

/** Somebody's first name, as far as they are known here. */
export function nameOf(userId: string): string {
  const person = useStore.getState().people[userId];
  return (person && firstNameOf(person)) || 'They';
}
