/*
 * Shows the everyday controls in one column, each in its main variants, such as busy, disabled,
 * compact or with an error. A few values are held in state so that the controls really respond;
 * the other fields and buttons are left to themselves.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  Badge,
  Button,
  Checkbox,
  Divider,
  Field,
  IconButton,
  Notice,
  SearchBox,
  Spinner,
  Switch,
  Text,
  TextButton,
} from '../controls';
import { TimePicker } from '../TimePicker';

/**
 * The switches and checkboxes all hang on `on`, half of them turned round. With `on` true,
 * "Sounds" is on and "Silence" off; when "Silence" reports true, `on` becomes false and all four
 * change together.
 */
export function Controls() {
  const [on, setOn] = useState(true);
  // The search box shows only what it is given, so its text has to be kept here for typing to be
  // seen.
  const [search, setSearch] = useState('');
  // Hours and minutes as text, with a leading zero in the minutes. The picker hands back its new
  // value in the same place.
  const [time, setTime] = useState('21:05');
  return (
    <View style={styles.column}>
      <Text display weight="bold" size={28}>
        Display bold 28
      </Text>
      <Text display>Display 16</Text>
      <View style={styles.row}>
        {(['ink', 'ink2', 'muted', 'faint', 'accent', 'danger', 'online'] as const).map((tone) => (
          <Text key={tone} tone={tone}>
            {tone}
          </Text>
        ))}
      </View>
      <Button label="Continue" icon="check" />
      <Button label="Continue" busy />
      <Button label="Continue" disabled />
      <View style={styles.row}>
        <Button compact label="Primary" />
        <Button compact kind="secondary" label="Secondary" />
        <Button compact kind="danger" label="Danger" icon="trash" />
        <Button compact kind="ghost" label="Ghost" />
        <TextButton label="Words" onPress={nothing} />
        <TextButton compact label="Small words" onPress={nothing} />
        <TextButton disabled label="Not now" onPress={nothing} />
      </View>
      <Field label="E-mail or username" placeholder="you@example.com" hint="We never show it." />
      <Field label="Username" prefix="@" defaultValue="maya" good />
      <Field label="Password" secure defaultValue="secret123" error="Passwords need at least one symbol." />
      <View style={styles.row}>
        <Switch value={on} onChange={setOn} label="Sounds" />
        <Switch value={!on} onChange={(off) => setOn(!off)} label="Silence" />
        <Badge count={3} />
        <Badge count={100} />
        <Badge count={7} muted />
        <Badge count={0} mention />
        <Spinner />
        <IconButton name="search" label="Search" />
        <IconButton name="search" label="Search" disabled />
      </View>
      <SearchBox value={search} onChangeText={setSearch} placeholder="Search friends" />
      <TimePicker value={time} onChange={setTime} />
      <Divider />
      <Checkbox value={on} onChange={setOn}>
        <Text>I agree to the terms and the privacy policy, which fill two lines here.</Text>
      </Checkbox>
      <Checkbox value={!on} onChange={(off) => setOn(!off)}>
        <Text>Keep me signed in</Text>
      </Checkbox>
      <Notice>That didn't work.</Notice>
      <Notice tone="good">Your password is new.</Notice>
      <Notice tone="info">This takes a minute.</Notice>
    </View>
  );
}

/**
 * For text buttons that are only looked at. It stands below the component, which works because it
 * is read when Controls renders, after the whole module has run.
 */
const nothing = () => {};

/**
 * The column does not wrap and the rows do, so the smaller controls move to a next line on a
 * narrow screen.
 */
const styles = StyleSheet.create({
  column: { gap: 14, paddingHorizontal: 20 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
});
