import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { usePalette } from './theme';

/** Shows a person's picture, or a placeholder if there is no picture or it fails to load. */
export function RoundAvatar({ source, height = 48 }: { source?: string; height?: number }) {
  const { primary, brand } = usePalette();
  const [failedSource, setFailedSource] = useState<string>();
  const sizeStyle = { width: height, height, borderRadius: height / 2 };
  if (source && source !== failedSource)
    return <Image source={{ uri: source }} style={sizeStyle} onError={() => setFailedSource(source)} />;
  return (
    <View style={[styles.frame, sizeStyle]}>
      <Svg width={height} height={height} viewBox="0 0 48 48">
        <Circle cx={24} cy={24} r={24} fill={brand} fillOpacity={0.16} />
        <Circle cx={24} cy={18} r={8.5} fill={primary} fillOpacity={0.4} />
        <Path
          d="M24 36l-5-6.5a14 14 0 0 0-10 13.5V48h30v-5a14 14 0 0 0-10-13.5z"
          fill={primary}
          fillOpacity={0.4}
        />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
