import { type ComponentType, createElement, type ReactElement } from 'react';
import type { ViewStyle } from 'react-native';
import {
  type CircleProps,
  type ColumnMajorTransformMatrix,
  type EllipseProps,
  type GProps,
  type LineProps,
  type PathProps,
  type RectProps,
  RNSVGCircle,
  RNSVGEllipse,
  RNSVGGroup,
  RNSVGLine,
  RNSVGPath,
  RNSVGRect,
  RNSVGSvgAndroid,
  type SvgProps,
  type TransformProps,
} from 'react-native-svg';

export { LinearGradient, Polyline, RadialGradient, Stop } from 'react-native-svg';

// The library prepares each shape to be touched and measured by itself: a sixth of the time in which a screen full of
// icons opens. Ours are only looked at, so they go straight to the phone.

/** How the library writes for the phone what all shapes have, as colours. It doesn't offer this by name. */
const written: (props: object, shape: object) => object =
  require('react-native-svg/src/lib/extract/extractProps').default;
const matrixOf: (transform: string) => ColumnMajorTransformMatrix =
  require('react-native-svg/src/lib/extract/extractTransform').default;
const viewBoxOf: (props: Pick<SvgProps, 'viewBox'>) => object | null =
  require('react-native-svg/src/lib/extract/extractViewBox').default;

const UNTOUCHED = {};

/** Drawings say where a shape is turned to in a few texts, which the library would read anew each time. */
const matrices = new Map<string, ColumnMajorTransformMatrix>();
function readOnce(transform: string) {
  const matrix = matrices.get(transform) ?? matrixOf(transform);
  matrices.set(transform, matrix);
  return matrix;
}

/** Icons that aren't drawn anew each time have the same properties each time. */
const made = new WeakMap<object, ReactElement>();

/** `own` is what only shapes of this kind have, and what they are without it. */
const shape =
  <Props extends object>(native: unknown, own: Props) =>
  (props: Props) => {
    const known = made.get(props);
    if (known) return known;
    // "x" and "y" would move it once more.
    const shared: TransformProps = 'x' in own ? { ...props, x: null, y: null } : { ...props };
    if (typeof shared.transform === 'string') shared.transform = readOnce(shared.transform);
    const given: Partial<Props> = written(shared, UNTOUCHED);
    for (const name of Object.keys(own) as (keyof Props)[]) given[name] = props[name] ?? own[name];
    const element = createElement(native as ComponentType<Partial<Props>>, given);
    made.set(props, element);
    return element;
  };

export const Circle = shape<CircleProps>(RNSVGCircle, { cx: 0, cy: 0, r: 0 });
export const Ellipse = shape<EllipseProps>(RNSVGEllipse, { cx: 0, cy: 0, rx: 0, ry: 0 });
export const G = shape<GProps>(RNSVGGroup, { children: undefined });
export const Line = shape<LineProps>(RNSVGLine, { x1: 0, y1: 0, x2: 0, y2: 0 });
export const Path = shape<PathProps>(RNSVGPath, { d: undefined });

const rect = { x: 0, y: 0, width: 0, height: 0, rx: undefined, ry: undefined };
export const Rect = shape<RectProps>(RNSVGRect, rect);

type Props = Pick<SvgProps, 'width' | 'height' | 'viewBox' | 'style'> & GProps;

/** What lines and colours it has, all of its shapes have that say nothing else. */
export default function Svg({ width, height, viewBox, style, ...shared }: Props) {
  return (
    <RNSVGSvgAndroid
      bbWidth={width}
      bbHeight={height}
      style={[{ width, height } as ViewStyle, style]}
      {...viewBoxOf({ viewBox })}
    >
      <G {...shared} />
    </RNSVGSvgAndroid>
  );
}
