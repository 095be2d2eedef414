import { api, threadsApi } from '@/core/api';
import type { ForumConfig, ForumTag, Nebula, Thread } from '@/core/constellationRecords';
import { type ApiResult, isRefusal } from '@/core/http';
import { whileSignedIn } from '@/core/late';
import { doSurely, makeOnce, sinceNow } from '@/core/lostAnswers';
import { useSession } from '@/core/session';
import { changeWriting, type SignalDraft, useWriting } from '@/core/stores/writing';
import { toggled } from '@/core/toggled';
import { POST_TAGS_MAX } from '@/rules/forums';

type Forum = Pick<Nebula, 'id' | 'conversationId'>;

const nothing: SignalDraft = { title: '', message: '', tagIds: [] };

/** What is being written in a forum. */
export const useDraft = ({ conversationId }: Forum): SignalDraft =>
  useWriting((s) => s[conversationId]?.signal) ?? nothing;

export const changeDraft = ({ conversationId }: Forum, change: Partial<SignalDraft>) =>
  changeWriting(conversationId, ({ signal = nothing, ...now }) => ({
    ...now,
    signal: { ...signal, ...change },
  }));

const forgetDraft = ({ conversationId }: Forum) =>
  changeWriting(conversationId, (now) => ({ ...now, signal: undefined }));

/** There is room for three: one more is passed over. */
export const toggleTag = (tagIds: string[], id: string) => toggled(tagIds, id, POST_TAGS_MAX);

export const isOpen = ({ staffOnly }: ForumTag, isStaff: boolean) => !staffOnly || isStaff;

/** Nobody has to choose a tag where there is none for them. */
export const needsTag = ({ tags, requireTag }: ForumConfig, isStaff: boolean) =>
  requireTag && tags.some((tag) => isOpen(tag, isStaff));

/** Starts a signal with its opening message. Without that there is no signal. */
export async function postSignal(
  cid: string,
  forum: Forum,
  { title, message, tagIds }: SignalDraft,
): Promise<ApiResult<Thread>> {
  const { id: nid, conversationId } = forum;
  const myId = useSession.getState().user?.id;
  const isNew = sinceNow();

  /** What stands in its draft, unless that is for another signal by now. */
  function written() {
    const draft = useWriting.getState()[conversationId]?.signal;
    return draft?.title === title ? draft.message.trim() : undefined;
  }

  async function open(thread: Thread): Promise<ApiResult<Thread>> {
    const { id, firstMessageId } = thread;
    // Words may have been changed since an answer was lost.
    const words = written() ?? message.trim();
    if (!firstMessageId || words !== message.trim()) {
      const sent = await whileSignedIn(
        firstMessageId
          ? api.editMessage(conversationId, firstMessageId, words)
          : threadsApi.send(conversationId, id, words),
      );
      if (!sent.ok) {
        if (isRefusal(sent) && !firstMessageId) await doSurely(() => threadsApi.remove(cid, id));
        return sent;
      }
    }
    if (written() === words) forgetDraft(forum);
    return { ok: true, data: thread };
  }

  return makeOnce(
    ['signal', nid, title],
    async () => {
      const started = await whileSignedIn(threadsApi.start(cid, nid, { title, tagIds }));
      return started.ok ? open(started.data.thread) : started;
    },
    async () => {
      const listed = await whileSignedIn(threadsApi.list(cid, nid));
      if (!listed.ok) return listed;
      const mine = listed.data.threads.find(
        (thread) => thread.authorId === myId && thread.title === title.trim() && isNew(thread),
      );
      return mine ? open(mine) : { ok: true, data: undefined };
    },
  );
}
