import { api } from '@/core/api';
import { makeOnce } from '@/core/lostAnswers';

/** Once it's answered, a notice is no longer among those that wait for me. */
export const replyToTeam = (noticeId: string, body: string) =>
  makeOnce(
    ['reply to the team', noticeId],
    () => api.noticeReply(noticeId, body),
    async () => {
      const result = await api.getNotices();
      if (!result.ok) return result;
      return { ok: true, data: result.data.notices.some(({ id }) => id === noticeId) ? undefined : null };
    },
  );
