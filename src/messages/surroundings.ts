import { createContext, use } from 'react';
import type { View } from 'react-native';
import type { Message, Person } from '@/core/records';

/**
 * What the parts of a message need to know of the chat that they stand in, and what they report to it. A list has one
 * such object for all its messages, and they are all drawn again when it's another one. People aren't in it: whoever
 * shows a name reads it from the store.
 */
export type Surroundings = {
  meId: string;
  isGroup: boolean;
  /** Of a nebula or a thread, whose messages `NebulaMessage` draws. */
  constellationId?: string;
  /** In the smaller layout of a mini chat. */
  compact?: boolean;
  /** Whose @username is marked in the text. */
  members: readonly Person[];
  /** I may write in this chat. */
  canAct: boolean;
  /** With the view that was held, where it's the message itself. */
  onLongPress: (message: Message, view?: View | null) => void;
  /** Without it, reactions are only shown; so are quotes and photos without theirs. */
  onReact?: (message: Message, emoji: string) => void;
  onQuotePress?: (messageId: string) => void;
  onRetry: (message: Message) => void;
  onAvatarPress?: (userId: string) => void;
  /** What a nebula's messages offer. Without an answer to it, it isn't drawn. */
  onButton?: (message: Message, buttonId: string) => void;
  onTrail?: (trailId: string) => void;
  /** The photo's index in the message's `attachments`. */
  onOpenPhoto?: (message: Message, index: number) => void;
};

const nothing = () => {};

/** Where nothing can be done with a message, as in a preview of one. */
export const stillSurroundings: Surroundings = {
  meId: '',
  isGroup: false,
  members: [],
  canAct: false,
  onLongPress: nothing,
  onRetry: nothing,
};

export const SurroundingsContext = createContext(stillSurroundings);

export const useSurroundings = () => use(SurroundingsContext);
