/** What the app may ask of the phone in its settings. */
export type AskedPermission = 'notifications' | 'fullScreenCalls';
