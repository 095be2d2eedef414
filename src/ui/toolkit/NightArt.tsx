/*
 * Shows the drawings of the night side on its own ground: glyphs, marks and faces, then a banner
 * for each constellation colour and for each accent. Colours, accents and glyph names come from
 * the lists the app itself uses, so an added one appears here without a change, apart from the
 * name a colour needs.
 */
import { StyleSheet, View } from 'react-native';
import {
  CONSTELLATION_ACCENTS,
  CONSTELLATION_COLORS,
  CONSTELLATION_THEME,
  type ConstellationColor,
} from '@/rules';
import { BannerArt } from '../night/BannerArt';
import { BannerStars } from '../night/BannerStars';
import { ConstellationIcon } from '../night/ConstellationIcon';
import { Face } from '../night/Face';
import {
  FireflyMark,
  GalaxyIcon,
  Glyph,
  type GlyphName,
  glyphNames,
  HomeGlyph,
  OpenQuivelGlyph,
  SpeakerGlyph,
  StarGlyph,
} from '../night/glyphs';
import { Live } from '../night/Live';
import { N } from '../night/palette';
import { StarChart } from '../night/StarChart';
import { Tile } from '../night/Tile';

/**
 * Typed by colour, so a colour added to the rules does not compile until it has a name here. The
 * name goes to both icons on that colour's banner.
 */
const NAMES: Record<ConstellationColor, string> = {
  ember: 'Night Owls',
  lagoon: 'Deep Water',
  violet: 'Synth Club',
  green: 'Garden',
  red: 'Red Team',
};

/**
 * One user for both faces, so that they differ only in `me` and the ring.
 */
const maya = { id: 'maya', displayName: 'Maya Lindqvist' };

/**
 * The colour serves as the id of banner, chart and icons alike. Each chart gets the same five
 * members, one chatting, one with news, one with a voice count of 2 and two with nothing, so the
 * charts can be compared across colours.
 */
export function NightArt() {
  return (
    <View style={styles.page}>
      <View style={styles.row}>
        {glyphNames.map((name: GlyphName) => (
          <Glyph key={name} name={name} />
        ))}
      </View>
      <View style={styles.row}>
        <GalaxyIcon />
        <GalaxyIcon size={40} star={false} />
        <FireflyMark />
        <HomeGlyph />
        <OpenQuivelGlyph />
        <StarGlyph />
        <SpeakerGlyph waves={0} />
        <SpeakerGlyph />
        <SpeakerGlyph waves={2} />
        <Live />
        <Live small />
        <Tile label="MC" size={40} radius={12} />
        <Face me user={maya} size={40} />
        <Face user={maya} size={40} ring={`0 0 0 2px ${N.amber}`} />
      </View>
      <View style={styles.row}>
        {CONSTELLATION_COLORS.map((color) => (
          <View key={color} style={[styles.banner, { backgroundColor: CONSTELLATION_THEME[color].banner }]}>
            <BannerStars id={color} color={color} width={300} />
            <StarChart
              id={color}
              color={CONSTELLATION_THEME[color].star}
              sky={[{ chatting: true }, { news: true }, {}, { voice: 2 }, {}]}
            />
            <ConstellationIcon c={{ id: color, name: NAMES[color], color, iconVersion: null }} size={64} />
            <ConstellationIcon c={{ id: color, name: NAMES[color], color, iconVersion: null }} ring />
          </View>
        ))}
      </View>
      <View style={styles.row}>
        {CONSTELLATION_ACCENTS.map((accent) => (
          <BannerArt key={accent} c={{ id: accent, accent }} width={300} height={104} />
        ))}
      </View>
    </View>
  );
}

/**
 * The banner is 300 wide because its stars are drawn for that width; change both together.
 */
const styles = StyleSheet.create({
  page: { backgroundColor: N.bg, padding: 16, gap: 20 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 16 },
  banner: {
    width: 300,
    height: 110,
    borderRadius: 18,
    padding: 16,
    flexDirection: 'row',
    gap: 16,
    alignItems: 'flex-end',
  },
});
