import { useState } from 'react';
import { create } from 'zustand';
import type { ScheduledMessage } from '@/core/records';
import { onSignOut } from '@/core/session';

type Editing = { item: ScheduledMessage; text: string } | null;

export type ScheduledWork = ReturnType<typeof useScheduledWork>;

/** By chat: the words wait there while their sheet is closed or another chat is open. */
const useEditing = create<Record<string, Editing>>()(() => ({}));

onSignOut(() => useEditing.setState({}, true));

/** What is being done with the scheduled messages of a chat. It goes on while their sheet is closed. */
export function useScheduledWork(chatId: string) {
  const editing = useEditing((s) => s[chatId] ?? null);
  const edit = (next: Editing) => useEditing.setState({ [chatId]: next });
  /** Those with a call on its way take no other. */
  const [busy, setBusy] = useState<readonly string[]>([]);
  async function run(id: string, work: () => Promise<unknown>) {
    if (busy.includes(id)) return;
    setBusy((ids) => [...ids, id]);
    await work();
    setBusy((ids) => ids.filter((other) => other !== id));
  }
  return { editing, edit, busy, run };
}
