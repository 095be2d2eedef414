/** Where the back button leads from a tab: to the first one, and from there out of the app. */
export const tabsBack = 'firstRoute';
