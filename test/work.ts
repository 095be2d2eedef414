/** How long something kept the processor, in ms. On a busy machine the clock also counts the waiting for it. */
export function workOf(act: () => void): number {
  const before = process.cpuUsage();
  act();
  return process.cpuUsage(before).user / 1000;
}
