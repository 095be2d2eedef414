import type { ComponentProps } from 'react';
import { sendTyping } from '@/core/live/connection';
import { BegunWords } from './BegunWords';
import type { ChatSheet } from './ChatSheets';
import { Composer } from './composer/Composer';
import { LanternBar } from './composer/LanternBar';
import { ScheduledStrip } from './scheduled/ScheduledStrip';
import { useScheduled } from './scheduled/scheduled';
import { DropArea } from './uploads/DropArea';
import { useFilesOf } from './uploads/tray';
import { UploadTray } from './uploads/UploadTray';
import { useUploads } from './uploads/useUploads';
import { RecordButton } from './voice/RecordButton';
import { useVoice } from './voice/useVoice';
import { VoiceRecorderBar } from './voice/VoiceRecorderBar';
import { WaitingNotes } from './voice/WaitingNotes';

type Props = Pick<
  ComponentProps<typeof Composer>,
  'chatId' | 'placeholder' | 'people' | 'mentionable' | 'groups' | 'commands' | 'onSend' | 'onAttach'
> & {
  onOpen: (sheet: ChatSheet) => void;
};

/**
 * Writes into any chat, with files, voice notes and messages to send later. It stands at the end of the screen's
 * part that takes dropped files.
 */
export function ChatComposer({ onOpen, ...props }: Props) {
  const { chatId } = props;
  const uploads = useUploads(chatId);
  const voice = useVoice(chatId);
  return (
    <>
      <Composer
        {...props}
        onTyping={() => sendTyping(chatId)}
        topSlot={
          <>
            <Scheduled chatId={chatId} onOpen={onOpen} />
            <WaitingNotes chatId={chatId} />
            <LanternBar chatId={chatId} />
            <UploadTray chatId={chatId} items={uploads} />
          </>
        }
        voice={voice && <VoiceRecorderBar voice={voice} />}
        recordButton={<RecordButton chatId={chatId} voice={voice} />}
        onSendLater={(later) => onOpen({ later })}
      />
      <DropArea chatId={chatId} />
    </>
  );
}

type BegunProps = Pick<Props, 'chatId' | 'onOpen'>;

function Scheduled({ chatId, onOpen }: BegunProps) {
  const { items } = useScheduled(chatId);
  return <ScheduledStrip items={items} onOpen={() => onOpen('scheduled')} />;
}

/** For where I may not write any more: all that I had begun there can still be seen, and copied. */
export const Begun = ({ chatId, onOpen }: BegunProps) => (
  <>
    <Scheduled chatId={chatId} onOpen={onOpen} />
    <BegunWords chatId={chatId} />
    <WaitingNotes chatId={chatId} />
    <UploadTray chatId={chatId} items={useFilesOf(chatId)} />
  </>
);
