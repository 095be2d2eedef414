import type { WatchIncomingFiles } from './incomingFileTypes';

/** On a phone nothing is dropped or pasted. */
export const watchIncomingFiles: WatchIncomingFiles = () => () => {};
