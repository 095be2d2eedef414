/**
 * To the tab before. With the first one always beneath, the router would take a press on "Chats" for a way back, and
 * leave the app where the browser came to another tab from outside.
 */
export const tabsBack = 'history';
