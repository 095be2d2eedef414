import { useEffect } from 'react';
import { useKeepRunning } from '@/core/keepRunning';
import { trayOf, useTrays } from './tray';
import { resumeUploads } from './uploads';

/** The files in the open chat's tray. */
export function useUploads(chatId: string) {
  const items = useTrays((s) => trayOf(s, chatId));
  useKeepRunning(items.length > 0);
  useEffect(() => resumeUploads(chatId), [chatId]);
  return items;
}
