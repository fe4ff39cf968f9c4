import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Animated, Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Text } from '../views/text';
import { followFingers } from './fingers';
import type { Size } from './zoom';

interface GalleryProps {
  pictures: readonly string[];
  /** The index of the picture shown first. */
  at?: number;
}

/** A full-screen picture viewer. Swipe to change pictures; pinch or double-tap to zoom. */
export function Gallery({ pictures, at = 0 }: GalleryProps) {
  const [{ width, height }, setScreen] = useState<Size>(useWindowDimensions());
  const [shown, turnTo] = useState(at);
  const screen = { width, height };
  const latest = useRef({ screen, picture: screen, shown, last: pictures.length - 1, turnTo });
  useLayoutEffect(() => {
    Object.assign(latest.current, { screen, shown });
  });
  const [fingers] = useState(() => followFingers(() => latest.current));

  // biome-ignore lint/correctness/useExhaustiveDependencies: must run whenever the screen size changes
  useLayoutEffect(fingers.fit, [width, height]);
  useEffect(() => {
    latest.current.picture = latest.current.screen;
    const known = (wide: number, high: number) => {
      latest.current.picture = { width: wide, height: high };
    };
    Image.getSize(pictures[shown] ?? '', known, () => {});
  }, [pictures, shown]);

  return (
    <View
      style={[styles.gallery, ownFingers]}
      onLayout={({ nativeEvent }) => setScreen(nativeEvent.layout)}
      accessibilityLabel={`图片${shown + 1}/${pictures.length}`}
      {...fingers.panHandlers}
    >
      <Animated.View style={[StyleSheet.absoluteFill, fingers.row]} pointerEvents="none">
        {pictures.map((picture, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the list of pictures never changes
          <View key={index} style={[styles.frame, screen, { left: index * width }]}>
            {/* Only the current picture and its neighbours are rendered, to save memory. */}
            {Math.abs(index - shown) <= 1 && (
              <Animated.Image
                source={{ uri: picture }}
                resizeMode="contain"
                style={[screen, index === shown && fingers.picture]}
              />
            )}
          </View>
        ))}
      </Animated.View>
      {pictures.length > 1 && (
        <Text style={styles.place} pointerEvents="none">{`${shown + 1}/${pictures.length}`}</Text>
      )}
    </View>
  );
}

/** Stops a browser from zooming the whole page on a pinch or double tap. */
const ownFingers: object = { touchAction: 'none' };

const styles = StyleSheet.create({
  gallery: { flex: 1, overflow: 'hidden', backgroundColor: '#000000' },
  frame: { position: 'absolute', top: 0, overflow: 'hidden' },
  place: {
    position: 'absolute',
    bottom: 24,
    alignSelf: 'center',
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 14,
    overflow: 'hidden',
    fontSize: 14,
    color: '#FFFFFF',
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
});
