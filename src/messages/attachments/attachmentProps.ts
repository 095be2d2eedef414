import type { Attachment } from '@/core/records';

export type AttachmentProps = {
  conversationId: string;
  attachment: Attachment;
  /** Drawn in a bubble of my own. */
  mine: boolean;
  /** The message's actions. */
  onLongPress: () => void;
};
