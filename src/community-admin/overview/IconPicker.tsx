/*
 * Shows the constellation's picture under a button that lets it be replaced or taken away. A press
 * runs pickIcon, which asks for a photo and passes the answer to saveIcon; the new picture appears
 * when c changes.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { Icon } from '@/ui/Icon';
import { ConstellationIcon, ICON_CORNERS } from '@/ui/night/ConstellationIcon';
import { N } from '@/ui/night/palette';
import { inform } from '@/ui/overlays';
import { choosePhoto } from '@/ui/photos/chooseProfilePhoto';
import { useBusy } from '@/ui/useBusy';
import { saveIcon } from './saveIcon';

/** The constellation's picture, which is saved at once. */
export function IconPicker({ c }: { c: ConstellationDetail }) {
  // Lasts from opening the chooser until saveIcon is done, as pickIcon awaits both. A second press
  // can't start another round meanwhile.
  const { busy, run } = useBusy();
  return (
    <View style={[styles.whole, busy && { opacity: 0.5 }]}>
      <ConstellationIcon c={c} size={SIZE} />
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="Change icon"
        aria-busy={busy}
        disabled={busy}
        onPress={() => run(() => pickIcon(c))}
        style={({ pressed }) => [styles.button, pressed && { opacity: 0.7 }]}
      >
        <View style={styles.badge}>
          <Icon name="camera" size={15} color={N.amberInk} />
        </View>
      </Pressable>
    </View>
  );
}

/**
 * Without an iconVersion there is no picture to take away, so that choice isn't offered.
 */
async function pickIcon({ id, iconVersion }: ConstellationDetail) {
  const photo = await choosePhoto({
    title: 'Constellation icon',
    choose: iconVersion ? 'Choose a new picture' : 'Choose a picture',
    remove: iconVersion ? 'Use initials instead' : undefined,
    corners: ICON_CORNERS,
  });
  if (!photo) return;
  if (photo === 'denied') {
    inform("Quivel can't open your photos", 'Allow photo access for Quivel in Settings.');
    return;
  }
  // For saveIcon, null means back to initials.
  await saveIcon(id, photo === 'remove' ? null : photo);
}

/**
 * The components read this when they render, but the styles below read it as the module loads, so
 * it has to stay above them.
 */
const SIZE = 88;

const styles = StyleSheet.create({
  whole: { alignSelf: 'center' },
  button: { ...StyleSheet.absoluteFill, borderRadius: Math.round(SIZE * ICON_CORNERS) },
  badge: {
    position: 'absolute',
    right: -4,
    bottom: -4,
    width: 30,
    height: 30,
    borderRadius: 15,
    borderWidth: 3,
    borderColor: N.bg,
    backgroundColor: N.amber,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
