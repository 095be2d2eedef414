import type { SystemBarsProps } from './systemBarsProps';

/** A browser's window has none. */
export const SystemBars = (_: SystemBarsProps) => null;
