import { useReducer } from 'react';
import { AppState } from 'react-native';
import { platformNow } from '../trelliskit/device/clock';
import { dayOf, dayText } from '../trelliskit/rules/dates';
import { useMount, useTimer } from '../trelliskit/service/hooks';

/** Returns today's date in the format YYYY-MM-DD. Re-renders the component with the new date after midnight. */
export function useToday(): string {
  const [, updateToday] = useReducer((count: number) => count + 1, 0);
  // Calculate the date on every render. After the user has corrected the phone's clock, `platformNow` is wrong until
  // the next response, and a date kept in state would stay wrong.
  const time = platformNow();
  const [year, month, day] = dayOf(time);
  const today = dayText([year, month, day]);
  const millisecondsLeft = new Date(year, month - 1, day + 1).getTime() - time.getTime();
  useTimer(updateToday, millisecondsLeft + 1000, today);
  // On Android, timers stand still while the phone sleeps. Also update the date when the user returns to the app.
  useMount(() => {
    const subscription = AppState.addEventListener('change', updateToday);
    return () => subscription.remove();
  });
  return today;
}
