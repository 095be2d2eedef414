const since = Date.now();

/** For how many ms there has been a sky. On every screen the stars and fireflies go on from there, as in one sky. */
export const skyAge = () => Date.now() - since;
