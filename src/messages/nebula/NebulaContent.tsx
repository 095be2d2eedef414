import { Text as PlainText, StyleSheet, View } from 'react-native';
import type { Message } from '@/core/records';
import { hexA } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { N } from '@/ui/night/palette';
import { font } from '@/ui/theme';
import { Cards, cardsOf, isLarge } from '../cards';
import { Formatted, type TextLook } from '../Formatted';
import { ForwardedLabel } from '../ForwardedLabel';
import { plainRun } from '../plainRun';
import { useSurroundings } from '../surroundings';

type Props = { message: Message; onLongPress: () => void };

/** What a message says and carries. */
export function NebulaContent({ message, onLongPress }: Props) {
  if (message.deleted) return <Deleted />;
  const card = { message, mine: false, onLongPress };
  // A poll, a game or a GIF is the whole message.
  for (const place of ['alone', 'instead'] as const) {
    if (cardsOf(message, place).length > 0) return <Cards place={place} {...card} />;
  }
  return (
    <>
      <Cards place="above" {...card} />
      {message.body !== '' && <Body message={message} onLongPress={onLongPress} />}
      <Cards place="below" {...card} />
      <Cards place="under" {...card} />
    </>
  );
}

const Deleted = () => (
  <View style={styles.deleted}>
    <Icon name="trash" size={14} color={N.faint} />
    <Text size={14} style={styles.gone}>
      Message deleted
    </Text>
  </View>
);

const LOOK: TextLook = {
  size: 15,
  ink: N.ink,
  link: N.amber,
  quoteLine: 'rgba(245,237,230,0.25)',
  quoteInk: N.ink,
  inlineCodeBg: 'rgba(255,255,255,0.09)',
  spoilerBg: '#F5EDE6',
};

const mention = { fontFamily: font.bodyBold, color: N.tag, backgroundColor: hexA(N.amber, 0.14) };
const mentionOfMe = { ...mention, backgroundColor: hexA(N.amber, 0.28) };

function Body({ message, onLongPress }: Props) {
  const { meId, members } = useSurroundings();
  const { body, forwarded } = message;
  return (
    <>
      {forwarded && <ForwardedLabel forwarded={forwarded} color={N.muted} />}
      {isLarge(message) ? (
        <PlainText selectable={false} style={styles.large}>
          {body}
        </PlainText>
      ) : (
        <Formatted
          text={body}
          look={LOOK}
          onLongPress={onLongPress}
          renderPlain={(run, prefix) =>
            plainRun(run, prefix, {
              members,
              mention: ({ id }) => (id === meId ? mentionOfMe : mention),
              roomy: true,
              link: LOOK.link,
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
  gone: { color: N.faint, fontStyle: 'italic' },
});
