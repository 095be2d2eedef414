/*
 * Shows the pending question as a sheet with one text field and passes the outcome back to whoever
 * asked. OK or the keyboard's done key goes through `submitText`, while Cancel or closing the
 * sheet answers null. The text lives in the prompt alone until it is submitted.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls';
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
  // What is drawn comes from `shown`, but `visible` follows `pending` itself: the sheet is told to
  // close at once when `pending` turns null, even if `shown` still holds the question.
  const shown = useLastShown(pending);
  return (
    <AllAsked of={{ pending: shown, waiting }} none={null}>
      {(asked) => <Prompt asked={asked} visible={pending !== null} />}
    </AllAsked>
  );
}

function Prompt({ asked, visible }: { asked: AskedText; visible: boolean }) {
  const { question: ask, answer } = asked;
  const { title, initial = '', secure } = ask;
  // `initial` counts only when the prompt mounts; a later change of it would not replace what has
  // been typed. The same value serves below to tell whether anything is unsaved, so an untouched
  // text doesn't count, nor does one that was changed and put back.
  const [text, setText] = useState(initial);
  const { busy, run } = useBusy();
  // Shared by the button and the done key, so both go through the same `run`, and `busy` shows on
  // the button whichever was used.
  const submit = () => run(() => submitText(asked, text));
  // Null stands for no answer. An empty text is something else: it still goes to `submitText` when
  // OK is pressed.
  const cancel = () => answer(null);
  return (
    <NightModal
      // A password is soon typed again.
      unsaved={!secure && text !== initial}
      fit
      top={80}
      visible={visible}
      accessibilityLabel={title}
      onClose={cancel}
    >
      <View style={styles.column}>
        <Text display size={20} accessibilityRole="header">
          {title}
        </Text>
        <NightField
          autoFocus
          max={ask.max}
          value={text}
          onChangeText={setText}
          placeholder={ask.placeholder}
          accessibilityLabel={title}
          returnKeyType="done"
          onSubmitEditing={submit}
          blurOnSubmit={false}
          {...(secure && {
            secureTextEntry: true,
            autoCapitalize: 'none',
            autoCorrect: false,
            autoComplete: 'current-password',
            textContentType: 'password',
          })}
        />
        <View style={styles.buttons}>
          <NightButton kind="outline" label="Cancel" onPress={cancel} style={styles.button} />
          <NightButton label="OK" busy={busy} onPress={submit} style={styles.button} />
        </View>
      </View>
    </NightModal>
  );
}

const styles = StyleSheet.create({
  column: { gap: 14, paddingBottom: 8 },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});
