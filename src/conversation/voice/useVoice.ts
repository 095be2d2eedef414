import { useEffect } from 'react';
import { finish, type Recording, useRecorder } from './recorder';

/**
 * The recording that runs in a chat, if any. It ends with the bar that shows it, as when I leave or may write there no
 * longer, and waits in its chat then.
 */
export function useVoice(chatId: string): Recording | null {
  useEffect(
    () => () => {
      if (useRecorder.getState().recording?.chatId === chatId) finish('later');
    },
    [chatId],
  );
  return useRecorder(({ recording }) =>
    recording?.chatId === chatId && !recording.opening ? recording : null,
  );
}
