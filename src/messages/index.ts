export { MONO } from './CodeBlock';
export { type DisplayRow, displayRows } from './displayRows';
export { DayLabel, MessageRow, type MessageRowHandlers, type MessageRowProps } from './MessageRow';
