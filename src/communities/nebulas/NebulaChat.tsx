import { useIsFocused } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { type ChatSheet, ChatSheets } from '@/conversation/ChatSheets';
import type { MessageListHandle } from '@/conversation/MessageList';
import { usePins } from '@/conversation/pins/usePins';
import { ReconnectingStrip } from '@/conversation/ReconnectingStrip';
import { openThread } from '@/navigation';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { useKeyCommand } from '@/ui/keyCommands';
import { N } from '@/ui/night/palette';
import { Reachable } from '@/ui/Reachable';
import { pressButton } from './bots';
import { FlingToMembers } from './FlingToMembers';
import { openMessageMenu } from './messageMenu';
import { NebulaBeginning } from './NebulaBeginning';
import { NebulaChatHeader } from './NebulaChatHeader';
import { NebulaComposer } from './NebulaComposer';
import { NebulaMessages } from './NebulaMessages';
import type { NebulaProps } from './NebulaView';
import { NewSincePill } from './NewSince';
import { PinsChip } from './PinsChip';
import { useCantPost } from './useCantPost';
import { useEntryJump } from './useEntryJump';
import { useNebulaChat } from './useNebulaChat';
import { useNewSince } from './useNewSince';
import { VoiceDropIn } from './VoiceDropIn';

/** The talk of a text nebula. */
export function NebulaChat({ c, n, wide }: NebulaProps) {
  const { bottom } = useSafeAreaInsets();
  const isInFront = useIsFocused();
  const { conversationId: chatId, name } = n;
  const newSince = useNewSince(c.id, n);

  const list = useRef<MessageListHandle>(null);
  const jumpTo = (messageId: string) => list.current?.jumpTo(messageId);
  useEntryJump(n, isInFront, jumpTo);
  const [sheet, setSheet] = useState<ChatSheet>(null);
  const { pins } = usePins(chatId);
  const block = useCantPost(c, n);
  const isSearching = sheet === 'search';
  useNebulaChat(c.id, n, isInFront, isSearching);
  useKeyCommand('find', () => setSheet('search'), isInFront && !isSearching);
  return (
    <AboveKeyboard style={[styles.fill, styles.ground, { paddingBottom: bottom }]}>
      <Reachable when={!isSearching} style={styles.fill}>
        <NebulaChatHeader
          c={c}
          n={n}
          wide={wide}
          pins={<PinsChip count={pins.length} onPress={() => setSheet('pins')} />}
        />
        <ReconnectingStrip night />
        <FlingToMembers cid={c.id} when={!wide}>
          <NebulaMessages
            constellationId={c.id}
            chatId={chatId}
            name={name}
            canAct={block === null}
            list={list}
            onSelect={openMessageMenu}
            onButton={(message, buttonId) => pressButton(c.id, message, buttonId)}
            onTrail={(tid) => openThread({ cid: c.id, nid: n.id, tid })}
            beginning={<NebulaBeginning c={c} n={n} />}
            end={<VoiceDropIn c={c} chatId={chatId} />}
            newSince={newSince}
          />
          {newSince.info && !newSince.isReached && (
            <NewSincePill
              info={newSince.info}
              onJump={async () => {
                const first = await newSince.findFirst();
                if (first) jumpTo(first);
              }}
              onMarkRead={newSince.forget}
            />
          )}
        </FlingToMembers>
        <NebulaComposer c={c} n={n} block={block} onOpen={setSheet} />
      </Reachable>
      <ChatSheets chatId={chatId} open={sheet} onClose={() => setSheet(null)} onJump={jumpTo} />
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, ground: { backgroundColor: N.bg } });
