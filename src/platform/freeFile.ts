/** A picked or recorded file is no longer needed. The phone empties its cache folder by itself. */
export function freeFile(_uri: string) {}
