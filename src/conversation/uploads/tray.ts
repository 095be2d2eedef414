import { create } from 'zustand';
import type { Attachment } from '@/core/records';
import { onSignOut } from '@/core/session';

/** A file on this device, to be sent. `size` is null when whoever handed it over didn't say. */
export type PickedFile = { uri: string; name: string; kind: 'image' | 'video' | 'file'; size: number | null };

/** A file in the tray. Without an attachment and without an error it's on its way to the server. */
export type UploadItem = PickedFile & { key: string; attachment?: Attachment; error?: string };

type Trays = Record<string, UploadItem[]>;

const NONE: UploadItem[] = [];

/** The files that wait in each chat for the message they'll be sent with. */
export const useTrays = create<{ trays: Trays }>()(() => ({ trays: {} }));

onSignOut(() => useTrays.setState({ trays: {} }));

export const trayOf = ({ trays }: { trays: Trays }, chatId: string) => trays[chatId] ?? NONE;

export const filesOf = (chatId: string) => trayOf(useTrays.getState(), chatId);

export const changeTray = (chatId: string, change: (items: UploadItem[]) => UploadItem[]) =>
  useTrays.setState((state) => ({ trays: { ...state.trays, [chatId]: change(trayOf(state, chatId)) } }));
