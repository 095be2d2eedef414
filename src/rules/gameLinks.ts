/** The games whose servers link a player's account by a code. */
export const GAME_LINK_GAMES = { fivem: 'FiveM', redm: 'RedM', minecraft: 'Minecraft' };

export const LINK_CODE_MINUTES = 10;

/** The six digits of a typed code, or null. */
export function normalizeLinkCode(typed: string) {
  const code = typed.replace(/[\s-]/g, '');
  return /^\d{6}$/.test(code) ? code : null;
}

/** "123-456" */
export const formatLinkCode = (digits: string) => `${digits.slice(0, 3)}-${digits.slice(3)}`;
