import { api } from '@/core/api';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { isLocal } from '@/core/stores/messages';
import { updateMessage } from '@/core/stores/receive';
import { currentCopy } from '../messageActions';

/** Shows the new text at once. Answers null, or the server's message when it refused. */
export async function saveEdit(message: Message, body: string): Promise<string | null> {
  const before = currentCopy(message);
  if (body === before.body) return null;
  const editedAt = new Date().toISOString();
  updateMessage({ ...before, body, editedAt });
  const result = await api.editMessage(message.conversationId, message.id, body);
  if (result.ok) {
    updateMessage(result.data);
    return null;
  }
  const now = currentCopy(message);
  // Edited or deleted elsewhere meanwhile, it isn't ours to put back.
  if (now.editedAt === editedAt) updateMessage({ ...now, body: before.body, editedAt: before.editedAt });
  return result.message;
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
