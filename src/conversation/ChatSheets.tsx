import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ScheduledMessage } from '@/core/records';
import { BottomSheet } from '@/ui/BottomSheet';
import { Later, loadAhead } from '@/ui/Later';
import { Screen } from '@/ui/Screen';
import { changeScheduled, sendLater } from './scheduled/scheduled';
import { useScheduledWork } from './scheduled/useScheduledWork';

const loadSearch = () => import('./search/SearchPanel');
const loadPins = () => import('./pins/PinsSheet');
const loadScheduled = () => import('./scheduled/ScheduledSheet');
const loadSendLater = () => import('./scheduled/SendLaterSheet');

/** A text stands for the question when to send it. */
export type ChatSheet = 'search' | 'pins' | 'scheduled' | { later: string } | null;

type Props = {
  chatId: string;
  open: ChatSheet;
  onClose: () => void;
  onJump: (messageId: string) => void;
};

/**
 * What one opens around a chat: its search, its pins, and what I send there later. The search lies over the screen's
 * part that this stands in, which has to be `Reachable`.
 */
export function ChatSheets({ chatId, open, onClose, onJump }: Props) {
  const work = useScheduledWork(chatId);
  const [retimed, setRetimed] = useState<ScheduledMessage | null>(null);
  const backToList = () => setRetimed(null);
  // The keyboard comes back to the field only if it went straight from there into the search.
  useEffect(() => loadAhead(loadSearch), []);

  const jump = (messageId: string) => {
    onClose();
    onJump(messageId);
  };

  if (open === 'search') {
    return (
      <View style={StyleSheet.absoluteFill}>
        <Later
          load={loadSearch}
          frame={(meanwhile) => (
            <Screen title="Search this chat" scroll={false} onBack={onClose}>
              {meanwhile}
            </Screen>
          )}
        >
          {({ SearchPanel }) => <SearchPanel chatId={chatId} onPick={jump} onClose={onClose} />}
        </Later>
      </View>
    );
  }
  if (open === 'pins') {
    return (
      <BottomSheet label="Pinned messages" onClose={onClose}>
        <Later load={loadPins}>{({ PinsSheet }) => <PinsSheet chatId={chatId} onJump={jump} />}</Later>
      </BottomSheet>
    );
  }
  if (open === 'scheduled') {
    return (
      <BottomSheet label="Scheduled messages" onClose={retimed ? backToList : onClose}>
        {retimed ? (
          <Later load={loadSendLater}>
            {({ SendLaterSheet }) => (
              <SendLaterSheet
                preview={retimed.body}
                onPick={(at) => {
                  backToList();
                  const sendAt = new Date(at).toISOString();
                  work.run(retimed.id, () => changeScheduled(chatId, retimed.id, { sendAt }));
                }}
              />
            )}
          </Later>
        ) : (
          <Later load={loadScheduled}>
            {({ ScheduledSheet }) => <ScheduledSheet chatId={chatId} work={work} onRetime={setRetimed} />}
          </Later>
        )}
      </BottomSheet>
    );
  }
  return (
    open && (
      <BottomSheet label="Send later" onClose={onClose}>
        <Later load={loadSendLater}>
          {({ SendLaterSheet }) => (
            <SendLaterSheet
              preview={open.later}
              onPick={(at) => {
                onClose();
                sendLater(chatId, open.later, at);
              }}
            />
          )}
        </Later>
      </BottomSheet>
    )
  );
}
