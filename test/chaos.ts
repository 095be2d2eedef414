/** What the tests share in which people do things at random: CHAOS_SECONDS and CHAOS_SEED choose how long, and which. */
export const SECONDS = Number(
  process.env.CHAOS_SECONDS ?? (process.env.npm_lifecycle_event === 'chaos' ? 120 : 12),
);
export const SEED = Number(process.env.CHAOS_SEED ?? Date.now() % 1_000_000);

export const BAD = { refused: 0.05, callLost: 0.05, answerLost: 0.08, delayMs: 150 };
export const SLOW = { delayMs: 300 };

/** A number from 0 to 1 at each call, always the same ones for a seed. */
export function dice(seed: number) {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

export const inJson = <T>(value: T): T => JSON.parse(JSON.stringify(value));

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

/** One line for each thing that a client has otherwise, all the way down. */
export function differences(where: string, held: unknown, truth: unknown): string[] {
  if (
    !isRecord(held) ||
    !isRecord(truth) ||
    Object.keys(held).length === 0 ||
    Object.keys(truth).length === 0
  ) {
    const [have, is] = [held, truth].map((value) => JSON.stringify(value));
    return have === is ? [] : [`${where} is ${have}, not ${is}`];
  }
  return Object.keys({ ...held, ...truth }).flatMap((field) =>
    differences(`${where}: ${field}`, held[field], truth[field]),
  );
}
