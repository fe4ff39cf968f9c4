import { useEffect, useRef } from 'react';
import { twoDigits } from '../rules/dates';
import { useCountdown } from '../service/hooks';
import { Text } from './text';
import { colors, usePalette } from './theme';

/** Formats the remaining time as "2:02:05", "02:05" or "45s". Returns "" when no time is left. */
export function timeLeft(seconds: number): string {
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
  before?: string;
  after?: string;
  /** Shows the time in a larger font, for screens where the countdown is the main content. */
  large?: boolean;
  /** Called once, about a second after the time is up. */
  over?(): void;
}

/**
 * Shows the remaining time. The time is calculated from the phone's clock, so it is still correct when the app returns
 * from the background.
 */
export function Countdown({ seconds, before = '', after = '', large, over }: CountdownProps) {
  const { ink } = usePalette();
  const [left, start] = useCountdown();
  const state = useRef({ started: false, told: false, over });
  state.current.over = over;
  // biome-ignore lint/correctness/useExhaustiveDependencies: starts only on mount, from the initial `seconds`
  useEffect(() => {
    state.current.started = true;
    start(seconds);
  }, []);
  useEffect(() => {
    const { started, told } = state.current;
    if (!started || told || left > 0) return;
    // `left` is 0 on the first render, before the countdown has started. The one-second delay lets the cleanup below
    // cancel the timer in that case, so that `over` is not called too early.
    const timer = setTimeout(() => {
      state.current.told = true;
      state.current.over?.();
    }, 1000);
    return () => clearTimeout(timer);
  }, [left]);
  const shown = state.current.started ? left : seconds;
  return (
    <Text style={{ fontSize: 14, lineHeight: 21, color: colors.second }} accessibilityRole="timer">
      {before}
      <Text style={{ fontSize: large ? 20 : 14, fontWeight: '600', color: ink }}>{timeLeft(shown)}</Text>
      {after}
    </Text>
  );
}
