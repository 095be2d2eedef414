/** For what only fingers and mice need. On a phone it would also keep a screen reader's double tap from arriving. */
export const skipTab: object = {};
