/** Lets go of a file that a picker or a recorder handed over. A phone clears them away by itself. */
export function freeFile(_uri: string): void {}
