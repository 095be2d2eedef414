/*
 * Drives the timers by hand: each wait hangs in a list until `pass` ends it, so no real time goes
 * by.
 */
import { steadyTimers } from './steadyTimers';

test('run once or again and again, until they are stopped', async () => {
  const waiting: (() => void)[] = [];
  const pass = async () => {
    for (const end of waiting.splice(0)) end();
    // What follows an ended wait runs as a microtask, before this goes on.
    await Promise.resolve();
  };
  const timers = steadyTimers(() => new Promise((resolve) => waiting.push(resolve)));
  const ran: string[] = [];
  timers.setTimeout(() => ran.push('once'), 10);
  timers.clearTimeout(timers.setTimeout(() => ran.push('never'), 10));
  const beat = timers.setInterval(() => {
    ran.push('beat');
    if (ran.length > 2) timers.clearInterval(beat);
  }, 10);
  // The second pass brings the third entry, which stops the beat; the last two must add nothing.
  for (let i = 0; i < 4; i++) await pass();
  expect(ran).toEqual(['once', 'beat', 'beat']);
});
