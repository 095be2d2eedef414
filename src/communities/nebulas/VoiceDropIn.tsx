import { StyleSheet, View } from 'react-native';
import { useCall } from '@/calls/engine/useCall';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { Text } from '@/ui/controls';
import { SpeakerGlyph } from '@/ui/night/glyphs';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { joinVoice } from '../voice/joinVoice';
import { busiestVoice } from './busiestVoice';

/** Below the newest message: where people are talking right now. */
export function VoiceDropIn({ c }: { c: ConstellationDetail }) {
  const mine = useCall((s) => s.voice?.nebulaId);
  const busiest = busiestVoice(c, mine);
  if (!busiest) return null;
  const { nebula, count } = busiest;
  return (
    <View style={styles.card}>
      <SpeakerGlyph size={18} color={N.greenText} />
      <View style={styles.texts}>
        <Text size={14} weight="bold" numberOfLines={1}>
          {nebula.name}
        </Text>
        <Text size={12} numberOfLines={1} tone="online">
          {count} in voice · drop in any time
        </Text>
      </View>
      <NightButton
        kind="green"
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
  texts: { flex: 1, minWidth: 0, gap: 1 },
});
