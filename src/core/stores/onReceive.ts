import { listeners } from '../listeners';
import type { Message } from '../records';

/** Hears every message that comes from the server, however it comes, before it's stored. */
export const { add: onReceive, tell: tellReceived } = listeners<[Message]>('message listener');
