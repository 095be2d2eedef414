/** For what only fingers and mice need: the Tab key passes over it. */
export const skipTab: object = { tabIndex: -1 };
