import { useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { barsToSvgPath } from '../rules/barsToSvgPath';
import { encodeBars } from '../rules/encodeBars';
import { Text } from './text';

/** The maximum width of the thinnest bar, in points. Each 0 or 1 that `encodeBars` returns is as wide as that bar. */
const MAX_BAR_WIDTH = 3;

interface BarCodeProps {
  text: string;
  height?: number;
  /** The text shown under the bars. Defaults to `text`. */
  caption?: string;
}

/** Shows text as a CODE128 bar code for the hospital's scanners, with a caption below. */
export function BarCode({ text, height = 100, caption = text }: BarCodeProps) {
  const [availableWidth, setAvailableWidth] = useState(Number.POSITIVE_INFINITY);
  const bars = encodeBars(text);
  // Bars scan best when their width is a whole number of physical pixels.
  const pixelRatio = PixelRatio.get();
  const maxBarWidth = Math.min(MAX_BAR_WIDTH, availableWidth / bars.length);
  const barWidth = Math.max(1, Math.floor(maxBarWidth * pixelRatio)) / pixelRatio;
  return (
    <View
      style={styles.container}
      onLayout={({ nativeEvent }) => setAvailableWidth(nativeEvent.layout.width)}
    >
      {!!bars && (
        <Svg
          width={bars.length * barWidth}
          height={height}
          viewBox={`0 0 ${bars.length} 1`}
          preserveAspectRatio="none"
          accessibilityLabel="条形码"
        >
          <Path d={barsToSvgPath(bars)} fill="#000000" />
        </Svg>
      )}
      <Text style={styles.caption}>{caption}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  container: { alignItems: 'center', gap: 8 },
  caption: { fontSize: 16, letterSpacing: 2, textAlign: 'center' },
});
