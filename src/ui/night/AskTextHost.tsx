import { useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { Text, webNoOutline } from '../controls';
import { font } from '../theme';
import { answerAsk, type TextPrompt, useAskText } from './askText';
import { NightButton } from './NightButton';
import { NightModal } from './NightModal';
import { N } from './palette';

/** Draws what `askText` and `askPassword` ask. */
export function AskTextHost() {
  const ask = useAskText((s) => s.ask);
  // The sheet keeps its text while it slides away.
  const [last, setLast] = useState(ask);
  if (ask && ask !== last) setLast(ask);
  if (!last) return null;
  return (
    <NightModal
      fit
      top={80}
      visible={ask !== null}
      accessibilityLabel={last.title}
      onClose={() => answerAsk(last, null)}
    >
      <Prompt key={last.id} ask={last} />
    </NightModal>
  );
}

function Prompt({ ask }: { ask: TextPrompt }) {
  const [text, setText] = useState(ask.initial);
  const answer = () => answerAsk(ask, text);
  return (
    <View style={styles.column}>
      <Text display size={20} accessibilityRole="header">
        {ask.title}
      </Text>
      <TextInput
        autoFocus
        value={text}
        onChangeText={setText}
        placeholder={ask.placeholder}
        placeholderTextColor={N.faint}
        selectionColor={N.amber}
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
        style={[styles.input, webNoOutline]}
      />
      <View style={styles.buttons}>
        <NightButton
          kind="outline"
          label="Cancel"
          onPress={() => answerAsk(ask, null)}
          style={styles.button}
        />
        <NightButton label="OK" onPress={answer} style={styles.button} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 14, paddingBottom: 8 },
  input: {
    height: 48,
    paddingHorizontal: 14,
    paddingVertical: 0,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: N.amber,
    backgroundColor: N.bg,
    color: N.ink,
    fontFamily: font.bodyMedium,
    fontSize: 16,
  },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});
