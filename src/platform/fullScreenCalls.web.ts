const KEY = 'allows.fullScreenCalls';

/** No browser has this permission of a phone: the page keeps it as an answer of its own. */
export const mayFillScreen = (): boolean => globalThis.localStorage?.getItem(KEY) === 'yes';

export const allowToFillScreen = (): void => globalThis.localStorage?.setItem(KEY, 'yes');
