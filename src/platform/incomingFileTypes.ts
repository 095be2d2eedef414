import type { RefObject } from 'react';
import type { View } from 'react-native';

export type IncomingFile = { uri: string; name: string; type: string; size: number };

/** Returns the function that stops it. */
export type WatchIncomingFiles = (
  inside: RefObject<View | null>,
  listener: {
    onFiles: (files: IncomingFile[]) => void;
    /** Files are held over the area, or no longer. */
    onHover: (over: boolean) => void;
  },
) => () => void;
