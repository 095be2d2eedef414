/** The phone's picture view keeps pictures by itself, as files, also for the next start. */
export function forgetPictures() {}
