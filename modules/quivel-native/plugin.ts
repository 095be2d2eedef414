import 'tsx/cjs';
import { copyFileSync, existsSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import {
  AndroidConfig,
  type ConfigPlugin,
  WarningAggregator,
  withAndroidManifest,
  withDangerousMod,
} from 'expo/config-plugins';

const { PHONE_MESSAGE_SOUNDS, PHONE_RINGTONES, phoneMessageSound } =
  require('../../src/rules/sounds') as typeof import('../../src/rules/sounds');

/** Every sound that a notification can have, under the name that it has on the phone. */
const sounds = [...PHONE_MESSAGE_SOUNDS, phoneMessageSound(null), ...PHONE_RINGTONES];

const withSounds: ConfigPlugin = (config) =>
  withDangerousMod(config, [
    'android',
    (built) => {
      const { projectRoot, platformProjectRoot } = built.modRequest;
      const folder = join(platformProjectRoot, 'app/src/main/res/raw');
      mkdirSync(folder, { recursive: true });
      for (const { file, native } of sounds) {
        copyFileSync(join(projectRoot, 'assets/sounds', `${file}.ogg`), join(folder, `${native}.ogg`));
      }
      return built;
    },
  ]);

/** What changes without a new window, which would lose where the user is: such as a keyboard that is connected. */
const FOLLOWED = ['fontScale', 'layoutDirection', 'locale', 'navigation'];

const withWindow: ConfigPlugin = (config) =>
  withAndroidManifest(config, (built) => {
    const { $: activity } = AndroidConfig.Manifest.getMainActivityOrThrow(built.modResults);
    const followed = new Set([...(activity['android:configChanges']?.split('|') ?? []), ...FOLLOWED]);
    Object.assign(activity, {
      'android:supportsPictureInPicture': 'true',
      'android:configChanges': [...followed].join('|'),
    });
    // The texts are English, and gestures know left from right: no phone's language mirrors the app.
    const { $: application } = AndroidConfig.Manifest.getMainApplicationOrThrow(built.modResults);
    Object.assign(application, { 'android:supportsRtl': 'false', 'tools:replace': 'android:supportsRtl' });
    return { ...built, modResults: AndroidConfig.Manifest.ensureToolsAvailable(built.modResults) };
  });

const GOOGLE_SERVICES = 'google-services.json';

/** The file belongs to whoever publishes the app, so it isn't part of the project. */
const withPushes: ConfigPlugin = (config) => {
  const root = config._internal?.projectRoot ?? process.cwd();
  if (existsSync(join(root, GOOGLE_SERVICES))) {
    config.android = { ...config.android, googleServicesFile: `./${GOOGLE_SERVICES}` };
    return config;
  }
  return withDangerousMod(config, [
    'android',
    (built) => {
      const text = `There is no ${GOOGLE_SERVICES}: this build gets no pushes.`;
      WarningAggregator.addWarningAndroid('pushes', text);
      return built;
    },
  ]);
};

/** Friends' links and the codes of computers open the app instead of the site. */
const withSiteLinks: ConfigPlugin = (config) => {
  const site = process.env.EXPO_PUBLIC_SITE_URL;
  if (!site) return config;
  const { protocol, hostname: host } = new URL(site);
  const data = ['/i/', '/qr-login/'].map((pathPrefix) => ({
    scheme: protocol.slice(0, -1),
    host,
    pathPrefix,
  }));
  const filter = { action: 'VIEW', autoVerify: true, category: ['BROWSABLE', 'DEFAULT'], data };
  config.android = {
    ...config.android,
    intentFilters: [...(config.android?.intentFilters ?? []), filter],
  };
  return config;
};

const withQuivelNative: ConfigPlugin = (config) =>
  [withSounds, withWindow, withPushes, withSiteLinks].reduce((built, change) => change(built), config);

export default withQuivelNative;
