import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { currentCopy, setBody } from '@/core/stores/changeMessage';
import { isLocal } from '@/core/stores/messages';

/** Shows the new text at once. Answers null, or the server's message when it refused. */
export async function saveEdit(message: Message, body: string): Promise<string | null> {
  if (body === currentCopy(message).body) return null;
  const result = await setBody(message, body);
  return result.ok ? null : result.message;
}

/** My newest message that can be edited, if any. */
export function findEditable(messages: readonly Message[] = []): Message | undefined {
  const meId = useSession.getState().user?.id;
  return messages.findLast(
    (message) =>
      message.senderId === meId &&
      message.body !== '' &&
      !(message.deleted || message.event || message.gif || message.poll || message.game || isLocal(message)),
  );
}
