export { type MessageActions, pinActions, retryOrDiscard, writingActions } from './actions';
export { MessageActionSheet } from './MessageActionSheet';
export { markUnread } from './markUnread';
export { react } from './react';
