import { useImperativeHandle, useRef, useState } from 'react';
import { Linking } from 'react-native';
import { WebView } from 'react-native-webview';
import { type PageLoad, whereToLoad } from './playerLoads';
import type { PlayerPageProps } from './playerPageProps';

/** The page that plays shared videos. */
export function PlayerPage({ ref, url, onMessage, style }: PlayerPageProps) {
  const page = useRef<WebView>(null);
  const [ends, setEnds] = useState(0);
  useImperativeHandle(ref, () => ({
    send(command) {
      const told = JSON.stringify({ quivel: 'watch', ...command });
      page.current?.injectJavaScript(`window.quivelWatch && window.quivelWatch(${told}); true;`);
    },
  }));
  function mayLoad(load: PageLoad) {
    const where = whereToLoad(load, url);
    if (where === 'browser') Linking.openURL(load.url).catch(() => {});
    return where === 'here';
  }
  return (
    <WebView
      // A phone that runs out of memory ends what draws the page, and leaves the view black for good.
      key={ends}
      onRenderProcessGone={() => setEnds(ends + 1)}
      ref={page}
      source={{ uri: url }}
      // The view opens by itself whatever isn't on this list: `mayLoad` decides instead.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={mayLoad}
      onMessage={({ nativeEvent }) => onMessage(nativeEvent.data)}
      domStorageEnabled
      allowsInlineMediaPlayback
      mediaPlaybackRequiresUserAction={false}
      allowsFullscreenVideo={false}
      allowsPictureInPictureMediaPlayback={false}
      setSupportMultipleWindows={false}
      scrollEnabled={false}
      bounces={false}
      overScrollMode="never"
      style={[{ backgroundColor: '#000000' }, style]}
    />
  );
}
