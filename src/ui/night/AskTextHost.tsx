import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls';
import { type TextPrompt, useAskText } from './askText';
import { NightButton } from './NightButton';
import { NightField } from './NightField';
import { NightModal } from './NightModal';

/** Draws what `askText` and `askPassword` ask. */
export function AskTextHost() {
  const asked = useAskText((s) => s.pending);
  // The sheet keeps its text while it slides away.
  const [last, setLast] = useState({ asked, count: 0 });
  if (asked && asked !== last.asked) setLast({ asked, count: last.count + 1 });
  if (!last.asked) return null;
  const { question, answer } = last.asked;
  return (
    <NightModal
      fit
      top={80}
      visible={asked !== null}
      accessibilityLabel={question.title}
      onClose={() => answer(null)}
    >
      <Prompt key={last.count} ask={question} onAnswer={answer} />
    </NightModal>
  );
}

type PromptProps = { ask: TextPrompt; onAnswer: (text: string | null) => void };

function Prompt({ ask, onAnswer }: PromptProps) {
  const [text, setText] = useState(ask.initial);
  const answer = () => onAnswer(text);
  return (
    <View style={styles.column}>
      <Text display size={20} accessibilityRole="header">
        {ask.title}
      </Text>
      <NightField
        autoFocus
        max={ask.max}
        value={text}
        onChangeText={setText}
        placeholder={ask.placeholder}
        accessibilityLabel={ask.title}
        returnKeyType="done"
        onSubmitEditing={answer}
        {...(ask.secure && {
          secureTextEntry: true,
          autoCapitalize: 'none',
          autoCorrect: false,
          autoComplete: 'current-password',
          textContentType: 'password',
        })}
      />
      <View style={styles.buttons}>
        <NightButton kind="outline" label="Cancel" onPress={() => onAnswer(null)} style={styles.button} />
        <NightButton label="OK" onPress={answer} style={styles.button} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 14, paddingBottom: 8 },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});
