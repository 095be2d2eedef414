import type { FontName } from './fontNames';

/** A font's letters come after the first frame: until then the browser's own take the same room. */
export const fontFamily = (name: FontName) => `${name}, ${standIn(name)}, ${EMOJI}, sans-serif`;

/** Some fonts for letters draw emoji, too, as outlines. */
export const EMOJI = 'Quivel_Emoji';

export const standIn = (name: FontName) => `${name}_StandIn`;
