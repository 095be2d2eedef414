/*
 * Lets the user tell all friends, or a picked few, that they are free for a call. Whether the
 * sheet is open, which option is chosen and who is picked live in a store outside the components,
 * and Sheet is mounted only while it is open. A successful hangOut puts a new `myHang` into the
 * social store; the subscription to that store then closes the sheet, so `tell` doesn't close it
 * itself.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { create } from 'zustand';
import { FriendPicker } from '@/conversation/FriendPicker';
import type { Friend } from '@/core/records';
import { onSignOut } from '@/core/session';
import { useSocial } from '@/core/stores/social';
import { toggled } from '@/core/toggled';
import { plural } from '@/rules';
import { BottomSheet } from '@/ui/BottomSheet';
import { Button, Text, Tick } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { useSheetFoot } from '@/ui/sheetFoot';
import { useTheme } from '@/ui/theme';
import { hangOut } from './hangOut';

/**
 * Both the first state and what `close` goes back to. It names every field because setState
 * merges: a field left out would keep its old value at the next opening.
 */
const closed = { isOpen: false, picksFriends: false, ids: [] as string[] };

/** It stands here, as the list of chats is drawn anew when the window turns wide, and this sheet with it. */
const useHangSheet = create(() => closed);
const close = () => useHangSheet.setState(closed);
/**
 * Merges as well, so going to "All friends" and back keeps the picks.
 */
const choose = (choice: Partial<typeof closed>) => useHangSheet.setState(choice);
// The picks are friends of the account that signs out, so they mustn't be there for the next one.
onSignOut(close);
// Compares the records themselves, so other changes in the social store leave the sheet open, as
// does `myHang` becoming null.
useSocial.subscribe(({ myHang }, before) => {
  // Also told on another device of mine: from here, they would be told again.
  if (myHang && myHang !== before.myHang) close();
});

export const openHangSheet = () => choose({ isOpen: true });

export const HangSheet = (props: { friends: readonly Friend[] }) =>
  useHangSheet(({ isOpen }) => isOpen) && <Sheet {...props} />;

/** Tells all friends, or some of them, that I have time for a call. */
function Sheet({ friends }: { friends: readonly Friend[] }) {
  const bottom = useSheetFoot();
  // `ids` may still hold former friends. What is shown, counted and sent is `picked`, and a toggle
  // stores a list made from `picked`, not from `ids`.
  const { picksFriends, ids } = useHangSheet();
  // Whoever is no friend any more has no row, so nobody could let go of them.
  const picked = ids.filter((id) => friends.some((friend) => friend.id === id));
  const [busy, setBusy] = useState(false);

  async function tell() {
    setBusy(true);
    // Undefined stands for all friends. An empty list doesn't come from the button, which is
    // disabled while nobody is picked.
    const result = await hangOut(picksFriends ? picked : undefined);
    setBusy(false);
    // After a failure the sheet stays open with its picks, so the user can try again without
    // choosing anew.
    if (!result.ok) await inform("Couldn't tell them", result.message);
  }

  return (
    <BottomSheet unsaved={picked.length > 0} label="Free to hang" onClose={close}>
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
            onPress={() => choose({ picksFriends: false })}
          />
          <Option
            label={picked.length > 0 ? `Pick friends (${picked.length})` : 'Pick friends'}
            chosen={picksFriends}
            onPress={() => choose({ picksFriends: true })}
          />
        </View>
        {picksFriends && (
          <View style={styles.friends}>
            <FriendPicker
              selected={picked}
              onToggle={({ id }) => choose({ ids: toggled(picked, id) })}
              placeholder="Find a friend"
            />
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

/**
 * Holds no state of its own. Both rows get `chosen` from the one `picksFriends` flag, so exactly
 * one of them is ticked.
 */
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
