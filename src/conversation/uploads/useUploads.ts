import { useEffect } from 'react';
import { useFilesOf } from './tray';
import { resumeUploads } from './uploads';

/** The files in the open chat's tray. */
export function useUploads(chatId: string) {
  useEffect(() => resumeUploads(chatId), [chatId]);
  return useFilesOf(chatId);
}
