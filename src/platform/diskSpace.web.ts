/** A browser tells by itself. */
export const hasRoomFor = (_bytes: number): boolean => true;
