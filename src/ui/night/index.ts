export {
  FireflyMark,
  GalaxyIcon,
  Glyph,
  type GlyphName,
  glyphNames,
  HomeGlyph,
  OpenQuivelGlyph,
  SpeakerGlyph,
  StarGlyph,
} from './glyphs';
export {
  BannerStars,
  ConstellationIcon,
  constellationIconSource,
  Face,
  Live,
  StarChart,
  Tile,
} from './marks';
export { hexA, N, NIGHT_TAB_HEIGHT, roleNight } from './palette';
