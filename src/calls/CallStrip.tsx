import { useEffect } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { timer } from '@/core/format';
import { flyToVoice, openCall } from '@/navigation';
import { chatTitle, inSentence } from '@/rules';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { call as palette } from '@/ui/theme';
import { isShown, useCall } from './engine/useCall';
import { useTopEdges } from './freeTop';
import { OwnButtons } from './OwnButtons';
import { useCallChat } from './screen/callFacts';
import { UnlessLost } from './UnlessLost';

/** The way back to a call, with what one needs of it meanwhile. */
export function CallStrip() {
  const { top } = useSafeAreaInsets();
  const voice = useCall((s) => s.voice);
  const chat = useCallChat();
  const title = voice
    ? `${inSentence(voice.nebulaName)} · ${voice.constellationName}`
    : chat
      ? chatTitle(chat)
      : 'Call';
  return (
    <View style={[styles.strip, { paddingTop: top + 4 }]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${voice ? `In ${voice.nebulaName}` : `Call with ${title}`}. Tap to go back to it`}
        onPress={voice ? flyToVoice : openCall}
        style={({ pressed }) => [styles.about, pressed && styles.pressed]}
      >
        <View style={styles.dot} />
        <View style={styles.lines}>
          <Text size={15} weight="bold" numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          <Text size={13} numberOfLines={1} style={styles.line}>
            <UnlessLost>{voice ? 'Voice nebula' : <Clock />}</UnlessLost>
          </Text>
        </View>
      </Pressable>
      <OwnButtons />
    </View>
  );
}

/** The same above what fills the window, as a photo: it covers the strip of the screens, but I'm heard all the same. */
export const StripOnTop = () => useCall(isShown) && <Over />;

/** In a wide window, a voice nebula has no such strip above its screens. */
function Over() {
  useEffect(() => () => useTopEdges.setState({ over: 0 }), []);
  return (
    <View onLayout={({ nativeEvent }) => useTopEdges.setState({ over: nativeEvent.layout.height })}>
      <CallStrip />
    </View>
  );
}

/** Ticks by itself, so that nothing else is drawn every second. */
function Clock() {
  const call = useCall((s) => s.call);
  const now = useNow(1000);
  if (!call) return 'Connecting…';
  if (!call.answeredAt) return 'Ringing…';
  return timer(call.answeredAt, now);
}

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingLeft: 16,
    paddingRight: 12,
    paddingBottom: 6,
    backgroundColor: palette.bg,
  },
  about: { flex: 1, minWidth: 0, minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 12 },
  pressed: { opacity: 0.7 },
  dot: {
    width: 9,
    height: 9,
    borderRadius: 5,
    backgroundColor: '#4CD98A',
    boxShadow: '0 0 8px #4CD98A',
  },
  lines: { flex: 1, minWidth: 0 },
  title: { color: palette.ink },
  line: { color: palette.muted, fontVariant: ['tabular-nums'] },
});
