/*
 * Turns the drawn tree into boxes by building a matching tree of Yoga nodes, letting Yoga
 * calculate it at the window's size, and reading the results back by tag. `loadLayout` has to
 * finish before `layOut` is called, as it fills the engine and the configuration that each node is
 * created with. Texts are measured by a callback while Yoga calculates, and scroll offsets are
 * applied only when the boxes are read.
 */
import { type Config, type Node as Flex, loadYoga, type Yoga } from 'yoga-layout/load';
import { HEIGHT, PIXELS, WIDTH } from './device';
import { measureText } from './lines';
import { type Drawn, isArt, isField, isText, type Props } from './tree';

/** Lays out what is drawn as a phone does: with the engine that React Native has there. */

/** `x` and `y` count from the window's corner, `left` and `top` from the parent's. */
export type Box = { x: number; y: number; left: number; top: number; width: number; height: number };
export type Offset = { x: number; y: number };

let yoga: Yoga;
let config: Config;
export async function loadLayout() {
  yoga = await loadYoga();
  config = yoga.Config.create();
  // Edges are rounded to whole pixels, which are thirds of a point here: 10.4 becomes 10.33.
  config.setPointScaleFactor(PIXELS);
  config.setErrata(yoga.ERRATA_ALL);
}

const SIZES = [
  ...['flex', 'flexGrow', 'flexShrink', 'flexBasis', 'aspectRatio'],
  ...['width', 'height', 'minWidth', 'minHeight', 'maxWidth', 'maxHeight'],
];
/** How the engine's values of a style begin. */
const CHOICES = {
  flexDirection: 'FLEX_DIRECTION',
  justifyContent: 'JUSTIFY',
  alignItems: 'ALIGN',
  alignSelf: 'ALIGN',
  alignContent: 'ALIGN',
  flexWrap: 'WRAP',
  overflow: 'OVERFLOW',
  position: 'POSITION_TYPE',
  display: 'DISPLAY',
};
// In the engine's order.
const EDGES = ['Left', 'Top', 'Right', 'Bottom', 'Start', 'End', 'Horizontal', 'Vertical', ''];
const GAPS = ['columnGap', 'rowGap', 'gap'];

/** What Android leaves free around what is written in a field, where no style says so. */
const FIELD: Props = { paddingStart: 4, paddingEnd: 4, paddingTop: 10, paddingBottom: 11 };
const FIELD_STYLES: Record<string, RegExp> = {
  paddingStart: /^padding(Start|Left|Horizontal)?$/,
  paddingEnd: /^padding(End|Right|Horizontal)?$/,
  paddingTop: /^padding(Top|Vertical)?$/,
  paddingBottom: /^padding(Bottom|Vertical)?$/,
};
/**
 * A default gives way as soon as a style names its edge in some form: `paddingHorizontal` drops
 * the 4 at start and end but leaves 10 above and 11 below. Were they kept, Yoga would prefer the
 * more specific start and end to the horizontal value.
 */
const fieldPadding = (props: Props): Props =>
  Object.fromEntries(
    Object.entries(FIELD).filter(
      ([edge]) => !Object.keys(props).some((name) => FIELD_STYLES[edge]?.test(name)),
    ),
  );

function style(flex: Flex, props: Props) {
  const set = (name: string, value: unknown) => {
    const setter = `set${name.charAt(0).toUpperCase()}${name.slice(1)}`;
    (flex as unknown as Record<string, (value: unknown) => void>)[setter]?.(value);
  };
  for (const name of SIZES) if (props[name] != null) set(name, props[name]);
  for (const [name, kind] of Object.entries(CHOICES)) {
    if (props[name] == null) continue;
    // For example, `alignItems: 'flex-start'` looks up `ALIGN_FLEX_START`, and `nowrap` needs its
    // hyphen to become `WRAP_NO_WRAP`. `position` is renamed because Yoga's `setPosition` takes an
    // edge.
    const choice = props[name].replace('nowrap', 'no-wrap').replaceAll('-', '_').toUpperCase();
    set(name === 'position' ? 'positionType' : name, yoga[`${kind}_${choice}` as keyof Yoga]);
  }
  // The index is the number that Yoga knows the edge by, so the order of `EDGES` must not change.
  // The last, nameless one stands for all edges and reads `inset`, `margin`, `padding` and
  // `borderWidth`.
  for (const [edge, name] of EDGES.entries()) {
    const place = props[name.toLowerCase() || 'inset'];
    // "horizontal" is a list's direction.
    if (place != null && typeof place !== 'boolean') flex.setPosition(edge, place);
    if (props[`margin${name}`] != null) flex.setMargin(edge, props[`margin${name}`]);
    if (props[`padding${name}`] != null) flex.setPadding(edge, props[`padding${name}`]);
    if (props[`border${name}Width`] != null) flex.setBorder(edge, props[`border${name}Width`]);
  }
  for (const [gutter, name] of GAPS.entries()) if (props[name] != null) flex.setGap(gutter, props[name]);
}

function build(node: Drawn): Flex {
  const flex = yoga.Node.create(config);
  style(flex, isField(node) ? { ...fieldPadding(node.props), ...node.props } : node.props);
  // A Yoga node with a measure function can't have children, so the parts of a text get no boxes
  // of their own, nor does what is inside art. With no limit on its width, a text is measured
  // without wrapping for lack of room.
  if (isText(node))
    flex.setMeasureFunc((room, mode) => {
      const size = measureText(node, mode === yoga.MEASURE_MODE_UNDEFINED ? Infinity : room);
      return mode === yoga.MEASURE_MODE_EXACTLY ? { ...size, width: room } : size;
    });
  else if (!isArt(node)) for (const [i, child] of node.children.entries()) flex.insertChild(build(child), i);
  return flex;
}

/** Where everything stands, by its tag. What isn't displayed stays where it was `before`. */
export function layOut(tree: Drawn[], offsets: Map<number, Offset>, before: Map<number, Box>) {
  const boxes = new Map<number, Box>();
  const keep = ({ tag, children }: Drawn) => {
    const box = before.get(tag);
    if (box) boxes.set(tag, box);
    children.forEach(keep);
  };
  const read = (node: Drawn, flex: Flex, from: Offset) => {
    const { left, top, width, height } = flex.getComputedLayout();
    const [x, y] = [from.x + left, from.y + top];
    boxes.set(node.tag, { x, y, left, top, width, height });
    // The hidden view itself has just got its new box; only what is inside it keeps the former
    // ones, if it had any.
    if (node.props.display === 'none') return node.children.forEach(keep);
    // Scrolling moves the children's window position but not their `top`: in a list at y 100 that
    // is scrolled by 30, a child with top 50 stands at y 120.
    const { x: across = 0, y: down = 0 } = offsets.get(node.tag) ?? {};
    for (let i = 0; i < flex.getChildCount(); i++) {
      const child = node.children[i];
      if (child) read(child, flex.getChild(i), { x: x - across, y: y - down });
    }
  };
  for (const node of tree) {
    const flex = build(node);
    flex.calculateLayout(WIDTH, HEIGHT);
    read(node, flex, { x: 0, y: 0 });
    // Yoga's nodes aren't garbage collected, so they are freed by hand, and only after `read` is
    // through with them.
    flex.freeRecursive();
  }
  return boxes;
}
