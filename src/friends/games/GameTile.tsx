import { StyleSheet, View } from 'react-native';
import { Picture } from '@/platform/Picture';
import { colorsFor } from '@/rules';
import { gameKey } from '@/rules/playedGames';
import { Text } from '@/ui/controls';
import { gameCoverSource } from '@/ui/pictures';
import { gameInitials } from './games';

type Props = {
  name: string;
  size: number;
  radius: number;
  /** The colour of a border, which keeps it apart from what it overlaps. */
  ring?: string;
  cover?: string | null;
};

/** A game's square picture, or its initials. Whatever holds it carries the name. */
export function GameTile({ name, size, radius, ring, cover }: Props) {
  const [fill, ink] = colorsFor(gameKey(name));
  return (
    <View
      aria-hidden
      style={[
        styles.box,
        { width: size, height: size, borderRadius: radius, backgroundColor: fill },
        ring !== undefined && { borderWidth: 2, borderColor: ring },
      ]}
    >
      {cover ? (
        <Picture source={gameCoverSource(cover)} fadeMs={120} style={StyleSheet.absoluteFill} />
      ) : (
        <Text
          display
          weight="bold"
          size={Math.round(size * 0.3)}
          allowFontScaling={false}
          style={{ color: ink }}
        >
          {gameInitials(name)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
});
