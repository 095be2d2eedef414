/*
 * Turns a choice into a stamp that far from now, or null without a span.
 */
import { DAY, HOUR, MINUTE, stamp } from './time';

const spans: Record<string, number> = {
  '30m': 30 * MINUTE,
  '1h': HOUR,
  '4h': 4 * HOUR,
  today: DAY,
  week: 7 * DAY,
};

export const clearsAt = (choice: string, _zone: string) =>
  spans[choice] ? stamp(Date.now() + spans[choice]) : null;
