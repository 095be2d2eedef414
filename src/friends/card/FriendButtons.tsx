/*
 * Lays out three equal tiles for a friend: a message, a voice call and a video call. They share
 * one look and differ in what a press starts.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { startCallWith } from '@/calls/engine/enter';
import { openDmWith } from '@/navigation';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { useLeave } from './useLeave';

/** Ways to talk to a friend. */
export function FriendButtons({ userId }: { userId: string }) {
  // Only the message goes through this, with the navigation handed over as a callback; the calls
  // start directly. The flag passed to them is false for voice and true for video.
  const leave = useLeave();
  return (
    <View style={styles.row}>
      <Tile icon="chatsLine" label="Message" onPress={() => leave(() => openDmWith(userId))} />
      <Tile icon="phone" label="Voice" onPress={() => startCallWith(userId, false)} />
      <Tile icon="video" label="Video" onPress={() => startCallWith(userId, true)} />
    </View>
  );
}

/**
 * Takes its colours from the theme, and a press swaps the surface for the second one while it
 * lasts.
 */
function Tile({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [styles.tile, { backgroundColor: pressed ? c.surface2 : c.surface }]}
    >
      <Icon name={icon} size={22} color={c.accentText} />
      <Text size={13} weight="medium" maxFontSizeMultiplier={1.5}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  tile: { flex: 1, minHeight: 64, borderRadius: 18, alignItems: 'center', justifyContent: 'center', gap: 4 },
});
