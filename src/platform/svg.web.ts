import { type CSSProperties, createElement, type SVGProps } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

type Props = Omit<SVGProps<SVGSVGElement>, 'style'> & { style?: StyleProp<ViewStyle> };

/** A browser knows all of these itself. The library would ask more of it for each, and be downloaded. */
export default function Svg({ style, ...svg }: Props) {
  return createElement('svg', { ...svg, style: StyleSheet.flatten(style) as CSSProperties });
}

export const Circle = 'circle';
export const Ellipse = 'ellipse';
export const G = 'g';
export const Line = 'line';
export const LinearGradient = 'linearGradient';
export const Path = 'path';
export const Polyline = 'polyline';
export const RadialGradient = 'radialGradient';
export const Rect = 'rect';
export const Stop = 'stop';
