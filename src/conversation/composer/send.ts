import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { currentCopy, setBody } from '@/core/stores/changeMessage';
import { isNebulaChat } from '@/core/stores/constellations';
import { isLocal } from '@/core/stores/messages';
import { sendText } from '@/core/stores/outbox';
import {
  endWriting,
  isTooLong,
  keepEdit,
  returnEdit,
  returnWords,
  wordsToSend,
  writingIn,
} from '@/core/stores/writing';
import { hasWords } from '@/messages/cardKinds';
import { tellRefusal } from '../tellRefusal';
import { clearTray, isOnItsWay, readyAttachments, resumeUploads } from '../uploads/uploads';

/** The edit's message was deleted meanwhile, as on another device of mine. */
export const isLeftOver = (editing: Message | undefined): boolean =>
  editing !== undefined && currentCopy(editing).deleted;

/** Sends what is written in a chat, with the files of its tray, or saves it, when it's an edit. */
export function sendWriting(chatId: string): void {
  const { text, reply, editing, tray = [], lantern } = writingIn(chatId);
  const body = wordsToSend(text);
  if (isTooLong(body)) return;
  if (editing) {
    const isNew = isLeftOver(editing);
    if (isNew && !body) return;
    endWriting(chatId);
    if (isNew) sendText(chatId, body);
    else saveEdit(editing, body);
    return;
  }
  if (tray.some(isOnItsWay)) {
    resumeUploads(chatId);
    // By night it's told without a title.
    const finish = isNebulaChat(chatId) ? 'finish uploading' : 'finish';
    tellRefusal(chatId, 'Still uploading', `Wait for your photos and files to ${finish}, then send.`);
    return;
  }
  const files = readyAttachments(tray);
  if (!body && files.length === 0) return;
  clearTray(chatId);
  sendText(chatId, body, reply, files, lantern);
  endWriting(chatId);
}

/** A refused edit is given back. Of a message that was deleted meanwhile only the words are left. */
async function saveEdit(message: Message, body: string): Promise<void> {
  if (body === currentCopy(message).body) return;
  const letGo = keepEdit(message.conversationId, message, body);
  const result = await setBody(message, body);
  letGo();
  if (result.ok) return;
  if (result.error === 'not_found') returnWords(message.conversationId, body);
  else returnEdit(message.conversationId, message, body);
  await tellRefusal(message.conversationId, "Couldn't edit it", result.message);
}

/** My newest message, if it can be edited. While it's on its way, none can: an older one would be taken for it. */
export function findEditable(messages: readonly Message[] = []): Message | undefined {
  const meId = useSession.getState().user?.id;
  const newest = messages.findLast(
    (message) =>
      message.senderId === meId &&
      hasWords(message) &&
      // Replies in threads aren't edited.
      !message.threadId &&
      !(message.deleted || message.event),
  );
  return newest && !isLocal(newest) ? newest : undefined;
}
