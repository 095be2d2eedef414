type Swipe = { translationX: number; velocityX: number };

/** Which way a finished swipe leads: 1 to the next constellation, -1 to the one before, 0 nowhere. */
export function swipeStep({ translationX, velocityX }: Swipe): 1 | -1 | 0 {
  if (translationX < -70 || velocityX < -900) return 1;
  return translationX > 70 || velocityX > 900 ? -1 : 0;
}
