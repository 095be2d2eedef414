export { type MessageActions, retryOrDiscard, writingActions } from './actions';
export { MessageActionSheet } from './MessageActionSheet';
export { react } from './react';
