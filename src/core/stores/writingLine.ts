import { sendText } from './outbox';
import {
  cancelPurpose,
  forgetWords,
  isTooLong,
  returnWords,
  setLantern,
  useWriting,
  useWritingField,
  wordsToSend,
  writingIn,
} from './writing';

/** Sends the words that wait in a chat, by themselves. Its files stay in the tray. */
function sendWords(chatId: string): boolean {
  const { text, reply, editing, lantern } = writingIn(chatId);
  const words = wordsToSend(text);
  if (!words || editing || isTooLong(words)) return false;
  sendText(chatId, words, reply, [], lantern);
  forgetWords(chatId, words);
  setLantern(chatId, false);
  return true;
}

/** An edit that was begun in the chat becomes a text like any other. */
function takeWords(chatId: string): void {
  const { editing, text } = writingIn(chatId);
  if (!editing) return;
  if (text !== editing.body) returnWords(chatId, text);
  cancelPurpose(chatId);
}

/**
 * For a field of one line that writes to a chat from elsewhere, as from a call. What is typed there is the chat's own
 * unsent text: it outlives the field, and waits in the chat too.
 */
export function useWritingLine(chatId: string, onSent?: () => void) {
  const { value, ...field } = useWritingField(chatId);
  const isEdit = useWriting((s) => Boolean(s[chatId]?.editing));
  const send = () => {
    if (sendWords(chatId)) onSent?.();
  };
  return {
    send,
    field: {
      ...field,
      // A browser's field would lose the line breaks, and join the words.
      value: isEdit ? '' : value.replaceAll('\n', ' '),
      returnKeyType: 'send',
      submitBehavior: 'submit',
      onFocus: () => takeWords(chatId),
      onSubmitEditing: send,
    } as const,
  };
}
