/*
 * Draws a constellation as a card: a banner of stars in its theme colour, the icon half over that
 * banner, then the name, the member counts and whatever else the entry can tell. The card measures
 * itself on layout and hands its width to the stars. The rest comes straight from `entry`, and a
 * part with nothing to show is left out.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { DirectoryEntry } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import type { Person } from '@/core/records';
import { plural } from '@/rules';
import { Text } from '@/ui/controls';
import { BannerStars } from '@/ui/night/BannerStars';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { FaceRow } from '@/ui/night/FaceRow';
import { MemberLine } from '@/ui/night/MemberLine';
import { N, themeOf } from '@/ui/night/palette';
import { kindName } from './kinds';

/**
 * The icon is pulled up by half of this, 28 of 56, so its middle sits on the lower edge of the
 * banner.
 */
const ICON = 56;
const FACES = 3;

/** Where an invite leads. */
export function PreviewCard({ entry }: { entry: DirectoryEntry }) {
  // Zero until the first layout, so the stars are drawn once without a width and again when it is
  // known.
  const [width, setWidth] = useState(0);
  return (
    <View style={styles.card} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <View style={[styles.banner, { backgroundColor: themeOf(entry.color).banner }]}>
        <BannerStars id={entry.id} color={entry.color} width={width} />
      </View>
      <View style={styles.column}>
        <ConstellationIcon c={entry} size={ICON} border={N.bg} style={styles.icon} />
        <Text display size={22} weight="bold" accessibilityRole="header">
          {entry.name}
        </Text>
        <MemberLine members={entry.memberCount} online={entry.onlineCount} extra={kindName(entry.type)} />
        {entry.description && (
          <Text size={14} tone="ink2" style={styles.description}>
            {entry.description}
          </Text>
        )}
        <Friends friends={entry.friends} />
        {entry.joined && (
          <Text size={14} weight="bold" tone="online">
            You're already in it
          </Text>
        )}
      </View>
    </View>
  );
}

/**
 * The faces stop at three while the words count everybody: five friends give three faces, and the
 * first one's name with four others. Without friends nothing is drawn, not even the gap.
 */
function Friends({ friends }: { friends: Person[] }) {
  const [first] = friends;
  if (!first) return null;
  const name = firstNameOf(first);
  const others = friends.length - 1;
  return (
    <View style={styles.friends}>
      <FaceRow people={friends.slice(0, FACES)} size={26} bg={N.bg} overlap={8} />
      <Text size={14} tone="ink2" style={styles.who}>
        {others > 0 ? `${name} and ${plural(others, 'friend')} are here` : `${name} is here`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    borderRadius: 20,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.bg,
    overflow: 'hidden',
    boxShadow: '0 0 28px rgba(255,165,74,0.14)',
  },
  banner: { height: 72 },
  column: { paddingHorizontal: 16, paddingBottom: 16, gap: 6 },
  icon: { marginTop: -ICON / 2 },
  description: { lineHeight: 20, marginTop: 2 },
  friends: { flexDirection: 'row', alignItems: 'center', gap: 10, marginTop: 6 },
  who: { flex: 1 },
});
