import type { Message } from '../records';

const listeners: ((message: Message) => void)[] = [];

/** Hears every message that comes from the server, however it comes, before it's stored. */
export function onReceive(listener: (message: Message) => void): void {
  listeners.push(listener);
}

export function tellReceived(message: Message): void {
  for (const listener of listeners) listener(message);
}
