import { StyleSheet, View } from 'react-native';
import { allWords, useWriting, writingIn } from '@/core/stores/writing';
import { Button, Text } from '@/ui/controls';
import { useCopy } from '@/ui/useCopy';

/** Stands where I may not write any more, as long as that lasts: what I had begun there. */
export function BegunWords({ chatId }: { chatId: string }) {
  const words = allWords(useWriting((s) => s[chatId]) ?? writingIn(chatId));
  const { copied, copy } = useCopy();
  return (
    words !== '' && (
      <View style={styles.line}>
        <Text size={14} tone="ink2" numberOfLines={3} style={styles.words}>
          {`Not sent: ${words}`}
        </Text>
        <Button compact kind="ghost" label={copied ? 'Copied' : 'Copy'} onPress={() => copy(words)} />
      </View>
    )
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingTop: 6, paddingHorizontal: 16 },
  words: { flex: 1, minWidth: 0 },
});
