import { useShallow } from 'zustand/react/shallow';
import type { Conversation } from '@/core/records';
import { useStore } from '@/core/stores/store';

/** What a chat's own screen shows of it. The rest changes with every message, and is drawn in the list of chats. */
export type ShownChat = Omit<Conversation, 'lastMessage' | 'activityAt' | 'unreadCount' | 'mentionCount'>;

export const useShownChat = (id: string): ShownChat | undefined =>
  useStore(
    useShallow(({ conversations }) => {
      const chat = conversations[id];
      if (!chat) return;
      const { lastMessage, activityAt, unreadCount, mentionCount, ...shown } = chat;
      return shown;
    }),
  );
