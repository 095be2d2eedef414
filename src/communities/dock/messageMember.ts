import type { Person } from '@/core/records';
import { cxSay } from '@/core/stores/constellations';
import { dmWith } from '@/core/stores/dmWith';
import { openMini } from './dock';

/** Opens the direct chat with somebody over the night side. */
export async function messageMember({ id }: Pick<Person, 'id'>): Promise<void> {
  const result = await dmWith(id);
  if (result.ok) openMini(result.data);
  else cxSay(result.message);
}
