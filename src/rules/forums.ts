import { cutText, foldSpace } from './text';

export const THREAD_TITLE_MAX = 100;
export const POST_TAGS_MAX = 3;

export const FORUM_TAG_COLORS = {
  blue: { text: '#1e40af', bg: '#dbeafe' },
  red: { text: '#9f1239', bg: '#ffe4e6' },
  green: { text: '#166534', bg: '#dcfce7' },
  violet: { text: '#6b21a8', bg: '#f3e8ff' },
  amber: { text: '#92400e', bg: '#fef3c7' },
  gray: { text: '#44403c', bg: '#e7e5e4' },
};

export type ForumTagColor = keyof typeof FORUM_TAG_COLORS;

/** The tag that says of a signal that its question is answered. Not every forum has one. */
export const solvedTag = <Tag extends { name: string }>(tags: readonly Tag[]): Tag | undefined =>
  tags.find(({ name }) => name.toLowerCase() === 'solved');

/** The title of a thread that is started from a message. */
export function threadTitleFrom(message: string) {
  const title = foldSpace(message);
  return title.length > 60 ? `${cutText(title, 57).trimEnd()}…` : title || 'Thread';
}
