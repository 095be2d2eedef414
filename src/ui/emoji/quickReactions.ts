/** Offered above a message's actions: red heart, tears of joy, open mouth, crying, fire, thumbs up. */
export const QUICK_REACTIONS = [
  '\u2764\uFE0F',
  '\u{1F602}',
  '\u{1F62E}',
  '\u{1F622}',
  '\u{1F525}',
  '\u{1F44D}',
];
