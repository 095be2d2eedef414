/*
 * Shows unsent text of a chat, cut to three lines, with a way to copy it in full and one to delete
 * it after a further question.
 */
import { StyleSheet, View } from 'react-native';
import { allWords, deleteWords, useWriting, writingIn } from '@/core/stores/writing';
import { Button, IconButton, Text } from '@/ui/controls';
import { chooseFrom } from '@/ui/overlays';
import { useCopy } from '@/ui/useCopy';

/** Stands where I may not write any more, as long as that lasts: what I had begun there. */
export function BegunWords({ chatId }: { chatId: string }) {
  // Where the store holds nothing for this chat, writingIn is asked instead.
  const words = allWords(useWriting((s) => s[chatId]) ?? writingIn(chatId));
  const { copied, copy } = useCopy();
  const askToDelete = async () => {
    const choice = await chooseFrom([{ key: 'discard', label: 'Delete it', icon: 'trash', danger: true }]);
    // Closing the menu without a choice keeps the text.
    if (choice) deleteWords(chatId);
  };
  // With no words left, this is false and React draws nothing, so the line goes away once they are
  // deleted.
  return (
    words !== '' && (
      <View style={styles.line}>
        <Text size={14} tone="ink2" numberOfLines={3} style={styles.words}>
          {`Not sent: ${words}`}
        </Text>
        <Button compact kind="ghost" label={copied ? 'Copied' : 'Copy'} onPress={() => copy(words)} />
        <IconButton name="trash" label="Delete unsent text" size={18} box={44} onPress={askToDelete} />
      </View>
    )
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingTop: 6, paddingHorizontal: 16 },
  words: { flex: 1, minWidth: 0 },
});
