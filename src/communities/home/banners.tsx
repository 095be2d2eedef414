/*
 * Draws the head of a constellation in two forms: a banner with buttons, icon and member line for
 * the phone, and a compact one with the name laid over the art for the wide window. Both take
 * their ground colour from the constellation's theme and share the same art, which is either drawn
 * stars or the banner picture. They hold no state; member numbers are counted from the detail on
 * each render, and presses go to the callbacks passed in.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { onlineMembers } from '@/core/roles';
import { hexA } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { BannerArt } from '@/ui/night/BannerArt';
import { BannerStars } from '@/ui/night/BannerStars';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { MemberLine } from '@/ui/night/MemberLine';
import { N, themeOf } from '@/ui/night/palette';

/**
 * The height and the fading matter only to BannerArt. The stars take just the width.
 */
type ArtProps = { c: ConstellationDetail; width: number; height: number; faded?: boolean };

/** Three stars in the constellation's colour, until somebody chose a picture or another accent than gold. */
function Art({ c, width, height, faded }: ArtProps) {
  // Both conditions must hold for the stars: a banner version, or any accent but gold, leads to
  // BannerArt.
  if (!c.bannerVersion && c.accent === 'gold') {
    // The glow is the shadow of a view only 2 points wide and high. The banner around it clips its
    // overflow, so the light ends at the rounded edge.
    const light = hexA(themeOf(c.color).glow, 0.2);
    return (
      <>
        <View style={[styles.light, { boxShadow: `0 0 70px 50px ${light}` }]} />
        <BannerStars id={c.id} color={c.color} width={width} />
      </>
    );
  }
  return (
    <View style={[StyleSheet.absoluteFill, faded && styles.faded]}>
      <BannerArt c={c} width={width} height={height} />
    </View>
  );
}

type Props = {
  c: ConstellationDetail;
  /** Of the window. */
  width: number;
  /**
   * A missing callback removes its button, which is how a member without the right to invite sees
   * none.
   */
  onInvite?: () => void;
  onSettings?: () => void;
};

/**
 * Used for the banner's side margins and taken off twice from the window's width for the art, so
 * the two must stay equal. A window of 390 gives art 366 wide.
 */
const INSET = 12;

/** At the head of a constellation on a phone. */
export function ConstellationBanner({ c, width, onInvite, onSettings }: Props) {
  // The icon and names are pulled up 24 points over the banner's lower edge. The names have 28 of
  // padding on top, so the text starts 4 points below the banner while the icon overlaps it.
  return (
    <View>
      <View style={[styles.banner, { backgroundColor: themeOf(c.color).banner }]}>
        <Art c={c} width={width - 2 * INSET} height={104} />
        <View style={styles.buttons}>
          {onInvite && <BannerButton icon="addPerson" label="Invite people" onPress={onInvite} />}
          {onSettings && <BannerButton icon="gear" label={`${c.name} settings`} onPress={onSettings} />}
        </View>
      </View>
      <View style={styles.about}>
        <ConstellationIcon c={c} size={56} border={N.bg} style={styles.icon} />
        <View style={styles.names}>
          <Text display weight="bold" size={21} numberOfLines={1} accessibilityRole="header">
            {c.name}
          </Text>
          <MemberLine members={c.members.length} online={onlineMembers(c).length} />
        </View>
      </View>
    </View>
  );
}

/**
 * The button is 40 wide and takes presses 4 points further out. Two neighbours stand 8 apart, so
 * their areas meet without overlapping.
 */
const BannerButton = ({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    hitSlop={4}
    onPress={onPress}
    style={({ pressed }) => [styles.button, pressed && { opacity: 0.7 }]}
  >
    <Icon name={icon} size={18} color={N.ink} />
  </Pressable>
);

/** At the head of the nebulas in a wide window. */
export function SideBanner({ c }: { c: ConstellationDetail }) {
  // The order of the children matters: art, then shade, then text, each drawn over the one before.
  // The width of the art is fixed at 276 and doesn't follow the window.
  return (
    <View style={[styles.side, { backgroundColor: themeOf(c.color).sideBanner }]}>
      <Art faded c={c} width={276} height={92} />
      <View style={styles.shade} />
      <Text
        display
        weight="bold"
        size={18}
        numberOfLines={1}
        accessibilityRole="header"
        style={styles.sideName}
      >
        {c.name}
      </Text>
      <Text size={12} tone="ink2" style={styles.sideCount}>
        {c.members.length} ·{' '}
        <Text size={12} weight="medium" tone="online">{`${onlineMembers(c).length} on`}</Text>
      </Text>
    </View>
  );
}

/**
 * The shade itself lies wholly below the side banner, 40 high at bottom -40, and is clipped away.
 * Only its shadow reaches up behind the name, which gives a soft edge instead of a visible bar.
 */
const styles = StyleSheet.create({
  banner: { height: 104, marginHorizontal: INSET, borderRadius: 20, overflow: 'hidden' },
  light: { position: 'absolute', left: '72%', top: 32, width: 2, height: 2, borderRadius: 1 },
  faded: { opacity: 0.85 },
  buttons: { position: 'absolute', top: 10, right: 10, flexDirection: 'row', gap: 8 },
  button: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(18,12,10,0.6)',
  },
  about: { flexDirection: 'row', gap: 12, marginTop: -24, paddingHorizontal: 24 },
  icon: { flexShrink: 0 },
  names: { flex: 1, minWidth: 0, paddingTop: 28, gap: 2 },
  side: {
    height: 92,
    padding: 12,
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 8,
    borderRadius: 16,
    overflow: 'hidden',
  },
  // The name is read over any picture.
  shade: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: -40,
    height: 40,
    boxShadow: '0 0 36px 28px rgba(11,7,6,0.75)',
  },
  sideName: { flex: 1, minWidth: 0 },
  sideCount: { lineHeight: 22 },
});
