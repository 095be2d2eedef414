import { StyleSheet, View } from 'react-native';
import { Begun, ChatComposer } from '@/conversation/ChatComposer';
import type { ChatSheet } from '@/conversation/ChatSheets';
import { plusMenu } from '@/conversation/plusMenu/plusMenu';
import { mentionGroupsOf, type PostBlock } from '@/core/roles';
import { useSession } from '@/core/session';
import { N } from '@/ui/night/palette';
import { sendInNebula, useCommands } from './bots';
import { CantPost } from './CantPost';
import type { NebulaProps } from './NebulaView';
import { SharedNotice } from './SharedNotice';
import { RestingComposer, TimeOutBanner } from './TimedOut';

type Props = Pick<NebulaProps, 'c' | 'n'> & {
  block: PostBlock | null;
  onOpen: (sheet: ChatSheet) => void;
};

/** Below the messages: the bar in which I write, or why I can't. */
export function NebulaComposer({ c, n, block, onOpen }: Props) {
  const meId = useSession((s) => s.user?.id ?? '');
  const { conversationId: chatId, name, sharedWith } = n;
  const { timedOutUntil } = c.me;
  const commands = useCommands(c);
  return (
    <>
      {block?.kind === 'timeout' && timedOutUntil && <TimeOutBanner until={timedOutUntil} />}
      <SharedNotice names={sharedWith} />
      {block ? (
        <View style={styles.blocked}>
          <Begun chatId={chatId} onOpen={onOpen} />
          {block.kind === 'timeout' ? <RestingComposer /> : <CantPost block={block} />}
        </View>
      ) : (
        <ChatComposer
          chatId={chatId}
          placeholder={`Message #${name}`}
          people={c.members.flatMap(({ user }) => (user.id === meId ? [] : user))}
          mentionable
          groups={mentionGroupsOf(c, meId)}
          commands={commands}
          onSend={(text) => sendInNebula(c.id, n, text, commands)}
          onAttach={() => plusMenu(chatId, { polls: true, lanterns: false })}
          onOpen={onOpen}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({ blocked: { backgroundColor: N.side } });
