/*
 * Reads, makes and deletes my stickers, keeping the held list under KEY in step with what the
 * server answered. A change is written into that list only after it succeeded.
 */
import { api } from '@/core/api';
import type { UploadFile } from '@/core/http';
import { doSurely, lookIn, makeOnce } from '@/core/lostAnswers';
import type { Sticker } from '@/core/records';
import { askAgain, heldOrAsked, putAnswer, useServer } from '@/core/serverData';
import { freeFile } from '@/platform/localFile';

const KEY = ['stickers'];

/** My own, the newest first. */
export const useStickers = () => useServer(KEY, api.stickers);

export async function makeSticker({ uri, type }: UploadFile) {
  const known = await heldOrAsked(KEY, api.stickers);
  // Tells a sticker that came since from those known before. Without a list from before, it calls
  // none of them new.
  const isNew = ({ id }: Sticker) => known.ok && !known.data.some((one) => one.id === id);
  const result = await makeOnce(
    ['sticker', uri],
    () => api.makeSticker({ uri, type }),
    lookIn(api.stickers, isNew),
  );
  // After success and failure alike, so the caller's file is gone either way.
  freeFile(uri);
  if (result.ok) {
    await putAnswer<Sticker[]>(KEY, (held = []) => [result.data, ...held]);
    // The others may not have been there yet.
    askAgain(KEY);
  }
  return result;
}

export async function removeSticker(id: string) {
  const result = await doSurely(() => api.removeSticker(id));
  // If no list is held, it stays that way.
  if (result.ok) await putAnswer<Sticker[]>(KEY, (held) => held?.filter((one) => one.id !== id));
  return result;
}
