/**
 * A browser would measure every row at every change, also behind an open chat. Messages that come quickly to several
 * chats then make React give up.
 */
export const rowsGlide = false;
