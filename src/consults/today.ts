import { useState } from 'react';
import { platformNow } from '../trelliskit/device/clock';
import { dayOf, dayText } from '../trelliskit/rules/dates';
import { useTimer } from '../trelliskit/service/hooks';

const getTodayText = () => dayText(dayOf(platformNow()));

/** Returns today's date in the format YYYY-MM-DD. Re-renders the component with the new date after midnight. */
export function useToday(): string {
  const [today, setToday] = useState(getTodayText);
  const time = platformNow();
  const [year, month, day] = dayOf(time);
  const millisecondsLeft = new Date(year, month - 1, day + 1).getTime() - time.getTime();
  useTimer(() => setToday(getTodayText()), millisecondsLeft + 1000, today);
  return today;
}
