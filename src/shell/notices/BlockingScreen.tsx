/*
 * Draws a modal layer over the full screen with an emblem, a title, lines of text, the caller's
 * own controls and a closing note. It keeps no state and has no close button: it goes when the
 * caller stops rendering it. What doesn't fit the height can be scrolled.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SystemBars } from '@/platform/SystemBars';
import { Text } from '@/ui/controls';
import { Emblem } from '@/ui/Emblem';
import { Layer } from '@/ui/layers';
import { Glow } from '../Glow';

type Props = {
  level: 'paused' | 'update';
  title: string;
  /**
   * Each line is its own React key, so no two may be equal. For the layer's label they follow the
   * title: "A" with ["B", "C"] gives "A. B. C".
   */
  lines: string[];
  /** What can be done. */
  children: ReactNode;
  /**
   * A live region: a change of this text is read out, so callers can tell a result through it.
   */
  note: string;
};

/** Covers the whole app, in the same dark colours whatever the theme. Nobody gets past it. */
export function BlockingScreen({ level, title, lines, children, note }: Props) {
  const insets = useSafeAreaInsets();
  return (
    <Layer level={level} modal label={[title, ...lines].join('. ')}>
      <View style={styles.ground}>
        <SystemBars ink="light" />
        <Glow left={16} top={20} size={5} />
        <Glow left={82} top={31} size={6} />
        <ScrollView
          contentContainerStyle={[
            styles.column,
            { paddingTop: insets.top + 24, paddingBottom: insets.bottom + 24 },
          ]}
        >
          <View style={styles.middle}>
            <Emblem width={96} />
            <Text display size={28} accessibilityRole="header" style={styles.title}>
              {title}
            </Text>
            {lines.map((line) => (
              <Text key={line} style={styles.line}>
                {line}
              </Text>
            ))}
          </View>
          {children}
          <Text size={13} accessibilityLiveRegion="polite" style={styles.note}>
            {note}
          </Text>
        </ScrollView>
      </View>
    </Layer>
  );
}

/**
 * The middle takes the spare height, which keeps the controls and the note at the bottom on a tall
 * screen.
 */
const styles = StyleSheet.create({
  ground: { flex: 1, backgroundColor: '#1C1210' },
  column: { flexGrow: 1, width: '100%', maxWidth: 520, alignSelf: 'center', paddingHorizontal: 28 },
  middle: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 14, paddingVertical: 24 },
  title: { color: '#FFFFFF', textAlign: 'center', marginTop: 14 },
  line: { color: '#D9C2B1', textAlign: 'center', lineHeight: 23 },
  note: { color: '#B79E8D', textAlign: 'center', marginTop: 14 },
});
