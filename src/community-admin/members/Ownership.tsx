/*
 * Draws the row that starts handing a constellation to somebody else. It doesn't check who is
 * looking: `MembersSettings` renders it for the owner alone, as a footer to its lists.
 */
import { StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { roleColor } from '@/core/roles';
import { Card, Row } from '@/ui/night/Card';
import { Glyph } from '@/ui/night/glyphs';
import { Section } from '../kit/Section';
import { transfer } from './people';

/** For the owner alone. */
export const Ownership = ({ c }: { c: ConstellationDetail }) => (
  <View style={styles.apart}>
    <Section title="Ownership">
      <Card>
        <Row
          chevron
          last
          icon={<Glyph name="crown" color={roleColor({ kind: 'owner' })} />}
          label="Transfer ownership"
          sub="Pick someone. You become an Admin."
          onPress={() => transfer(c)}
        />
      </Card>
    </Section>
  </View>
);

/**
 * Space between this and the list it follows.
 */
const styles = StyleSheet.create({ apart: { paddingTop: 16 } });
