import { useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import type { WatchState } from '@/core/records';
import { skipTab } from '@/platform/buttons';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Fireflies } from './Fireflies';
import type { PlayerState } from './playerSync';
import type { Steering } from './useSteering';
import { WatchView } from './WatchView';
import { look } from './watchLook';

type Props = {
  watch: WatchState;
  player: PlayerState;
  onPlayer: (state: PlayerState) => void;
  steering: Steering;
  /** What a tap does while there is sound. Without it, the video is stopped and goes on for everybody. */
  onTap?: () => void;
  /** Too small for words about what others did. */
  isSmall: boolean;
  /** How much of its foot is covered. */
  foot?: number;
  style: StyleProp<ViewStyle>;
};

/** The video with all that lies on it. It is steered for everybody, so a tap never reaches the site's own player. */
export function SharedVideo({ watch, player, onPlayer, steering, onTap, isSmall, foot = 0, style }: Props) {
  const [{ width, height }, setSize] = useState({ width: 0, height: 0 });
  const [touches, setTouches] = useState(0);
  const { status, error, muted, hasBegun } = player;
  const touch = () => setTouches(touches + 1);
  function tap() {
    // Whoever waits for it to begin here doesn't mean to stop it for the others.
    if (muted || !hasBegun) touch();
    if (muted) return;
    if (onTap) onTap();
    else if (hasBegun) steering.playOrPause();
  }
  const isWaiting = status === 'blocked' || status === 'catching';
  // These two want a touch of their own before they begin.
  const beginsByTouch = watch.site === 'dailymotion' || watch.site === 'kick';
  const takesTaps = status !== 'blocked' && !(beginsByTouch && isWaiting);
  return (
    <View onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)} style={[styles.box, style]}>
      <WatchView watch={watch} touches={touches} onState={onPlayer} style={StyleSheet.absoluteFill} />
      {takesTaps && <Pressable {...skipTab} aria-hidden onPress={tap} style={StyleSheet.absoluteFill} />}
      <Fireflies width={width} height={height} nameOf={steering.nameOf} />
      {!watch.playing && !error && width > 40 && (
        <View pointerEvents="box-none" style={styles.middle}>
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="Play for everyone"
            onPress={steering.playOrPause}
            style={[styles.play, !steering.maySteer && styles.barred]}
          >
            <Icon name="play" size={30} color={look.accentInk} />
          </Pressable>
        </View>
      )}
      <View pointerEvents="box-none" style={[styles.foot, { paddingBottom: foot + 10 }]}>
        {!isSmall && <Caption text={steering.caption} isAside={foot > 0} />}
        {muted && !error && status !== 'blocked' && (
          <Pressable accessibilityRole="button" onPress={touch} style={styles.sound}>
            <Icon name="speakerOff" size={18} color={look.accentInk} />
            <Text size={13} weight="bold" style={styles.soundText}>
              Video is muted · Turn on sound
            </Text>
          </Pressable>
        )}
      </View>
      {error ? (
        <View accessibilityLiveRegion="polite" style={styles.error}>
          <Text weight="bold" style={styles.text}>
            {error}
          </Text>
        </View>
      ) : (
        status === 'blocked' && (
          <View pointerEvents="none" style={styles.middle}>
            <Text weight="bold" style={[styles.pill, styles.text]}>
              Tap the video to start it
            </Text>
          </View>
        )
      )}
    </View>
  );
}

type CaptionProps = {
  text: string | null;
  /** Above the controls of a low window, the middle is the play button's. */
  isAside: boolean;
};

/** The place is there before something stands in it, so that screen readers hear what comes. */
const Caption = ({ text, isAside }: CaptionProps) => (
  <View accessibilityLiveRegion="polite" pointerEvents="none" style={isAside && styles.aside}>
    {text && (
      <Animated.View key={text} entering={FadeIn.duration(160)} exiting={FadeOut.duration(160)}>
        <Text size={14} weight="medium" style={[styles.pill, styles.text]}>
          {text}
        </Text>
      </Animated.View>
    )}
  </View>
);

const styles = StyleSheet.create({
  box: { backgroundColor: '#000000', overflow: 'hidden' },
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  play: {
    width: 64,
    height: 64,
    borderRadius: 32,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: look.accent,
    boxShadow: '0 4px 20px rgba(0,0,0,0.5)',
  },
  barred: { opacity: 0.7 },
  foot: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 10,
  },
  aside: { alignSelf: 'flex-start' },
  pill: {
    borderRadius: 16,
    paddingHorizontal: 14,
    paddingVertical: 7,
    backgroundColor: look.panel,
    overflow: 'hidden',
  },
  text: { color: look.ink, textAlign: 'center' },
  sound: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderRadius: 18,
    paddingHorizontal: 14,
    paddingVertical: 6,
    backgroundColor: look.accent,
  },
  soundText: { flexShrink: 1, color: look.accentInk },
  error: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 20,
    backgroundColor: '#2A1440',
  },
});
