/*
 * Draws the inside of a nebula message: its words, cards, bot buttons and the chip of its trail.
 * NebulaContent settles deletion first, then looks for a card that takes the whole place; without
 * one, Said stacks the parts and leaves the words to Body. Body draws either large plain text or
 * formatted text, whose plain runs pass through groupRun so that mentions and links get marked.
 * Handlers come from the surroundings, and a chip or a button row without its handler isn't drawn.
 */
import { Text as PlainText, StyleSheet, View } from 'react-native';
import type { Message } from '@/core/records';
import { hexA } from '@/rules';
import { liveAlertBody } from '@/rules/liveAlerts';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { N } from '@/ui/night/palette';
import { font, type Palette, useTheme } from '@/ui/theme';
import { cardsOf } from '../cardKinds';
import { type CardProps, cardsAt, isLarge } from '../cards';
import { Formatted, type TextLook } from '../Formatted';
import { ForwardedLabel } from '../ForwardedLabel';
import { useSurroundings } from '../surroundings';
import { BotButtons } from './BotButtons';
import { groupRun, useMentionedGroups } from './groupRun';
import { LiveAlertCard } from './LiveAlertCard';
import { TrailChip } from './TrailChip';

type Props = { message: Message; onLongPress: () => void };

/** What a message says and carries. */
export function NebulaContent({ message, onLongPress }: Props) {
  // Read before the early return, so that the hooks run in the same order when a message on screen
  // gets deleted.
  const { onTrail } = useSurroundings();
  if (message.deleted) return <Deleted />;
  const { thread } = message;
  const card = { message, mine: false, onLongPress };
  // The order decides: when cards of both places exist, only those of 'alone' are drawn. Undefined
  // means that neither place has any, and the message falls to Said.
  const whole = (['alone', 'instead'] as const).find((place) => cardsOf(message, place).length > 0);
  return (
    <>
      {whole ? cardsAt(whole, card) : <Said {...card} />}
      {thread && onTrail && <TrailChip thread={thread} onPress={() => onTrail(thread.id)} />}
      {cardsAt('under', card)}
    </>
  );
}

function Said(card: CardProps) {
  const { onButton } = useSurroundings();
  const { message, onLongPress } = card;
  const { body, liveCard, buttons } = message;
  // A live card takes the place of the cards below. The double negation keeps an empty button list
  // from yielding the number 0, which React Native can't draw outside a Text.
  return (
    <>
      {cardsAt('above', card)}
      {body !== '' && <Body message={message} onLongPress={onLongPress} />}
      {liveCard ? <LiveAlertCard message={message} card={liveCard} /> : cardsAt('below', card)}
      {!!buttons?.length && onButton && (
        <BotButtons buttons={buttons} onPress={(buttonId) => onButton(message, buttonId)} />
      )}
    </>
  );
}

const Deleted = () => (
  <View style={styles.deleted}>
    <Icon name="trash" size={14} color={N.faint} />
    <Text size={14} tone="faint" style={styles.gone}>
      Message deleted
    </Text>
  </View>
);

/**
 * Only the ink and the link colour follow the theme; the other grounds are fixed.
 */
const lookIn = ({ ink, accentText }: Palette): TextLook => ({
  size: 15,
  ink,
  link: accentText,
  quoteLine: 'rgba(245,237,230,0.25)',
  quoteInk: ink,
  inlineCodeBg: 'rgba(255,255,255,0.09)',
  spoilerBg: '#F5EDE6',
});

const mention = { fontFamily: font.bodyBold, color: N.tag, backgroundColor: hexA(N.amber, 0.14) };
/**
 * Spread from the common mention, so that only the ground differs: twice as strong, 0.28 against
 * 0.14.
 */
const mentionOfMe = { ...mention, backgroundColor: hexA(N.amber, 0.28) };

function Body({ message, onLongPress }: Props) {
  const { c } = useTheme();
  const look = lookIn(c);
  const { meId, members } = useSurroundings();
  const { forwarded, liveCard } = message;
  // The live card needs the message's own body to work out the words left beside it. The choice of
  // the large look still goes by the whole message, not by this text.
  const body = liveCard ? liveAlertBody(message.body, liveCard) : message.body;
  const groups = useMentionedGroups(message);
  return (
    <>
      {forwarded && <ForwardedLabel forwarded={forwarded} color={c.muted} />}
      {isLarge(message) ? (
        <PlainText selectable={false} style={styles.large}>
          {body}
        </PlainText>
      ) : (
        <Formatted
          text={body}
          look={look}
          onLongPress={onLongPress}
          renderPlain={(run, prefix) =>
            groupRun(run, prefix, groups, {
              members,
              // Picks the stronger ground when the mentioned member is the viewer.
              mention: ({ id }) => (id === meId ? mentionOfMe : mention),
              roomy: true,
              link: look.link,
              onLongPress,
            })
          }
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  large: { fontSize: 40, lineHeight: 48 },
  deleted: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: N.line2,
    borderRadius: 10,
  },
  gone: { fontStyle: 'italic' },
});
