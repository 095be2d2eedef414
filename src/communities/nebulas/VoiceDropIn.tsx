import { use, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCall } from '@/calls/engine/useCall';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { useStore } from '@/core/stores/store';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { useIsAhead } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { SpeakerGlyph } from '@/ui/night/glyphs';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { InFrontContext } from '@/ui/useWhileSeen';
import { joinVoice } from '../voice/joinVoice';
import { busiestVoice } from './busiestVoice';

type Props = { c: ConstellationDetail; chatId: string };

/** Below the newest message: where people are talking right now. */
export function VoiceDropIn({ c, chatId }: Props) {
  const mine = useCall((s) => s.voice?.nebulaId);
  const isTimedOut = useIsAhead(c.me.timedOutUntil);
  const busiest = isTimedOut ? null : busiestVoice(c, mine);
  const hasRoom = useAsChatMoves(chatId, busiest !== null);
  // Above a phone's keyboard, the room is for what one answers.
  const isWriting = useKeyboardHeight() > 0;
  if (!hasRoom || isWriting) return null;
  if (!busiest) return <Gap />;
  return (
    <View
      onLayout={({ nativeEvent }) => {
        cardHeight = nativeEvent.layout.height;
      }}
    >
      <DropInCard c={c} {...busiest} quiet={mine !== undefined} />
    </View>
  );
}

/** Only what takes the last card's place needs it: as a state, it would draw every nebula once more as it opens. */
let cardHeight = 0;

const Gap = () => <View style={{ height: cardHeight }} />;

/**
 * What holds now, but only as the chat moves anyway: with its next message, or while nobody sees it. Whoever enters
 * voice or leaves would push what others are reading up and down.
 */
function useAsChatMoves(chatId: string, now: boolean) {
  const newest = useStore((s) => s.messages[chatId]?.list.at(-1)?.id);
  const [held, hold] = useState({ newest, now });
  const isSeen = use(InFrontContext);
  if (isSeen && newest && newest === held.newest) return held.now;
  if (newest !== held.newest || now !== held.now) hold({ newest, now });
  return now;
}

type CardProps = { c: ConstellationDetail; quiet: boolean } & NonNullable<ReturnType<typeof busiestVoice>>;

/** Whoever talks elsewhere would take a green bar for their own place. */
function DropInCard({ c, nebula, count, quiet }: CardProps) {
  return (
    <View style={[styles.card, quiet && styles.quiet]}>
      <SpeakerGlyph size={18} color={quiet ? N.muted : N.greenText} />
      <View style={styles.texts}>
        <Text size={14} weight="bold" numberOfLines={1}>
          {nebula.name}
        </Text>
        <Text size={12} numberOfLines={1} tone={quiet ? 'muted' : 'online'}>
          {count} in voice · drop in any time
        </Text>
      </View>
      <NightButton
        kind={quiet ? 'outline' : 'green'}
        label="Join"
        accessibilityLabel={`Join ${nebula.name}`}
        onPress={() => {
          haptic.light();
          joinVoice(c, nebula.id);
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: 14,
    marginHorizontal: 16,
    paddingLeft: 14,
    paddingRight: 8,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: N.greenEdge,
    borderRadius: 16,
    backgroundColor: N.greenDeep,
  },
  quiet: { borderColor: N.edge, backgroundColor: N.card },
  texts: { flex: 1, minWidth: 0, gap: 1 },
});
