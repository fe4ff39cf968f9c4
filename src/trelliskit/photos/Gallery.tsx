import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Animated, Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Text } from '../views/text';
import { createGestures } from './gestures';
import type { Size } from './zoom';

interface GalleryProps {
  pictures: readonly string[];
  /** The index of the picture shown first. */
  at?: number;
}

/**
 * Returns whether a picture is a long screenshot that Android can draw at full size. Android crashes if a picture needs more
 * than 100 MB, at four bytes per pixel.
 */
const isLongScreenshot = (width: number, height: number) => height > 3 * width && width * height < 25e6;

/** A full-screen picture viewer. Swipe to change pictures; pinch or double-tap to zoom. */
export function Gallery({ pictures, at: initialIndex = 0 }: GalleryProps) {
  const [{ width, height }, setScreenSize] = useState<Size>(useWindowDimensions());
  const [currentIndex, setCurrentIndex] = useState(initialIndex);
  const [longScreenshotIndex, setLongScreenshotIndex] = useState<number>();
  const screenSize = { width, height };
  const latestState = useRef({
    screenSize,
    pictureSize: screenSize,
    currentIndex,
    maxIndex: pictures.length - 1,
    setCurrentIndex,
  });
  useLayoutEffect(() => {
    Object.assign(latestState.current, { screenSize, currentIndex });
  });
  const [gestures] = useState(() => createGestures(() => latestState.current));

  // biome-ignore lint/correctness/useExhaustiveDependencies: must run whenever the screen size changes
  useLayoutEffect(gestures.reset, [width, height]);
  useEffect(() => {
    latestState.current.pictureSize = latestState.current.screenSize;
    const setPictureSize = (imageWidth: number, imageHeight: number) => {
      latestState.current.pictureSize = { width: imageWidth, height: imageHeight };
      if (isLongScreenshot(imageWidth, imageHeight)) setLongScreenshotIndex(currentIndex);
    };
    Image.getSize(pictures[currentIndex] ?? '', setPictureSize, () => {});
  }, [pictures, currentIndex]);

  return (
    <View
      style={[styles.gallery, noBrowserGestures]}
      onLayout={({ nativeEvent }) => setScreenSize(nativeEvent.layout)}
      accessibilityLabel={`图片${currentIndex + 1}/${pictures.length}`}
      {...gestures.panHandlers}
    >
      <Animated.View style={[StyleSheet.absoluteFill, gestures.rowStyle]} pointerEvents="none">
        {pictures.map((picture, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the list of pictures never changes
          <View key={index} style={[styles.frame, screenSize, { left: index * width }]}>
            {/* Only the current picture and its neighbours are rendered, to save memory. */}
            {Math.abs(index - currentIndex) <= 1 && (
              <Animated.Image
                source={{ uri: picture }}
                resizeMode="contain"
                // By default, Android shrinks a photo from the phone to 2048 pixels, so that the text of a long screenshot
                // would be unreadable even when zoomed.
                resizeMethod={index === longScreenshotIndex ? 'none' : 'auto'}
                style={[screenSize, index === currentIndex && gestures.pictureStyle]}
              />
            )}
          </View>
        ))}
      </Animated.View>
      {pictures.length > 1 && (
        <Text style={styles.counter} pointerEvents="none">{`${currentIndex + 1}/${pictures.length}`}</Text>
      )}
    </View>
  );
}

/** Stops a browser from zooming the whole page on a pinch or double tap. */
const noBrowserGestures: object = { touchAction: 'none' };

const styles = StyleSheet.create({
  gallery: { flex: 1, overflow: 'hidden', backgroundColor: '#000000' },
  frame: { position: 'absolute', top: 0, overflow: 'hidden' },
  counter: {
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
