import { useEffect, useLayoutEffect } from 'react';
import { finish, type Recording, useRecorder } from './recorder';

/** The recording that runs in a chat, if any. It ends with the screen that shows it, and waits in its chat then. */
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

/** Where I may write no longer, a recording waits until I may again: before it ends with the bar that shows it. */
export function useInterruption(chatId: string, isBlocked: boolean): void {
  useLayoutEffect(() => {
    if (isBlocked && useRecorder.getState().recording?.chatId === chatId) finish('later');
  }, [chatId, isBlocked]);
}
