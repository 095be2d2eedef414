import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { FriendPicker } from '@/conversation/FriendPicker';
import { usePickedFriends } from '@/conversation/usePickedFriends';
import { api } from '@/core/api';
import type { Friend } from '@/core/records';
import { refreshSocial, useSocial } from '@/core/stores/social';
import { plural } from '@/rules';
import { BottomSheet } from '@/ui/BottomSheet';
import { Button, Text, Tick } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { useSheetFoot } from '@/ui/sheetFoot';
import { useTheme } from '@/ui/theme';

type Props = { friends: readonly Friend[]; onDone: () => void };

/** Tells all friends, or some of them, that I have time for a call. */
export function HangSheet({ friends, onDone }: Props) {
  const bottom = useSheetFoot();
  const [picksFriends, setPicksFriends] = useState(false);
  const [picked, pick] = usePickedFriends();
  const [busy, setBusy] = useState(false);

  async function tell() {
    setBusy(true);
    const result = await api.hang(picksFriends ? picked : undefined);
    setBusy(false);
    if (!result.ok) return inform("Couldn't tell them", result.message);
    useSocial.setState({ myHang: result.data });
    refreshSocial();
    onDone();
  }

  return (
    <BottomSheet unsaved={picked.length > 0} label="Free to hang" onClose={onDone}>
      <View style={[styles.sheet, { paddingBottom: bottom + 16 }]}>
        <View style={styles.about}>
          <Text display size={22} accessibilityRole="header">
            Free to hang
          </Text>
          <Text tone="muted" size={15} style={styles.text}>
            Friends you pick get a gentle ping that you're free for a call for the next hour, with a button to
            call you.
          </Text>
        </View>
        <View accessibilityRole="radiogroup" accessibilityLabel="Who to tell">
          <Option
            label={`All friends (${friends.length})`}
            chosen={!picksFriends}
            onPress={() => setPicksFriends(false)}
          />
          <Option
            label={picked.length > 0 ? `Pick friends (${picked.length})` : 'Pick friends'}
            chosen={picksFriends}
            onPress={() => setPicksFriends(true)}
          />
        </View>
        {picksFriends && (
          <View style={styles.friends}>
            <FriendPicker selected={picked} onToggle={pick} placeholder="Find a friend" />
          </View>
        )}
        <Button
          label={picksFriends ? `Tell ${plural(picked.length, 'friend')}` : 'Tell all my friends'}
          busy={busy}
          disabled={(picksFriends ? picked : friends).length === 0}
          onPress={tell}
          style={styles.button}
        />
      </View>
    </BottomSheet>
  );
}

function Option({ label, chosen, onPress }: { label: string; chosen: boolean; onPress: () => void }) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="radio"
      aria-checked={chosen}
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [styles.option, pressed && { backgroundColor: c.surface }]}
    >
      <Tick value={chosen} size={22} radius={11} />
      <Text weight={chosen ? 'bold' : 'regular'}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  sheet: { maxHeight: 620, flexShrink: 1, gap: 12 },
  about: { paddingHorizontal: 20, gap: 6 },
  text: { lineHeight: 21 },
  option: { minHeight: 48, paddingHorizontal: 20, flexDirection: 'row', alignItems: 'center', gap: 12 },
  friends: { height: 336, flexShrink: 1 },
  button: { marginHorizontal: 20 },
});
