/*
 * Draws whichever panel the owner of `open` asks for, or nothing when that is null. The owner
 * holds what is open, while this keeps only the scheduled message whose time is being changed.
 * Picking a message closes the panel before the chat jumps to it, and picking a time closes or
 * steps back before the request goes out.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ScheduledMessage } from '@/core/records';
import { BottomSheet } from '@/ui/BottomSheet';
import { PinsSheet } from './pins/PinsSheet';
import { ScheduledSheet } from './scheduled/ScheduledSheet';
import { SendLaterSheet } from './scheduled/SendLaterSheet';
import { changeScheduled, sendLater } from './scheduled/scheduled';
import { useScheduledWork } from './scheduled/useScheduledWork';
import { SearchPanel } from './search/SearchPanel';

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
  // Held up here because the list is unmounted while a new time is picked, and the change starts
  // from there.
  const work = useScheduledWork();
  // While set, the scheduled sheet shows the time picker in place of the list, and closing it
  // leads back to the list first.
  const [retimed, setRetimed] = useState<ScheduledMessage | null>(null);
  const backToList = () => setRetimed(null);

  const jump = (messageId: string) => {
    onClose();
    onJump(messageId);
  };

  if (open === 'search') {
    return (
      <View style={StyleSheet.absoluteFill}>
        <SearchPanel chatId={chatId} onPick={jump} onClose={onClose} />
      </View>
    );
  }
  if (open === 'pins') {
    return (
      <BottomSheet label="Pinned messages" onClose={onClose}>
        <PinsSheet chatId={chatId} onJump={jump} />
      </BottomSheet>
    );
  }
  if (open === 'scheduled') {
    return (
      <BottomSheet
        keeps={retimed !== null}
        label="Scheduled messages"
        onClose={retimed ? backToList : onClose}
      >
        {retimed ? (
          <SendLaterSheet
            preview={retimed.body}
            onPick={(at) => {
              // Clearing the state first is fine: `retimed` in this closure is still the message
              // that was picked.
              backToList();
              const sendAt = new Date(at).toISOString();
              work.run(retimed.id, () => changeScheduled(chatId, retimed.id, { sendAt }));
            }}
          />
        ) : (
          <ScheduledSheet chatId={chatId} work={work} onRetime={setRetimed} />
        )}
      </BottomSheet>
    );
  }
  // The named panels are dealt with above, so what remains is null or a text to send later.
  return (
    open && (
      <BottomSheet keeps label="Send later" onClose={onClose}>
        <SendLaterSheet
          preview={open.later}
          onPick={(at) => {
            // `open.later` is still the text of this drawing, even though the owner has just been
            // told to close.
            onClose();
            sendLater(chatId, open.later, at);
          }}
        />
      </BottomSheet>
    )
  );
}
