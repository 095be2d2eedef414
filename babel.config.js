module.exports = (api) => {
  const web = api.caller((caller) => caller?.platform === 'web');
  // Jest runs every file by itself and has nothing to load later.
  const plugins = api.env('test') ? ['@babel/plugin-transform-dynamic-import'] : [];
  if (!web) return { presets: ['babel-preset-expo'], plugins: ['./quicker.babel.js', ...plugins] };
  // Phones run animations from their source text, which a browser would only download.
  return {
    presets: [['babel-preset-expo', { worklets: false, reanimated: false }]],
    plugins: [
      './browserBack.babel.js',
      ['react-native-worklets/plugin', { omitNativeOnlyData: true }],
      ...plugins,
    ],
  };
};
