/*
 * Gathers a chat's pictures for a viewer and words the time of each. Every photo carries a small
 * copy of its message's details, which gives the sort its date and the viewer its sender.
 */
import { MONTHS, WEEKDAYS } from './calendar';
import { daysFromNow, twelveHourClock } from './times';

type Photo = { kind: string; sticker?: boolean | null };

type PhotoMessage<P extends Photo> = {
  id: string;
  senderId: string;
  createdAt: string;
  deleted: boolean;
  attachments: P[];
};

export type ViewerPhoto<P extends Photo = Photo> = {
  photo: P;
  message: { id: string; senderId: string; createdAt: string };
};

/** The photos of a chat, oldest first. */
export function viewerPhotos<P extends Photo>(messages: readonly PhotoMessage<P>[]): ViewerPhoto<P>[] {
  // Sorting is stable, so pictures of one message stay in the order they were attached.
  return messages
    .filter((message) => !message.deleted)
    .flatMap(({ id, senderId, createdAt, attachments }) =>
      attachments
        .filter((photo) => photo.kind === 'image' && !photo.sticker)
        .map((photo) => ({ photo, message: { id, senderId, createdAt } })),
    )
    .sort((a, b) => Date.parse(a.message.createdAt) - Date.parse(b.message.createdAt));
}

/** "Today 9:05 AM", "Mar 5, 2029, 7:45 PM" */
export function photoWhen(time: string, now: number) {
  const date = new Date(time);
  // An unreadable time gives an empty text rather than "Invalid Date" parts.
  if (Number.isNaN(date.getTime())) return '';
  const clock = twelveHourClock(date.getHours() * 60 + date.getMinutes());
  // The sign is turned so that past days are positive; a later day is negative and falls through
  // to the full date.
  const daysAgo = -daysFromNow(time, now);
  if (daysAgo === 0) return `Today ${clock}`;
  if (daysAgo === 1) return `Yesterday ${clock}`;
  // Stops at six days, since seven days ago has the same weekday as today.
  if (daysAgo > 1 && daysAgo < 7) return `${WEEKDAYS[date.getDay()]} ${clock}`;
  const year = date.getFullYear() === new Date(now).getFullYear() ? '' : `, ${date.getFullYear()}`;
  return `${MONTHS[date.getMonth()]} ${date.getDate()}${year}, ${clock}`;
}

export const photoSubtitle = (time: string, chatName: string | null, now: number) =>
  photoWhen(time, now) + (chatName ? ` · in ${chatName}` : '');
