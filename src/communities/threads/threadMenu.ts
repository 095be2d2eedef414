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
import type { MenuItem } from '@/ui/night/contextMenu';
import { openMenuWhile } from '../nebulas/openMenuWhile';

const PLACE = { x: 14, y: 260, w: 360, h: 60 };

/** The message with which a signal begins. Without it, the oldest is it only once nothing older is left. */
function openingOf({ id, firstMessageId }: Thread) {
  const { begins, list } = chatMessages(id);
  return firstMessageId ?? (begins ? list.find((message) => !isLocal(message))?.id : undefined);
}

/** What can be done with a message of a thread that is held. */
export async function openThreadMenu(cid: string, isSignal: boolean, message: Message, canWrite: boolean) {
  const { thread } = useThreads.getState()[message.threadId ?? ''] ?? {};
  const c = useCx.getState().details[cid];
  if (!thread || !c || isLocal(message) || message.deleted) return;
  const isAnswer = thread.answerMessageId === message.id;
  const isMine = thread.authorId === useSession.getState().user?.id;
  const mayAnswer = isSignal && (isMine || isStaff(c)) && message.id !== openingOf(thread);
  const items: MenuItem[] = [
    ...(canWrite ? [{ key: 'reply', label: 'Reply' }] : []),
    ...(canWrite && mayAnswer
      ? [{ key: 'answer', label: isAnswer ? 'Not the answer' : 'Mark as the answer' }]
      : []),
  ];
  if (items.length === 0) return;
  haptic.light();
  const isThere = () => useStore.getState().viewing === thread.id && !currentCopy(message).deleted;
  const chosen = await openMenuWhile(isThere, (isWideNow() && pressedPlace()) || PLACE, null, items);
  if (chosen === 'reply') startReply(thread.id, message);
  if (chosen !== 'answer') return;
  const result = await setAnswer(cid, thread.id, isAnswer ? null : message.id);
  if (!result.ok) cxSay(result.message);
}
