import { api } from '@/core/api';
import { lookWhether, makeOnce } from '@/core/lostAnswers';

/** Once it's answered, a notice is no longer among those that wait for me. */
export const replyToTeam = (noticeId: string, body: string) =>
  makeOnce(
    ['reply to the team', noticeId],
    () => api.noticeReply(noticeId, body),
    lookWhether(api.getNotices, ({ notices }) => !notices.some(({ id }) => id === noticeId)),
  );
