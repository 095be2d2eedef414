import { StyleSheet, View } from 'react-native';
import { firstNameOf } from '@/core/format';
import { openCallChat } from '@/navigation';
import { useCall } from '../engine/useCall';
import { NewLines } from '../watch/NewLines';
import { sharing, useCallChat, useMyId, usePersonOf } from './callFacts';
import { useCallSpace } from './useCallSpace';

/**
 * What is written in the call's chat, over the people of the call: it stands nowhere else on their screens. A press leads
 * to the chat.
 */
export function WordsInPassing() {
  const chatId = useCall((s) => s.call?.conversationId);
  const meId = useMyId();
  const personOf = usePersonOf();
  const { left } = useCallSpace().insets;
  const foot = useFoot();
  if (!chatId || !meId) return null;
  return (
    <View pointerEvents="box-none" style={[styles.place, { bottom: foot, left: 16 + left }]}>
      <NewLines
        key={chatId}
        chatId={chatId}
        meId={meId}
        nameOf={(id) => firstNameOf(personOf(id))}
        onPress={() => openCallChat(chatId)}
      />
    </View>
  );
}

/**
 * Above the banner that counts down, or what is said of the only other one, or of a screen that fills the window. A group
 * leaves room below its tiles.
 */
function useFoot() {
  const { bottom, landscape } = useCallSpace();
  const isEnding = useCall((s) => Boolean(s.call?.soloEndsAt));
  const isGroup = useCallChat()?.kind === 'group';
  const isShared = useCall((s) => Boolean(sharing(s.tiles)));
  if (isEnding) return bottom + 84;
  if (!isGroup || (landscape && isShared)) return bottom + 44;
  return landscape ? bottom + 8 : bottom - 36;
}

const styles = StyleSheet.create({
  place: { position: 'absolute', maxWidth: '80%' },
});
