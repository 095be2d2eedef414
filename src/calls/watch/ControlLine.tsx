/*
 * Shows the rule on who steers the video and, where `isMine` is set, a button that flips it. The
 * rule's text comes ready from the parent, while the button goes by `watch.control` and passes the
 * opposite value to the watch store.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { WatchState } from '@/core/records';
import { Text } from '@/ui/controls';
import { look } from './watchLook';
import { setWatchControl } from './watchStore';

type Props = { watch: WatchState; rule: string; isMine: boolean };

/** Who may pause and skip. Whoever started the video changes it. */
export function ControlLine({ watch, rule, isMine }: Props) {
  // The button names what a press brings, not what holds now: under `everyone` it reads "Only me"
  // and sets `starter`.
  const isForAll = watch.control === 'everyone';
  return (
    <View accessibilityLiveRegion="polite" style={styles.line}>
      <Text size={13} style={styles.text}>
        {rule}
      </Text>
      {isMine && (
        <Pressable
          accessibilityRole="button"
          hitSlop={10}
          onPress={() => setWatchControl(isForAll ? 'starter' : 'everyone')}
          style={({ pressed }) => pressed && styles.pressed}
        >
          <Text size={13} weight="bold" style={styles.word}>
            {isForAll ? 'Only me' : 'Let everyone'}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // With its width, so that others stand beside it only where they have room.
  line: {
    flexGrow: 1,
    flexBasis: 200,
    maxWidth: '100%',
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: 6,
  },
  text: { color: look.muted },
  word: { color: look.link },
  pressed: { opacity: 0.7 },
});
