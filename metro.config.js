const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
// Build settings are written into the code, so a changed one makes the cached code stale.
config.cacheVersion += JSON.stringify(
  Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_')),
);
config.resolver.assetExts.push('ogg', 'woff2');
config.transformer.asyncRequireModulePath = './src/platform/importLate';

/** What libraries bring along and the app never uses: a browser would only download it. */
const LEFT_OUT = [
  'react-native-web/dist/exports/(Button|CheckBox|FlatList|Modal|Picker|ProgressBar|SectionList|Switch|Touchable|VirtualizedList)',
  'react-native-gesture-handler/lib/module/components/(DrawerLayout|GestureButtons|Pressable|Swipeable|Text|touchables)',
  'react-native-gesture-handler/lib/module/web/handlers/(Fling|Hover|Manual|Rotation)',
  'react-native-gesture-handler/lib/module/web_hammer',
  'react-native-reanimated/lib/module/(css/native|screenTransition)/index',
  'react-native-reanimated/lib/module/layoutReanimation/(defaultAnimations|web/animation)/(Bounce|Flip|Lightspeed|Pinwheel|Roll|Rotate|Stretch)',
  'react-native-svg/lib/module/(xml|lib/SvgTouchableMixin|lib/extract/extractTransform)',
  'expo-router/build/layouts/stack-utils/toolbar',
  'expo-router/build/link/(LinkWithPreview|preview/HrefPreview)',
  'expo-router/build/react-navigation/elements/Header/Header(BackButton|SearchBar)?\\.js',
  'expo-router/build/views/Sitemap',
  'color/index',
  '@tanstack/query-core/build/modern/(hydration|mutationObserver|queriesObserver|streamedQuery)',
];
// Development builds do ask whether the libraries' versions go together.
const LEFT_OUT_OF_RELEASES = [
  ...LEFT_OUT,
  'react-native-reanimated/lib/module/platform-specific/workletsVersion',
];

config.resolver.resolveRequest = (context, name, platform) => {
  const found = context.resolveRequest(context, name, platform);
  const parts = context.dev ? LEFT_OUT : LEFT_OUT_OF_RELEASES;
  if (platform !== 'web' || !new RegExp(`/node_modules/(${parts.join('|')})`).test(found.filePath))
    return found;
  return { ...found, filePath: require.resolve('./src/platform/leftOut.web.js') };
};
module.exports = config;
