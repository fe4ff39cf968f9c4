import { useState } from 'react';
import { dayOf, dayText } from '../trelliskit/rules/dates';
import { useTimer } from '../trelliskit/service/hooks';

const now = () => dayText(dayOf(new Date()));

/** Today as "2026-12-25", also on a screen that stays open over midnight. */
export function useToday(): string {
  const [today, setToday] = useState(now);
  const [year, month, day] = dayOf(new Date());
  const untilTomorrow = new Date(year, month - 1, day + 1).getTime() - Date.now();
  useTimer(() => setToday(now()), untilTomorrow + 1000, today);
  return today;
}
