import { useEffect, useRef } from 'react';
import { twoDigits } from '../rules/dates';
import { useCountdown } from '../service/hooks';
import { Text } from './text';
import { colors, usePalette } from './theme';

/** As "2:02:05", "02:05" or "45s"; empty when there is none left. */
export function timeLeft(seconds: number): string {
  if (!(seconds > 0)) return '';
  const [hours, minutes] = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60];
  if (hours) return `${hours}:${twoDigits(minutes)}:${twoDigits(seconds % 60)}`;
  return minutes ? `${twoDigits(minutes)}:${twoDigits(seconds % 60)}` : `${twoDigits(seconds)}s`;
}

interface CountdownProps {
  /** With a key of what it is about: another order starts its own count. */
  seconds: number;
  before?: string;
  after?: string;
  /** It is what the screen is about. */
  large?: boolean;
  /** Called once, when the time is up. */
  over?(): void;
}

/** How long there is still time, by the phone's clock: also after the app has rested. */
export function Countdown({ seconds, before = '', after = '', large, over }: CountdownProps) {
  const { ink } = usePalette();
  const [left, start] = useCountdown();
  const state = useRef({ started: false, told: false, over });
  state.current.over = over;
  // biome-ignore lint/correctness/useExhaustiveDependencies: it counts from what it was placed with
  useEffect(() => {
    state.current.started = true;
    start(seconds);
  }, []);
  useEffect(() => {
    const { started, told } = state.current;
    if (!started || told || left > 0) return;
    // The count begins with the first drawing; only a later zero is its end.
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
