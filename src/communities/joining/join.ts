import { create } from 'zustand';
import { cx } from '@/core/api';
import type { ConstellationDetail, DirectoryEntry } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import type { ApiResult, UploadFile } from '@/core/http';
import { sameSession } from '@/core/late';
import { makeOnce } from '@/core/lostAnswers';
import { askAgain } from '@/core/serverData';
import { onSignOut } from '@/core/session';
import { arrive, DISCOVER } from '@/core/stores/arriving';
import { putDetail } from '@/core/stores/constellationDetails';
import { refreshCards } from '@/core/stores/constellationLists';
import { cxSay, useCx } from '@/core/stores/constellations';
import { change } from '@/core/unsaved';
import { listedAt } from './listed';

/** The constellations that I'm joining right now. A second tap, wherever it is, doesn't join again. */
const useJoining = create<{ ids: readonly string[] }>()(() => ({ ids: [] }));
// `join` returns before it takes its id out when the session has changed, so the ids have to be
// emptied here. Otherwise that constellation would count as being joined for the next user too.
onSignOut(() => useJoining.setState({ ids: [] }));

/**
 * Selects a boolean, so a component redraws when its own constellation starts or stops joining,
 * not for the others.
 */
export const useIsJoining = (id: string) => useJoining(({ ids }) => ids.includes(id));

/** What came of it: I'm in, or somebody has to let me in. Null when it failed, which the user was told. */
export async function join(id: string): Promise<'joined' | 'requested' | null> {
  // Null stands for this second tap as well, and for a session that ended meanwhile. Neither says
  // anything to the user.
  if (useJoining.getState().ids.includes(id)) return null;
  useJoining.setState(({ ids }) => ({ ids: [...ids, id] }));
  const current = sameSession();
  const result = await cx.join(id);
  if (!current()) return null;
  useJoining.setState(({ ids }) => ({ ids: ids.filter((other) => other !== id) }));
  if (!result.ok) {
    cxSay(result.message);
    return null;
  }
  if (result.data.constellation?.nebulas) {
    arrive(result.data.constellation);
    return 'joined';
  }
  // The list may still call it open. With both fields set, the next press offers to take the
  // request back instead of joining again. An entry that isn't listed stays unlisted.
  listedAt(id).setState({ visibility: 'approval', requested: true });
  askAgain(DISCOVER);
  return 'requested';
}

/** Asks the moderators. Where nobody has to let me in any more, I'm in at once. */
export async function askToJoin({ id }: DirectoryEntry, note: string) {
  // The mark shows before the server has answered. A failure is returned to the caller to show,
  // whereas `takeBackRequest` reports its own.
  const result = await change(listedAt(id), { requested: true }, () => cx.join(id, note.trim()));
  if (!result.ok) return result;
  if (result.data.constellation?.nebulas) arrive(result.data.constellation);
  else {
    haptic.success();
    refreshCards();
    askAgain(DISCOVER);
  }
  return result;
}

export async function takeBackRequest({ id }: DirectoryEntry) {
  const result = await change(listedAt(id), { requested: false }, () => cx.cancelRequest(id));
  if (result.ok) askAgain(DISCOVER);
  else cxSay(result.message);
}

type DetailReply = ApiResult<{ constellation: ConstellationDetail }>;

/**
 * The last function given to `makeOnce` looks for a constellation that was created although its
 * answer got lost. It has to be mine, bear the same name and be missing from the cards held at the
 * start: with an older "Raid" among them, only another "Raid" is taken. Finding none is a success
 * without data.
 */
function createOnce(fields: Parameters<typeof cx.create>[0]): Promise<DetailReply> {
  const known = new Set(useCx.getState().cards.map(({ id }) => id));
  return makeOnce(
    ['constellation', fields.name],
    () => cx.create(fields),
    async () => {
      const listed = await cx.dashboard();
      if (!listed.ok) return listed;
      const card = listed.data.constellations.find(
        ({ id, name, role }) => role.owner && name === fields.name && !known.has(id),
      );
      return card ? cx.get(card.id) : { ok: true, data: undefined };
    },
  );
}

/** Founds a constellation. Without its icon it stands all the same. */
export async function found(
  fields: Parameters<typeof cx.create>[0],
  icon: UploadFile | null,
): Promise<DetailReply> {
  const current = sameSession();
  const result = await createOnce(fields);
  if (!result.ok || !current()) return result;
  const { constellation } = result.data;
  putDetail(constellation);
  if (icon) await giveIcon(constellation, icon, current);
  if (current()) {
    haptic.success();
    refreshCards();
  }
  return result;
}

/**
 * The upload takes a while, so the new icon is laid over the details as they are now and not over
 * those from the founding. A failed upload is only told, and `found` still succeeds.
 */
async function giveIcon(constellation: ConstellationDetail, icon: UploadFile, current: () => boolean) {
  const { id } = constellation;
  const result = await cx.setIcon(id, icon);
  if (!current()) return;
  if (result.ok) putDetail({ ...(useCx.getState().details[id] ?? constellation), ...result.data });
  else cxSay(`The icon couldn't be uploaded. ${result.message}`);
}
