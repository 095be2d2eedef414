import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import { wordsToSend } from '@/core/stores/writing';
import { useWritingLine } from '@/core/stores/writingLine';
import { useTypingElsewhere } from '@/platform/typing';
import { TextBox } from '@/ui/controls';
import { SendButton } from './SendButton';

type Props = {
  chatId: string;
  placeholder: string;
  label: string;
  /** One came here to write: what is typed while no field has the keyboard is for this one. */
  takesLetters?: boolean;
  autoFocus?: boolean;
  onFocus?: () => void;
  onBlur?: () => void;
  onSent?: () => void;
};

/** A field of one line and its button, where a chat is only looked into. */
export function WritingLine(props: Props) {
  const { chatId, placeholder, label, takesLetters, autoFocus, onFocus, onBlur, onSent } = props;
  const { send, field } = useWritingLine(chatId, onSent);
  const id = useId();
  useTypingElsewhere(id);
  return (
    <View style={styles.row}>
      <TextBox
        {...field}
        nativeID={takesLetters ? id : undefined}
        autoFocus={autoFocus}
        placeholder={placeholder}
        accessibilityLabel={label}
        onFocus={() => {
          field.onFocus();
          onFocus?.();
        }}
        onBlur={onBlur}
        boxStyle={styles.box}
        style={styles.input}
      />
      <SendButton editing={false} empty={!wordsToSend(field.value)} onPress={send} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  box: { flex: 1, minWidth: 0, minHeight: 44, borderRadius: 22 },
  input: { minHeight: 40 },
});
