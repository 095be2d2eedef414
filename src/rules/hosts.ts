/** The public web site, without a trailing slash. */
export const SITE_URL = (process.env.EXPO_PUBLIC_SITE_URL || 'https://quivel.example').replace(/\/+$/, '');

export const SUPPORT_EMAIL = process.env.EXPO_PUBLIC_SUPPORT_EMAIL || 'support@quivel.example';
