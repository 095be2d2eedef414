/** For `<Later>`. */
export const loadTalk = () => import('./talk');
