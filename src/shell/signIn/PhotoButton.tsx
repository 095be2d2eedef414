/*
 * Draws a round button with the chosen photo, else the initials of the display name, else a
 * camera. A small mark on its edge shows a plus, or a pencil once there is a photo. It keeps no
 * state: choosing and removing are left to onPress.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { colorsFor, initials } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import type { PickedPhoto } from '@/ui/photos/pickPhotos';
import { useTheme } from '@/ui/theme';

type Props = { photo: PickedPhoto | null; username: string; displayName: string; onPress: () => void };

/** Shows how the new account will look in lists, with a photo or without. */
export function PhotoButton({ photo, username, displayName, onPress }: Props) {
  const { c } = useTheme();
  // The colours hang on the username, so editing the display name leaves them alone. With the name
  // "Ana" and no username yet, they are those of "new"; without a display name the camera stands
  // on the plain surface.
  const [fill, ink] = displayName ? colorsFor(username || 'new') : [c.surface, c.muted];
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={photo ? 'Change profile photo' : 'Add a profile photo (optional)'}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      {photo ? (
        <Image source={{ uri: photo.uri }} style={styles.circle} />
      ) : (
        <View style={[styles.circle, { backgroundColor: fill }]}>
          {displayName ? (
            <Text display size={22} allowFontScaling={false} style={{ color: ink }}>
              {initials(displayName)}
            </Text>
          ) : (
            <Icon name="camera" size={24} color={ink} />
          )}
        </View>
      )}
      <View style={[styles.mark, { backgroundColor: c.accent, borderColor: c.bg }]}>
        <Icon name={photo ? 'pencil' : 'plus'} size={13} color={c.accentInk} strokeWidth={2.6} />
      </View>
    </Pressable>
  );
}

/**
 * The button and the circle share one size, so the mark, set 4 beyond the edges, hangs over the
 * picture's corner. Its border has the screen's background colour, which cuts it out from the
 * picture. The initials don't grow with the phone's text size, as the circle wouldn't grow with
 * them.
 */
const styles = StyleSheet.create({
  button: { width: 64, height: 64, borderRadius: 32, marginTop: 22 },
  pressed: { opacity: 0.85 },
  circle: { width: 64, height: 64, borderRadius: 32, alignItems: 'center', justifyContent: 'center' },
  mark: {
    position: 'absolute',
    right: -4,
    bottom: -4,
    width: 26,
    height: 26,
    borderRadius: 13,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
