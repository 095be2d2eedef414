/** "missing": there is none, or this page can't have it. */
export type DeviceAnswer = 'granted' | 'refused' | 'missing';
