import { StyleSheet, View } from 'react-native';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { Text } from '@/ui/controls';
import { StarGlyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';

type Props = { c: Pick<ConstellationDetail, 'name'>; n: Pick<Nebula, 'name' | 'topic'> };

/** Above the very first message. */
export const NebulaBeginning = ({ c, n }: Props) => (
  <View style={styles.block}>
    <StarGlyph size={28} color={N.amber} />
    <Text display size={22} accessibilityRole="header">
      Welcome to #{n.name}
    </Text>
    <Text size={14} tone="muted">
      {n.topic || `This is the start of #${n.name} in ${c.name}.`}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  block: { gap: 8, paddingHorizontal: 16, paddingTop: 24, paddingBottom: 12 },
});
