import { StyleSheet, View } from 'react-native';
import { BottomSheet } from '@/ui/BottomSheet';
import { Later } from '@/ui/Later';
import { useOnNextScreen } from '@/ui/useOnNextScreen';
import { loadGifSheet, useGifs, useNewPoll } from './sheets';

const loadNewPoll = () => import('./NewPoll');

/** Draws the sheets that the plus menu opens. */
export function PlusSheets() {
  const poll = useNewPoll((s) => s.pending);
  const gifs = useGifs((s) => s.pending);
  // A GIF is chosen for the chat that can be seen behind the sheet.
  useOnNextScreen(() => useGifs.getState().pending?.answer(null));
  return (
    <>
      {poll && (
        <BottomSheet label="New poll" onClose={poll.answer}>
          <Later load={loadNewPoll}>
            {({ NewPoll }) => <NewPoll chatId={poll.question} onDone={poll.answer} />}
          </Later>
        </BottomSheet>
      )}
      {gifs && (
        <BottomSheet label="GIFs and stickers" onClose={() => gifs.answer(null)}>
          <View style={styles.gifs}>
            <Later load={loadGifSheet}>{({ GifSheet }) => <GifSheet onPick={gifs.answer} />}</Later>
          </View>
        </BottomSheet>
      )}
    </>
  );
}

const styles = StyleSheet.create({ gifs: { height: 520, flexShrink: 1 } });
