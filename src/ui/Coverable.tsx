import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { shutOff } from '@/platform/layerFocus';

type Props = { covered: boolean; style?: StyleProp<ViewStyle>; children: ReactNode };

/** A part of a screen over which something else may lie: then no key and no screen reader reaches it. */
export function Coverable({ covered, style, children }: Props) {
  const view = useRef<View>(null);
  useLayoutEffect(() => shutOff(view.current, covered), [covered]);
  return (
    <View ref={view} aria-hidden={covered || undefined} style={style}>
      {children}
    </View>
  );
}
