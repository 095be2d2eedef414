/** Where the app itself was loaded from: nowhere, on a phone. */
export const pageOrigin = '';
