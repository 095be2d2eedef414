export { MONO } from './CodeBlock';
export { type DisplayRow, displayRows } from './displayRows';
export { MessageRow, type MessageRowHandlers, type MessageRowProps } from './MessageRow';
