import { EmojiPicker } from './emoji/EmojiPicker';
import { useTopHost } from './overlays';
import { ReportSheet } from './ReportSheet';
import { useEmojiRequest, useReportRequest } from './sheets';

/** Draws the emoji picker and the report sheet that `pickEmoji` and `openReport` ask for. */
export function SheetHost() {
  const draws = useTopHost('sheets');
  const emoji = useEmojiRequest((s) => s.pending);
  const report = useReportRequest((s) => s.pending);
  if (!draws) return null;
  return (
    <>
      {emoji && <EmojiPicker onDone={emoji.answer} />}
      {report && <ReportSheet target={report.question} onDone={report.answer} />}
    </>
  );
}
