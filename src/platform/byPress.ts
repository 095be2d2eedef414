/** For a group of choices that others hear of. Only a browser's arrow keys would take each one that they come to. */
export const byPress: object = {};
