import { StyleSheet, View } from 'react-native';
import { BottomSheet } from '@/ui/BottomSheet';
import { useOnNextScreen } from '@/ui/front';
import { AllAsked } from '@/ui/WhereAsked';
import { GifSheet } from '../gifs/GifSheet';
import { NewPoll } from './NewPoll';
import { useGifs, useNewPoll } from './sheets';

/** Draws the sheets that the plus menu opens. */
export function PlusSheets() {
  const polls = useNewPoll();
  const gifs = useGifs((s) => s.pending);
  // A GIF is chosen for the chat that can be seen behind the sheet.
  useOnNextScreen(() => useGifs.getState().pending?.answer(null));
  return (
    <>
      <AllAsked of={polls} none={undefined}>
        {({ question, answer }) => (
          <BottomSheet keeps label="New poll" onClose={answer}>
            <NewPoll chatId={question} onDone={answer} />
          </BottomSheet>
        )}
      </AllAsked>
      {gifs && (
        <BottomSheet label="GIFs and stickers" onClose={() => gifs.answer(null)}>
          <View style={styles.gifs}>
            <GifSheet onPick={gifs.answer} />
          </View>
        </BottomSheet>
      )}
    </>
  );
}

const styles = StyleSheet.create({ gifs: { height: 520, flexShrink: 1 } });
