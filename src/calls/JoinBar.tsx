/*
 * Draws a bar with the kind of call, the faces and names of those who have joined, and two pills
 * to join with or without the camera. One list, worked out anew from the call, the people and a
 * clock, feeds the bar's texts, its faces and the sheet that a press on the bar opens. Joining is
 * left to the caller's onJoin, and while busy is set neither the pills nor the sheet's buttons can
 * start it.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { firstNameOf } from '@/core/format';
import type { Call, Person } from '@/core/records';
import { useWindowSize } from '@/platform/windowSize';
import { Avatar } from '@/ui/avatars';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { CallPeopleSheet } from './CallPeopleSheet';
import { CallPill } from './CallPill';
import { callPeople } from './callPeople';

type Props = {
  call: Call;
  /** Those that can be in it, me too. */
  people: readonly Person[];
  /** True to join with the camera on. */
  onJoin: (video: boolean) => void;
  /** I'm in a call. */
  busy: boolean;
};

/**
 * How often the list is worked out again by time alone, even if neither call nor people have
 * changed.
 */
const TICK_MS = 5000;
/**
 * The most faces in a row; a window narrower than ROOMY shows one.
 */
const FACES = 4;
/** Beside more than one face, a phone has no room to say how many there are. */
const ROOMY = 440;
/**
 * The most names in the visible line. The screen reader's label has no such limit and reads them
 * all.
 */
const NAMES = 3;

/** Tells in a group's chat that a call runs there without me. */
export function JoinBar({ call, people, onJoin, busy }: Props) {
  const { c } = useTheme();
  const { width } = useWindowSize();
  const now = useNow(TICK_MS);
  const [listIsOpen, setListIsOpen] = useState(false);
  const all = callPeople(call, people, now);
  // Filters and unwraps in one go: an empty array adds nothing, so those who are still rung drop
  // out and bare persons remain.
  const joined = all.flatMap(({ person, state }) => (state === 'joined' ? person : []));
  const names = joined.map(firstNameOf);
  const kind = call.video ? 'Video call' : 'Voice call';
  // Below zero with fewer than three names, which the next line treats like zero. Five names leave
  // 2, as in "Ann, Ben, Cleo and 2 more".
  const rest = names.length - NAMES;
  // With nobody in it both parts are empty, and the empty string gives way to "Starting…".
  const line = `${names.slice(0, NAMES).join(', ')}${rest > 0 ? ` and ${rest} more` : ''}` || 'Starting…';
  return (
    <View style={[styles.bar, { backgroundColor: c.barBg, borderColor: c.line }]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${kind}, ${joined.length} in it: ${names.join(', ') || 'starting'}. Show everyone`}
        onPress={() => setListIsOpen(true)}
        style={({ pressed }) => [styles.about, pressed && styles.pressed]}
      >
        <View style={[styles.dot, { backgroundColor: c.online }]} />
        {joined.length > 0 && (
          <View style={styles.faces}>
            {joined.slice(0, width < ROOMY ? 1 : FACES).map((person, at) => (
              <View key={person.id} style={[styles.face, { borderColor: c.barBg }, at > 0 && styles.over]}>
                <Avatar user={person} size={28} />
              </View>
            ))}
          </View>
        )}
        <View style={styles.lines}>
          <Text size={14} weight="bold" numberOfLines={1}>
            {kind} · {joined.length} of {call.members.length} in
          </Text>
          <Text size={13} tone="muted" numberOfLines={1}>
            {line}
          </Text>
        </View>
      </Pressable>
      <CallPill
        label="Join with your microphone"
        text="Join"
        icon="phone"
        disabled={busy}
        onPress={() => onJoin(false)}
      />
      <CallPill label="Join with your camera on" icon="video" disabled={busy} onPress={() => onJoin(true)} />
      {listIsOpen && (
        <CallPeopleSheet
          title={kind}
          people={all}
          busy={busy}
          onJoin={onJoin}
          onClose={() => setListIsOpen(false)}
        />
      )}
    </View>
  );
}

/**
 * A face is 28 wide plus a border of 2 on each side, so a radius of 16 makes it round. Each one
 * after the first moves 12 over its neighbour, and the border in the bar's colour keeps them
 * apart.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  about: { flex: 1, minWidth: 0, minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 10 },
  pressed: { opacity: 0.7 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  faces: { flexDirection: 'row' },
  face: { borderWidth: 2, borderRadius: 16 },
  over: { marginLeft: -12 },
  lines: { flex: 1, minWidth: 0 },
});
