/** A browser's tab doesn't end behind its camera. */
export const takenSince = (_time: number): { uri: string; name: string; size: number } | undefined =>
  undefined;
