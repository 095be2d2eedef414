import { listeners } from '../listeners';
import { noteChange } from './constellationDetails';
import { recount } from './constellationLists';
import { cxSay, forgetConstellation, useCx } from './constellations';

const removals = listeners<[constellationId: string]>('removal listener');

/** Screens of a constellation leave when I'm no longer in it. */
export const onRemovedFrom = removals.add;

/** I'm no longer in it: its screens close, and what was known of it is forgotten. */
export function leftConstellation(id: string, reason: ((name: string) => string) | null = null): void {
  const { details, cards } = useCx.getState();
  const name = (details[id] ?? cards.find((card) => card.id === id))?.name;
  noteChange(id);
  forgetConstellation(id);
  recount();
  removals.tell(id);
  if (name && reason) cxSay(reason(name));
}
