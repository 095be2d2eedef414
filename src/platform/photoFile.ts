/**
 * Pairs a photo file's address with its type, both as plain strings.
 */
export type PhotoFile = { uri: string; type: string };
