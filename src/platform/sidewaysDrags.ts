/** For what scrolls up and down within a gesture that waits for drags to the side. A phone tells them apart by itself. */
export const sidewaysDrags: object = {};
