/*
 * Opens the menu for a held message of a thread. Thread and constellation are read from the stores
 * at that moment; if either is missing, or the message is local or deleted, nothing opens.
 * Replying is on offer whenever the menu opens, marking an answer only in a signal, to its author
 * or staff.
 */
import type { Thread } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import type { Message } from '@/core/records';
import { isStaff } from '@/core/roles';
import { useSession } from '@/core/session';
import { currentCopy } from '@/core/stores/changeMessage';
import { cxSay, useCx } from '@/core/stores/constellations';
import { chatMessages, isLocal } from '@/core/stores/messages';
import { useStore } from '@/core/stores/store';
import { setAnswer, useThreads } from '@/core/stores/threads';
import { startReply } from '@/core/stores/writing';
import { pressedPlace } from '@/platform/pressedPlace';
import { isWideNow } from '@/ui/layout';
import { type MenuChoice, runMenuWhile } from '../nebulas/runMenuWhile';

const PLACE = { x: 14, y: 260, w: 360, h: 60 };

/** The message with which a signal begins. Without it, the oldest is it only once nothing older is left. */
function openingOf({ id, firstMessageId }: Thread) {
  // If neither way tells, the result is undefined and no message is ruled out as an answer.
  const { begins, list } = chatMessages(id);
  return firstMessageId ?? (begins ? list.find((message) => !isLocal(message))?.id : undefined);
}

/** What can be done with a message of a thread that is held. */
export async function openThreadMenu(cid: string, isSignal: boolean, message: Message, canWrite: boolean) {
  const { thread } = useThreads.getState()[message.threadId ?? ''] ?? {};
  const c = useCx.getState().details[cid];
  if (!canWrite || !thread || !c || isLocal(message) || message.deleted) return;
  const isAnswer = thread.answerMessageId === message.id;
  const isMine = thread.authorId === useSession.getState().user?.id;
  const mayAnswer = isSignal && (isMine || isStaff(c)) && message.id !== openingOf(thread);
  const reply = { key: 'reply', label: 'Reply', run: () => startReply(thread.id, message) };
  const answer: MenuChoice = {
    key: 'answer',
    label: isAnswer ? 'Not the answer' : 'Mark as the answer',
    async run() {
      const result = await setAnswer(cid, thread.id, isAnswer ? null : message.id);
      if (!result.ok) cxSay(result.message);
    },
  };
  haptic.light();
  // Looks at the stores afresh on each call, since `message` is only the copy from when it was
  // held.
  const isThere = () => useStore.getState().viewing === thread.id && !currentCopy(message).deleted;
  // A wide window uses the place that was pressed, if known; otherwise the fixed one serves.
  const place = (isWideNow() && pressedPlace()) || PLACE;
  await runMenuWhile(isThere, place, null, mayAnswer ? [reply, answer] : [reply]);
}
