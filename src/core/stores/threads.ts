import { create } from 'zustand';
import { threadsApi } from '../api';
import type { Thread } from '../constellationRecords';
import type { ApiResult } from '../http';
import { sameSession } from '../late';
import { onLive } from '../live/bus';
import { findsOwnKeys } from '../ownKeys';
import type { Message } from '../records';
import { onSignOut, useSession } from '../session';
import { change, type Place, withUnsaved } from '../unsaved';
import { recount } from './constellationLists';
import { withMyChanges } from './messages';

type Opened = {
  thread: Thread;
  /** The message that a trail was started from. */
  parent?: Message;
};

/** The trails and signals opened so far, by id. Their messages are held as those of chats are. */
export const useThreads = findsOwnKeys(create<Record<string, Opened>>()(() => ({})));

/** What came live while a thread was asked for: the answer may be older. */
type Load = { tid: string; thread?: Thread; parent?: Message };

const loads = new Set<Load>();

onSignOut(() => {
  loads.clear();
  useThreads.setState({}, true);
});

const keyOf = (tid: string) => `thread ${tid}`;

/** What events tell everybody alike. Whether I follow it, and where it begins, only answers to me tell. */
const shared = ({ following, unread, firstMessageId, ...thread }: Thread) => thread;

export async function loadThread(cid: string, tid: string): Promise<ApiResult<unknown>> {
  const current = sameSession();
  const load: Load = { tid };
  loads.add(load);
  const result = await threadsApi.get(cid, tid);
  loads.delete(load);
  if (!result.ok || !current()) return result;
  const thread = { ...result.data.thread, ...(load.thread && shared(load.thread)) };
  const parent = load.parent ?? result.data.parent;
  useThreads.setState({
    [tid]: { thread: withUnsaved(keyOf(tid), thread), parent: parent ? withMyChanges(parent) : undefined },
  });
  return result;
}

/** Whether it's read up to its newest message now. What named me there counts no longer. */
export async function readThread(cid: string, tid: string): Promise<boolean> {
  const { ok } = await threadsApi.read(cid, tid);
  if (ok) recount(cid);
  return ok;
}

const patchThread = (tid: string, patch: (held: Opened) => Partial<Opened>) =>
  useThreads.setState(({ [tid]: held }) => (held ? { [tid]: { ...held, ...patch(held) } } : {}));

onLive((kind, payload) => {
  if (kind === 'message:updated') {
    const { message } = payload;
    const tid = message.thread?.id ?? '';
    for (const load of loads) if (load.tid === tid) load.parent = message;
    patchThread(tid, ({ parent }) => (parent?.id === message.id ? { parent: withMyChanges(message) } : {}));
  }
  if (kind !== 'cx' || (payload.type !== 'thread:message' && payload.type !== 'thread:updated')) return;
  const { thread } = payload;
  const isMine =
    payload.type === 'thread:message' && payload.message.senderId === useSession.getState().user?.id;
  for (const load of loads) if (load.tid === thread.id) load.thread = thread;
  patchThread(thread.id, ({ thread: held }) => {
    const following = held.following || isMine;
    return { thread: withUnsaved(keyOf(thread.id), { ...held, ...shared(thread), following, unread: 0 }) };
  });
});

// What I change

const threadAt = (tid: string): Place<Thread> => ({
  key: keyOf(tid),
  getState: () => useThreads.getState()[tid]?.thread,
  setState: (fields) => patchThread(tid, ({ thread }) => ({ thread: { ...thread, ...fields } })),
});

export const setFollowing = (cid: string, tid: string, following: boolean) =>
  change(threadAt(tid), { following }, () => threadsApi.follow(cid, tid, following));

/** Marks a message as the answer of a signal, or with null none. */
export const setAnswer = (cid: string, tid: string, answerMessageId: string | null) =>
  change(threadAt(tid), { answerMessageId }, () => threadsApi.change(cid, tid, { answerMessageId }));

export const setTags = (cid: string, tid: string, tagIds: string[]) =>
  change(threadAt(tid), { tagIds }, () => threadsApi.change(cid, tid, { tagIds }));

/** Who answers follows it. The server does the same. */
export const followAnswered = (tid: string) => threadAt(tid).setState({ following: true });
