import { pendingQuestion } from './pending';

export type ReportTarget = {
  userId: string;
  /** As the sheet calls them. */
  name: string;
  /** Of a reported message, with its chat. */
  messageId?: string;
  conversationId?: string;
};

export const reportTitle = (target: ReportTarget) =>
  target.messageId ? 'Report message' : `Report ${target.name}`;

export const [useEmojiRequest, askEmoji] = pendingQuestion<null, string | null>(null);

/** The emoji that the user picks, or null. */
export const pickEmoji = () => askEmoji(null);

/** True once a report was sent. */
export const [useReportRequest, openReport] = pendingQuestion<ReportTarget, boolean>(false, {
  keeps: true,
});
