import { BottomSheet } from '@/ui/BottomSheet';
import { Later } from '@/ui/Later';
import { useNewPoll } from './sheets';

const loadNewPoll = () => import('./NewPoll');

/** Draws the sheets that the plus menu opens. */
export function PlusSheets() {
  const poll = useNewPoll((s) => s.pending);
  return (
    poll && (
      <BottomSheet label="New poll" onClose={poll.answer}>
        <Later load={loadNewPoll}>
          {({ NewPoll }) => <NewPoll chatId={poll.question} onDone={poll.answer} />}
        </Later>
      </BottomSheet>
    )
  );
}
