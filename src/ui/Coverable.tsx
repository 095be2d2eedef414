import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { focusLayer, keepFocusOf, shutOff } from '@/platform/layerFocus';

type Props = { covered: boolean; style?: StyleProp<ViewStyle>; children: ReactNode };

/**
 * A part of a screen over which something else may lie: then no key and no screen reader reaches it, and afterwards
 * the keyboard is back where it was.
 */
export function Coverable({ covered, style, children }: Props) {
  const view = useRef<View>(null);
  const wasCovered = useRef(false);
  useLayoutEffect(() => {
    if (covered === wasCovered.current) return;
    wasCovered.current = covered;
    if (covered) keepFocusOf(view.current);
    shutOff(view.current, covered);
    if (!covered) focusLayer(view.current);
  }, [covered]);
  return (
    <View ref={view} aria-hidden={covered || undefined} style={style}>
      {children}
    </View>
  );
}
