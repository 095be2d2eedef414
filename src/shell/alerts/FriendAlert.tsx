/*
 * Draws the one alert that the friendAlerts store holds, or nothing. A press opens the friend's
 * profile, and where the alert has `hang` set, a second button calls them. Both hide the alert
 * first, and so do a swipe upwards and useEscape. Each change of alert or of position makes it
 * deaf to touches until it has settled, so that a finger already on its way doesn't hit the wrong
 * friend.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { FadeInUp, FadeOutUp } from 'react-native-reanimated';
import { startCallWith } from '@/calls/engine/enter';
import { useTopEdges } from '@/calls/freeTop';
import { openProfile } from '@/navigation';
import { pressNothing } from '@/platform/buttons';
import { Avatar } from '@/ui/avatars';
import { Opener, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useSettled } from '@/ui/Settled';
import { useTheme } from '@/ui/theme';
import { useEscape } from '@/ui/useBack';
import { belowHeader } from './belowHeader';
import { hideFriendAlert, useFriendAlert } from './friendAlerts';

/** So far up, and the alert goes. */
const SWIPE = 30;

/** Tells of a friend for a moment, above every screen. */
export function FriendAlert() {
  const { c } = useTheme();
  const alert = useFriendAlert((s) => s.alert);
  // With something peeking in at the top, the alert drops its own margin of 64, which is there to
  // clear the header.
  const isBelowPeek = useTopEdges(({ peek }) => peek > 0);
  // One takes the place of another, or comes over what somebody is about to press.
  const settled = useSettled(`${alert?.key} ${isBelowPeek}`);
  // Active only while there is an alert, so that otherwise the event is left to whatever else
  // wants it. As a hook, it must stay above the early return.
  useEscape(hideFriendAlert, alert !== null);
  if (!alert) return null;
  const { key, user, text, hang } = alert;

  // The alert is hidden before the profile opens, since it would otherwise lie over the new
  // screen.
  function open() {
    hideFriendAlert();
    openProfile(user.id);
  }
  // The id comes from the same render as the name on the button, so the one who is called is the
  // one whose name was shown.
  function call() {
    hideFriendAlert();
    startCallWith(user.id, false);
  }
  // It lies over what one may need.
  const swipe = Gesture.Pan()
    .runOnJS(true)
    .onStart(pressNothing)
    .onEnd(({ translationY }) => {
      // Upwards is negative: a swipe that ends at -31 hides the alert, one that ends at -30 or
      // anywhere below leaves it.
      if (translationY < -SWIPE) hideFriendAlert();
    });
  // The key changes with each alert, so the next one is mounted anew: the old one plays its way
  // out and the new one its way in, even if both are about the same friend.
  return (
    <GestureDetector key={key} gesture={swipe}>
      <Animated.View
        entering={FadeInUp.duration(240)}
        exiting={FadeOutUp.duration(160)}
        pointerEvents={settled ? 'auto' : 'none'}
        style={[
          styles.banner,
          !isBelowPeek && belowHeader,
          { backgroundColor: c.sheet, borderColor: c.line, boxShadow: `0 10px 28px ${c.shadow}` },
        ]}
      >
        <Opener
          label={`${user.displayName} ${text}. Open their profile.`}
          onPress={open}
          style={styles.about}
        >
          <View style={hang && [styles.ring, { borderColor: c.online }]}>
            <Avatar user={user} size={42} status="online" ring={c.sheet} />
          </View>
          <Text size={15} numberOfLines={3} style={styles.text}>
            <Text size={15} weight="bold">
              {user.displayName}
            </Text>{' '}
            {text}
          </Text>
        </Opener>
        {hang && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={`Call ${user.displayName}`}
            onPress={call}
            style={({ pressed }) => [styles.call, { backgroundColor: c.online }, pressed && styles.pressed]}
          >
            <Icon name="phone" size={18} color="#FFFFFF" />
            <Text size={15} weight="bold" style={styles.callText}>
              Call
            </Text>
          </Pressable>
        )}
      </Animated.View>
    </GestureDetector>
  );
}

/**
 * The ring is round because its radius is half its width: the avatar's 42, plus 2 of padding and 2
 * of border on both sides, makes 50, hence 25. Change the avatar's size and the radius has to
 * follow.
 */
const styles = StyleSheet.create({
  banner: { flexDirection: 'row', alignItems: 'center', borderWidth: 1, borderRadius: 20, paddingRight: 12 },
  about: {
    flex: 1,
    minWidth: 0,
    minHeight: 66,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingLeft: 12,
    paddingVertical: 10,
    borderRadius: 20,
  },
  pressed: { opacity: 0.75 },
  ring: { borderWidth: 2, borderRadius: 25, padding: 2 },
  text: { flex: 1, lineHeight: 20 },
  call: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 16,
    borderRadius: 22,
  },
  callText: { color: '#FFFFFF' },
});
