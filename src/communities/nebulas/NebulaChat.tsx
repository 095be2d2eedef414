import { useIsFocused } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ChatComposer } from '@/conversation/ChatComposer';
import { type ChatSheet, ChatSheets } from '@/conversation/ChatSheets';
import type { MessageListHandle } from '@/conversation/MessageList';
import { type MessageActions, pinActions, writingActions } from '@/conversation/messageActions/actions';
import { MessageActionSheet } from '@/conversation/messageActions/MessageActionSheet';
import { usePins } from '@/conversation/pins/usePins';
import { plusMenu } from '@/conversation/plusMenu/plusMenu';
import { ReconnectingStrip } from '@/conversation/ReconnectingStrip';
import type { Message } from '@/core/records';
import { cantPost, mentionGroupsOf } from '@/core/roles';
import { useSession } from '@/core/session';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { useKeyCommand } from '@/ui/keyCommands';
import { N } from '@/ui/night/palette';
import { Reachable } from '@/ui/Reachable';
import { CantPost } from './CantPost';
import { markNebulaRead } from './markNebulaRead';
import { NebulaBeginning } from './NebulaBeginning';
import { NebulaChatHeader } from './NebulaChatHeader';
import { NebulaMessages } from './NebulaMessages';
import type { NebulaProps } from './NebulaView';
import { useNebulaChat } from './useNebulaChat';

/** The talk of a text nebula. */
export function NebulaChat({ c, n, wide }: NebulaProps) {
  const { bottom } = useSafeAreaInsets();
  const isInFront = useIsFocused();
  const meId = useSession((s) => s.user?.id ?? '');
  const { conversationId: chatId, name } = n;
  useNebulaChat(c.id, n, isInFront);

  const list = useRef<MessageListHandle>(null);
  const [selected, setSelected] = useState<Message | null>(null);
  const [sheet, setSheet] = useState<ChatSheet>(null);
  const { canPin, isPinned } = usePins(chatId);
  const block = cantPost(c, n);
  const isSearching = sheet === 'search';
  useKeyCommand('find', () => setSheet('search'), isInFront && !isSearching);
  return (
    <AboveKeyboard style={[styles.fill, { paddingBottom: bottom }]}>
      <Reachable when={!isSearching} style={[styles.fill, styles.ground]}>
        <NebulaChatHeader c={c} n={n} wide={wide} />
        <ReconnectingStrip night />
        <NebulaMessages
          constellationId={c.id}
          chatId={chatId}
          name={name}
          canAct={block === null}
          list={list}
          onSelect={setSelected}
          selected={selected}
          beginning={<NebulaBeginning c={c} n={n} />}
          onLatest={() => markNebulaRead(c.id, n)}
        />
        {block ? (
          <CantPost block={block} />
        ) : (
          <ChatComposer
            chatId={chatId}
            placeholder={`Message #${name}`}
            people={c.members.flatMap(({ user }) => (user.id === meId ? [] : user))}
            mentionable
            groups={mentionGroupsOf(c, meId)}
            onAttach={() => plusMenu(chatId, { polls: true, lanterns: false })}
            onOpen={setSheet}
          />
        )}
      </Reachable>
      <ChatSheets
        chatId={chatId}
        open={sheet}
        onClose={() => setSheet(null)}
        onJump={(messageId) => list.current?.jumpTo(messageId)}
      />
      {selected && (
        <MessageActionSheet
          message={selected}
          canMessage={block === null}
          actions={actions}
          pinned={canPin ? isPinned(selected.id) : undefined}
          onClose={() => setSelected(null)}
        />
      )}
    </AboveKeyboard>
  );
}

const actions: MessageActions = { ...writingActions, ...pinActions };

const styles = StyleSheet.create({ fill: { flex: 1 }, ground: { backgroundColor: N.bg } });
