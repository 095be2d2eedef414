/** The phone moves all rows of a list to their new places by itself. */
export const rowsGlide = true;
