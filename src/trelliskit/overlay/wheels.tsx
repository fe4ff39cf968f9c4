import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Keyboard, ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  type Day,
  dayOf,
  dayText,
  type Moment,
  momentOf,
  momentText,
  readDay,
  readMoment,
} from '../rules/dates';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, themedStyles } from '../views/theme';
import type { Overlay } from '.';

const ROW = 42;

interface WheelProps {
  items: readonly string[];
  selected: number;
  choose(index: number): void;
}

/** A picker wheel, operated by scrolling, tapping or the arrow keys. The middle row is the selected one. */
export function Wheel({ items, selected, choose }: WheelProps) {
  // The initial scroll position. It is passed as `contentOffset`, because `scrollTo` doesn't work before layout.
  const [start] = useState({ x: 0, y: selected * ROW });
  const column = useRef<ScrollViewInstance>(null);
  const settle = useRef<ReturnType<typeof setTimeout>>(undefined);
  const turned = useRef(-1);
  /**
   * The row that the wheel is scrolling to because the parent changed `selected`. While `goal` is set, scrolling past a
   * row does not select that row.
   */
  const goal = useRef<number>(undefined);

  useEffect(() => {
    if (turned.current === selected) return;
    const animated = turned.current >= 0;
    if (animated) goal.current = selected;
    column.current?.scrollTo({ y: selected * ROW, animated });
    turned.current = selected;
  }, [selected]);
  useEffect(() => () => clearTimeout(settle.current), []);

  const within = (index: number) => Math.min(items.length - 1, Math.max(0, index));
  const turn = (y: number) => {
    const index = within(Math.round(y / ROW));
    // Select the row immediately, since the user may confirm while the wheel is still scrolling.
    if (goal.current === undefined) {
      turned.current = index;
      if (index !== selected) choose(index);
    }
    clearTimeout(settle.current);
    settle.current = setTimeout(() => {
      // Scrolling has stopped, so align the wheel with a row. `snapToInterval` is not enough: browsers ignore it, and
      // on a busy phone the scroll animation may stall between two rows.
      const rest = goal.current ?? index;
      const animated = goal.current === undefined;
      goal.current = undefined;
      if (Math.abs(y - rest * ROW) > 1) column.current?.scrollTo({ y: rest * ROW, animated });
    }, 80);
  };
  const jump = (index: number) => {
    clearTimeout(settle.current); // cancel the pending snap to the previous row
    choose(within(index));
  };
  return (
    <View
      style={[styles.wheel, { flex: 2 + (items.at(-1)?.length ?? 0) }]}
      focusable
      accessibilityRole="radiogroup"
      onKeyDown={event => {
        const step = { ArrowUp: -1, ArrowDown: 1 }[event.nativeEvent.key];
        if (!step) return;
        event.preventDefault();
        jump(selected + step);
      }}
    >
      <ScrollView
        ref={column}
        contentOffset={start}
        showsVerticalScrollIndicator={false}
        snapToInterval={ROW}
        decelerationRate="fast"
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => turn(nativeEvent.contentOffset.y)}
        onTouchStart={() => {
          goal.current = undefined;
        }}
        contentContainerStyle={styles.column}
      >
        {items.map((item, index) => (
          <Pressable
            key={item}
            style={styles.item}
            focusable={false}
            accessibilityRole="radio"
            accessibilityState={{ checked: index === selected }}
            onPress={() => jump(index)}
          >
            <Text style={index === selected ? styles.selected : styles.other} numberOfLines={1}>
              {item}
            </Text>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}

interface SheetProps {
  title?: string;
  cancel(): void;
  confirm(): void;
  /** The labels of the cancel and confirm buttons. */
  answers?: readonly [cancel: string, confirm: string];
  children: ReactNode;
}

/** A bottom sheet with cancel and confirm buttons in its title bar. */
export function BottomSheet({ title, cancel, confirm, answers = ['取消', '确定'], children }: SheetProps) {
  const { bottom } = useSafeAreaInsets();
  const themed = useSheetStyles();
  return (
    <View style={[themed.panel, { paddingBottom: bottom }]}>
      <View style={themed.bar}>
        <Pressable style={themed.answer} onPress={cancel} accessibilityRole="button">
          <Text style={themed.cancel}>{answers[0]}</Text>
        </Pressable>
        <Text style={themed.title} numberOfLines={1}>
          {title}
        </Text>
        <Pressable style={themed.answer} onPress={confirm} accessibilityRole="button">
          <Text style={themed.confirm}>{answers[1]}</Text>
        </Pressable>
      </View>
      {children}
    </View>
  );
}

/** Shows picker wheels in a bottom sheet. Resolves to their value, or `undefined` if the user cancels. */
function pick<T>(
  { showSheet }: Overlay,
  columns: ReactNode,
  answer: { current: T },
  title?: string,
): Promise<T | undefined> {
  Keyboard.dismiss();
  return showSheet<T>(close => (
    <BottomSheet title={title} cancel={() => close()} confirm={() => close(answer.current)}>
      {columns}
    </BottomSheet>
  ));
}

/**
 * Opens a picker in which the user selects one value from each wheel. The `left` callback receives the wheels' final
 * values when the picker closes, even if the user cancels. Example:
 * `await pickWheels(service, [['36', '37'], ['.0', '.5']], ['36', '.5'], '体温')`
 */
export async function pickWheels(
  service: Overlay,
  columns: readonly (readonly string[])[],
  selected: readonly string[] = [],
  title?: string,
  left?: (at: string[]) => void,
): Promise<string[] | undefined> {
  const answer = { current: columns.map((items, at) => Math.max(0, items.indexOf(selected[at] ?? ''))) };
  const chosen = await pick(service, <Wheels columns={columns} answer={answer} />, answer, title);
  const texts = columns.map((items, place) => items[answer.current[place] ?? 0] ?? '');
  left?.(texts);
  return chosen && texts;
}

interface WheelsProps {
  columns: readonly (readonly string[])[];
  answer: { current: number[] };
}

function Wheels({ columns, answer }: WheelsProps) {
  const [chosen, setChosen] = useState(answer.current);
  useLayoutEffect(() => {
    answer.current = chosen;
  });
  return (
    <View style={styles.columns}>
      <View style={styles.chosen} />
      {columns.map((items, place) => (
        <Wheel
          key={items.join()}
          items={items}
          selected={chosen[place] ?? 0}
          choose={index => setChosen(chosen.map((known, i) => (i === place ? index : known)))}
        />
      ))}
    </View>
  );
}

/** A date as [year, month, day], followed by hour and minute if it includes a time. */
type Parts = readonly number[];

interface Limits {
  first?: string;
  /** The latest selectable value. Defaults to now. */
  last?: string;
}

/** Lets the user pick a date. Dates are passed and returned in the format "2026-12-25". */
export async function pickDate(
  service: Overlay,
  selected?: string,
  title?: string,
  { first, last }: Limits = {},
) {
  const from = readDay(first) ?? [1900, 1, 1];
  const to = readDay(last) ?? dayOf(new Date());
  const answer: { current: Parts } = { current: readDay(selected) ?? to };
  const day = await pick(service, <TimeColumns from={from} to={to} answer={answer} />, answer, title);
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
  Keyboard.dismiss();
  return showSheet<Period>(close => <PeriodSheet selected={selected} titles={titles} close={close} />);
}

interface PeriodSheetProps {
  selected: Period;
  titles: readonly [start: string, end: string];
  close(period?: Period): void;
}

function PeriodSheet({ selected, titles, close }: PeriodSheetProps) {
  const today = dayOf(new Date());
  const first = useRef<Parts>(readDay(selected.start) ?? today);
  const last = useRef<Parts>(readDay(selected.end) ?? today);
  const [choosesEnd, setChoosesEnd] = useState(false);
  const textOf = (day: Parts) => dayText(day as Day);
  if (!choosesEnd)
    return (
      <BottomSheet
        title={titles[0]}
        answers={['取消', '下一步']}
        cancel={() => close()}
        confirm={() => setChoosesEnd(true)}
      >
        <TimeColumns key="start" from={[1900, 1, 1]} to={today} answer={first} />
      </BottomSheet>
    );
  return (
    <BottomSheet
      title={titles[1]}
      answers={['上一步', '确定']}
      cancel={() => setChoosesEnd(false)}
      confirm={() => close({ start: textOf(first.current), end: textOf(last.current) })}
    >
      <TimeColumns key="end" from={first.current} to={today} answer={last} />
    </BottomSheet>
  );
}

interface TimeLimits extends Limits {
  /** The step of the minute wheel, in minutes. For example, 5 offers 0, 5, 10 and so on. */
  step?: number;
}

/** Lets the user pick a date and time. Values are passed and returned in the format "2026-12-25 09:30". */
export async function pickTime(
  service: Overlay,
  selected?: string,
  title?: string,
  { first, last, step = 1 }: TimeLimits = {},
) {
  const from = nextStep(readMoment(first) ?? [1900, 1, 1, 0, 0], step);
  const to = readMoment(last) ?? momentOf(new Date());
  const answer: { current: Parts } = { current: readMoment(selected) ?? (first ? from : to) };
  const time = await pick(
    service,
    <TimeColumns from={from} to={to} step={step} answer={answer} />,
    answer,
    title,
  );
  return time && momentText(time as Moment);
}

/** Rounds a time up to a multiple of `step` minutes. With a step of 5, 10:58 becomes 11:00. */
const nextStep = ([year, month, day, hour, minute]: Moment, step: number): Moment =>
  momentOf(new Date(year, month - 1, day, hour, Math.ceil(minute / step) * step));

const UNITS = ['年', '月', '日', '时', '分'];

/**
 * Returns a wheel's [minimum, maximum], ignoring the picker's date limits, which the caller applies. `place` identifies
 * the wheel: 1 is the month, 2 the day, 3 the hour and 4 the minute.
 */
const rangeOf = (place: number, [year = 0, month = 0]: Parts): readonly [number, number] => {
  if (place === 1) return [1, 12];
  if (place === 2) return [1, new Date(year, month, 0).getDate()];
  return [0, place === 3 ? 23 : 59];
};

interface TimeColumnsProps {
  from: Parts;
  to: Parts;
  step?: number;
  answer: { current: Parts };
}

/**
 * Renders one wheel for each part of a date or time. The wheels offer only values between `from` and `to`. For example,
 * if `to` is in March 2026 and the user selects 2026, the month wheel ends at March.
 */
function TimeColumns({ from, to, step = 1, answer }: TimeColumnsProps) {
  const [chosen, setChosen] = useState(answer.current);
  const parts: number[] = [];
  const columns = from.map((first, place) => {
    const follows = (limit: Parts) => parts.every((part, i) => part === limit[i]);
    const [least, most] = rangeOf(place, parts);
    const low = follows(from) ? first : least;
    const high = follows(to) ? (to[place] ?? most) : most;
    const unit = place === 4 ? step : 1;
    const values = Array.from({ length: Math.floor((high - low) / unit) + 1 }, (_, i) => low + i * unit);
    const selected = Math.min(
      values.length - 1,
      Math.max(0, Math.round(((chosen[place] ?? low) - low) / unit)),
    );
    parts.push(values[selected] ?? low);
    return { values, selected };
  });
  useLayoutEffect(() => {
    answer.current = parts;
  });
  return (
    <View style={styles.columns}>
      <View style={styles.chosen} />
      {columns.map(({ values, selected }, place) => (
        <Wheel
          key={UNITS[place]}
          items={values.map(value => `${value}${UNITS[place]}`)}
          selected={selected}
          choose={index => setChosen(parts.map((part, i) => (i === place ? (values[index] ?? part) : part)))}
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
  wheel: { height: ROW * 5 },
  column: { paddingVertical: ROW * 2 },
  chosen: {
    position: 'absolute',
    top: ROW * 2 + 4,
    left: 16,
    right: 16,
    height: ROW,
    borderRadius: 8,
    backgroundColor: colors.page,
  },
  item: { height: ROW, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 1 },
  selected: { fontSize: 20, fontWeight: '600' },
  other: { fontSize: 18, color: colors.hint },
});

const useSheetStyles = themedStyles(({ ink }) => ({
  panel: { backgroundColor: colors.card, borderTopLeftRadius: 14, borderTopRightRadius: 14 },
  bar: { height: 50, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  answer: { height: 50, paddingHorizontal: 20, justifyContent: 'center' },
  cancel: { fontSize: 16, color: colors.third },
  confirm: { fontSize: 16, fontWeight: '600', color: ink },
  title: { flex: 1, fontSize: 16, fontWeight: '600', textAlign: 'center' },
}));
