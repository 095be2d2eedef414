import 'tsx/cjs';
import { copyFileSync, existsSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import {
  AndroidConfig,
  type ConfigPlugin,
  WarningAggregator,
  withAndroidManifest,
  withAppBuildGradle,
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

/** Gradle reads the key itself while it builds: a password in the generated project would stay on the disk. */
const SIGNING = `
def keystore = System.getenv('RELEASE_KEYSTORE')
if (keystore) {
    android.signingConfigs.create('release') {
        storeFile rootDir.parentFile.toPath().resolve(keystore).toFile()
        storePassword System.getenv('RELEASE_KEYSTORE_PASSWORD')
        keyAlias System.getenv('RELEASE_KEY_ALIAS')
        keyPassword System.getenv('RELEASE_KEY_PASSWORD') ?: System.getenv('RELEASE_KEYSTORE_PASSWORD')
    }
    android.buildTypes.release.signingConfig = android.signingConfigs.release
}
`;

const withSigning: ConfigPlugin = (config) =>
  withAppBuildGradle(config, (built) => {
    if (!built.modResults.contents.includes(SIGNING)) built.modResults.contents += SIGNING;
    return built;
  });

/** Off without all three: an update replaces the app's code, so a phone takes only what its publisher has signed. */
const withUpdates: ConfigPlugin = (config) => {
  const { UPDATES_URL: url, UPDATES_RUNTIME: runtimeVersion, UPDATES_CERTIFICATE: certificate } = process.env;
  if (!url || !runtimeVersion || !certificate) return config;
  config.runtimeVersion = runtimeVersion;
  config.updates = {
    url,
    // The app has its own times for it (shell/updates).
    checkAutomatically: 'ON_ERROR_RECOVERY',
    codeSigningCertificate: certificate,
    codeSigningMetadata: { keyid: 'main', alg: 'rsa-v1_5-sha256' },
  };
  return config;
};

const withQuivelNative: ConfigPlugin = (config) =>
  [withSounds, withWindow, withPushes, withSiteLinks, withSigning, withUpdates].reduce(
    (built, change) => change(built),
    config,
  );

export default withQuivelNative;
