export const SECOND = 1000;
export const MINUTE = 60 * SECOND;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** The only way a time leaves the service: clients compare times as text. */
export const stamp = (at: number = Date.now()) => new Date(at).toISOString();

export const sleep = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));
