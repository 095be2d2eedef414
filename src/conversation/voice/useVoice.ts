import { NavigationContext } from 'expo-router/react-navigation';
import { use, useEffect, useLayoutEffect } from 'react';
import { finish, type Recording, useRecorder } from './recorder';

type Removal = { data: { action: { type: string; source?: string } } };

/**
 * The recording that runs in a chat, if any. It ends with the screen that shows it: whoever goes back throws it away,
 * and after whatever else takes the chat's place, as a notification that was tapped, it waits there.
 */
export function useVoice(chatId: string): Recording | null {
  const navigation = use(NavigationContext);
  useEffect(() => {
    const end = (send: false | 'later') => {
      if (useRecorder.getState().recording?.chatId === chatId) finish(send);
    };
    const stop = navigation?.addListener('beforeRemove', ({ data: { action } }: Removal) => {
      // One with a source takes away all screens of the night side.
      if (action.type === 'GO_BACK' && !action.source) end(false);
    });
    return () => {
      stop?.();
      end('later');
    };
  }, [chatId, navigation]);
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
