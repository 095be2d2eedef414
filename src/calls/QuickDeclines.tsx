import { Pressable, StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { call } from '@/ui/theme';
import { decline } from './engine/incoming';

const MESSAGES = ["Can't talk right now. I'll call you back soon.", 'On my way!', 'Call you later?'];

/** Declines, and says a word to the caller. */
export const QuickDeclines = () => (
  <View style={styles.part}>
    <Text size={13} style={styles.caption}>
      Decline with a message
    </Text>
    <View style={styles.chips}>
      {MESSAGES.map((message) => (
        <Pressable
          key={message}
          accessibilityRole="button"
          accessibilityLabel={`Decline and send: ${message}`}
          onPress={() => decline(message)}
          style={({ pressed }) => [styles.chip, pressed && styles.pressed]}
        >
          <Text size={14} style={styles.text}>
            {message}
          </Text>
        </Pressable>
      ))}
    </View>
  </View>
);

const styles = StyleSheet.create({
  part: {
    alignSelf: 'stretch',
    marginTop: 20,
    paddingTop: 14,
    gap: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(255,255,255,0.2)',
  },
  caption: { color: call.muted, textAlign: 'center' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 8 },
  chip: {
    maxWidth: '100%',
    minHeight: 44,
    justifyContent: 'center',
    borderRadius: 22,
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: call.button,
  },
  pressed: { opacity: 0.7 },
  text: { color: call.ink, textAlign: 'center' },
});
