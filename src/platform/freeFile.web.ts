/** A picked or recorded file is no longer needed: its address would keep it in memory as long as the page is open. */
export const freeFile = (uri: string) => URL.revokeObjectURL(uri);
