/*
 * Draws one inbox item as a card: a face or calendar, title, age, place, words and the buttons
 * that fit its kind. Wording comes from the `itemWords` helpers and changes go through the `inbox`
 * functions, so the card keeps no state of its own. Whether an answer is under way is read from
 * `useMarks` by the item's key.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { InboxItem } from '@/core/constellationRecords';
import { useShownBusy } from '@/core/patience';
import { useSession } from '@/core/session';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Face } from '@/ui/night/Face';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { answerJoinRequest, markItemRead, useMarks } from './inbox';
import { ageOf, personIn, placeOf, titleOf, wordsOfItem } from './itemWords';
import { KindBadge } from './KindBadge';
import { openItem } from './openMention';

/** A narrower window has no room for two buttons in one line beside the face. */
const ROOM_BESIDE_FACE = 390;

/** In large text, how long ago it was goes below. */
const LEAST_TITLE = 130;

export function InboxCard({ item }: { item: InboxItem }) {
  const { unread, kind, createdAt } = item;
  // The title's flex basis grows with the text size: 130 at scale 1, 195 at scale 1.5. Once that
  // basis and the age no longer fit in one line, the wrapping head moves the age below the title.
  const { fontScale } = useWindowDimensions();
  const meId = useSession((s) => s.user?.id);
  // An item without a person gets the calendar picture in place of a face.
  const person = personIn(item);
  // One `now` serves both the title and the age, so the two can't disagree within a render.
  const now = useNow(60_000);
  const words = wordsOfItem(item);
  return (
    <View style={[styles.card, unread && styles.unread]}>
      <View aria-hidden style={styles.face}>
        {person ? (
          <Face user={person} size={FACE} me={person.id === meId} />
        ) : (
          <View style={styles.calendar}>
            <Text size={24} allowFontScaling={false} style={{ lineHeight: 30 }}>
              📅
            </Text>
          </View>
        )}
        <KindBadge kind={kind} />
      </View>
      <View style={styles.column}>
        <View style={styles.head}>
          <Text
            size={15}
            weight="bold"
            numberOfLines={2}
            style={[styles.title, { flexBasis: LEAST_TITLE * fontScale }]}
          >
            {titleOf(item, now)}
          </Text>
          <View style={styles.age}>
            <Text size={12} tone="faint">
              {ageOf(createdAt, now)}
            </Text>
            {unread && <View accessible role="img" accessibilityLabel="New" style={styles.dot} />}
          </View>
        </View>
        <Text size={13} weight="bold" numberOfLines={1} tone="accent">
          {placeOf(item)}
        </Text>
        {words !== '' && (
          <Text size={14} numberOfLines={3} tone="ink2" style={styles.words}>
            {words}
          </Text>
        )}
        <Actions item={item} />
      </View>
    </View>
  );
}

function Actions({ item }: { item: InboxItem }) {
  const { kind, key, unread, nebula } = item;
  // Kept in a store and not in the card, so it outlives a remount. It disables "Let in" and
  // "Decline" together, so that a second, contrary answer can't be pressed while the first is on
  // its way.
  const isAnswering = useMarks((s) => s.answering.includes(key));
  useShownBusy(isAnswering);
  const { width } = useWindowDimensions();

  // An item already read isn't marked again, but opens all the same.
  function open() {
    if (unread) markItemRead(item);
    openItem(item);
  }

  // A request gets its two answers. Other kinds get one opening button, unless they are read and
  // have no nebula. "Mark read" is added to any unread item, so an unread request has three
  // buttons, and the row may wrap.
  return (
    <View style={[styles.buttons, width < ROOM_BESIDE_FACE && styles.underFace]}>
      {kind === 'request' ? (
        <>
          <NightButton
            kind="green"
            label="Let in"
            disabled={isAnswering}
            onPress={() => answerJoinRequest(item, 'approve')}
          />
          <NightButton
            kind="outline"
            label="Decline"
            disabled={isAnswering}
            onPress={() => answerJoinRequest(item, 'deny')}
          />
        </>
      ) : (
        (nebula || unread) && (
          <NightButton
            kind="outline"
            label={kind === 'event' ? 'Open event' : 'Jump to message'}
            onPress={open}
          />
        )
      )}
      {unread && (
        <NightButton kind="plain" label="Mark read" onPress={() => markItemRead(item)} style={styles.read} />
      )}
    </View>
  );
}

/**
 * Used by the component above, which is fine because it reads them only when it renders, after the
 * module has been evaluated.
 */
const FACE = 42;
const GAP = 14;

/**
 * `underFace` pulls the buttons left by 42 + 14 = 56, the face and the gap, so that in a narrow
 * window they start at the card's inner edge. The face column and the calendar share `FACE`, which
 * keeps the text in line from card to card.
 */
const styles = StyleSheet.create({
  card: {
    marginBottom: 10,
    padding: 14,
    flexDirection: 'row',
    gap: GAP,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: N.line,
    backgroundColor: N.card,
  },
  unread: { borderColor: N.edge, backgroundColor: N.raised },
  face: { width: FACE, alignSelf: 'flex-start' },
  calendar: { width: FACE, height: FACE, alignItems: 'center', justifyContent: 'center' },
  column: { flex: 1, minWidth: 0, gap: 3 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8 },
  title: { flexGrow: 1, maxWidth: '100%' },
  age: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  dot: { width: 9, height: 9, borderRadius: 5, backgroundColor: N.amber },
  words: { lineHeight: 20 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 8 },
  underFace: { marginLeft: -FACE - GAP },
  read: { paddingHorizontal: 8 },
});
