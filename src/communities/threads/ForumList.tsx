/*
 * Shows the signals of a forum as cards, with a search box and tags to narrow them. The tag and
 * the text are local state and go to `useSignals`, whose answer decides the body: a problem, an
 * empty scene, the cards or the loading sign, tested in that order. Pressing a card opens its
 * thread. The plus in the header leads to a new signal, unless the user is barred from posting
 * here.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BegunWords } from '@/conversation/BegunWords';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { constellationHome, openNewSignal, openThread } from '@/navigation';
import { chosenButton } from '@/platform/buttons';
import { dragHidesKeyboard, tapsWithKeyboard } from '@/platform/lists';
import { inSentence } from '@/rules';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { backOr } from '@/ui/backOr';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { Icon } from '@/ui/Icon';
import { Loading } from '@/ui/Loading';
import { NotLoaded } from '@/ui/NotLoaded';
import { ChipRow } from '@/ui/night/Chip';
import { SearchBox } from '@/ui/night/NightField';
import { NightHeader } from '@/ui/night/NightHeader';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { Settled } from '@/ui/Settled';
import { useCantPost } from '../nebulas/useCantPost';
import { SignalCard } from './SignalCard';
import { useSignals } from './useSignals';

/** So many signals make a whole page: there may be more. */
const PAGE = 30;

type Props = {
  c: ConstellationDetail;
  n: Nebula;
  /** Beside the other nebulas: there is nothing to go back to. */
  wide?: boolean;
};

/** The signals of a forum. */
export function ForumList({ c, n, wide }: Props) {
  const { bottom } = useSafeAreaInsets();
  // One tag at most: pressing another chip replaces it, and pressing the chosen one goes back to
  // 'All'.
  const [tag, setTag] = useState('');
  const [text, setText] = useState('');
  // While there are no `signals` yet, the subtitle is the bare name of the constellation, without
  // a count, and the body falls through to the loading sign. A problem is tested first, so it
  // takes the place of the cards even if some are there.
  const { signals, isEmpty, problem, tryAgain } = useSignals(c.id, n, tag, text);
  // One moment shared by all the cards, so that none of them reckons its times from a different
  // now than its neighbour.
  const now = useNow(60_000);
  // Null means free to post. Being barred switches off the plus and brings up `BegunWords` above
  // the search box; the signals can still be read and searched.
  const isBarred = useCantPost(c, n) !== null;
  // A nebula without forum data counts as one without tags: the row of chips is left out, and the
  // cards get an empty list.
  const tags = n.forum?.tags ?? [];
  return (
    <AboveKeyboard style={styles.fill}>
      <NightHeader
        title={n.name}
        subtitle={signals ? `${inSentence(c.name)} · ${countOf(signals.length)}` : c.name}
        onBack={wide ? null : () => backOr(constellationHome(c.id))}
        right={<NewSignalButton isBarred={isBarred} onPress={() => openNewSignal(c.id, n.id)} />}
      />
      <ScrollView
        {...tapsWithKeyboard}
        {...dragHidesKeyboard}
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
      >
        {isBarred && <BegunWords chatId={n.conversationId} />}
        <SearchBox value={text} onChange={setText} placeholder="Search signals" />
        {tags.length > 0 && (
          <ChipRow inset={16}>
            {[{ id: '', name: 'All' }, ...tags].map(({ id, name }) => (
              <Filter key={id} label={name} on={id === tag} onPress={() => setTag(id === tag ? '' : id)} />
            ))}
          </ChipRow>
        )}
        {problem !== null ? (
          <NotLoaded onTryAgain={tryAgain} text={problem} />
        ) : isEmpty ? (
          <EmptyScene
            night
            small
            kind={tag || text.trim() ? 'search' : 'constellation'}
            title={
              tag || text.trim() ? 'No signals match.' : 'No signals yet. Ask a question or share a guide.'
            }
          />
        ) : signals ? (
          signals.map((signal, at) => (
            // Whichever is answered rises to the top.
            <Settled key={signal.id} at={at}>
              <SignalCard
                signal={signal}
                tags={tags}
                now={now}
                onPress={() => openThread({ cid: c.id, nid: n.id, tid: signal.id })}
              />
            </Settled>
          ))
        ) : (
          <Loading />
        )}
      </ScrollView>
    </AboveKeyboard>
  );
}

/**
 * Counts the signals that are listed. 1 gives '1 signal', 12 gives '12 signals', and 30, a whole
 * page, gives '30+ signals'. A forum with exactly 30 therefore shows the plus as well.
 */
const countOf = (count: number) => (count === 1 ? '1 signal' : `${count}${count >= PAGE ? '+' : ''} signals`);

/**
 * `disabled` keeps a barred press from reaching `onPress`, and the opacity of 0.4 shows it. That
 * case is tested before `pressed`, so a barred button doesn't react to a finger.
 */
const NewSignalButton = ({ isBarred, onPress }: { isBarred: boolean; onPress: () => void }) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel="New signal"
    disabled={isBarred}
    onPress={onPress}
    style={({ pressed }) => [styles.plus, { opacity: isBarred ? 0.4 : pressed ? 0.85 : 1 }]}
  >
    <Icon name="plus" size={22} color={N.amberInk} strokeWidth={2.4} />
  </Pressable>
);

type FilterProps = { label: string; on: boolean; onPress: () => void };

/**
 * Keeps no state: `on` comes from the caller, who also decides what a press does. The chip is at
 * least 34 high, and the `hitSlop` of 6 above and below makes that 46 to the touch.
 */
function Filter({ label, on, onPress }: FilterProps) {
  // Comes before `styles.on` in the list of styles, so the border of the chosen chip wins over
  // this one.
  const edge = useStrongEdge();
  return (
    <Pressable
      accessibilityRole="button"
      {...chosenButton(on)}
      hitSlop={{ top: 6, bottom: 6 }}
      onPress={onPress}
      style={({ pressed }) => [styles.filter, edge, on && styles.on, pressed && { opacity: 0.85 }]}
    >
      <Text size={13} weight={on ? 'bold' : 'medium'} style={on && styles.chosen}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * `flexGrow` lets the content fill the height of the scroll view even when there is little in it.
 * Up to a width of 760 it takes all the room; in a wider window it stays at 760 in the middle. The
 * radii of `plus` and `filter` are half their heights, 22 of 44 and 17 of 34, which makes the ends
 * round, so they have to change together.
 */
const styles = StyleSheet.create({
  chosen: { color: N.bg },
  fill: { flex: 1 },
  content: {
    width: '100%',
    maxWidth: 760,
    alignSelf: 'center',
    flexGrow: 1,
    gap: 12,
    paddingTop: 4,
    paddingHorizontal: 16,
  },
  plus: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: N.amber,
  },
  filter: {
    minHeight: 34,
    justifyContent: 'center',
    paddingHorizontal: 13,
    borderRadius: 17,
    borderWidth: 1,
    borderColor: N.edge,
  },
  on: { borderColor: N.ink, backgroundColor: N.ink },
});
