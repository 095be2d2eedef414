/*
 * Sends a new picture or the removal of the old one, then has the constellation loaded again;
 * after a failure it shows the message and reloads nothing.
 */
import { cx } from '@/core/api';
import { haptic } from '@/core/device/haptic';
import type { ApiResult, UploadFile } from '@/core/http';
import { whileSignedIn } from '@/core/late';
import { reloadDetail } from '@/core/stores/constellationDetails';
import { cxSay } from '@/core/stores/constellations';

/** Gives a constellation another picture, or with null its initials. */
export async function saveIcon(cid: string, photo: UploadFile | null): Promise<void> {
  const result = await whileSignedIn<ApiResult>(photo ? cx.setIcon(cid, photo) : cx.removeIcon(cid));
  if (!result.ok) return cxSay(result.message);
  if (photo) haptic.success();
  // Not awaited, so the caller isn't kept busy by it.
  reloadDetail(cid);
}
