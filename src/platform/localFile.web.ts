/** Lets go of a file that a picker or a recorder handed over: the page keeps it in memory until then. */
export const freeFile = (uri: string): void => URL.revokeObjectURL(uri);
