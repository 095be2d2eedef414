import { withLayoutContext } from 'expo-router';
import { store } from 'expo-router/build/global-state/store';
import {
  type DefaultNavigatorOptions,
  type ParamListBase,
  type StackNavigationState,
  useNavigationBuilder,
} from 'expo-router/react-navigation';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import NativeContent from 'react-native-screens/src/fabric/ScreenContentWrapperNativeComponent';
import NativeScreen from 'react-native-screens/src/fabric/ScreenNativeComponent';
import NativeHeader from 'react-native-screens/src/fabric/ScreenStackHeaderConfigNativeComponent';
import NativeStack from 'react-native-screens/src/fabric/ScreenStackNativeComponent';
import { linksAbove } from './linksAbove';
import type { StackOptions } from './stackOptions';

type State = StackNavigationState<ParamListBase>;
type Props = DefaultNavigatorOptions<
  ParamListBase,
  string | undefined,
  State,
  StackOptions,
  Record<string, never>,
  { getState: () => State }
>;

/**
 * The phone's own views for the screens of a stack, and nothing else. The router's stacks put some forty parts around
 * each screen, for headers and gestures that there are none of, and stand within each other: React would go through all
 * of them for every letter and message, and draw them again for each screen that opens.
 */
function Screens(props: Props) {
  const { state, descriptors, NavigationContent } = useNavigationBuilder(linksAbove, props);
  useEffect(prepareWays, []);
  return (
    <NavigationContent>
      <NativeStack style={styles.fill}>
        {state.routes.map(({ key }, at) => {
          const descriptor = descriptors[key];
          if (!descriptor) return null;
          const { animation, presentation = 'push', contentStyle } = descriptor.options;
          return (
            <NativeScreen
              key={key}
              screenId={key}
              activityState={2}
              stackPresentation={at === 0 ? 'push' : presentation}
              stackAnimation={animation}
              replaceAnimation="push"
              // The way back is the router's.
              gestureEnabled={false}
              nativeBackButtonDismissalEnabled={false}
              collapsable={false}
              style={StyleSheet.absoluteFill}
            >
              <NativeContent collapsable={false} style={[styles.fill, contentStyle]}>
                {descriptor.render()}
              </NativeContent>
              <NativeHeader hidden style={styles.header} />
            </NativeScreen>
          );
        })}
      </NativeStack>
    </NavigationContent>
  );
}

const PREPARED_AFTER_MS = 500;

/** What leads on from a screen is worked out before somebody taps it: the first time, that takes as long as a header. */
function prepareWays() {
  const timer = setTimeout(
    () => store.linking?.getStateFromPath?.('/', store.linking.config),
    PREPARED_AFTER_MS,
  );
  return () => clearTimeout(timer);
}

export const Stack = withLayoutContext<StackOptions, typeof Screens, State, Record<string, never>>(Screens);

const styles = StyleSheet.create({ fill: { flex: 1 }, header: { position: 'absolute' } });
