import type { GifItem, Sticker } from '@/core/records';
import { pendingQuestion } from '@/ui/pending';

/** The chat that a new poll is written for. */
export const [useNewPoll, openNewPoll] = pendingQuestion<string, void>(undefined, { keeps: true });

export type GifOrSticker = { gif: GifItem } | { sticker: Sticker };

const [useGifs, askGifs] = pendingQuestion<null, GifOrSticker | null>(null);

export { useGifs };
export const pickGif = () => askGifs(null);
