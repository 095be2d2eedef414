/*
 * Keeps what the search is narrowed to, and turns it into the request and into the words on the
 * chips. Null means unset for each filter. People, nebulas and days are kept with their names so
 * that a chip can show them, while `searchFor` passes on only their ids or time.
 */
import type { SearchFilter } from '@/core/api/community';
import type { Nebula } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import type { Person } from '@/core/records';
import type { SearchHas } from '@/rules/messageSearch';
import type { Day } from './rows';

export type Filters = {
  from: Person | null;
  in: Pick<Nebula, 'id' | 'name'> | null;
  has: SearchHas | null;
  before: Day | null;
};

export type FilterName = keyof Filters;

export const NO_FILTERS: Filters = { from: null, in: null, has: null, before: null };
export const FILTER_NAMES: FilterName[] = ['from', 'in', 'has', 'before'];

export const isFiltered = (filters: Filters) => FILTER_NAMES.some((name) => filters[name] !== null);

/** What is asked for; null as long as that is too little. A day alone finds everything. */
export function searchFor(text: string, { from, in: nebula, has, before }: Filters): SearchFilter | null {
  // Spaces at the ends don't count: ' a ' is one letter and too little by itself, ' ab ' is
  // enough. Somebody, a nebula or a kind of content will do without any text.
  if (text.trim().length < 2 && !from && !nebula && !has) return null;
  return { q: text, from: from?.id, in: nebula?.id, has, before: before?.at };
}

export function chosenIn(filters: Filters, name: FilterName): string | null {
  if (name === 'from') return filters.from && firstNameOf(filters.from);
  if (name === 'in') return filters.in && `#${filters.in.name}`;
  return name === 'has' ? filters.has : (filters.before?.label ?? null);
}
