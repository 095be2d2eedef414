import { HEIGHT, WIDTH } from '../../phone/device';
import type { Box } from '../../phone/layout';
import type { Drawn } from '../../phone/tree';
import { host } from './host';

/** Tells sizes that might be: what lays out on a phone needs WebAssembly here, which its engine doesn't have. */

const ROW = 64;
/** As long as a list may get. */
const ENDLESS = 1e6;

export function layOut(tree: Drawn[]) {
  const boxes = new Map<number, Box>();
  const place = ({ tag, type, props, children }: Drawn, otherwise = ROW) => {
    const scrolls = type.endsWith('ScrollView');
    const fills = scrolls || props.flex === 1;
    const [width, height] = fills
      ? [WIDTH, HEIGHT]
      : [
          Number(props.width) || WIDTH,
          Number(props.height ?? props.minHeight) || (props.flex ? HEIGHT : otherwise),
        ];
    boxes.set(tag, { x: 0, y: 0, left: 0, top: 0, width, height });
    for (const child of children) place(child, scrolls ? ENDLESS : ROW);
  };
  host.aside(() => {
    for (const node of tree) place(node);
  });
  return boxes;
}
