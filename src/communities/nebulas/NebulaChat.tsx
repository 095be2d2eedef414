import { useIsFocused } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ChatComposer } from '@/conversation/ChatComposer';
import { type ChatSheet, ChatSheets } from '@/conversation/ChatSheets';
import type { MessageListHandle } from '@/conversation/MessageList';
import { usePins } from '@/conversation/pins/usePins';
import { plusMenu } from '@/conversation/plusMenu/plusMenu';
import { ReconnectingStrip } from '@/conversation/ReconnectingStrip';
import { cantPost, mentionGroupsOf } from '@/core/roles';
import { useSession } from '@/core/session';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { useKeyCommand } from '@/ui/keyCommands';
import { N } from '@/ui/night/palette';
import { Reachable } from '@/ui/Reachable';
import { pressButton, sendInNebula, useCommands } from './bots';
import { CantPost } from './CantPost';
import { markNebulaRead } from './markNebulaRead';
import { openMessageMenu } from './messageMenu';
import { NebulaBeginning } from './NebulaBeginning';
import { NebulaChatHeader } from './NebulaChatHeader';
import { NebulaMessages } from './NebulaMessages';
import type { NebulaProps } from './NebulaView';
import { trailsOf } from './trails';
import { useNebulaChat } from './useNebulaChat';

/** The talk of a text nebula. */
export function NebulaChat({ c, n, wide }: NebulaProps) {
  const { bottom } = useSafeAreaInsets();
  const isInFront = useIsFocused();
  const meId = useSession((s) => s.user?.id ?? '');
  const { conversationId: chatId, name } = n;
  useNebulaChat(c.id, n, isInFront);

  const list = useRef<MessageListHandle>(null);
  const [sheet, setSheet] = useState<ChatSheet>(null);
  // The menu of a message asks what is pinned.
  usePins(chatId);
  const commands = useCommands(c);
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
          onSelect={openMessageMenu}
          onButton={(message, buttonId) => pressButton(c.id, message, buttonId)}
          onTrail={trailsOf(c.id, n.id)}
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
            commands={commands}
            onSend={(text) => sendInNebula(c.id, n, text, commands)}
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
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, ground: { backgroundColor: N.bg } });
