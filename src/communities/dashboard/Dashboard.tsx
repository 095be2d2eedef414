/*
 * Shows my constellations as one scrolling list, with the heading as its header and the invites,
 * suggestions and room for the voice bar as its footer. Cards come from the store, and NoCards,
 * which stands in for an empty list, is what asks for them here. Scrolling feeds the compact bar,
 * and the sheets for creating and joining are opened from the heading, the bar or the footer and
 * lie outside the screen's own content.
 */
import { LegendList } from '@legendapp/list/react-native';
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import type { ConstellationCard as Card } from '@/core/constellationRecords';
import { refreshCards } from '@/core/stores/constellationLists';
import { useCx } from '@/core/stores/constellations';
import { Text } from '@/ui/controls';
import { Loading } from '@/ui/Loading';
import { NotLoaded } from '@/ui/NotLoaded';
import { StarGlyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { Soon } from '@/ui/Soon';
import { useSeen } from '@/ui/useWhileSeen';
import { CreateJoinSheet } from '../joining/CreateJoinSheet';
import { enter, useWaysIn } from '../joining/useWaysIn';
import { NightScreen } from '../NightScreen';
import { VoiceBarRoom } from '../voice/VoiceBar';
import { Adventure } from './Adventure';
import { BAR_FROM, CompactBar } from './CompactBar';
import { ConstellationCard } from './ConstellationCard';
import { Heading } from './Heading';
import { Invites } from './Invites';

/**
 * This and renderCard stand outside the component, so the list gets the same functions each time
 * Dashboard renders again, as it does when a sheet opens or the bar turns on.
 */
const keyOf = ({ id }: Card) => id;
const renderCard = ({ item }: { item: Card }) => (
  <Column>
    <ConstellationCard card={item} />
  </Column>
);

/** Not wider than one likes to read, in the middle. */
const Column = ({ children }: { children: ReactNode }) => (
  <View style={styles.row}>
    <View style={styles.column}>{children}</View>
  </View>
);

/**
 * Given to useWaysIn as the words for a request that has to wait for a moderator.
 */
const requestSent = (name: string) => `Request sent. A moderator of ${name} will let you in.`;

/** Where the night side begins: my constellations, who invites me, and places to try. */
export function Dashboard() {
  const cards = useSeen(useCx((s) => s.cards));
  // One value holds both whether the sheet is open and which tab it starts on; null means closed.
  const [sheet, setSheet] = useState<'create' | 'join' | null>(null);
  const waysIn = useWaysIn(requestSent);
  // A shared value takes each new offset without rendering the screen again, so CompactBar can
  // follow the scroll closely.
  const scrolled = useSharedValue(0);
  // Becomes true at the first scroll event and is never set back, so the compact bar isn't mounted
  // before then and stays mounted afterwards, even at the top.
  const [hasMoved, setHasMoved] = useState(false);
  // Only the crossing of BAR_FROM matters here. Setting the same boolean again changes nothing, so
  // a long scroll doesn't render the screen for every event.
  const [isFar, setFar] = useState(false);
  const create = () => setSheet('create');

  // Called with the id of the constellation that was created or joined. The sheet is mounted for
  // as long as the state is set, so it is cleared here before going in; otherwise it would still
  // be open on the way back.
  function done(cid: string) {
    setSheet(null);
    enter(cid);
  }

  return (
    <>
      <NightScreen tab="constellations" flies={3}>
        <LegendList
          data={cards}
          keyExtractor={keyOf}
          renderItem={renderCard}
          estimatedItemSize={160}
          ListHeaderComponent={
            <Column>
              <Heading onCreate={create} onJoin={() => setSheet('join')} />
            </Column>
          }
          ListEmptyComponent={
            <Column>
              <NoCards />
            </Column>
          }
          ListFooterComponent={
            <Soon>
              <Column>
                <Invites onJoin={waysIn.joinNow} />
                <Adventure onPress={waysIn.press} />
                <VoiceBarRoom />
              </Column>
            </Soon>
          }
          onScroll={({ nativeEvent: { contentOffset } }) => {
            // The offset is written on every event, as the bar needs the exact position and not
            // just which side of the limit it is on.
            scrolled.set(contentOffset.y);
            setHasMoved(true);
            setFar(contentOffset.y > BAR_FROM);
          }}
          contentContainerStyle={styles.content}
          style={styles.fill}
        />
        {hasMoved && <CompactBar scrolled={scrolled} isShown={isFar} onCreate={create} />}
      </NightScreen>
      {sheet && <CreateJoinSheet initialTab={sheet} onClose={() => setSheet(null)} onDone={done} />}
      {waysIn.sheet}
    </>
  );
}

/** Nothing is said of a list that isn't there yet. */
function NoCards() {
  // Tells an empty list from one that hasn't arrived. Without it, someone with many constellations
  // would be told at first that they have none.
  const loaded = useCx((s) => s.loaded);
  const [failed, setFailed] = useState(false);

  // Also runs for a new try. Clearing the failure first brings the loading sign back while the
  // request is under way, and a falsy answer from refreshCards then sets it again.
  async function load() {
    setFailed(false);
    setFailed(!(await refreshCards()));
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as the screen opens
  useEffect(() => {
    // Runs when this component mounts, which happens only while the list has no cards. The promise
    // isn't returned, because an effect may return nothing but its cleanup.
    load();
  }, []);

  // A failure counts only as long as nothing was ever loaded. If a later refresh fails while
  // loaded is true, the empty message stays.
  if (!loaded) return failed ? <NotLoaded onTryAgain={load} /> : <Loading />;
  return (
    <View style={styles.empty}>
      <StarGlyph size={28} color={N.amber} />
      <Text display size={20} weight="bold" accessibilityRole="header" level={2} style={styles.centred}>
        No constellations yet
      </Text>
      <Text size={14} tone="muted" style={styles.centred}>
        Create one for your friends, or find one to join below.
      </Text>
    </View>
  );
}

/**
 * The row spans the list and centres the column. In a window 1000 wide, 964 remain after the
 * padding and the column stops at 720; at 390 it fills the whole 354.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { paddingBottom: 40 },
  row: { width: '100%', flexDirection: 'row', justifyContent: 'center', paddingHorizontal: 18 },
  column: { flex: 1, minWidth: 0, maxWidth: 720 },
  empty: {
    alignItems: 'center',
    gap: 8,
    paddingVertical: 32,
    paddingHorizontal: 24,
    borderRadius: 24,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: N.edge,
    backgroundColor: 'rgba(18,12,10,0.6)',
  },
  centred: { textAlign: 'center' },
});
