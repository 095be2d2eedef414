import { useState } from 'react';
import { BottomSheet } from './BottomSheet';
import { EmojiPicker } from './emoji/EmojiPicker';
import { Report } from './Report';
import { type ReportTarget, reportTitle, useEmojiRequest, useReportRequest } from './sheets';
import { WhereAsked } from './WhereAsked';

/** Draws the emoji picker and the report sheet that `pickEmoji` and `openReport` ask for. */
export function SheetHost() {
  const emoji = useEmojiRequest((s) => s.pending);
  const report = useReportRequest((s) => s.pending);
  return (
    <>
      {emoji && (
        <BottomSheet label="Emoji" onClose={() => emoji.answer(null)}>
          <EmojiPicker onDone={emoji.answer} />
        </BottomSheet>
      )}
      {report && (
        <WhereAsked asked={report} onGone={() => report.answer(false)}>
          <ReportSheet target={report.question} onDone={report.answer} />
        </WhereAsked>
      )}
    </>
  );
}

function ReportSheet({ target, onDone }: { target: ReportTarget; onDone: (sent: boolean) => void }) {
  const [sent, setSent] = useState(false);
  const close = () => onDone(sent);
  return (
    <BottomSheet keeps label={reportTitle(target)} onClose={close}>
      <Report target={target} onSent={() => setSent(true)} onClose={close} />
    </BottomSheet>
  );
}
