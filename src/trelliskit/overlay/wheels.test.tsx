import { act, fireEvent, screen } from '@testing-library/react-native';
import { frontService } from '../../../playground/host/frontService';
import { openEmptyService } from '../../../playground/testing';
import { pickDate, pickDateTime, pickWheelValues } from './wheels';

/** Opens a wheel picker, taps the given rows and confirms. */
async function pickRows<T>(openPicker: () => Promise<T>, ...rows: string[]): Promise<T> {
  await openEmptyService();
  let result: Promise<T> | undefined;
  await act(async () => {
    result = openPicker();
  });
  for (const row of rows) await fireEvent.press(screen.getByText(row));
  await fireEvent.press(screen.getByText('确定'));
  return result as Promise<T>;
}

const limits = { earliest: '2026-12-31 21:58', latest: '2027-12-31 18:00', step: 5 };

test.each([
  ['starts at the earliest time, rounded up to the step', [], '2026-12-31 22:00'],
  ['offers the remaining times of the first day', ['23时', '5分'], '2026-12-31 23:05'],
  ['clamps to the latest allowed time', ['2027年'], '2027-12-31 18:00'],
  ['clamps the day in a shorter month', ['2027年', '2月'], '2027-02-28 22:00'],
  ['returns to the chosen day after a shorter month', ['2027年', '2月', '3月'], '2027-03-31 22:00'],
])('the time picker %s', async (_, rows, time) => {
  expect(await pickRows(() => pickDateTime(frontService(), undefined, '服务时间', limits), ...rows)).toBe(
    time,
  );
});

test('clamps the day to 29 February in a leap year, and picks a value from two columns', async () => {
  expect(await pickRows(() => pickDate(frontService(), '2024-03-31'), '2月')).toBe('2024-02-29');
  expect(
    await pickRows(
      () =>
        pickWheelValues(
          frontService(),
          [
            ['36', '37'],
            ['.0', '.5'],
          ],
          ['40', '.5'],
        ),
      '37',
    ),
  ).toEqual(['37', '.5']);
});

test('keeps a tapped row selected, even when the wheel is slow to scroll to it', async () => {
  await openEmptyService();
  let result: Promise<string[] | undefined> | undefined;
  const rows = Array.from({ length: 20 }, (_, row) => `${row}`);
  await act(async () => {
    result = pickWheelValues(frontService(), [rows], ['0']);
  });
  const [column] = screen.container.queryAll(({ props }) => !!props.onScroll);
  const scroll = (row: number) =>
    act(async () => column?.props.onScroll({ nativeEvent: { contentOffset: { y: row * 42 } } }));
  const wait = () => act(() => new Promise<void>(resolve => setTimeout(resolve, 120)));
  await scroll(15);
  await fireEvent.press(screen.getByText('14'));
  await wait();
  // Simulate a stalled scroll animation: leave the wheel between rows 14 and 15 for a while.
  await scroll(14.6);
  await wait();
  await fireEvent.press(screen.getByText('确定'));
  expect(await result).toEqual(['14']);
});
