import { useState } from 'react';
import { BottomSheet } from './BottomSheet';
import { Later } from './Later';
import { type ReportTarget, reportTitle, useEmojiRequest, useReportRequest } from './sheets';

const loadPicker = () => import('./emoji/EmojiPicker');
const loadReport = () => import('./Report');

/** Draws the emoji picker and the report sheet that `pickEmoji` and `openReport` ask for. */
export function SheetHost() {
  const emoji = useEmojiRequest((s) => s.pending);
  const report = useReportRequest((s) => s.pending);
  return (
    <>
      {emoji && (
        <BottomSheet label="Emoji" onClose={() => emoji.answer(null)}>
          <Later load={loadPicker}>{({ EmojiPicker }) => <EmojiPicker onDone={emoji.answer} />}</Later>
        </BottomSheet>
      )}
      {report && <ReportSheet target={report.question} onDone={report.answer} />}
    </>
  );
}

function ReportSheet({ target, onDone }: { target: ReportTarget; onDone: (sent: boolean) => void }) {
  const [sent, setSent] = useState(false);
  const close = () => onDone(sent);
  return (
    <BottomSheet label={reportTitle(target)} onClose={close}>
      <Later load={loadReport}>
        {({ Report }) => <Report target={target} onSent={() => setSent(true)} onClose={close} />}
      </Later>
    </BottomSheet>
  );
}
