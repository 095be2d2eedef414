/*
 * Shows a sheet with a title, a line that counts who has joined, a list of people with their
 * state, and two buttons to join by voice or with video. It keeps no state of its own: the list,
 * the busy flag and both callbacks come from whoever opens it, and a press on either button closes
 * the sheet before it joins.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { Avatar } from '@/ui/avatars';
import { BottomSheet } from '@/ui/BottomSheet';
import { Button, Text } from '@/ui/controls';
import { useSheetFoot } from '@/ui/sheetFoot';
import type { CallPerson } from './callPeople';

type Props = {
  title: string;
  people: readonly CallPerson[];
  /**
   * Disables both ways in, while the list stays readable.
   */
  busy: boolean;
  onJoin: (video: boolean) => void;
  onClose: () => void;
};

/** Everybody in a call, and two ways into it. */
export function CallPeopleSheet({ title, people, busy, onJoin, onClose }: Props) {
  const bottom = useSheetFoot();
  // People who are still rung are listed below but not counted: with two joined and one ringing,
  // the line says "2 people are in it" above three rows.
  const count = people.filter(({ state }) => state === 'joined').length;
  // Gives back the handler for a button, so join(false) in the markup starts nothing by itself.
  const join = (video: boolean) => () => {
    onClose();
    onJoin(video);
  };
  return (
    <BottomSheet label={title} onClose={onClose}>
      <View style={[styles.body, { paddingBottom: bottom + 16 }]}>
        <View>
          <Text display size={20} accessibilityRole="header">
            {title}
          </Text>
          <Text tone="muted" size={15}>
            {count === 0
              ? 'Nobody is in it yet'
              : count === 1
                ? '1 person is in it'
                : `${count} people are in it`}
          </Text>
        </View>
        <ScrollView style={styles.list}>
          {people.map(({ person, state }) => (
            <View key={person.id} accessible style={styles.row}>
              <Avatar user={person} size={36} />
              <Text numberOfLines={1} style={styles.name}>
                {person.displayName}
              </Text>
              <Text size={14} weight="bold" tone={state === 'joined' ? 'accent' : 'muted'}>
                {state === 'joined' ? 'In the call' : 'Ringing…'}
              </Text>
            </View>
          ))}
        </ScrollView>
        <Button label="Join" icon="phone" disabled={busy} onPress={join(false)} />
        <Button label="Join with video" icon="video" kind="secondary" disabled={busy} onPress={join(true)} />
      </View>
    </BottomSheet>
  );
}

/**
 * The list grows no further than 360 and shrinks before that in a low window, so that the buttons
 * beneath it stay in reach.
 */
const styles = StyleSheet.create({
  body: { flexShrink: 1, paddingHorizontal: 20, gap: 12 },
  list: { maxHeight: 360, flexGrow: 0, flexShrink: 1 },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { flex: 1 },
});
