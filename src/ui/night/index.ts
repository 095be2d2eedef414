export { AskTextHost } from './AskTextHost';
export { askPassword, askText } from './askText';
export { Card, IconBox, Row } from './Card';
export { Chip, ChipRow } from './Chip';
export { ContextMenuHost } from './ContextMenuHost';
export {
  MENU_ITEM_HEIGHT,
  type MenuAnchor,
  type MenuItem,
  measure,
  openContextMenu,
  type QuickReactions,
} from './contextMenu';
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
export { InlineSheet } from './InlineSheet';
export {
  BannerStars,
  ConstellationIcon,
  constellationIconSource,
  Face,
  Live,
  StarChart,
  Tile,
} from './marks';
export { NightButton } from './NightButton';
export { NightField, SearchBox } from './NightField';
export { NightHeader } from './NightHeader';
export { Handle, NightModal } from './NightModal';
export { hexA, N, NIGHT_TAB_HEIGHT, roleNight } from './palette';
export { AmberSegmented, Segmented, type SegmentOption } from './Segmented';
export { Caps, CountBadge, MemberLine, NightCenter, Radio, Toggle } from './small';
