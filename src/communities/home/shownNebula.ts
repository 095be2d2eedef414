import { useState } from 'react';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { onSignOut } from '@/core/session';

/** By constellation: the nebula that was picked last, until the app ends. */
const picked = new Map<string, string>();
onSignOut(() => picked.clear());

export const rememberPick = (cid: string, nid: string) => picked.set(cid, nid);

/** Where to begin without a pick: where somebody named me, else at the first talk. */
export function firstNebula({ nebulas }: Pick<ConstellationDetail, 'nebulas'>): Nebula | undefined {
  const texts = nebulas.filter(({ kind }) => kind === 'text').sort((a, b) => a.position - b.position);
  return texts.find(({ mentionCount }) => mentionCount > 0) ?? texts[0] ?? nebulas[0];
}

/** What a wide window shows: the nebula of the address, else the last pick, else the first that makes sense. */
export function useShownNebula(c: ConstellationDetail, wanted?: string): Nebula | undefined {
  // Once its mentions are read, another one would come first: the one that is being read stays.
  const [begun, begin] = useState({ cid: c.id, nid: firstNebula(c)?.id });
  if (begun.cid !== c.id) begin({ cid: c.id, nid: firstNebula(c)?.id });
  const find = (nid?: string) => c.nebulas.find(({ id }) => id === nid);
  return find(wanted) ?? find(picked.get(c.id)) ?? find(begun.nid) ?? firstNebula(c);
}
