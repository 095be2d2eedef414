export { type MessageActions, retryOrDiscard } from './actions';
export { MessageActionSheet } from './MessageActionSheet';
export { react } from './react';
