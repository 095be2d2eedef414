import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { BANNER_GAP, useFreeTop, useScreens } from './freeTop';

/**
 * Where something comes in at the top of the window, above the screens. The place is there before something stands in
 * it, so that screen readers hear what comes, and afterwards, so that it can leave in its own time.
 */
export function BannerPlace({ style, children }: { style: StyleProp<ViewStyle>; children: ReactNode }) {
  const top = useFreeTop() + BANNER_GAP;
  return (
    <View
      accessibilityLiveRegion="polite"
      pointerEvents="box-none"
      onLayout={({ nativeEvent: { layout } }) =>
        useScreens.setState({ banners: layout.height > top ? layout.height : 0 })
      }
      style={[{ paddingTop: top }, style]}
    >
      {children}
    </View>
  );
}
