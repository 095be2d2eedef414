import { HEIGHT, WIDTH } from '../../phone/device';
import type { Box, Offset } from '../../phone/layout';
import type { Drawn, Props } from '../../phone/tree';
import { host } from './host';

/**
 * Tells sizes that might be: what lays out on a phone needs WebAssembly here, which its engine doesn't have. It makes as
 * little as it can, as the engine would clear that up in the middle of the app's work.
 */

const LETTER = 8;

const addLength = (length: number, { props, children }: Drawn): number =>
  children.reduce(addLength, length + (props.text?.length ?? 0));

function textHeight(node: Drawn) {
  const { fontSize = 16, lineHeight = 1.3 * fontSize, numberOfLines } = node.props;
  const lines = Math.ceil((addLength(0, node) * LETTER) / (0.7 * WIDTH));
  return Math.max(1, Math.min(lines, numberOfLines || lines)) * lineHeight;
}

/** Above and below. */
function paddingOf({ padding, paddingVertical = padding, paddingTop, paddingBottom }: Props): number {
  return (Number(paddingTop ?? paddingVertical) || 0) + (Number(paddingBottom ?? paddingVertical) || 0);
}
function marginOf({ margin, marginVertical = margin, marginTop, marginBottom }: Props): number {
  return (Number(marginTop ?? marginVertical) || 0) + (Number(marginBottom ?? marginVertical) || 0);
}

/** Tells how much room it takes in what it stands in. */
function place(node: Drawn, boxes: Map<number, Box>, isBeside = false): number {
  const { tag, type, props, children } = node;
  const isRow = props.flexDirection === 'row';
  let holds = 0;
  for (const child of children) {
    const takes = place(child, boxes, isRow);
    holds = isRow ? Math.max(holds, takes) : holds + takes;
  }
  const fits = type === 'RCTText' ? textHeight(node) : holds + paddingOf(props);
  const fills = type.endsWith('ScrollView') || (props.flex && !isBeside);
  const height = fills ? HEIGHT : Number(props.height) || Math.max(Number(props.minHeight) || 0, fits);
  const width = Number(props.width) || WIDTH;
  const box = boxes.get(tag);
  if (box?.width !== width || box.height !== height)
    boxes.set(tag, { x: 0, y: 0, left: 0, top: 0, width, height });
  return props.position === 'absolute' ? 0 : height + marginOf(props);
}

export function layOut(tree: Drawn[], _: Map<number, Offset>, boxes: Map<number, Box>) {
  host.aside(() => {
    for (const node of tree) place(node, boxes);
  });
  return boxes;
}
