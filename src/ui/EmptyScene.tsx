/*
 * Lays out a picture, a title and, if given, a text and buttons, centred one beneath the other.
 * The picture is hidden from screen readers, so title and text have to say everything. `small`
 * shrinks picture, type and spacing together, and `night` asks for the dark look even in a light
 * theme.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from './controls';
import { type EmptySceneKind, SceneFireflies, ScenePicture } from './scenes';
import { useTheme } from './theme';

export type { EmptySceneKind } from './scenes';

type Props = {
  kind: EmptySceneKind;
  title: string;
  text?: string;
  /** Buttons. */
  children?: ReactNode;
  small?: boolean;
  night?: boolean;
};

/** What a list or a screen shows while there is nothing in it. */
export function EmptyScene({ kind, title, text, children, small = false, night = false }: Props) {
  const { dark } = useTheme();
  // A transform doesn't change the room that a view takes up, so the outer box gets the scaled
  // size itself: 170 × 0.68 = 115.6 wide and 150 × 0.68 = 102 high. Shrunk towards its top left
  // corner, the picture fills just that box.
  const scale = small ? 0.68 : 1;
  return (
    <View accessibilityRole="summary" style={[styles.scene, small && styles.small]}>
      <View aria-hidden style={{ width: 170 * scale, height: 150 * scale }}>
        <View style={[styles.picture, { transform: [{ scale }] }]}>
          <ScenePicture kind={kind} dark={dark || night} />
          <SceneFireflies kind={kind} />
        </View>
      </View>
      <Text
        display
        size={small ? 18 : 22}
        numberOfLines={4}
        accessibilityRole="header"
        style={[styles.centred, night && { color: '#f5ede6' }]}
      >
        {title}
      </Text>
      {text !== undefined && (
        <Text
          tone="muted"
          size={small ? 14 : 15}
          style={[styles.text, { lineHeight: small ? 20 : 22 }, night && { color: '#c9b8ab' }]}
        >
          {text}
        </Text>
      )}
      {children !== undefined && <View style={styles.buttons}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  scene: { alignItems: 'center', paddingHorizontal: 28, paddingVertical: 32, gap: 12 },
  small: { paddingVertical: 16, gap: 8 },
  picture: { width: 170, height: 150, transformOrigin: 'top left' },
  // It may hold what somebody searched for, in one endless word.
  centred: { textAlign: 'center', maxWidth: '100%' },
  text: { textAlign: 'center', maxWidth: 340 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 8, marginTop: 4 },
});
