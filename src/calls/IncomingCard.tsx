import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  cancelCallNotification,
  isLocked,
  ringOutside,
  showCall,
  showOverLockScreen,
} from '@/core/device/native';
import { firstNameOf } from '@/core/format';
import { useStore } from '@/core/stores/store';
import { useSteady } from '@/core/useSteady';
import { onForegroundChange } from '@/platform/foreground';
import { useScreenOn } from '@/platform/screenOn';
import { chatTitle, inSentence, presenceLine } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Layer } from '@/ui/layers';
import { useReduceMotion } from '@/ui/motion';
import { call as palette } from '@/ui/theme';
import { CallButton } from './CallButton';
import { answer } from './engine/enter';
import { decline } from './engine/incoming';
import { type IncomingCall, useCall } from './engine/useCall';
import { QuickDeclines } from './QuickDeclines';

/**
 * Size of the photo, of the box around it and of both rings, which have to match for the rings to
 * start at its edge.
 */
const AVATAR = 104;
const LOW = 560;
/** Whoever rings has to be answered without scrolling, with large texts, too. */
const MOST = 1.3;
/**
 * Height below which gaps and margins shrink, for texts of normal size; it is scaled with the
 * font.
 */
const ROOMY = 600;
/** Whoever was typing needs that long to see what has come. */
const SEEN_MS = 600;

/** Lies over everything until somebody answers, declines or gives up. */
export function IncomingCard({ incoming: { call, caller } }: { incoming: IncomingCall }) {
  const insets = useSafeAreaInsets();
  const { width, height, fontScale } = useWindowDimensions();
  // On a phone held sideways, one would have to scroll to the buttons.
  const isLow = height < LOW && width > height;
  // The font scale counts up to MOST, as the larger texts grow no further. At scale 1 the limit is
  // 600, so a window 700 high is roomy; at scale 2 it is 600 × 1.3 = 780, and the same window is
  // tight.
  const isTight = isLow || height < ROOMY * Math.min(fontScale, MOST);
  const known = useStore((s) => s.people[call.callerId]);
  const chat = useStore((s) => s.conversations[call.conversationId]);
  const presence = useStore((s) => s.presence[call.callerId]);
  // Once a minute is enough, as only the presence line depends on it.
  const now = useNow(60_000);
  // What came with the call goes first, then the store, then a nameless person, so that a call
  // from somebody not yet loaded can still be drawn and answered.
  const person = caller ??
    known ?? { id: call.callerId, username: '', displayName: 'Someone', avatarVersion: null };
  // Stays undefined while the chat isn't in the store; the card then looks as it does for a call
  // between two.
  const group = chat?.kind === 'group' ? chat : undefined;
  const kind = `Incoming ${group ? 'group ' : ''}${call.video ? 'video' : 'voice'} call`;
  const line = group
    ? `${inSentence(chatTitle(group))} · ${firstNameOf(person)} is calling the group`
    : presenceLine(presence, now);
  const label = `${kind} from ${person.displayName}`;
  // Whoever holds a locked phone sees the call, and not the chats behind it.
  const [isAlone, setAlone] = useState(isLocked);
  // Its buttons stand where the keyboard was: the next letter would answer, or send a word and decline.
  const isSeen = useSteady(true, SEEN_MS, false);
  // A dark phone would ring no longer.
  useScreenOn();
  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever is rung once more sees it for longer
  useEffect(() => {
    // Hangs on the call object rather than its id: the same call set anew runs this again, while
    // the listener below stays as it is.
    showCall();
  }, [call]);
  // Hangs on the id alone, so the listener is renewed only for another call.
  useEffect(() => {
    const stop = onForegroundChange((front) => {
      // In the background the phone rings in place of the card, and nothing below may run then.
      if (!front) return ringOutside(call.id);
      // The phone may have been locked or unlocked while the app was away.
      setAlone(isLocked());
      showCall();
      // Both would ring.
      cancelCallNotification(call.id);
    });
    // Stops listening first, so that a change of foreground can't make a call that is over ring
    // again.
    return () => {
      stop();
      hideFromLockScreen();
    };
  }, [call.id]);

  // Until isSeen turns true, the window's pointerEvents keep every press from the buttons, though
  // the card is already drawn and read out.
  return (
    <Layer level="incomingCall" modal label={label}>
      <View
        pointerEvents={isSeen ? 'auto' : 'none'}
        style={[
          styles.window,
          isAlone && styles.alone,
          { paddingTop: insets.top + 16, paddingBottom: insets.bottom + 16 },
        ]}
      >
        <View role="dialog" aria-modal accessibilityLabel={label} style={[styles.card, isLow && styles.wide]}>
          <ScrollView
            style={styles.scroll}
            contentContainerStyle={isLow ? styles.beside : [styles.content, isTight && styles.tight]}
          >
            <View style={[styles.column, isLow && styles.left]}>
              <View style={[styles.face, isTight && styles.closer]}>
                <Ring index={0} />
                <Ring index={1} />
                <Avatar user={person} size={AVATAR} />
              </View>
              <Text size={12} weight="bold" maxFontSizeMultiplier={MOST} style={styles.kind}>
                {kind}
              </Text>
              <Text
                display
                size={30}
                weight="bold"
                numberOfLines={2}
                maxFontSizeMultiplier={MOST}
                style={styles.name}
              >
                {person.displayName}
              </Text>
              {line !== '' && (
                <Text size={15} numberOfLines={2} maxFontSizeMultiplier={1.5} style={styles.line}>
                  {line}
                </Text>
              )}
            </View>
            <View style={[styles.column, isLow && styles.right]}>
              <Buttons video={call.video} />
              {!group && <QuickDeclines />}
            </View>
          </ScrollView>
        </View>
      </View>
    </Layer>
  );
}

/** Unless another call has taken the place of this one. */
function hideFromLockScreen() {
  // Asks the store at the moment the card leaves, not the props, which still hold the old call.
  // With a second call in its place, turning this off would hide that one behind the lock.
  if (!useCall.getState().incoming) showOverLockScreen(false);
}

/**
 * A voice call gets one row, Decline beside Answer. A video call gets two, as it can be answered
 * in two ways: with the camera above, by voice beside Decline below.
 */
function Buttons({ video }: { video: boolean }) {
  const declines = (
    <CallButton label="Decline" icon="hangup" color={palette.hangup} onPress={() => decline()} />
  );
  if (!video) {
    return (
      <View style={[styles.buttons, styles.pair]}>
        {declines}
        <CallButton label="Answer" icon="phone" color={palette.answer} onPress={() => answer(false)} />
      </View>
    );
  }
  return (
    <View style={styles.buttons}>
      <View style={styles.pair}>
        <CallButton
          label="Answer with video"
          icon="video"
          color={palette.answer}
          onPress={() => answer(true)}
        />
      </View>
      <View style={styles.pair}>
        <CallButton label="Voice only" icon="phone" onPress={() => answer(false)} />
        {declines}
      </View>
    </View>
  );
}

/**
 * Built once as the module loads, and picked by index. Ring 0 goes from scale 1 to 1.5, starting
 * at opacity 0.7; ring 1 from 1.15 to 1.65, starting at 0.45. Both run equally long, so the second
 * stays outside the first and fainter.
 */
const pulses = [0, 1].map((index) =>
  css.keyframes({
    from: { opacity: 0.7 - 0.25 * index, transform: [{ scale: 1 + 0.15 * index }] },
    to: { opacity: 0, transform: [{ scale: 1.5 + 0.15 * index }] },
  }),
);

/** Spreads from the caller's face, as a tone does. */
function Ring({ index }: { index: number }) {
  // With reduced motion the rings are left out altogether, not drawn standing still.
  const still = useReduceMotion((s) => s.on);
  if (still) return null;
  return (
    <Animated.View
      style={[
        styles.ring,
        { animationName: pulses[index], animationDuration: 1600, animationIterationCount: 'infinite' },
      ]}
    />
  );
}

/**
 * Later styles win where the card combines them: alone replaces the see-through background with a
 * solid one, tight cuts the gap from 24 to 16, and closer the space below the face from 28 to 20.
 */
const styles = StyleSheet.create({
  window: {
    flex: 1,
    justifyContent: 'flex-end',
    alignItems: 'center',
    paddingHorizontal: 12,
    backgroundColor: 'rgba(28,18,16,0.55)',
  },
  alone: { backgroundColor: palette.bg },
  card: {
    width: '100%',
    maxWidth: 480,
    flexShrink: 1,
    borderRadius: 32,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.08)',
    backgroundColor: palette.panel,
    boxShadow: '0 18px 48px rgba(0,0,0,0.5)',
  },
  scroll: { flexGrow: 0, borderRadius: 32 },
  wide: { maxWidth: 720 },
  content: { gap: 24, paddingHorizontal: 16, paddingTop: 44, paddingBottom: 24 },
  tight: { gap: 16, paddingTop: 20 },
  beside: { flexDirection: 'row', alignItems: 'center', gap: 20, padding: 20 },
  column: { alignItems: 'center' },
  left: { flex: 1, alignSelf: 'flex-start' },
  right: { flex: 1 },
  face: { width: AVATAR, height: AVATAR, marginBottom: 28 },
  closer: { marginTop: 12, marginBottom: 20 },
  ring: {
    position: 'absolute',
    width: AVATAR,
    height: AVATAR,
    borderRadius: AVATAR / 2,
    borderWidth: 2,
    borderColor: '#FFA54A',
  },
  kind: { color: '#FFC68A', letterSpacing: 1.6, textTransform: 'uppercase', textAlign: 'center' },
  name: { color: palette.ink, textAlign: 'center', marginTop: 8 },
  line: { color: palette.muted, textAlign: 'center', marginTop: 4, lineHeight: 21 },
  buttons: { alignSelf: 'stretch', gap: 12 },
  pair: { flexDirection: 'row', gap: 12 },
});
