/*
 * Reacts to accounts connecting and disconnecting: it tells their presence and alerts friends who
 * want to know when somebody comes online.
 */
import type { Family } from '../../server/frame';
import { MINUTE, stamp } from '../../server/time';
import { friendsOf, personOf, tellPresence } from '../views';

/** Nobody hears of the same friend sooner again. */
const ALERT_AGAIN_MS = 30 * MINUTE;

/** Who comes and goes. */
export const presence: Family = (_, service) => {
  const { live } = service;
  const alertedAt = new Map<string, number>();
  function mayAlert(about: string, to: string) {
    const pair = `${about} ${to}`;
    // An alert at 12:00 silences the pair until 12:30. Refused tries don't move the time, and the
    // caller tests the friend's mode first, so only alerts really sent are recorded.
    if (!live.isConnected(to) || Date.now() - (alertedAt.get(pair) ?? 0) < ALERT_AGAIN_MS) return false;
    alertedAt.set(pair, Date.now());
    return true;
  }

  live.onMoved((account, connected) => {
    // The time is set before presence is told, so whoever reads it then finds the new one.
    if (!connected) account.lastSeenAt = stamp();
    tellPresence(service, account);
    if (!connected || account.status.status === 'invisible') return;
    const alerted = friendsOf(service, account).filter(
      ({ id, settings: { onlineAlertsMode: mode }, onlineAlerts }) =>
        (mode === 'all' || (mode === 'selected' && onlineAlerts.has(account.id))) && mayAlert(account.id, id),
    );
    live.emit(
      alerted.map(({ id }) => id),
      'friend:online',
      { user: personOf(account) },
    );
  });
};
