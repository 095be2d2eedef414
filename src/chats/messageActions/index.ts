export { type MessageActions, retryOrDiscard } from './actions';
export { MessageActionSheet } from './MessageActionSheet';
export { currentCopy, react } from './react';
