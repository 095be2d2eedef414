import type { DirectoryEntry } from '@/core/constellationRecords';
import { CONSTELLATION_TYPES, type ConstellationType } from '@/rules/constellations';
import { chooseFrom } from '@/ui/overlays';

/** A kind that this version doesn't know has no name. */
export const kindName = (type: DirectoryEntry['type']) =>
  CONSTELLATION_TYPES.find(({ id }) => id === type)?.name;

/** With `any`, "" stands for none. Null when nothing was chosen. */
export const chooseKind = (title: string, chosen: ConstellationType | null, any?: string) =>
  chooseFrom(
    [...(any ? [{ id: '', name: any }] : []), ...CONSTELLATION_TYPES].map(({ id, name }) => ({
      key: id,
      label: name,
      checked: id === (chosen ?? ''),
    })),
    title,
  ) as Promise<ConstellationType | '' | null>;
