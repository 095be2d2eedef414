/** Brings what is wanted in voice nebulas only. */
export const loadVoice = () => import('./parts');
