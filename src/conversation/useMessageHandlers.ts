import type { RefObject } from 'react';
import { useSession } from '@/core/session';
import { chatMessages, isLocal } from '@/core/stores/messages';
import type { Surroundings } from '@/messages/surroundings';
import { openPhotos } from '@/messages/viewer/viewing';
import type { MessageListHandle } from './MessageList';
import { retryOrDiscard } from './messageActions/actions';
import { react } from './messageActions/react';

type Handlers = Pick<
  Surroundings,
  'meId' | 'onLongPress' | 'onReact' | 'onQuotePress' | 'onRetry' | 'onOpenPhoto'
>;

type About = {
  chatId: string;
  /** For the photo viewer; a direct chat needs none. */
  chatName: string | null;
  list: RefObject<MessageListHandle | null>;
  /** A message was held, to do something with it. */
  onSelect: Surroundings['onLongPress'];
};

/** Who I am, and what can be done with the messages of any chat, for its `Surroundings`. */
export function useMessageHandlers({ chatId, chatName, list, onSelect }: About): Handlers {
  // Calling a hook also has the compiler keep what is returned: otherwise every row would be drawn each time.
  const meId = useSession((s) => s.user?.id ?? '');
  const jumpTo = (messageId: string) => list.current?.jumpTo(messageId);
  return {
    meId,
    onLongPress: (message, view) => {
      if (!isLocal(message)) onSelect(message, view);
    },
    onReact: react,
    onQuotePress: jumpTo,
    onRetry: retryOrDiscard,
    onOpenPhoto: (message, index) =>
      openPhotos({
        message,
        index,
        messages: chatMessages(chatId).list,
        chatName,
        onShowInChat: jumpTo,
      }),
  };
}
