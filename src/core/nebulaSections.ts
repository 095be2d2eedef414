import { clockTime, isSameDay, shortWeekday } from '@/rules';
import type { ConstellationDetail, Nebula } from './constellationRecords';
import { isMutedNow, serverNow } from './serverTime';

export type NebulaSection = { id: string; name: string | null; nebulas: Nebula[] };

const byPosition = (a: { position: number }, b: { position: number }) => a.position - b.position;

type Places = Pick<ConstellationDetail, 'nebulas' | 'categories'>;

/** The nebulas as a constellation lists them: those without a category, then each category that has some. */
export const sectionsOf = (places: Places): NebulaSection[] =>
  layoutOf(places).filter((section) => section.nebulas.length > 0);

/** The same with its empty categories, for whoever puts them in order. */
export function layoutOf({ nebulas, categories }: Places): NebulaSection[] {
  const sorted = [...nebulas].sort(byPosition);
  const isLoose = ({ categoryId }: Nebula) => !categories.some(({ id }) => id === categoryId);
  return [
    { id: 'none', name: null, nebulas: sorted.filter(isLoose) },
    ...[...categories].sort(byPosition).map(({ id, name }) => ({
      id,
      name,
      nebulas: sorted.filter(({ categoryId }) => categoryId === id),
    })),
  ];
}

/** The nebula before or after one in the list, which has no end. */
export function stepNebula(detail: Places, nebulaId: string | null | undefined, step: 1 | -1): Nebula | null {
  const all = sectionsOf(detail).flatMap(({ nebulas }) => nebulas);
  const at = all.findIndex(({ id }) => id === nebulaId);
  if (at < 0) return all.at(step > 0 ? 0 : -1) ?? null;
  return all.length > 1 ? (all.at((at + step) % all.length) ?? null) : null;
}

export const isQuiet = (nebula: Pick<Nebula, 'mutedUntil'>) => isMutedNow(nebula);

/** Until when, after "Muted". */
export function mutedUntilText(time: string) {
  if (new Date(time).getFullYear() >= 2099) return 'until you turn it back on';
  return `until ${isSameDay(time, serverNow()) ? '' : `${shortWeekday(time)} `}${clockTime(time)}`;
}
