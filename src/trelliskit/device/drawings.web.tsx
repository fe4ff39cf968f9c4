import { createElement, type SVGProps } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

interface ShapeProps extends Omit<SVGProps<SVGElement>, 'style'> {
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  testID?: string;
}

const createShape =
  (tag: string) =>
  ({ style, accessibilityLabel, testID, ...props }: ShapeProps) =>
    createElement(tag, {
      'aria-label': accessibilityLabel,
      'data-testid': testID,
      ...props,
      style: StyleSheet.flatten(style),
    });

// In the browser build, these plain SVG elements replace the components of react-native-svg. Icons use them too.
export const Circle = createShape('circle');
export const Ellipse = createShape('ellipse');
export const G = createShape('g');
export const Line = createShape('line');
export const Path = createShape('path');
export const Polygon = createShape('polygon');
export const Polyline = createShape('polyline');
export const Rect = createShape('rect');
export const Svg = createShape('svg');
export const Text = createShape('text');
export default Svg;
