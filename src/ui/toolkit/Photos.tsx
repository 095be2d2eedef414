/*
 * Tries the photo pickers and the date field by hand. Each picker's result goes through one
 * function, which draws the first picture and prints the whole result beneath it. The chosen day
 * is kept apart from that.
 */
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { DayInput } from '@/platform/DayInput';
import { Button, Text } from '../controls';
import { pickChatMedia, pickHeaderPhoto, pickSquarePhoto } from '../photos/pickPhotos';

export function Photos() {
  const [uri, setUri] = useState<string>();
  const [day, setDay] = useState('');
  const [said, setSaid] = useState('');
  // Takes every shape the pickers answer with. Of three chat photos the first is drawn, while the
  // text lists all three. An empty list, "denied" and null leave no address, which also removes
  // the picture of the try before.
  const show = (result: { uri: string } | { uri: string }[] | 'denied' | null) => {
    const first = Array.isArray(result) ? result[0] : result;
    // `typeof null` is "object" too, so the second check keeps null from being read for a `uri`.
    setUri(typeof first === 'object' && first ? first.uri : undefined);
    setSaid(JSON.stringify(result));
  };
  return (
    <View style={styles.column}>
      <Button compact label="Square photo" onPress={async () => show(await pickSquarePhoto())} />
      <Button compact label="Camera" onPress={async () => show(await pickSquarePhoto('camera'))} />
      <Button compact label="Header photo" onPress={async () => show(await pickHeaderPhoto())} />
      <Button compact label="Chat media" onPress={async () => show(await pickChatMedia('library', 3))} />
      <DayInput
        label="Birthday"
        value={day}
        start="2005-01-01"
        min="1900-01-01"
        max="2030-01-01"
        onChange={setDay}
      >
        <Text>Birthday: {day || 'Choose a date'}</Text>
      </DayInput>
      {uri && <Image source={{ uri }} style={styles.photo} />}
      <Text size={12}>{said}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 10, paddingHorizontal: 20 },
  photo: { width: 160, height: 160, borderRadius: 80 },
});
