/*
 * Draws a column of buttons that each open one dialog, chooser or sheet and wait for it to end.
 * What comes back is turned into text and kept in one shared state, so the line on top shows the
 * result of whichever finished last. Nothing is done with an answer beyond showing it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, Text } from '../controls';
import { chooseFrom, confirm, inform } from '../overlays';
import { openReport, pickEmoji } from '../sheets';

const ASK = {
  title: 'Leave this group?',
  message: 'You can come back when somebody invites you again.',
  confirmLabel: 'Leave',
  danger: true,
};

export function Overlays() {
  const [answer, setAnswer] = useState('nothing yet');
  // Rows with an icon, a detail, a check, a swatch and a danger mark stand in one list, so one
  // press shows them together. The answer is written as JSON: a string then stands in quotes and
  // can't be mistaken for null.
  const choose = () =>
    chooseFrom(
      [
        { key: '1h', label: 'For 1 hour', icon: 'clock' },
        { key: '8h', label: 'For 8 hours', detail: 'Until tomorrow morning', icon: 'moon', checked: true },
        { key: '', label: 'Violet', swatch: '#8B3FD9' },
        { key: 'delete', label: 'Delete chat', icon: 'trash', danger: true },
      ],
      'Mute',
    );
  return (
    <View style={styles.column}>
      <Text>Answer: {answer}</Text>
      <Button
        compact
        kind="secondary"
        label="Confirm"
        onPress={async () => setAnswer(String(await confirm(ASK)))}
      />
      <Button
        compact
        kind="secondary"
        label="Inform"
        onPress={async () => {
          // Awaited, so that "informed" appears only after the notice's promise has resolved, not
          // as it opens.
          await inform("Couldn't pin it", 'Try again in a moment.');
          setAnswer('informed');
        }}
      />
      <Button
        compact
        kind="secondary"
        label="Choose"
        onPress={async () => setAnswer(JSON.stringify(await choose()))}
      />
      <Button
        compact
        kind="secondary"
        label="Emoji"
        onPress={async () => setAnswer(String(await pickEmoji()))}
      />
      <Button
        compact
        kind="secondary"
        label="Report"
        onPress={async () => setAnswer(String(await openReport({ userId: 'x', name: 'Maya Lindqvist' })))}
      />
    </View>
  );
}

const styles = StyleSheet.create({ column: { gap: 10, paddingHorizontal: 20 } });
