import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { BANNER_GAP, useFreeTop, useTopEdges } from './freeTop';

type Props = { of: 'peek' | 'alerts'; style: StyleProp<ViewStyle>; children: ReactNode };

/**
 * Where something comes in at the top of the window, above the screens. The place is there before something stands in
 * it, so that screen readers hear what comes, and afterwards, so that it can leave in its own time.
 */
export function BannerPlace({ of, style, children }: Props) {
  const peek = useTopEdges((edges) => edges.peek);
  const top = Math.max(useFreeTop(), of === 'alerts' ? peek : 0) + BANNER_GAP;
  return (
    <View
      accessibilityLiveRegion="polite"
      pointerEvents="box-none"
      onLayout={({ nativeEvent: { layout } }) =>
        useTopEdges.setState({ [of]: layout.height > top ? layout.height : 0 })
      }
      style={[{ paddingTop: top }, style]}
    >
      {children}
    </View>
  );
}
