/*
 * Shows a strip while a chat's next message is set to be a lantern, with a button to turn that
 * off. It keeps no state of its own: it reads the chat's entry in the writing store, and its
 * button changes that store through `setLantern`.
 */
import { StyleSheet, View } from 'react-native';
import { setLantern, useWriting } from '@/core/stores/writing';
import { LanternGlyph } from '@/messages/lantern';
import { keepFocus } from '@/platform/buttons';
import { IconButton, Text } from '@/ui/controls';

/** Over the field: the next message will fade away. An edit doesn't make a lantern of its message. */
export function LanternBar({ chatId }: { chatId: string }) {
  // A chat without an entry counts as having no lantern. During an edit the flag is only hidden
  // here, not cleared.
  const isShown = useWriting((s) => Boolean(s[chatId]?.lantern && !s[chatId]?.editing));
  if (!isShown) return null;
  return (
    <View style={styles.bar}>
      <LanternGlyph />
      <Text size={13} style={styles.text}>
        <Text size={13} weight="bold">
          Lantern message
        </Text>
        {' · fades once everyone has read it'}
      </Text>
      <IconButton
        {...keepFocus}
        name="close"
        label="Turn off lantern"
        box={32}
        size={16}
        onPress={() => setLantern(chatId, false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginHorizontal: 12,
    paddingLeft: 12,
    paddingRight: 6,
    paddingVertical: 4,
    borderWidth: 1,
    borderRadius: 14,
    backgroundColor: 'rgba(255,176,72,0.18)',
    borderColor: 'rgba(255,176,72,0.55)',
  },
  text: { flex: 1 },
});
