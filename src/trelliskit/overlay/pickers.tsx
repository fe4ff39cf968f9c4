import Check from 'lucide-react-native/icons/check';
import X from 'lucide-react-native/icons/x';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import {
  Keyboard,
  Pressable,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  View,
  type ViewProps,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { type Day, dayOf, dayText, readDay } from '../rules/dates';
import { Text } from '../views/text';
import { colors, themedStyles, usePalette } from '../views/theme';
import { show } from '.';

const ROW = 36;

interface WheelProps {
  items: readonly string[];
  selected: number;
  choose(index: number): void;
}

/** A column to turn, to tap or to go through with the arrow keys; the middle row is the chosen one. */
export function Wheel({ items, selected, choose }: WheelProps) {
  const [start] = useState({ x: 0, y: selected * ROW }); // a phone can't scroll what isn't laid out yet
  const column = useRef<ScrollViewInstance>(null);
  const settle = useRef<ReturnType<typeof setTimeout>>(undefined);
  const turned = useRef(-1);
  /** The column is on its way to a row by itself: the rows that it passes aren't chosen. */
  const moving = useRef(false);

  useEffect(() => {
    if (turned.current === selected) return;
    moving.current = turned.current >= 0;
    column.current?.scrollTo({ y: selected * ROW, animated: moving.current });
    turned.current = selected;
  }, [selected]);
  useEffect(() => () => clearTimeout(settle.current), []);

  const within = (index: number) => Math.min(items.length - 1, Math.max(0, index));
  const turn = (y: number) => {
    const index = within(Math.round(y / ROW));
    const take = () => {
      turned.current = index;
      if (index !== selected) choose(index);
    };
    // Chosen at once, since the user may confirm while it still turns.
    if (!moving.current) take();
    clearTimeout(settle.current);
    settle.current = setTimeout(() => {
      moving.current = false;
      take();
      // A browser doesn't snap by itself.
      if (Math.abs(y - index * ROW) > 1) column.current?.scrollTo({ y: index * ROW });
    }, 80);
  };
  return (
    <View
      style={styles.wheel}
      focusable
      accessibilityRole="radiogroup"
      onKeyDown={event => {
        const step = { ArrowUp: -1, ArrowDown: 1 }[event.nativeEvent.key];
        if (!step) return;
        event.preventDefault();
        choose(within(selected + step));
      }}
    >
      <View style={styles.chosen} pointerEvents="none" />
      <ScrollView
        ref={column}
        contentOffset={start}
        showsVerticalScrollIndicator={false}
        snapToInterval={ROW}
        decelerationRate="fast"
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => turn(nativeEvent.contentOffset.y)}
        contentContainerStyle={styles.column}
      >
        {items.map((item, index) => (
          <Pressable
            key={item}
            style={styles.item}
            focusable={false}
            accessibilityRole="radio"
            accessibilityState={{ checked: index === selected }}
            onPress={() => choose(index)}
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
  children: ReactNode;
}

/** A panel that comes up from the bottom with its two answers on top. */
export function BottomSheet({ title, cancel, confirm, children }: SheetProps) {
  const { bottom } = useSafeAreaInsets();
  const themed = useSheetStyles();
  return (
    <View style={[themed.panel, { paddingBottom: bottom }]}>
      <View style={themed.bar}>
        <Pressable style={themed.answer} onPress={cancel} accessibilityRole="button">
          <Text style={themed.cancel}>取消</Text>
        </Pressable>
        <Text style={themed.title} numberOfLines={1}>
          {title}
        </Text>
        <Pressable style={themed.answer} onPress={confirm} accessibilityRole="button">
          <Text style={themed.confirm}>确定</Text>
        </Pressable>
      </View>
      {children}
    </View>
  );
}

/** Opens a sheet whose columns decide a value; nothing when the user thinks better of it. */
function pick<T>(
  draw: (answer: { current: T }) => ReactNode,
  start: T,
  title?: string,
): Promise<T | undefined> {
  const answer = { current: start };
  Keyboard.dismiss();
  return show<T>(
    close => (
      <BottomSheet title={title} cancel={() => close()} confirm={() => close(answer.current)}>
        {draw(answer)}
      </BottomSheet>
    ),
    { from: 'bottom', outside: close => close() },
  );
}

export interface Option<T> {
  label: string;
  value: T;
}

/** Lets the user tap one of several. */
export function pickOne<T>(
  options: readonly Option<T>[],
  selected?: T,
  title = '请选择',
): Promise<T | undefined> {
  Keyboard.dismiss();
  return show<T>(
    close => (
      <ListSheet title={title} close={close}>
        <OptionList options={options} selected={selected} choose={close} />
      </ListSheet>
    ),
    { from: 'bottom', outside: close => close() },
  );
}

interface ListSheetProps {
  title: string;
  close(): void;
  style?: ViewProps['style'];
  children: ReactNode;
}

/** A panel that comes up from the bottom with something to tap, which closes it. */
export function ListSheet({ title, close, style, children }: ListSheetProps) {
  const { bottom } = useSafeAreaInsets();
  const themed = useSheetStyles();
  return (
    <View
      style={[themed.panel, styles.list, { paddingBottom: bottom }, style]}
      role="dialog"
      accessibilityLabel={title}
    >
      <View style={styles.listBar}>
        <Text style={styles.listTitle} accessibilityRole="header">
          {title}
        </Text>
        <Pressable
          style={styles.close}
          onPress={() => close()}
          accessibilityRole="button"
          accessibilityLabel="关闭"
        >
          <X size={22} color={colors.third} />
        </Pressable>
      </View>
      {children}
    </View>
  );
}

interface OptionListProps<T> {
  options: readonly Option<T>[];
  selected?: T;
  choose(value: T): void;
  /** What is chosen from, where the sheet doesn't say it. */
  label?: string;
  /** The edition's colour when not given. */
  color?: string;
}

/** Lines to tap, with a mark on the chosen one. */
export function OptionList<T>({ options, selected, choose, label, color }: OptionListProps<T>) {
  const { ink } = usePalette();
  return (
    <ScrollView accessibilityRole="radiogroup" accessibilityLabel={label}>
      {options.map(option => {
        const checked = option.value === selected;
        return (
          <Pressable
            key={option.label}
            style={({ pressed }) => [styles.option, pressed && styles.pressed]}
            onPress={() => choose(option.value)}
            accessibilityRole="radio"
            accessibilityState={{ checked }}
          >
            <Text style={[styles.optionText, checked && { color: color ?? ink }]}>{option.label}</Text>
            {checked && <Check size={20} color={color ?? ink} />}
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

interface DateLimits {
  first?: string;
  /** Today when not given. */
  last?: string;
}

/** Lets the user choose a day, given and answered as "2026-12-25". */
export async function pickDate(
  selected?: string,
  title?: string,
  { first = '1900-01-01', last }: DateLimits = {},
): Promise<string | undefined> {
  const from = readDay(first) ?? [1900, 1, 1];
  const to = readDay(last) ?? dayOf(new Date());
  const start = readDay(selected) ?? to;
  const day = await pick<Day>(answer => <DayColumns from={from} to={to} answer={answer} />, start, title);
  return day && dayText(day);
}

const numbers = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);

function DayColumns({ from, to, answer }: { from: Day; to: Day; answer: { current: Day } }) {
  const [chosen, setChosen] = useState(answer.current);
  const within = (part: number, low: number, high: number) => Math.min(high, Math.max(low, part));
  const year = within(chosen[0], from[0], to[0]);
  const [firstMonth, lastMonth] = [year === from[0] ? from[1] : 1, year === to[0] ? to[1] : 12];
  const month = within(chosen[1], firstMonth, lastMonth);
  const firstDay = year === from[0] && month === from[1] ? from[2] : 1;
  const lastDay = year === to[0] && month === to[1] ? to[2] : new Date(year, month, 0).getDate();
  const day = within(chosen[2], firstDay, lastDay);
  answer.current = [year, month, day];

  const column = (first: number, last: number, value: number, unit: string, place: 0 | 1 | 2) => (
    <Wheel
      items={numbers(first, last).map(part => `${part}${unit}`)}
      selected={value - first}
      choose={index => {
        const next: [number, number, number] = [year, month, day];
        next[place] = first + index;
        setChosen(next);
      }}
    />
  );
  return (
    <View style={styles.columns}>
      {column(from[0], to[0], year, '年', 0)}
      {column(firstMonth, lastMonth, month, '月', 1)}
      {column(firstDay, lastDay, day, '日', 2)}
    </View>
  );
}

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', paddingHorizontal: 12, paddingBottom: 12 },
  wheel: { flex: 1, height: ROW * 5 },
  column: { paddingVertical: ROW * 2 },
  chosen: {
    position: 'absolute',
    top: ROW * 2,
    left: 12,
    right: 12,
    height: ROW,
    borderRadius: 8,
    backgroundColor: colors.page,
  },
  item: { height: ROW, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 20 },
  selected: { fontSize: 17, fontWeight: '600' },
  other: { fontSize: 16, color: colors.hint },
  list: { maxHeight: '75%' },
  listBar: { height: 50, flexDirection: 'row', alignItems: 'center', paddingLeft: 16 },
  listTitle: { flex: 1, fontSize: 17, fontWeight: '600' },
  close: { width: 54, height: 50, alignItems: 'center', justifyContent: 'center' },
  option: { minHeight: 48, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 16, gap: 12 },
  pressed: { backgroundColor: colors.page },
  optionText: { flex: 1, paddingVertical: 12, fontSize: 16, lineHeight: 22 },
});

const useSheetStyles = themedStyles(({ ink }) => ({
  panel: { backgroundColor: colors.card, borderTopLeftRadius: 14, borderTopRightRadius: 14 },
  bar: { height: 50, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  answer: { height: 50, paddingHorizontal: 20, justifyContent: 'center' },
  cancel: { fontSize: 16, color: colors.third },
  confirm: { fontSize: 16, fontWeight: '600', color: ink },
  title: { flex: 1, fontSize: 16, fontWeight: '600', textAlign: 'center' },
}));
