/**
 * Lower-cases both sides: "Ann" equals "aNN", but not "Ann ".
 */
export const isSameName = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();
