import { EmojiPicker } from './emoji/EmojiPicker';
import { ReportSheet } from './ReportSheet';
import { useEmojiRequest, useReportRequest } from './sheets';

/** Draws the emoji picker and the report sheet that `pickEmoji` and `openReport` ask for. */
export function SheetHost() {
  const emoji = useEmojiRequest((s) => s.pending);
  const report = useReportRequest((s) => s.pending);
  return (
    <>
      {emoji && <EmojiPicker onDone={emoji.answer} />}
      {report && <ReportSheet target={report.question} onDone={report.answer} />}
    </>
  );
}
