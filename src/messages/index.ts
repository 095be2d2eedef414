export { MONO } from './CodeBlock';
export { type DisplayRow, displayRows } from './displayRows';
export { DayLabel, MessageRow } from './MessageRow';
export { type Surroundings, SurroundingsContext } from './surroundings';
