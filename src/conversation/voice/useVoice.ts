import { useEffect } from 'react';
import { finish, type Recording, useRecorder } from './recorder';

/** The recording that runs in a chat, if any. It ends with the screen that shows it. */
export function useVoice(chatId: string): Recording | null {
  useEffect(
    () => () => {
      if (useRecorder.getState().recording?.chatId === chatId) finish(false);
    },
    [chatId],
  );
  return useRecorder(({ recording }) =>
    recording?.chatId === chatId && !recording.opening ? recording : null,
  );
}
