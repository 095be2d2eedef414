import type { ConfigContext, ExpoConfig } from 'expo/config';

const site = new URL(process.env.EXPO_PUBLIC_SITE_URL || 'https://quivel.example');

/** What app.json can't say: the phone opens these links of the site in the app. */
export default ({ config }: ConfigContext): Partial<ExpoConfig> => ({
  ...config,
  android: {
    ...config.android,
    intentFilters: [
      {
        action: 'VIEW',
        autoVerify: true,
        category: ['BROWSABLE', 'DEFAULT'],
        data: ['/i/', '/qr-login/'].map((pathPrefix) => ({
          scheme: 'https',
          host: site.hostname,
          pathPrefix,
        })),
      },
    ],
  },
});
