/*
 * Draws a row of faces to tap: friends who are live, then those free for a call, then those with a
 * birthday, after a button for my own free time. The social store gives only user ids, which are
 * matched with the friends in the main store; ids without a friend are dropped. A friend can
 * appear in more than one group, so the keys carry the group's name. HangButton also holds the
 * sheet it opens, and both it and Face are drawn through Item.
 */
import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { startCallWith } from '@/calls/engine/enter';
import { api } from '@/core/api';
import { firstNameOf } from '@/core/format';
import type { Friend } from '@/core/records';
import { useSession } from '@/core/session';
import { useSocial } from '@/core/stores/social';
import { useStore } from '@/core/stores/store';
import { change } from '@/core/unsaved';
import { openBroadcast, openDmWith } from '@/navigation';
import { hangMinutesLeft, plural } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { isSecondTap } from '@/ui/openScreen';
import { inform } from '@/ui/overlays';
import { pressedIf, useSettled } from '@/ui/Settled';
import { useTheme } from '@/ui/theme';
import { HangSheet, openHangSheet } from './HangSheet';

/**
 * The minutes left and the end of somebody's free time are both worked out from `now`, so they
 * follow at this pace and not to the second.
 */
const TICK_MS = 30_000;
const LIVE = '#D33A2C';
const BIRTHDAY = '#FFC65A';

/** Which friends have time, show their screen or have their birthday, and the button that says that I have time. */
export function SocialStrip() {
  const { c } = useTheme();
  const now = useNow(TICK_MS);
  const friends = useStore((s) => s.friends.friends);
  const meId = useSession((s) => s.user?.id);
  const { broadcasts, hanging, birthdays } = useSocial();
  const byId = new Map(friends.map((friend) => [friend.id, friend]));
  // An unknown id gives an empty list, which flatMap drops, so no face is drawn for somebody who
  // isn't a friend.
  const friendAt = (id: string) => byId.get(id) ?? [];
  const live = broadcasts.filter(({ userId }) => userId !== meId).flatMap(({ userId }) => friendAt(userId));
  // Entries that have run out are left out by the clock alone, without waiting for the store to
  // change.
  const free = hanging
    .filter(({ until }) => Date.parse(until) > now)
    .flatMap(({ userId, until }) => {
      const friend = byId.get(userId);
      return friend ? [{ friend, minutes: hangMinutesLeft(until, now) }] : [];
    });
  const celebrating = birthdays.flatMap(friendAt);
  // Somebody comes or goes, and a tap would call the next one.
  const places = [live, free.map(({ friend }) => friend), celebrating].map((row) => row.map(({ id }) => id));
  // The text changes when anybody comes, goes or changes place, even between groups: with one
  // friend `a`, "a  " while live becomes " a " once free. The minutes aren't in it, so a mere tick
  // doesn't count as a move.
  const isStill = useSettled(places.join(' '), true);

  return (
    <ScrollView
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={[pressedIf(isStill), styles.strip]}
    >
      <HangButton now={now} />
      {live.map((friend) => (
        <Face
          key={`live-${friend.id}`}
          friend={friend}
          color={LIVE}
          badge="LIVE"
          tail="live now. Watch"
          onPress={() => openBroadcast(friend.id)}
        />
      ))}
      {free.map(({ friend, minutes }) => (
        <Face
          key={`hang-${friend.id}`}
          friend={friend}
          color={c.online}
          detail={`free · ${minutes}m`}
          tail={`free to hang for ${plural(minutes, 'minute')}. Call`}
          onPress={() => startCallWith(friend.id, false, "Couldn't call")}
        />
      ))}
      {celebrating.map((friend) => (
        <Face
          key={`bday-${friend.id}`}
          friend={friend}
          color={BIRTHDAY}
          detail="🎂 today"
          tail="birthday today. Open chat"
          onPress={() => openDmWith(friend.id)}
        />
      ))}
    </ScrollView>
  );
}

/** Tells friends that I have time for a call, or that I haven't any more. */
function HangButton({ now }: { now: number }) {
  const { c } = useTheme();
  const friends = useStore((s) => s.friends.friends);
  // Selects the text and not the record, so a new `myHang` with the same end doesn't redraw the
  // button.
  const until = useSocial((s) => s.myHang?.until);
  const minutes = until && Date.parse(until) > now ? hangMinutesLeft(until, now) : null;
  return (
    <>
      <Item
        caption={minutes ? `Free · ${minutes}m` : 'Hang?'}
        bold={minutes !== null}
        label={
          minutes
            ? `Free to hang for ${minutes} more minutes. Tap to stop`
            : 'Free to hang. Tell friends you are free for a call'
        }
        onPress={() => {
          // Asked before the branch, so that the tap that stops is noted too. The second of two
          // quick taps may already find `minutes` null, and would open the sheet if it weren't
          // known as a second one.
          const again = isSecondTap('hang');
          if (minutes) stopHanging();
          // Whoever taps twice to stop begins nothing anew.
          else if (!again) openHangSheet();
        }}
      >
        <View
          style={[
            styles.ring,
            minutes
              ? { backgroundColor: c.onlineSoft, borderColor: c.online }
              : { borderColor: c.faint, borderStyle: 'dashed', borderWidth: 1.5 },
          ]}
        >
          <Icon name={minutes ? 'check' : 'coffee'} size={24} color={minutes ? c.onlineText : c.ink2} />
        </View>
      </Item>
      <HangSheet friends={friends} />
    </>
  );
}

/**
 * Once `myHang` is null, HangButton offers "Hang?" again. The user is told only when the request
 * fails.
 */
async function stopHanging() {
  const result = await change(useSocial, { myHang: null }, api.stopHang);
  if (!result.ok) await inform("Couldn't change that", result.message);
}

type FaceProps = {
  friend: Friend;
  /**
   * Used for the ring and, where there is one, for the badge, so the two match.
   */
  color: string;
  badge?: string;
  detail?: string;
  /** What a screen reader says after the name. */
  tail: string;
  onPress: () => void;
};

/**
 * The eye gets the first name only, while a screen reader gets the full display name and then
 * `tail`, which also says what a tap does.
 */
const Face = ({ friend, color, badge, detail, tail, onPress }: FaceProps) => (
  <Item
    caption={firstNameOf(friend)}
    detail={detail}
    label={`${friend.displayName}, ${tail}`}
    onPress={onPress}
  >
    <View style={[styles.ring, { borderColor: color }]}>
      <Avatar user={friend} size={50} />
    </View>
    {badge && (
      <View style={[styles.badge, { backgroundColor: color }]}>
        <Text size={10} weight="bold" allowFontScaling={false} style={styles.badgeText}>
          {badge}
        </Text>
      </View>
    )}
  </Item>
);

type ItemProps = {
  caption: string;
  /**
   * Also lifts the width limit of 70 that cuts long names, so "Free · 45m" isn't held to it.
   */
  bold?: boolean;
  detail?: string;
  /**
   * Read out in place of the texts inside, so whatever `caption` and `detail` tell has to be said
   * here as well.
   */
  label: string;
  onPress: () => void;
  children: ReactNode;
};

const Item = ({ caption, bold, detail, label, onPress, children }: ItemProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    onPress={onPress}
    style={({ pressed }) => [styles.item, pressed && styles.pressed]}
  >
    <View>{children}</View>
    <Text
      size={12}
      weight={bold ? 'bold' : 'medium'}
      numberOfLines={1}
      style={[styles.caption, !bold && styles.name]}
    >
      {caption}
    </Text>
    {/* There is always a second line, so that a friend who comes in pushes nothing down. */}
    <Text size={11} tone="muted" numberOfLines={1}>
      {detail ?? '\u00A0'}
    </Text>
  </Pressable>
);

/**
 * The ring is 59 wide with a border of 2.5 on either side, which leaves 54 inside: a gap of 2
 * around the avatar of 50. A change to one of these sizes needs the others changed too.
 */
const styles = StyleSheet.create({
  strip: { paddingHorizontal: 12, paddingVertical: 4, gap: 6 },
  item: { minWidth: 70, alignItems: 'center' },
  pressed: { opacity: 0.7 },
  ring: {
    width: 59,
    height: 59,
    borderRadius: 30,
    borderWidth: 2.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  badge: {
    position: 'absolute',
    bottom: -3,
    alignSelf: 'center',
    paddingHorizontal: 6,
    borderRadius: 6,
  },
  badgeText: { color: '#FFFFFF', lineHeight: 15 },
  caption: { marginTop: 5 },
  name: { maxWidth: 70 },
});
