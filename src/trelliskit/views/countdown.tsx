import { useEffect, useRef } from 'react';
import { twoDigits } from '../rules/dates';
import { useCountdown } from '../service/hooks';
import { Text } from './text';
import { colors, usePalette } from './theme';

/** Formats the remaining time as "2:02:05", "02:05" or "45s". Returns "" when no time is left. */
export function formatTimeLeft(seconds: number): string {
  if (!(seconds > 0)) return '';
  const [hours, minutes] = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60];
  if (hours) return `${hours}:${twoDigits(minutes)}:${twoDigits(seconds % 60)}`;
  return minutes ? `${twoDigits(minutes)}:${twoDigits(seconds % 60)}` : `${twoDigits(seconds)}s`;
}

interface CountdownProps {
  /**
   * The number of seconds to count down from. Changes after mount are ignored. To restart the countdown, change the
   * component's `key`.
   */
  seconds: number;
  prefix?: string;
  suffix?: string;
  /** Shows the time in a larger font, for screens where the countdown is the main content. */
  large?: boolean;
  /** Called once, about a second after the time is up. */
  onEnd?(): void;
}

/**
 * Shows the remaining time. The time is calculated from the phone's clock, so it is still correct when the app returns
 * from the background.
 */
export function Countdown({ seconds, prefix = '', suffix = '', large, onEnd }: CountdownProps) {
  const { primary } = usePalette();
  const [secondsLeft, start] = useCountdown();
  const state = useRef({ hasStarted: false, hasNotified: false, onEnd });
  state.current.onEnd = onEnd;
  // biome-ignore lint/correctness/useExhaustiveDependencies: starts only on mount, from the initial `seconds`
  useEffect(() => {
    state.current.hasStarted = true;
    start(seconds);
  }, []);
  useEffect(() => {
    const { hasStarted, hasNotified } = state.current;
    if (!hasStarted || hasNotified || secondsLeft > 0) return;
    // `secondsLeft` is 0 on the first render, before the countdown has started. The one-second delay lets the cleanup
    // below cancel the timer in that case, so that `onEnd` is not called too early.
    const timer = setTimeout(() => {
      state.current.hasNotified = true;
      state.current.onEnd?.();
    }, 1000);
    return () => clearTimeout(timer);
  }, [secondsLeft]);
  const shownSeconds = state.current.hasStarted ? secondsLeft : seconds;
  return (
    <Text style={{ fontSize: 14, lineHeight: 21, color: colors.secondaryText }} accessibilityRole="timer">
      {prefix}
      <Text style={{ fontSize: large ? 20 : 14, fontWeight: '600', color: primary }}>
        {formatTimeLeft(shownSeconds)}
      </Text>
      {suffix}
    </Text>
  );
}
