import { append, directChat } from '../chats';
import type { Service } from '../frame';
import { idOf, newAccount } from '../state';

export function seedWorld(service: Service) {
  const { accounts } = service.state;
  const [maya, theo] = [
    ['maya', 'Maya Lindqvist'],
    ['theo', 'Theo Marchetti'],
  ].map(([username = '', displayName = '']) => {
    const account = newAccount({ id: idOf(username), username, displayName, password: 'starlight1' });
    accounts.set(account.id, account);
    return account;
  });
  if (!maya || !theo) return;
  maya.friends.add(theo.id);
  theo.friends.add(maya.id);
  const chat = directChat(service, maya.id, theo.id);
  append(chat, { senderId: theo.id, body: 'Are you around this weekend?' });
}
