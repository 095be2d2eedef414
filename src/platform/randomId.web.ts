/** A random UUID. Fails on a page served without https, which has no secure source. */
export const randomId = (): string => crypto.randomUUID();
