/** Brings the media room's client, which is big. Whoever enters a call asks for it before the server has answered. */
export const loadRoom = () => import('./room');
