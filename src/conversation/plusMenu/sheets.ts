import { pendingQuestion } from '@/ui/pending';

/** The chat that a new poll is written for. */
export const [useNewPoll, openNewPoll] = pendingQuestion<string, void>(undefined);
