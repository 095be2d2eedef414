import { cx } from '../api';
import type { ConstellationDetail, DirectoryEntry } from '../constellationRecords';
import { haptic } from '../device/haptic';
import { sameSession } from '../late';
import { askAgain } from '../serverData';
import { putDetail, reloadDetail } from './constellationDetails';
import { refreshCards } from './constellationLists';
import { cxSay, dropInvitePopup, useCx } from './constellations';

/** What the dashboard suggests, for `useServer`. What the directory lists is kept below it. */
export const DISCOVER = ['constellations to discover'] as const;

/** I'm in a constellation now: what invited me to it or suggested it has done its work. */
export function arrive(constellation: ConstellationDetail): void {
  const { id } = constellation;
  // That it was full a moment ago, perhaps.
  cxSay(null);
  putDetail(constellation);
  // It may be different by now: of what isn't held, no change is heard.
  reloadDetail(id);
  useCx.setState(({ invites }) => ({ invites: invites.filter((invite) => invite.constellation.id !== id) }));
  for (const popup of useCx.getState().invitePopups) {
    if (popup.constellationId === id) dropInvitePopup(popup.id);
  }
  haptic.success();
  refreshCards();
  askAgain(DISCOVER);
}

export async function joinByCode(code: string) {
  const current = sameSession();
  const result = await cx.joinLink(code);
  if (result.ok && current()) arrive(result.data.constellation);
  return result;
}

/** Whether I'm in it by now: whoever listed it was right only when they were asked. */
export const useIsMember = ({ id, joined }: Pick<DirectoryEntry, 'id' | 'joined'>): boolean =>
  useCx(({ loaded, cards, details }) =>
    loaded ? id in details || cards.some((card) => card.id === id) : joined,
  );
