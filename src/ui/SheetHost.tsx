/*
 * Draws a sheet for as long as its request is pending: closing the emoji sheet answers null, and a
 * report whose screen was left is answered false.
 */
import { BottomSheet } from './BottomSheet';
import { EmojiPicker } from './emoji/EmojiPicker';
import { ReportSheet } from './ReportSheet';
import { useEmojiRequest, useReportRequest } from './sheets';
import { AllAsked } from './WhereAsked';

/** Draws the emoji picker and the report sheet that `pickEmoji` and `openReport` ask for. */
export function SheetHost() {
  const emoji = useEmojiRequest((s) => s.pending);
  // Taken whole, since `AllAsked` draws the older reports in `waiting` too.
  const reports = useReportRequest();
  return (
    <>
      {emoji && (
        <BottomSheet label="Emoji" onClose={() => emoji.answer(null)}>
          <EmojiPicker onDone={emoji.answer} />
        </BottomSheet>
      )}
      <AllAsked of={reports} none={false}>
        {({ question, answer }) => <ReportSheet target={question} onDone={answer} />}
      </AllAsked>
    </>
  );
}
