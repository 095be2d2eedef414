import { create } from 'zustand';
import { threadsApi } from '@/core/api';
import type { ForumConfig, ForumTag, Nebula, Thread } from '@/core/constellationRecords';
import type { ApiResult } from '@/core/http';
import { findsOwnKeys } from '@/core/ownKeys';
import { onSignOut } from '@/core/session';
import { toggled } from '@/core/toggled';
import { POST_TAGS_MAX } from '@/rules/forums';

type Draft = { title: string; message: string; tagIds: string[] };

const nothing: Draft = { title: '', message: '', tagIds: [] };

/** By forum: the signal that is being written. It waits there for whoever goes away and comes back. */
const useDrafts = findsOwnKeys(create<Record<string, Draft>>()(() => ({})));

onSignOut(() => useDrafts.setState({}, true));

export const useDraft = (nid: string) => useDrafts((s) => s[nid]) ?? nothing;

export const changeDraft = (nid: string, change: Partial<Draft>) =>
  useDrafts.setState(({ [nid]: draft = nothing }) => ({ [nid]: { ...draft, ...change } }));

/** There is room for three: one more is passed over. */
export const toggleTag = (tagIds: string[], id: string) => toggled(tagIds, id, POST_TAGS_MAX);

export const isOpen = ({ staffOnly }: ForumTag, isStaff: boolean) => !staffOnly || isStaff;

/** Nobody has to choose a tag where there is none for them. */
export const needsTag = ({ tags, requireTag }: ForumConfig, isStaff: boolean) =>
  requireTag && tags.some((tag) => isOpen(tag, isStaff));

/** Starts a signal with its opening message. Without that there is no signal. */
export async function postSignal(
  cid: string,
  { id: nid, conversationId }: Pick<Nebula, 'id' | 'conversationId'>,
  { title, message, tagIds }: Draft,
): Promise<ApiResult<Thread>> {
  const started = await threadsApi.start(cid, nid, { title, tagIds });
  if (!started.ok) return started;
  const { thread } = started.data;
  const sent = await threadsApi.send(conversationId, thread.id, message.trim());
  if (!sent.ok) {
    threadsApi.remove(cid, thread.id);
    return sent;
  }
  changeDraft(nid, nothing);
  return { ok: true, data: thread };
}
