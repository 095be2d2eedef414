import { useState } from 'react';

export type ScheduledWork = ReturnType<typeof useScheduledWork>;

/** What is being done with the scheduled messages of a chat. It goes on while their sheet is closed. */
export function useScheduledWork() {
  /** Those with a call on its way take no other. */
  const [busy, setBusy] = useState<readonly string[]>([]);
  async function run(id: string, work: () => Promise<unknown>) {
    if (busy.includes(id)) return;
    setBusy((ids) => [...ids, id]);
    await work();
    setBusy((ids) => ids.filter((other) => other !== id));
  }
  return { busy, run };
}
