import type { Family } from '../../server/frame';
import { stamp } from '../../server/time';
import { personOf, tellPresence } from '../views';

/** Who comes and goes. */
export const presence: Family = (_, service) => {
  const { state, live } = service;

  live.onMoved((account, connected) => {
    if (!connected) account.lastSeenAt = stamp();
    tellPresence(service, account);
    if (!connected || account.status.status === 'invisible') return;
    const alerted = [...account.friends].filter((id) => {
      const friend = state.accounts.get(id);
      const mode = friend?.settings.onlineAlertsMode;
      return mode === 'all' || (mode === 'selected' && friend?.onlineAlerts.has(account.id));
    });
    live.emit(alerted, 'friend:online', { user: personOf(account) });
  });
};
