/** For a group of choices that others hear of: arrow keys lead from one to the next, and none is taken by that. */
export const byPress: object = { dataSet: { byPress: '' } };
