/*
 * Draws the message itself in one of three ways: cards that stand alone, large text without a
 * bubble, or a bubble with a quote, cards and words. `hasBubble` picks the frame and `contentOf`
 * what goes in it; both rest on the same two tests and must stay in step. `HeldMessage` hands over
 * a long press handler, which goes down to the quote, the words and the cards, as these may take
 * touches of their own.
 */
import type { ReactNode } from 'react';
import { Text as PlainText, StyleSheet, View } from 'react-native';
import type { Message } from '@/core/records';
import { goneText } from '@/rules';
import { Text } from '@/ui/controls';
import { useWide } from '@/ui/layout';
import { font, useHighContrast, useTheme } from '@/ui/theme';
import { hasPictures, isImage } from './attachments/Attachments';
import { WIDTH } from './attachments/sizes';
import { bubbleLook, washOnMine } from './bubbleLook';
import { cardsOf } from './cardKinds';
import { type CardProps, cardsAt, isLarge } from './cards';
import type { DisplayRow } from './displayRows';
import { Formatted } from './Formatted';
import { ForwardedLabel } from './ForwardedLabel';
import { HeldMessage } from './HeldMessage';
import { Fading, isLit, LANTERN } from './lantern';
import { nameOrYou, useNamed } from './names';
import { plainRun } from './plainRun';
import { ReplyQuote } from './ReplyQuote';
import { useSurroundings } from './surroundings';

/** The message itself: what is held is its bubble, where it has one. */
export function MessageBubble({ row }: { row: DisplayRow }) {
  const { message, outgoing } = row;
  const { senderId } = message;
  const { meId } = useSurroundings();
  const sender = useNamed((people) => nameOrYou(people, senderId, meId));
  const { c } = useTheme();
  const mine = senderId === meId;
  const fades = isLit(message);
  // Later styles win, so the order counts: the joined corner comes after the side's own, and
  // `bare` comes last to clear the colour and the padding. The whole is `false` for a message
  // without a bubble, which React Native skips as a style.
  const bubble = hasBubble(message) && [
    styles.bubble,
    { backgroundColor: mine ? c.me : c.them },
    mine ? styles.mine : styles.theirs,
    row.joinedAbove && (mine ? styles.mineJoined : styles.theirsJoined),
    fades && styles.lantern,
    isPhotosOnly(message) && styles.bare,
  ];
  return (
    <HeldMessage
      row={row}
      sender={sender}
      hint="Long press for reactions and more"
      style={[styles.press, !fades && bubble, outgoing === 'sending' && row.slow && styles.slow]}
    >
      {(onLongPress) => {
        // A message that fades gets its bubble style on `Fading`, and the held box above goes
        // without it. On both, colour and padding would be applied twice.
        const content = contentOf({ message, mine, onLongPress });
        if (!fades) return content;
        return (
          <Fading until={message.lanternFadeAt} style={bubble}>
            {content}
          </Fading>
        );
      }}
    </HeldMessage>
  );
}

/**
 * A deleted message doesn't count as standing alone, even if its record still matches such a card,
 * so the card can't take the place of the notice.
 */
const standsAlone = (message: Message) => !message.deleted && cardsOf(message, 'alone').length > 0;
const hasBubble = (message: Message) => !standsAlone(message) && !isLarge(message);

function contentOf(card: CardProps) {
  const { message } = card;
  // Cards are asked first: a message that is both large and has a card of its own is drawn as the
  // card.
  if (standsAlone(message)) return cardsAt('alone', card);
  if (!isLarge(message)) return <InBubble {...card} />;
  return (
    <PlainText selectable={false} style={styles.large}>
      {message.body}
    </PlainText>
  );
}

/** Photos and stickers without a word stand alone. */
const isPhotosOnly = ({ deleted, body, replyTo, attachments }: Message) =>
  !deleted && body === '' && !replyTo && attachments.length > 0 && attachments.every(isImage);

/** They come nearer to the edge than text does, also where nothing stands over or under them. */
const besidePictures = ({ replyTo, body }: Message) => ({
  marginTop: replyTo ? 0 : -4,
  marginBottom: body === '' ? -4 : 6,
});

/**
 * Top to bottom: the quote, the cards above, then either the replacing cards or the words, and
 * last the cards below.
 */
function InBubble(card: CardProps) {
  const { message, mine, onLongPress } = card;
  const { c, dark } = useTheme();
  const { members } = useSurroundings();
  const { deleted, body, replyTo, forwarded } = message;
  const look = bubbleLook(c, dark, mine, useHighContrast());
  const quote = replyTo && <ReplyQuote quoted={replyTo} mine={mine} onLongPress={onLongPress} />;
  // Only the quote and the notice are left of a deleted message. This return comes after the
  // hooks, which have to run for it too.
  if (deleted) {
    return (
      <>
        {quote}
        <Text style={[styles.deleted, { color: mine ? c.meInk : c.muted }]}>{goneText(message)}</Text>
      </>
    );
  }
  const mention = mine
    ? { fontFamily: font.bodyBold, color: c.meInk, backgroundColor: washOnMine(c, 0.28) }
    : { fontFamily: font.bodyBold, color: c.accentText, backgroundColor: c.accentSoft };
  // Such a card takes the place of the words, so the body isn't drawn a second time beside it.
  const isReplaced = cardsOf(message, 'instead').length > 0;
  const words = (
    <>
      {forwarded && <ForwardedLabel forwarded={forwarded} color={mine ? c.meInk : c.muted} />}
      <Formatted
        text={body}
        look={look}
        onLongPress={onLongPress}
        renderPlain={(run, prefix) =>
          plainRun(run, prefix, { members, mention: () => mention, link: look.link, onLongPress })
        }
      />
    </>
  );
  // Pictures are pulled out over the bubble's padding. Photos alone have a bare bubble with no
  // padding, so the same margins would push them past its edge and they are left out.
  return (
    <>
      {quote}
      {cardsOf(message, 'above').length > 0 && (
        <View
          style={hasPictures(message) && !isPhotosOnly(message) && [styles.pictures, besidePictures(message)]}
        >
          {cardsAt('above', card)}
        </View>
      )}
      {isReplaced && <View style={[styles.pictures, styles.last]}>{cardsAt('instead', card)}</View>}
      {body !== '' &&
        !isReplaced &&
        (hasPictures(message) || message.linkPreview ? <Caption of={message}>{words}</Caption> : words)}
      {cardsAt('below', card)}
    </>
  );
}

/** On a phone, words are no wider than the picture or the link's card beside them, so that it fills the bubble. */
function Caption({ of, children }: { of: Message; children: ReactNode }) {
  const wide = useWide();
  // Pictures reach 10 past the words on each side, so words of `WIDTH` − 20 make the bubble just
  // as wide as the picture needs. A link's card has no such margins and gets the full `WIDTH`.
  const width = hasPictures(of) ? WIDTH - 2 * BESIDE_PICTURES : WIDTH;
  return <View style={!wide && { maxWidth: width }}>{children}</View>;
}

/** Of the row. */
export const MESSAGE_WIDTH = '80%';

/** So much further than text do pictures reach to each side. */
const BESIDE_PICTURES = 10;

/**
 * The numbers hang together: a side padding of 14 less the 10 of `pictures` leaves 4 around a
 * picture, and 8 less 4 leaves the same above and below it. Change one and the rim becomes uneven.
 */
const styles = StyleSheet.create({
  // The radius is that of the ring around a message with the keyboard's focus.
  press: { maxWidth: MESSAGE_WIDTH, flexShrink: 1, borderRadius: 18 },
  slow: { opacity: 0.6 },
  large: { fontSize: 44, lineHeight: 52 },
  bubble: { borderRadius: 18, paddingHorizontal: 14, paddingVertical: 8 },
  mine: { borderBottomRightRadius: 6 },
  mineJoined: { borderTopRightRadius: 6 },
  theirs: { borderBottomLeftRadius: 6 },
  theirsJoined: { borderTopLeftRadius: 6 },
  lantern: { borderWidth: 1.5, borderColor: LANTERN, boxShadow: `0 0 16px ${LANTERN}8C` },
  bare: { backgroundColor: 'transparent', paddingHorizontal: 0, paddingVertical: 0 },
  pictures: { marginHorizontal: -BESIDE_PICTURES },
  last: { marginBottom: -4 },
  deleted: { fontStyle: 'italic' },
});
