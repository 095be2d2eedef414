/*
 * Lets one choose the sound for messages, constellations or calls, and plays it. The kind from the
 * address picks the texts and, through CHOICES, the list of sounds and the phone preference to
 * write. The marked row is read back from that preference, so the screen keeps no choice of its
 * own. A tap saves first and plays after; a ref with the last tapped id decides whether it may
 * still play.
 */
import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { CHOICES, type PickerKind, previewSound, stopPreview } from '@/core/device/sounds';
import { setPhonePref, usePhonePrefs } from '@/core/stores/phonePrefs';
import { Screen } from '@/ui/Screen';
import { SettingsRow } from './SettingsRow';
import { SettingsNote } from './SettingsSection';

const TEXTS = {
  message: {
    title: 'Message sound',
    text: 'Plays for new messages, in Quivel and in notifications on this phone. Tap one to hear it.',
  },
  constellation: {
    title: 'Constellation sound',
    text: 'Plays for messages in your constellations while Quivel is open. Tap one to hear it.',
  },
  ringtone: {
    title: 'Ringtone',
    text: 'Plays when someone calls you, in Quivel and on your lock screen. Tap one to hear it.',
  },
};

/** Whatever stands in an address that isn't a kind means the message sound. */
const kindOf = (text?: string): PickerKind =>
  text === 'ringtone' || text === 'constellation' ? text : 'message';

export function SoundPicker({ kind: asked }: { kind?: string }) {
  const kind = kindOf(asked);
  const { title, text } = TEXTS[kind];
  const { sounds, pref, chosenOf } = CHOICES[kind];
  const chosen = chosenOf(usePhonePrefs((s) => s[pref])).id;
  const newest = useRef<string>(undefined);
  useEffect(
    () => () => {
      // A save still under way then finds that its id no longer stands here and stays silent.
      // Stopping alone wouldn't hold back a sound that starts later.
      newest.current = undefined;
      stopPreview();
    },
    [],
  );

  async function choose(id: string) {
    // Set before the wait: after taps on A and then B, the save of A finds B here and plays
    // nothing.
    newest.current = id;
    await setPhonePref(pref, id);
    // Meanwhile another one may have been tapped, or the screen left.
    if (newest.current === id) previewSound(kind, id);
  }
  return (
    <Screen title={title}>
      <SettingsNote>{text}</SettingsNote>
      <View role="radiogroup" accessibilityLabel={title}>
        {sounds.map(({ id, label }) => (
          <SettingsRow
            key={id}
            icon="play"
            label={label}
            bold={id === chosen}
            selected={id === chosen}
            onPress={() => choose(id)}
          />
        ))}
      </View>
    </Screen>
  );
}
