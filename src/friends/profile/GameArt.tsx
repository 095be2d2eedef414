import { StyleSheet, View } from 'react-native';
import { Picture } from '@/platform/Picture';
import { colorsFor, initialsOf, wordsOf } from '@/rules';
import { Text } from '@/ui/controls';
import { gameCoverSource } from '@/ui/pictures';

type Props = { name: string; width?: number; radius?: number; cover?: string | null };

/** A game's cover, upright as on a shelf, or its initials. Whatever holds it carries the name. */
export function GameArt({ name, width, radius = 9, cover }: Props) {
  const [fill, ink] = colorsFor(name);
  return (
    <View
      aria-hidden
      style={[styles.box, { width: width ?? '100%', borderRadius: radius, backgroundColor: fill }]}
    >
      {cover ? (
        <Picture source={gameCoverSource(cover)} fadeMs={120} style={StyleSheet.absoluteFill} />
      ) : (
        <Text
          weight="bold"
          size={width !== undefined && width < 40 ? 11 : 18}
          allowFontScaling={false}
          style={{ color: ink }}
        >
          {artInitials(name)}
        </Text>
      )}
    </View>
  );
}

/** "S2" for "Sky-Runner 2": what joins two words makes them one. */
const artInitials = (name: string) => initialsOf(wordsOf(name.replace(/[^\p{L}\p{N} ]/gu, '')).slice(0, 2));

const styles = StyleSheet.create({
  box: { aspectRatio: 0.75, overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
});
