/*
 * Signs in as `username` and returns a way to call the service in that name, with the user's id
 * and that of the conversation with maya, or undefined where there is none.
 */
import { control } from '../../test/control';

/** Somebody else, who uses another client. */
export async function others(address: string, username: string) {
  const { token, user } = await control<{ token: string; user: { id: string } }>(address, 'session', {
    username,
  });
  const ask = async (method: string, path: string, body?: object) => {
    const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' };
    const answer = await fetch(address + path, { method, headers, body: body && JSON.stringify(body) });
    // A 204 has no body, and parsing it would throw.
    return answer.status === 204 ? null : answer.json();
  };
  const { conversations } = await ask('GET', '/conversations');
  const conversationId = conversations.find(
    ({ partner }: { partner?: { username: string } }) => partner?.username === 'maya',
  )?.id;
  return { ask, conversationId, userId: user.id };
}
