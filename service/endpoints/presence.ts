/*
 * Turns connection changes and typing signals from the live channel into events for the other
 * accounts concerned.
 */
import { isObject } from '@/rules';
import { type Family, textOf } from '../frame';
import { personOf, tellPresence } from '../people';
import { stamp } from '../time';

/** Who comes and goes, and who is typing. */
export const presence: Family = (_, service) => {
  const { state, live } = service;

  live.onMoved((account, connected) => {
    if (!connected) account.lastSeenAt = stamp();
    tellPresence(service, account);
    // Whoever leaves or is invisible sets off no online alert; tellPresence has run by then either
    // way.
    if (!connected || account.status.status === 'invisible') return;
    // The receiving friend's settings decide: 'all' is alerted about every friend, 'selected' only
    // about those in that friend's own onlineAlerts.
    const alerted = [...account.friends].filter((id) => {
      const friend = state.accounts.get(id);
      const mode = friend?.settings.onlineAlertsMode;
      return mode === 'all' || (mode === 'selected' && friend?.onlineAlerts.has(account.id));
    });
    live.emit(alerted, 'friend:online', { user: personOf(account) });
  });

  live.onHeard(({ userId, event, payload }) => {
    if (event !== 'typing' || !isObject(payload)) return;
    const chat = state.chats.get(textOf(payload.conversationId));
    // Signals from outside the chat, or from someone with showTyping off, are dropped without an
    // answer.
    if (!chat?.members.has(userId) || !state.accounts.get(userId)?.settings.showTyping) return;
    const others = [...chat.members.keys()].filter((id) => id !== userId);
    live.emit(others, 'typing', { conversationId: chat.id, userId });
  });
};
