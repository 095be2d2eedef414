/** A page can't open its settings in the browser. */
export const openAppSettings = async (): Promise<void> => {};
