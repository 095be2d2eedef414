import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';
import type { Conversation, Person } from '@/core/records';
import { useWindowSize } from '@/platform/windowSize';
import { chatTitle } from '@/rules';
import { Avatar, GroupAvatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { useReduceMotion } from '@/ui/motion';
import { call } from '@/ui/theme';
import { TALKING } from './tileVisuals';
import { useCallSpace } from './useCallSpace';

type Props = {
  person: Person;
  /** Stands in their place, while it rings for all of it. */
  group?: Conversation;
  ringing: boolean;
  speaking?: boolean;
  /** My own camera stands in the corner above. */
  isSeen?: boolean;
};

/** How wide their outer ring is drawn, and what the name below takes on a turned phone. */
const RINGS = 260;
const NAME = 36;
/** What an upright phone leaves free below them: less where the face would else lie beneath my own camera. */
const FOOT = 120;
const CLEAR_OF_ME = 574;

/** The other one of a call without video. Rings spread from their photo, stronger while it rings or they speak. */
export function VoiceStage({ person, group, ringing, speaking = false, isSeen = false }: Props) {
  const { height } = useWindowSize();
  const { landscape, top, bottom } = useCallSpace();
  const room = height - top - bottom - NAME;
  const scale = landscape ? Math.max(0.3, Math.min(0.62, room / RINGS)) : 1;
  const foot = isSeen ? Math.max(0, Math.min(FOOT, height - 2 * top - CLEAR_OF_ME)) : FOOT;
  const isStrong = ringing || speaking;
  const face = 160 * scale;
  return (
    <View
      style={[
        styles.stage,
        landscape ? { gap: 8, paddingTop: top, paddingBottom: bottom } : { gap: 24, paddingBottom: foot },
      ]}
    >
      <View style={[styles.centred, { width: RINGS * scale, height: RINGS * scale }]}>
        <Ring size={240 * scale} strength={isStrong ? 0.4 : 0.18} />
        <Ring size={200 * scale} strength={isStrong ? 0.55 : 0.18} />
        <View style={[styles.face, { borderRadius: face / 2 }]}>
          {group ? (
            <GroupAvatar chat={group} size={face} ring={call.bg} />
          ) : (
            <Avatar user={person} size={face} />
          )}
          <Animated.View
            style={[
              styles.talking,
              {
                borderRadius: face,
                opacity: speaking ? 1 : 0,
                transitionProperty: 'opacity',
                transitionDuration: 200,
              },
            ]}
          />
        </View>
      </View>
      <Text display size={landscape ? 22 : 28} numberOfLines={landscape ? 1 : 2} style={styles.name}>
        {group ? chatTitle(group) : person.displayName}
      </Text>
    </View>
  );
}

const spreading = css.keyframes({
  from: { opacity: 1, transform: [{ scale: 1 }] },
  to: { opacity: 0, transform: [{ scale: 1.35 }] },
});

/** How strong it is changes softly, without beginning anew. */
function Ring({ size, strength }: { size: number; strength: number }) {
  const still = useReduceMotion((s) => s.on);
  return (
    <Animated.View
      style={[styles.ring, { opacity: strength, transitionProperty: 'opacity', transitionDuration: 300 }]}
    >
      <Animated.View
        style={[
          { width: size, height: size, borderRadius: size / 2, borderWidth: 2, borderColor: call.glow },
          !still && {
            animationName: spreading,
            animationDuration: 1800,
            animationIterationCount: 'infinite',
            animationTimingFunction: 'ease-out',
          },
        ]}
      />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  stage: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  centred: { alignItems: 'center', justifyContent: 'center' },
  ring: { position: 'absolute' },
  face: { boxShadow: '0 0 56px 4px rgba(255,179,71,0.22)' },
  talking: {
    position: 'absolute',
    top: -4,
    right: -4,
    bottom: -4,
    left: -4,
    borderWidth: 4,
    borderColor: TALKING,
    boxShadow: `0 0 40px 4px ${TALKING}99`,
  },
  name: { color: call.ink, textAlign: 'center', paddingHorizontal: 24 },
});
