/*
 * Holds a fixed table of settings, each with the words to find it by and a function that leads
 * there. The search scores a query against `name` and `keywords` together. Some entries open the
 * same screen, so it is `id`, not the destination, that tells them apart.
 */
import { openGames, openSettings, openSettingsPage, openSoundPicker, openYear } from '@/navigation';

export type SettingsPlace = {
  /**
   * Has to be unique in the list, as entryKey makes the row's key from it, such as `setting
   * theme`.
   */
  id: string;
  name: string;
  /** Where one would find it by hand. */
  where: string;
  open: () => void;
  /** What else people call it. */
  keywords: string;
};

/**
 * The order counts when scores tie: searchEntries keeps it for equal scores and cuts the list
 * after that.
 */
export const PHONE_SETTINGS: SettingsPlace[] = [
  {
    id: 'theme',
    name: 'Theme',
    where: 'Settings',
    open: openSettings,
    keywords: 'appearance dark light mode accent color colour look',
  },
  {
    id: 'privacy',
    name: 'Privacy',
    where: 'Settings',
    open: openSettings,
    keywords: 'read receipts typing last seen online friend requests birthday',
  },
  {
    id: 'notifications',
    name: 'Notifications',
    where: 'Settings',
    // Wrapped in a function because the page is an argument: a bare call would navigate while this
    // table is being built.
    open: () => openSettingsPage('/settings/notifications'),
    keywords: 'notify alerts preview vibrate full screen calls',
  },
  {
    id: 'quiet',
    name: 'Quiet hours',
    where: 'Settings → Notifications',
    // Leads to the same page as Notifications, which is why `where` names that page.
    open: () => openSettingsPage('/settings/notifications'),
    keywords: 'quiet hours night sleep do not disturb schedule silence',
  },
  {
    id: 'sounds',
    name: 'Message sound',
    where: 'Settings → Notifications',
    open: () => openSoundPicker('message'),
    keywords: 'sounds ding tone',
  },
  {
    id: 'ringtone',
    name: 'Ringtone',
    where: 'Settings → Notifications',
    open: () => openSoundPicker('ringtone'),
    keywords: 'ringtone calls ring sound',
  },
  {
    id: 'account',
    name: 'Account',
    where: 'Settings',
    open: () => openSettingsPage('/settings/account'),
    keywords: 'email password two step 2fa security devices signed in sign out delete',
  },
  {
    id: 'games',
    name: 'My games',
    where: 'Settings',
    open: () => openGames('me'),
    keywords: 'games playtime favorites playing',
  },
  {
    id: 'year',
    name: 'Year in Quivel',
    where: 'Settings',
    open: openYear,
    keywords: 'year recap stats wrapped',
  },
  {
    id: 'about',
    name: 'About Quivel',
    where: 'Settings',
    open: () => openSettingsPage('/settings/about'),
    keywords: 'about version help privacy policy terms support',
  },
];
