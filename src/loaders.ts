/**
 * The features that a browser loads when they are first opened, for `<Later>`. A phone has them, but starts them only
 * then. Everything else is an ordinary import.
 */
export const loadNight = () => import('@/communities/night');
export const loadConstellationSettings = () => import('@/community-admin/screens');
export const loadSettings = () => import('@/settings/screens');
export const loadCalls = () => import('@/calls/screens');
