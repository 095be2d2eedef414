import { useIsFocused, usePathname } from 'expo-router';
import { type ReactElement, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { setReachable } from '@/platform/reach';
import { backOr } from './backOr';
import { Button } from './controls';
import { ErrorBoundary } from './ErrorBoundary';
import { useTheme } from './theme';
import { InFrontContext } from './useWhileSeen';

type Props = ViewProps & {
  when: boolean;
  /**
   * Whether the keyboard moves in when the part that had it goes. Not into what only adds something to the screen, as an
   * alert. "atOnce" also while that part stays, beside this one.
   */
  takesKeyboard?: boolean | 'atOnce';
};

/** What can't be seen is reached by no key and no screen reader. Afterwards the keyboard is where it was in there. */
export function Reachable({ when, takesKeyboard, ...view }: Props) {
  const part = useRef<View>(null);
  useLayoutEffect(() => setReachable(part.current, when, takesKeyboard), [when, takesKeyboard]);
  // Not flattened: a phone would build everything in it anew when it's hidden.
  return <View ref={part} collapsable={false} aria-hidden={!when || undefined} {...view} />;
}

/** The `screenLayout` of every navigator: of the screens that lie above each other, only the front one is reachable. */
export const onlyInFront = ({ children }: { children: ReactElement }) => <InFront>{children}</InFront>;

/** The same for screens that open beside the list in which they were chosen. */
export const inFrontBeside = ({ children }: { children: ReactElement }) => (
  <InFront beside>{children}</InFront>
);

type InFrontProps = { beside?: boolean; children: ReactElement };

function InFront({ beside, children }: InFrontProps) {
  const { c } = useTheme();
  const isFocused = useIsFocused();
  return (
    <Reachable when={isFocused} takesKeyboard={beside ? 'atOnce' : true} style={styles.fill}>
      <InFrontContext value={isFocused}>
        <ErrorBoundary bg={c.bg} wayOut={<WayOut />}>
          {children}
        </ErrorBoundary>
      </InFrontContext>
    </Reachable>
  );
}

const START = '/chats';

/** From a screen that fails whenever it's opened. */
const WayOut = () =>
  usePathname() !== START && <Button kind="ghost" label="Back" onPress={() => backOr(START)} />;

const styles = StyleSheet.create({ fill: { flex: 1 } });
