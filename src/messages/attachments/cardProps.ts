import type { Attachment } from '@/core/records';

export type CardProps = {
  conversationId: string;
  attachment: Attachment;
  /** Drawn in a bubble of my own. */
  mine: boolean;
  /** The message's actions. */
  onLongPress: () => void;
};

/** For everything in a message that can be pressed: holding it opens the message's actions. */
export const LONG_PRESS_MS = 300;
