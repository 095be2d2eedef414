import { Pressable, StyleSheet, View } from 'react-native';
import type { WatchState } from '@/core/records';
import { Text } from '@/ui/controls';
import { look } from './watchLook';
import { setWatchControl } from './watchStore';

type Props = { watch: WatchState; rule: string; isMine: boolean };

/** Who may pause and skip. Whoever started the video changes it. */
export function ControlLine({ watch, rule, isMine }: Props) {
  const isForAll = watch.control === 'everyone';
  return (
    <View accessibilityLiveRegion="polite" style={styles.line}>
      <Text size={14} style={styles.text}>
        {rule}
      </Text>
      {isMine && (
        <Pressable
          accessibilityRole="button"
          hitSlop={10}
          onPress={() => setWatchControl(isForAll ? 'starter' : 'everyone')}
          style={({ pressed }) => pressed && styles.pressed}
        >
          <Text size={14} weight="bold" style={styles.word}>
            {isForAll ? 'Only me' : 'Let everyone'}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 6 },
  text: { color: look.muted, textAlign: 'center' },
  word: { color: look.link },
  pressed: { opacity: 0.7 },
});
