/*
 * Draws a square with round corners that holds either a constellation's picture or its initials.
 * Colours come from the theme of `c.color`, and corners and letters are sized from `size`, so one
 * number scales the whole icon. It is hidden from screen readers.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { ConstellationBadge } from '@/core/constellationRecords';
import { path } from '@/core/http';
import { Picture } from '@/platform/Picture';
import { constellationInitials } from '@/rules/constellations';
import { Text } from '../controls';
import { authImage } from '../pictures';
import { N, themeOf } from './palette';

/**
 * The version is in both the path and the second argument, so a changed picture is asked for under
 * a new name.
 */
const constellationIconSource = (id: string, iconVersion: string) =>
  authImage(path`/constellations/${id}/icon/${iconVersion}`, `cx-icon-${id}-${iconVersion}`);

/** The radius of its corners, as a part of its side. */
export const ICON_CORNERS = 1 / 3;

type Props = {
  c: Pick<ConstellationBadge, 'id' | 'name'> & { color: string; iconVersion?: string | null };
  size?: number;
  radius?: number;
  /** Glows in amber. */
  ring?: boolean;
  border?: string;
  style?: StyleProp<ViewStyle>;
};

/** A constellation's picture, or its initials. Whatever holds it carries the name. */
export function ConstellationIcon({ c, size = 42, radius: given, ring, border, style }: Props) {
  const theme = themeOf(c.color);
  // A side of 42 gives corners of 14. A given radius of 0 is kept, since only null and undefined
  // fall back.
  const radius = given ?? Math.round(size * ICON_CORNERS);
  // A ring turns clipping off, so the picture has to round its own corners. Inside a border of 3
  // it takes the inner curve, 14 - 3 = 11. A null or empty version shows initials at 34% of the
  // side, 14 for 42, and they ignore the system's text size because the square can't grow.
  return (
    <View
      aria-hidden
      style={[
        styles.centred,
        { width: size, height: size, borderRadius: radius, overflow: ring ? 'visible' : 'hidden' },
        // Seen until the picture is there, too.
        { backgroundColor: theme.icon },
        border !== undefined && { borderWidth: 3, borderColor: border },
        ring && styles.ring,
        style,
      ]}
    >
      {c.iconVersion ? (
        <Picture
          source={constellationIconSource(c.id, c.iconVersion)}
          fadeMs={120}
          style={[styles.fill, { borderRadius: border === undefined ? radius : radius - 3 }]}
        />
      ) : (
        <Text
          display
          weight="bold"
          size={Math.round(size * 0.34)}
          allowFontScaling={false}
          style={{ color: theme.iconText }}
        >
          {constellationInitials(c.name)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  fill: { width: '100%', height: '100%' },
  ring: { boxShadow: `0 0 0 2.5px ${N.amber}, 0 0 16px rgba(255,165,74,0.45)` },
});
