import { uuid } from 'expo-modules-core';

/** A random UUID. Fails where the platform has no secure source, as on a page served without https. */
export const randomId = (): string => uuid.v4();
