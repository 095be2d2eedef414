import { api } from '@/core/api';
import { makeOnce } from '@/core/lostAnswers';
import { refreshSocial, useSocial } from '@/core/stores/social';
import { noteSaved } from '@/core/unsaved';

/** Tells some friends, or all of them, that I have time for a call. Once: they would hear of it again. */
export async function hangOut(userIds?: string[]) {
  const result = await makeOnce(
    ['hang', userIds],
    () => api.hang(userIds),
    async () => {
      const now = await api.social();
      return now.ok ? { ok: true, data: now.data.myHang ?? undefined } : now;
    },
  );
  if (result.ok) {
    noteSaved();
    useSocial.setState({ myHang: result.data });
    refreshSocial();
  }
  return result;
}
