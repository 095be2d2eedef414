import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls';
import { useUnsaved } from '../unsavedForms';
import { useBusy } from '../useBusy';
import { AllAsked } from '../WhereAsked';
import { type AskedText, submitText, useAskText } from './askText';
import { NightButton } from './NightButton';
import { NightField } from './NightField';
import { NightModal } from './NightModal';
import { useLastShown } from './sheetMotion';

/** Draws what `askText` and `askPassword` ask. */
export function AskTextHost() {
  const { pending, waiting } = useAskText();
  const shown = useLastShown(pending);
  return (
    <AllAsked of={{ pending: shown, waiting }} none={null}>
      {(asked) => (
        <NightModal
          keeps
          fit
          top={80}
          visible={pending !== null}
          accessibilityLabel={asked.question.title}
          onClose={() => asked.answer(null)}
        >
          <Prompt asked={asked} />
        </NightModal>
      )}
    </AllAsked>
  );
}

function Prompt({ asked }: { asked: AskedText }) {
  const { question: ask, answer } = asked;
  const [text, setText] = useState(ask.initial ?? '');
  const { busy, run } = useBusy();
  useUnsaved(text !== (ask.initial ?? ''));
  const submit = () => run(() => submitText(asked, text));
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
        onSubmitEditing={submit}
        blurOnSubmit={false}
        {...(ask.secure && {
          secureTextEntry: true,
          autoCapitalize: 'none',
          autoCorrect: false,
          autoComplete: 'current-password',
          textContentType: 'password',
        })}
      />
      <View style={styles.buttons}>
        <NightButton kind="outline" label="Cancel" onPress={() => answer(null)} style={styles.button} />
        <NightButton label="OK" busy={busy} onPress={submit} style={styles.button} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 14, paddingBottom: 8 },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});
