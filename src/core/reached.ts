import { listeners } from './listeners';

/** Hears of whatever has come through just now: the network is there. */
export const reached = listeners('reached listener');
