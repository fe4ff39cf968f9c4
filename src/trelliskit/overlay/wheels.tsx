import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  type DateTime,
  type Day,
  dateTimeOf,
  dateTimeText,
  dayOf,
  dayText,
  parseDateTime,
  parseDay,
} from '../rules/dates';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, themedStyles } from '../views/theme';
import type { Overlay } from '.';

const ROW_HEIGHT = 42;

interface WheelProps {
  labels: readonly string[];
  selectedIndex: number;
  onSelect(index: number): void;
}

/** A picker wheel, operated by scrolling, tapping or the arrow keys. The middle row is the selected one. */
export function Wheel({ labels, selectedIndex, onSelect }: WheelProps) {
  // The initial scroll position. It is passed as `contentOffset`, because `scrollTo` doesn't work before layout.
  const [initialOffset] = useState({ x: 0, y: selectedIndex * ROW_HEIGHT });
  const scrollView = useRef<ScrollViewInstance>(null);
  const snapTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const shownIndex = useRef(-1);
  /**
   * The row that the wheel is scrolling to because the parent changed `selectedIndex`. While `targetIndex` is set,
   * scrolling past a row does not select that row.
   */
  const targetIndex = useRef<number>(undefined);

  useEffect(() => {
    if (shownIndex.current === selectedIndex) return;
    const animated = shownIndex.current >= 0;
    if (animated) targetIndex.current = selectedIndex;
    scrollView.current?.scrollTo({ y: selectedIndex * ROW_HEIGHT, animated });
    shownIndex.current = selectedIndex;
  }, [selectedIndex]);
  useEffect(() => () => clearTimeout(snapTimer.current), []);

  const clampIndex = (index: number) => Math.min(labels.length - 1, Math.max(0, index));
  const onScroll = (y: number) => {
    const index = clampIndex(Math.round(y / ROW_HEIGHT));
    // Select the row immediately, since the user may confirm while the wheel is still scrolling.
    if (targetIndex.current === undefined) {
      shownIndex.current = index;
      if (index !== selectedIndex) onSelect(index);
    }
    clearTimeout(snapTimer.current);
    snapTimer.current = setTimeout(() => {
      // Scrolling has stopped, so align the wheel with a row. `snapToInterval` is not enough: browsers ignore it, and
      // on a busy phone the scroll animation may stall between two rows.
      const finalIndex = targetIndex.current ?? index;
      const animated = targetIndex.current === undefined;
      targetIndex.current = undefined;
      if (Math.abs(y - finalIndex * ROW_HEIGHT) > 1)
        scrollView.current?.scrollTo({ y: finalIndex * ROW_HEIGHT, animated });
    }, 80);
  };
  const selectRow = (index: number) => {
    clearTimeout(snapTimer.current); // cancel the pending snap to the previous row
    onSelect(clampIndex(index));
  };
  return (
    <View
      style={[styles.wheel, { flex: 2 + (labels.at(-1)?.length ?? 0) }]}
      focusable
      accessibilityRole="radiogroup"
      onKeyDown={event => {
        const step = { ArrowUp: -1, ArrowDown: 1 }[event.nativeEvent.key];
        if (!step) return;
        event.preventDefault();
        selectRow(selectedIndex + step);
      }}
    >
      <ScrollView
        ref={scrollView}
        contentOffset={initialOffset}
        showsVerticalScrollIndicator={false}
        snapToInterval={ROW_HEIGHT}
        decelerationRate="fast"
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => onScroll(nativeEvent.contentOffset.y)}
        onTouchStart={() => {
          targetIndex.current = undefined;
        }}
        contentContainerStyle={styles.column}
      >
        {labels.map((label, index) => (
          <Pressable
            key={label}
            style={styles.item}
            focusable={false}
            accessibilityRole="radio"
            accessibilityState={{ checked: index === selectedIndex }}
            onPress={() => selectRow(index)}
          >
            <Text style={index === selectedIndex ? styles.selected : styles.unselected} numberOfLines={1}>
              {label}
            </Text>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}

interface BottomSheetProps {
  title?: string;
  onCancel(): void;
  onConfirm(): void;
  buttons?: readonly [cancelText: string, confirmText: string];
  children: ReactNode;
}

export function BottomSheet({
  title,
  onCancel,
  onConfirm,
  buttons = ['取消', '确定'],
  children,
}: BottomSheetProps) {
  const { bottom } = useSafeAreaInsets();
  const themed = useSheetStyles();
  return (
    <View style={[themed.panel, { paddingBottom: bottom }]}>
      <View style={themed.header}>
        <Pressable style={themed.button} onPress={onCancel} accessibilityRole="button">
          <Text style={themed.cancel}>{buttons[0]}</Text>
        </Pressable>
        <Text style={themed.title} numberOfLines={1}>
          {title}
        </Text>
        <Pressable style={themed.button} onPress={onConfirm} accessibilityRole="button">
          <Text style={themed.confirm}>{buttons[1]}</Text>
        </Pressable>
      </View>
      {children}
    </View>
  );
}

/**
 * Shows picker wheels in a bottom sheet. The wheels keep their current value in `result`. Resolves to that value, or to
 * `undefined` if the user cancels.
 */
function pickWithWheels<T>(
  { showSheet }: Overlay,
  wheels: ReactNode,
  result: { current: T },
  title?: string,
): Promise<T | undefined> {
  return showSheet<T>(close => (
    <BottomSheet title={title} onCancel={() => close()} onConfirm={() => close(result.current)}>
      {wheels}
    </BottomSheet>
  ));
}

/**
 * Opens a picker in which the user selects one value from each wheel. The `onClose` callback receives the wheels' final
 * values when the picker closes, even if the user cancels. Example:
 * `await pickWheelValues(service, [['36', '37'], ['.0', '.5']], ['36', '.5'], '体温')`
 */
export async function pickWheelValues(
  service: Overlay,
  columns: readonly (readonly string[])[],
  selectedValues: readonly string[] = [],
  title?: string,
  onClose?: (values: string[]) => void,
): Promise<string[] | undefined> {
  const result = {
    current: columns.map((items, index) => Math.max(0, items.indexOf(selectedValues[index] ?? ''))),
  };
  const confirmedIndexes = await pickWithWheels(
    service,
    <Wheels columns={columns} result={result} />,
    result,
    title,
  );
  const values = columns.map((items, index) => items[result.current[index] ?? 0] ?? '');
  onClose?.(values);
  return confirmedIndexes && values;
}

interface WheelsProps {
  columns: readonly (readonly string[])[];
  result: { current: number[] };
}

function Wheels({ columns, result }: WheelsProps) {
  const [selectedIndexes, setSelectedIndexes] = useState(result.current);
  useLayoutEffect(() => {
    result.current = selectedIndexes;
  });
  return (
    <View style={styles.columns}>
      <View style={styles.selection} />
      {columns.map((items, wheelIndex) => (
        <Wheel
          key={items.join()}
          labels={items}
          selectedIndex={selectedIndexes[wheelIndex] ?? 0}
          onSelect={index =>
            setSelectedIndexes(selectedIndexes.map((current, i) => (i === wheelIndex ? index : current)))
          }
        />
      ))}
    </View>
  );
}

/** A date as [year, month, day], followed by hour and minute if it includes a time. */
type DateTimeParts = readonly number[];

interface DateLimits {
  earliest?: string;
  /** The latest selectable value. Defaults to now. */
  latest?: string;
}

/** Lets the user pick a date. Dates are passed and returned in the format "2026-12-25". */
export async function pickDate(
  service: Overlay,
  selected?: string,
  title?: string,
  { earliest, latest }: DateLimits = {},
) {
  const earliestDay = parseDay(earliest) ?? [1900, 1, 1];
  const latestDay = parseDay(latest) ?? dayOf(new Date());
  const result: { current: DateTimeParts } = { current: parseDay(selected) ?? latestDay };
  const day = await pickWithWheels(
    service,
    <DateTimeWheels earliest={earliestDay} latest={latestDay} result={result} />,
    result,
    title,
  );
  return day && dayText(day as Day);
}

export interface Period {
  start: string;
  end: string;
}

/** Lets the user pick a start date and then an end date. Neither can be in the future. */
export function pickPeriod(
  { showSheet }: Overlay,
  selected: Period,
  titles: readonly [start: string, end: string],
): Promise<Period | undefined> {
  return showSheet<Period>(close => <PeriodSheet selected={selected} titles={titles} onClose={close} />);
}

interface PeriodSheetProps {
  selected: Period;
  titles: readonly [start: string, end: string];
  onClose(period?: Period): void;
}

function PeriodSheet({ selected, titles, onClose }: PeriodSheetProps) {
  const today = dayOf(new Date());
  const startDay = useRef<DateTimeParts>(parseDay(selected.start) ?? today);
  const endDay = useRef<DateTimeParts>(parseDay(selected.end) ?? today);
  const [isEndStep, setEndStep] = useState(false);
  const format = (day: DateTimeParts) => dayText(day as Day);
  if (!isEndStep)
    return (
      <BottomSheet
        title={titles[0]}
        buttons={['取消', '下一步']}
        onCancel={() => onClose()}
        onConfirm={() => setEndStep(true)}
      >
        <DateTimeWheels key="start" earliest={[1900, 1, 1]} latest={today} result={startDay} />
      </BottomSheet>
    );
  return (
    <BottomSheet
      title={titles[1]}
      buttons={['上一步', '确定']}
      onCancel={() => setEndStep(false)}
      onConfirm={() => onClose({ start: format(startDay.current), end: format(endDay.current) })}
    >
      <DateTimeWheels key="end" earliest={startDay.current} latest={today} result={endDay} />
    </BottomSheet>
  );
}

interface DateTimePickerOptions extends DateLimits {
  /** The step of the minute wheel, in minutes. For example, 5 offers 0, 5, 10 and so on. */
  step?: number;
}

/** Lets the user pick a date and time. Values are passed and returned in the format "2026-12-25 09:30". */
export async function pickDateTime(
  service: Overlay,
  selected?: string,
  title?: string,
  { earliest, latest, step = 1 }: DateTimePickerOptions = {},
) {
  const earliestTime = roundUpToStep(parseDateTime(earliest) ?? [1900, 1, 1, 0, 0], step);
  const latestTime = parseDateTime(latest) ?? dateTimeOf(new Date());
  const result: { current: DateTimeParts } = {
    current: parseDateTime(selected) ?? (earliest ? earliestTime : latestTime),
  };
  const time = await pickWithWheels(
    service,
    <DateTimeWheels earliest={earliestTime} latest={latestTime} step={step} result={result} />,
    result,
    title,
  );
  return time && dateTimeText(time as DateTime);
}

/** Rounds a time up to a multiple of `step` minutes. With a step of 5, 10:58 becomes 11:00. */
const roundUpToStep = ([year, month, day, hour, minute]: DateTime, step: number): DateTime =>
  dateTimeOf(new Date(year, month - 1, day, hour, Math.ceil(minute / step) * step));

const UNITS = ['年', '月', '日', '时', '分'];

/**
 * Returns a wheel's [minimum, maximum], ignoring the picker's date limits, which the caller applies. `wheelIndex`
 * identifies the wheel: 1 is the month, 2 the day, 3 the hour and 4 the minute.
 */
const rangeOf = (wheelIndex: number, [year = 0, month = 0]: DateTimeParts): readonly [number, number] => {
  if (wheelIndex === 1) return [1, 12];
  if (wheelIndex === 2) return [1, new Date(year, month, 0).getDate()];
  return [0, wheelIndex === 3 ? 23 : 59];
};

interface DateTimeWheelsProps {
  earliest: DateTimeParts;
  latest: DateTimeParts;
  step?: number;
  result: { current: DateTimeParts };
}

/**
 * Renders one wheel for each part of a date or time. The wheels offer only values between `earliest` and `latest`. For
 * example, if `latest` is in March 2026 and the user selects 2026, the month wheel ends at March.
 */
function DateTimeWheels({ earliest, latest, step = 1, result }: DateTimeWheelsProps) {
  const [selection, setSelection] = useState(result.current);
  const selectedParts: number[] = [];
  const columns = earliest.map((earliestPart, wheelIndex) => {
    const isAtLimit = (limit: DateTimeParts) => selectedParts.every((part, i) => part === limit[i]);
    const [min, max] = rangeOf(wheelIndex, selectedParts);
    const lowestValue = isAtLimit(earliest) ? earliestPart : min;
    const highestValue = isAtLimit(latest) ? (latest[wheelIndex] ?? max) : max;
    const stepSize = wheelIndex === 4 ? step : 1;
    const values = Array.from(
      { length: Math.floor((highestValue - lowestValue) / stepSize) + 1 },
      (_, i) => lowestValue + i * stepSize,
    );
    const selectedIndex = Math.min(
      values.length - 1,
      Math.max(0, Math.round(((selection[wheelIndex] ?? lowestValue) - lowestValue) / stepSize)),
    );
    selectedParts.push(values[selectedIndex] ?? lowestValue);
    return { values, selectedIndex };
  });
  useLayoutEffect(() => {
    result.current = selectedParts;
  });
  return (
    <View style={styles.columns}>
      <View style={styles.selection} />
      {columns.map(({ values, selectedIndex }, wheelIndex) => (
        <Wheel
          key={UNITS[wheelIndex]}
          labels={values.map(value => `${value}${UNITS[wheelIndex]}`)}
          selectedIndex={selectedIndex}
          // Keep the other parts as the user chose them, even if the limits now change what their wheels show.
          onSelect={index =>
            setSelection(selection.map((part, i) => (i === wheelIndex ? (values[index] ?? part) : part)))
          }
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  columns: {
    flexDirection: 'row',
    paddingTop: 4,
    paddingHorizontal: 16,
    paddingBottom: 16,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  wheel: { height: ROW_HEIGHT * 5 },
  column: { paddingVertical: ROW_HEIGHT * 2 },
  selection: {
    position: 'absolute',
    top: ROW_HEIGHT * 2 + 4,
    left: 16,
    right: 16,
    height: ROW_HEIGHT,
    borderRadius: 8,
    backgroundColor: colors.page,
  },
  item: { height: ROW_HEIGHT, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 1 },
  selected: { fontSize: 20, fontWeight: '600' },
  unselected: { fontSize: 18, color: colors.hint },
});

const useSheetStyles = themedStyles(({ primary }) => ({
  panel: { backgroundColor: colors.card, borderTopLeftRadius: 14, borderTopRightRadius: 14 },
  header: { height: 50, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  button: { height: 50, paddingHorizontal: 20, justifyContent: 'center' },
  cancel: { fontSize: 16, color: colors.tertiaryText },
  confirm: { fontSize: 16, fontWeight: '600', color: primary },
  title: { flex: 1, fontSize: 16, fontWeight: '600', textAlign: 'center' },
}));
