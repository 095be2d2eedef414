/*
 * Draws the dock of constellations at two heights, a floating card and a tall modal, plus the
 * small view of a single nebula. All are mounted together and read the dock's store, where open
 * names at most one of the two sheets. Pulling the card up writes 'full' there, which closes the
 * card and opens the modal in one step. Both sheets are built from the same parts, the modal with
 * captions and more room.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { ScrollView } from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCx } from '@/core/stores/constellations';
import { Text } from '@/ui/controls';
import { InlineSheet } from '@/ui/night/InlineSheet';
import { Handle, NightModal } from '@/ui/night/NightModal';
import { N } from '@/ui/night/palette';
import { NightSky } from '@/ui/sky/NightSky';
import { ThemeOverride } from '@/ui/theme';
import { Head, Icons, InboxRow } from './constellations';
import { closeHomeDock, useHomeDock } from './homeDock';
import { NebulaMini } from './NebulaMini';
import { PinChips, PinList } from './pins';
import { VoiceCard } from './VoiceCard';

export const HomeDockSheets = () => (
  <ThemeOverride mode="night">
    <Peek />
    <Full />
    <NebulaMini />
  </ThemeOverride>
);

/** How high the tabs are that the card floats above. */
const TABS = 72;

function Peek() {
  // The card grows with its content up to 60% of the window, 480 in one of 800, and scrolls beyond
  // that.
  const { height } = useWindowDimensions();
  // At least 12 points are kept even where the device has no inset: an inset of 34 puts the card
  // 106 above the edge, one of 0 puts it at 84.
  const { bottom } = useSafeAreaInsets();
  const open = useHomeDock((s) => s.open === 'peek');
  // Without cards a hint takes the place of the icons and the inbox row is left out; pins and the
  // voice card stay.
  const hasCards = useCx((s) => s.cards.length > 0);
  return (
    <InlineSheet
      float
      open={open}
      onClose={() => closeHomeDock()}
      onPullUp={() => useHomeDock.setState({ open: 'full' })}
      bottom={Math.max(bottom, 12) + TABS}
    >
      <View style={[styles.card, { maxHeight: 0.6 * height }]}>
        <NightSky flies={1} />
        <View style={styles.handle}>
          <Handle />
        </View>
        <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.peek}>
          <Head />
          {hasCards ? <Icons /> : <Nowhere />}
          <PinChips />
          <VoiceCard />
          {hasCards && <InboxRow />}
        </ScrollView>
      </View>
    </InlineSheet>
  );
}

/**
 * Unlike in the card, the voice card comes before the icons here, and the pins are a list under
 * their own caption instead of chips.
 */
function Full() {
  const open = useHomeDock((s) => s.open === 'full');
  const hasCards = useCx((s) => s.cards.length > 0);
  return (
    <NightModal
      visible={open}
      onClose={closeHomeDock}
      top={120}
      bg={N.bg}
      padded={false}
      accessibilityLabel="Constellations"
    >
      <NightSky flies={2} />
      <ScrollView contentContainerStyle={styles.full}>
        <Head large />
        <VoiceCard />
        {hasCards ? (
          <>
            <Caption text="Yours" />
            <Icons />
          </>
        ) : (
          <Nowhere />
        )}
        <Caption text="Pinned nebulas" />
        <PinList />
        {hasCards && <InboxRow large />}
      </ScrollView>
    </NightModal>
  );
}

const Nowhere = () => (
  <Text size={14} tone="muted" style={styles.text}>
    You're not in any constellations yet. Open Constellations to create or find one.
  </Text>
);

/**
 * The sheet's gap of 12 and these margins add up: a caption stands 20 below what comes before it
 * and 8 above its own list, so it reads as belonging to the list.
 */
const Caption = ({ text }: { text: string }) => (
  <Text size={13} weight="bold" accessibilityRole="header" tone="muted" style={[styles.text, styles.caption]}>
    {text}
  </Text>
);

/**
 * The scrolled content has no padding at the sides, so rows can reach the edges; plain text brings
 * its own 18.
 */
const styles = StyleSheet.create({
  card: {
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 28,
    borderColor: N.edge,
    backgroundColor: N.bg,
    boxShadow: '0 12px 40px rgba(0,0,0,0.5)',
  },
  handle: { paddingVertical: 8 },
  peek: { gap: 12, paddingBottom: 14 },
  full: { gap: 12, paddingBottom: 24 },
  text: { paddingHorizontal: 18 },
  caption: { marginTop: 8, marginBottom: -4 },
});
