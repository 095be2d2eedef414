/*
 * Asks whether to replace the invite link, and shows that the new one is being made. It keeps no
 * state of its own: the owner decides when it's there, passes `busy`, and acts on both answers.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { useShownBusy } from '@/core/patience';
import { Button, Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';

type Props = { busy: boolean; onCancel: () => void; onReset: () => void };

export function ResetConfirm({ busy, onCancel, onReset }: Props) {
  // While busy, the button for the new link is disabled and says so, which keeps a second press
  // from asking again. Cancel stays pressable, and both owners merely close the question with it.
  useShownBusy(busy);
  const { c } = useTheme();
  return (
    <View accessibilityRole="alert" style={[styles.box, { backgroundColor: c.bg, borderColor: c.line }]}>
      <Text size={14}>
        Make a new link? Your old one stops working right away. People who already joined stay your friends.
      </Text>
      <View style={styles.buttons}>
        <Button compact kind="ghost" label="Cancel" onPress={onCancel} />
        <Pressable
          accessibilityRole="button"
          aria-busy={busy}
          disabled={busy}
          onPress={onReset}
          style={({ pressed }) => [
            styles.pill,
            { backgroundColor: c.ink, opacity: busy || pressed ? 0.75 : 1 },
          ]}
        >
          <Text size={15} weight="bold" style={{ color: c.bg }}>
            {busy ? 'Making…' : 'New link'}
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { borderWidth: 1, borderRadius: 14, padding: 14, gap: 10 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 8 },
  pill: { minHeight: 44, borderRadius: 22, paddingHorizontal: 18, justifyContent: 'center' },
});
