import { useState } from 'react';
import type { ScheduledMessage } from '@/core/records';

type Editing = { item: ScheduledMessage; text: string } | null;

export type ScheduledWork = ReturnType<typeof useScheduledWork>;

/** What is being done with scheduled messages. It goes on while their sheet is closed: no edited word is lost. */
export function useScheduledWork() {
  const [editing, edit] = useState<Editing>(null);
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
