import { createElement, type SVGProps } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

interface ShapeProps extends Omit<SVGProps<SVGElement>, 'style'> {
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  testID?: string;
}

const shape =
  (tag: string) =>
  ({ style, accessibilityLabel, testID, ...props }: ShapeProps) =>
    createElement(tag, {
      'aria-label': accessibilityLabel,
      'data-testid': testID,
      ...props,
      style: StyleSheet.flatten(style),
    });

// In the browser build, these plain SVG elements replace the components of react-native-svg. Icons use them too.
export const Circle = shape('circle');
export const Ellipse = shape('ellipse');
export const G = shape('g');
export const Line = shape('line');
export const Path = shape('path');
export const Polygon = shape('polygon');
export const Polyline = shape('polyline');
export const Rect = shape('rect');
export const Svg = shape('svg');
export const Text = shape('text');
export default Svg;
