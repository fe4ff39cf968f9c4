import { useEffect, useState } from 'react';
import { Animated, Platform, StyleSheet } from 'react-native';
import { Pressable } from '../views/pressable';
import { usePalette } from '../views/theme';

interface ToggleProps {
  label: string;
  value: boolean;
  onChange(value: boolean): void;
}

const useNativeDriver = Platform.OS !== 'web';

/**
 * An on/off switch with the same look on iOS and Android. It replaces the native switches, which are too small or too
 * pale to read easily.
 */
export function Toggle({ label, value, onChange }: ToggleProps) {
  const { brand } = usePalette();
  const [progress] = useState(() => new Animated.Value(Number(value)));
  useEffect(() => {
    Animated.timing(progress, { toValue: Number(value), duration: 160, useNativeDriver }).start();
  }, [progress, value]);
  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [0, 20] });
  return (
    <Pressable
      style={styles.track}
      hitSlop={8}
      onPress={() => onChange(!value)}
      accessibilityRole="switch"
      accessibilityState={{ checked: value }}
      accessibilityLabel={label}
    >
      <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: brand, opacity: progress }]} />
      <Animated.View style={[styles.thumb, { transform: [{ translateX }] }]} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  track: {
    width: 50,
    height: 30,
    padding: 1,
    borderRadius: 15,
    overflow: 'hidden',
    backgroundColor: '#DCDEE2',
  },
  thumb: {
    width: 28,
    height: 28,
    borderRadius: 14,
    backgroundColor: '#FFFFFF',
    boxShadow: '0 1px 3px rgba(0, 0, 0, 0.25)',
  },
});
