import { api } from '@/core/api';
import { whileSignedIn } from '@/core/late';
import { setCall } from '@/core/stores/calls';
import { upsertConversation } from '@/core/stores/chats';
import { useCall } from './useCall';

/** Rings people, and takes into the chat who isn't in it. Answers null, or the server's message when it refused. */
export async function addPeople(userIds: string[]): Promise<string | null> {
  const asked = useCall.getState().call;
  if (!asked || userIds.length === 0) return null;
  const result = await whileSignedIn(api.addToCall(asked.id, userIds));
  if (!result.ok) return result.message;
  const held = useCall.getState().call;
  // For whoever has left, it may be over.
  if (held?.id !== asked.id) return null;
  const { conversation, call } = result.data;
  upsertConversation(conversation);
  // What came live meanwhile is newer.
  if (held === asked) {
    setCall(call);
    useCall.setState({ call });
  }
  return null;
}

/** Keeps a call open in which nobody else is left. */
export async function stayInCall(): Promise<void> {
  const { call } = useCall.getState();
  if (call) await api.stayInCall(call.id);
}
