import { useState } from 'react';
import { create } from 'zustand';
import type { ScheduledMessage } from '@/core/records';
import { onSignOut } from '@/core/session';

type Edit = { item: ScheduledMessage; text: string };
type Edits = Record<string, Edit>;

export type ScheduledWork = ReturnType<typeof useScheduledWork>;

/** By chat: the words wait there while their sheet is closed or another chat is open. */
const useEdited = create<Record<string, Edits>>()(() => ({}));

onSignOut(() => useEdited.setState({}, true));

const NONE: Edits = {};

const without = (id: string, { [id]: _ended, ...others } = NONE) => others;

/** What is being done with the scheduled messages of a chat. It goes on while their sheet is closed. */
export function useScheduledWork(chatId: string) {
  const edits = useEdited((s) => s[chatId] ?? NONE);
  const edit = (item: ScheduledMessage, text: string) =>
    useEdited.setState((all) => ({ [chatId]: { ...all[chatId], [item.id]: { item, text } } }));
  const endEdit = ({ id }: ScheduledMessage) =>
    useEdited.setState((all) => ({ [chatId]: without(id, all[chatId]) }));
  /** Those with a call on its way take no other. */
  const [busy, setBusy] = useState<readonly string[]>([]);
  async function run(id: string, work: () => Promise<unknown>) {
    if (busy.includes(id)) return;
    setBusy((ids) => [...ids, id]);
    await work();
    setBusy((ids) => ids.filter((other) => other !== id));
  }
  return { edits, edit, endEdit, busy, run };
}
