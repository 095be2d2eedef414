export { hexA } from '../palettes';
export { AskTextHost } from './AskTextHost';
export { askPassword, askText } from './askText';
export { BannerStars } from './BannerStars';
export { Caps } from './Caps';
export { Card, IconBox, Row } from './Card';
export { Chip, ChipRow } from './Chip';
export { ConstellationIcon, constellationIconSource } from './ConstellationIcon';
export { ContextMenuHost } from './ContextMenuHost';
export { CountBadge } from './CountBadge';
export {
  MENU_ITEM_HEIGHT,
  type MenuAnchor,
  type MenuItem,
  measure,
  openContextMenu,
  type QuickReactions,
} from './contextMenu';
export { Face } from './Face';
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
export { Live } from './Live';
export { MemberLine } from './MemberLine';
export { NightButton } from './NightButton';
export { NightCenter } from './NightCenter';
export { NightField, SearchBox } from './NightField';
export { NightHeader } from './NightHeader';
export { Handle, NightModal } from './NightModal';
export { N, NIGHT_TAB_HEIGHT, roleNight } from './palette';
export { Radio } from './Radio';
export { AmberSegmented, Segmented, type SegmentOption } from './Segmented';
export { StarChart } from './StarChart';
export { Tile } from './Tile';
export { Toggle } from './Toggle';
