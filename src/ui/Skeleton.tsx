import { type DimensionValue, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { useAfter } from './clocks';
import { between, useSwings } from './loop';
import { useTheme } from './theme';

/** What loads faster shows no placeholder at all. */
export const SKELETON_DELAY_MS = 150;

type Props = {
  kind: 'messages' | 'chats' | 'friends';
  night?: boolean;
  rows?: number;
  /** In place of one that was there already. */
  atOnce?: boolean;
};

const pulse = between({ opacity: 0.55 }, { opacity: 1 });

/** Plain shapes in place of a list's first page. */
export function Skeleton({ atOnce, ...props }: Props) {
  return (useAfter(SKELETON_DELAY_MS) || atOnce) && <Rows {...props} />;
}

function Rows({ kind, night, rows }: Props) {
  const { c } = useTheme();
  const swings = useSwings({ keyframes: pulse, duration: 700 });
  const paint = { backgroundColor: night ? '#2a1c17' : c.surface2 };
  return (
    <Animated.View
      role="progressbar"
      aria-label="Loading"
      style={[styles.rows, kind === 'messages' && styles.messages, swings]}
    >
      {Array.from({ length: rows ?? (kind === 'messages' ? 7 : 8) }, (_, i) =>
        kind === 'messages' ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: placeholders have nothing but their place
          <Bubble key={i} i={i} paint={paint} />
        ) : (
          // biome-ignore lint/suspicious/noArrayIndexKey: placeholders have nothing but their place
          <Person key={i} i={i} paint={paint} chat={kind === 'chats'} />
        ),
      )}
    </Animated.View>
  );
}

type RowProps = { i: number; paint: ViewStyle };

const BUBBLES = ['62%', '48%', '70%', '38%', '56%', '44%', '66%'] as const;
const NAMES = ['46%', '58%', '38%', '52%'] as const;
const LINES = ['72%', '64%', '80%', '56%'] as const;

const at = (widths: readonly DimensionValue[], i: number) => widths[i % widths.length];

/** Of three in a row, the first and the last are somebody's, whose face stands beside them. */
const Bubble = ({ i, paint }: RowProps) => {
  const mine = i % 3 === 1;
  return (
    <View style={[styles.message, mine && styles.mine]}>
      {!mine && <View style={[paint, styles.face]} />}
      <View style={[paint, { width: at(BUBBLES, i), height: i % 4 === 2 ? 60 : 38, borderRadius: 18 }]} />
    </View>
  );
};

function Person({ i, paint, chat }: RowProps & { chat: boolean }) {
  const face = chat ? 54 : 44;
  return (
    <View style={[styles.person, { height: chat ? 72 : 64 }]}>
      <View style={[paint, { width: face, height: face, borderRadius: face / 2 }]} />
      <View style={styles.bars}>
        <View style={[paint, { width: at(NAMES, i), height: 12, borderRadius: 6 }]} />
        <View style={[paint, { width: at(LINES, i), height: 10, borderRadius: 5 }]} />
      </View>
      {chat && <View style={[paint, { width: 32, height: 10, borderRadius: 5 }]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { paddingVertical: 8, opacity: 0.775 },
  messages: { paddingBottom: 0 },
  // As in the rows of a chat, so that nothing moves when they come.
  message: {
    paddingHorizontal: 12,
    paddingVertical: 4,
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 8,
  },
  mine: { justifyContent: 'flex-end' },
  face: { width: 28, height: 28, borderRadius: 14 },
  person: { paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  bars: { flex: 1, gap: 8 },
});
