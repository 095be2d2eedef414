/*
 * Adds notices and an announcement to the store, both empty at first.
 */
import type { Announcement, NoticeItem } from '../records';
import { addSlice } from './slice';

export type NoticesState = {
  notices: NoticeItem[];
  announcement: Announcement | null;
};

addSlice<NoticesState>({ notices: [], announcement: null });
