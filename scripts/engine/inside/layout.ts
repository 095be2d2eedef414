import { HEIGHT, WIDTH } from '../../phone/device';
import type { Box } from '../../phone/layout';
import type { Drawn } from '../../phone/tree';
import { host } from './host';

/** Tells sizes that might be: what lays out on a phone needs WebAssembly here, which its engine doesn't have. */

const ROW = 64;

export function layOut(tree: Drawn[]) {
  const boxes = new Map<number, Box>();
  const place = ({ tag, type, props, children }: Drawn, isScrolled = false): number => {
    const scrolls = type.endsWith('ScrollView');
    const inside = children.reduce((sum, child) => sum + place(child, scrolls), 0);
    // What scrolls is as high as what it holds, and what holds nothing as its space.
    const fits = isScrolled || (type === 'RCTView' && children.length === 0);
    const otherwise = fits ? inside + (Number(props.paddingBottom) || 0) : ROW;
    const fills = scrolls || props.flex === 1;
    const [width, height] = fills
      ? [WIDTH, HEIGHT]
      : [
          Number(props.width) || WIDTH,
          Number(props.height ?? props.minHeight) || (props.flex ? HEIGHT : otherwise),
        ];
    boxes.set(tag, { x: 0, y: 0, left: 0, top: 0, width, height });
    return height;
  };
  host.aside(() => {
    for (const node of tree) place(node);
  });
  return boxes;
}
