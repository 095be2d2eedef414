/** A phone has all parts of the app. */
export const renewOldPage = async (): Promise<void> => {};
