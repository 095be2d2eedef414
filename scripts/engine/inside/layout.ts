import { HEIGHT, WIDTH } from '../../phone/device';
import type { Box } from '../../phone/layout';
import type { Drawn, Props } from '../../phone/tree';
import { host } from './host';

/** Tells sizes that might be: what lays out on a phone needs WebAssembly here, which its engine doesn't have. */

const LETTER = 8;

const textOf = ({ props, children }: Drawn): string =>
  String(props.text ?? '') + children.map(textOf).join('');

function textHeight(node: Drawn) {
  const { fontSize = 16, lineHeight = 1.3 * fontSize, numberOfLines } = node.props;
  const lines = Math.ceil((textOf(node).length * LETTER) / (0.7 * WIDTH));
  return Math.max(1, Math.min(lines, numberOfLines || lines)) * lineHeight;
}

/** Above and below. */
function spaceOf(props: Props, kind: 'padding' | 'margin'): number {
  const both = props[`${kind}Vertical`] ?? props[kind];
  return (Number(props[`${kind}Top`] ?? both) || 0) + (Number(props[`${kind}Bottom`] ?? both) || 0);
}

export function layOut(tree: Drawn[]) {
  const boxes = new Map<number, Box>();
  /** Tells how much room it takes in what it stands in. */
  const place = (node: Drawn, isBeside = false): number => {
    const { tag, type, props, children } = node;
    const isRow = props.flexDirection === 'row';
    const inside = children.map((child) => place(child, isRow));
    const holds = isRow ? Math.max(0, ...inside) : inside.reduce((sum, height) => sum + height, 0);
    const fits = type === 'RCTText' ? textHeight(node) : holds + spaceOf(props, 'padding');
    const fills = type.endsWith('ScrollView') || (props.flex && !isBeside);
    const height = fills ? HEIGHT : Number(props.height) || Math.max(Number(props.minHeight) || 0, fits);
    boxes.set(tag, { x: 0, y: 0, left: 0, top: 0, width: Number(props.width) || WIDTH, height });
    return props.position === 'absolute' ? 0 : height + spaceOf(props, 'margin');
  };
  host.aside(() => {
    for (const node of tree) place(node);
  });
  return boxes;
}
