export const POLL_CHOICES_MAX = 6;
/** Of the question, and of each choice. */
export const POLL_TEXT_MAX = 120;
