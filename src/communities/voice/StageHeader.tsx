/*
 * Heads the stage with the names of the nebula and its constellation, the number of people and a
 * running clock. Nebula and constellation come from the call store's `voice`, and without one
 * nothing is drawn. Minimizing only navigates and doesn't touch the call, which is why one stays
 * in voice; a wide stage has no such button, but shows the live badge instead.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCall } from '@/calls/engine/useCall';
import { UnlessLost } from '@/calls/UnlessLost';
import { useVoiceEntry } from '@/calls/voiceEntry';
import { haptic } from '@/core/device/haptic';
import { timer } from '@/core/format';
import { constellationHome } from '@/navigation';
import { backOr } from '@/ui/backOr';
import { useNow } from '@/ui/clocks';
import { IconButton, Text } from '@/ui/controls';
import { SpeakerGlyph } from '@/ui/night/glyphs';
import { Live } from '@/ui/night/Live';
import { N } from '@/ui/night/palette';
import { useIdsHere } from './voiceHere';

type Props = { wide: boolean; onPeople: () => void };

export function StageHeader({ wide, onPeople }: Props) {
  const { top } = useSafeAreaInsets();
  const voice = useCall((s) => s.voice);
  const count = useIdsHere().length;
  const live = useVoiceEntry()?.live ?? false;
  // This has to stay below the hooks, which must run in the same order on each draw.
  if (!voice) return null;

  function minimize() {
    haptic.light();
    // The check above doesn't count inside a function declaration for TypeScript, so `voice` is
    // checked again.
    if (voice) backOr(constellationHome(voice.constellationId));
  }

  // The padding is added to the safe inset: with one of 47 it comes to 53 on a phone and 61 when
  // wide.
  return (
    <View style={[styles.header, wide && styles.wide, { paddingTop: top + (wide ? 14 : 6) }]}>
      {!wide && (
        <IconButton
          name="chevronDown"
          label="Minimize"
          accessibilityHint="Keeps you in voice"
          size={24}
          box={44}
          color={N.ink}
          onPress={minimize}
        />
      )}
      <View style={styles.lines}>
        <View style={styles.title}>
          <SpeakerGlyph size={16} waves={2} color={N.greenText} />
          <Text
            size={wide ? 18 : 16}
            weight="bold"
            numberOfLines={1}
            accessibilityRole="header"
            level={1}
            style={styles.name}
          >
            {voice.nebulaName}
          </Text>
          {wide && live && <Live />}
        </View>
        <View style={styles.about}>
          <Text size={12} numberOfLines={1} tone="muted" style={[styles.fact, styles.where]}>
            {voice.constellationName}
          </Text>
          <Text size={12} numberOfLines={1} tone="muted" style={styles.fact}>
            · {count} in voice ·{' '}
            <UnlessLost words="reconnecting…">
              <Clock />
            </UnlessLost>
          </Text>
        </View>
      </View>
      <IconButton name="friends" label="People in voice" box={44} color={N.ink} onPress={onPeople} />
    </View>
  );
}

/** Ticks by itself, so that nothing else is drawn every second. */
function Clock() {
  // Time counts from the answer, or from the call's creation if no answer time is set. While
  // connecting, or without a call, there is no start, and words stand in for the time.
  const start = useCall(({ call, connecting }) =>
    connecting ? null : call && (call.answeredAt ?? call.createdAt),
  );
  const now = useNow();
  return start ? timer(start, now) : 'connecting…';
}

/**
 * `where` follows `fact` in the style list and so overrides its `flexShrink`: a long constellation
 * name is cut, while count and clock keep their width. Tabular digits keep the line steady as the
 * seconds change.
 */
const styles = StyleSheet.create({
  header: { paddingHorizontal: 8, paddingBottom: 8, flexDirection: 'row', alignItems: 'center', gap: 4 },
  wide: { paddingLeft: 20, paddingRight: 14 },
  lines: { flex: 1, minWidth: 0, gap: 2 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1 },
  about: { flexDirection: 'row', gap: 4 },
  where: { flexShrink: 1 },
  fact: { flexShrink: 0, fontVariant: ['tabular-nums'] },
});
