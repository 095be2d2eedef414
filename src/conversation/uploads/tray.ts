import { changeWriting, type UploadItem, useWriting, writingIn } from '@/core/stores/writing';

const NONE: UploadItem[] = [];

/** The files that wait in a chat for the message they'll be sent with. */
export const filesOf = (chatId: string) => writingIn(chatId).tray ?? NONE;
export const useFilesOf = (chatId: string) => useWriting((s) => s[chatId]?.tray) ?? NONE;

export const changeTray = (chatId: string, change: (items: UploadItem[]) => UploadItem[]) =>
  changeWriting(chatId, (now) => ({ ...now, tray: change(now.tray ?? NONE) }));
