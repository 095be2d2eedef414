import type { Family } from '../../server/frame';
import { stamp } from '../../server/time';
import { friendsOf, personOf, tellPresence } from '../views';

/** Who comes and goes. */
export const presence: Family = (_, service) => {
  const { live } = service;

  live.onMoved((account, connected) => {
    if (!connected) account.lastSeenAt = stamp();
    tellPresence(service, account);
    if (!connected || account.status.status === 'invisible') return;
    const alerted = friendsOf(service, account).filter(
      ({ settings: { onlineAlertsMode: mode }, onlineAlerts }) =>
        mode === 'all' || (mode === 'selected' && onlineAlerts.has(account.id)),
    );
    live.emit(
      alerted.map(({ id }) => id),
      'friend:online',
      { user: personOf(account) },
    );
  });
};
