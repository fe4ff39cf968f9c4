import { Fragment, type ReactNode, useEffect, useRef, useState } from 'react';
import {
  ScrollView,
  type ScrollViewInstance,
  type StyleProp,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { Pressable } from './pressable';
import { Text } from './text';
import { colors, themedStyles, usePalette } from './theme';

interface TabsProps {
  names: readonly string[];
  chosen: number;
  choose(index: number): void;
}

/** A scrolling row of tabs, for labels of any length such as people's names. */
export function Tabs(props: TabsProps) {
  const themed = useTabStyles();
  return (
    <TabRow
      {...props}
      scrolls
      row={themed.bar}
      tab={themed.name}
      chosenText={themed.chosenName}
      line={[themed.line, themed.longLine]}
    />
  );
}

/**
 * A row of a few tabs that share the full width. The selected tab has a short underline. If `longLine` is set, the
 * underline is as wide as the tab.
 */
export function WideTabs({ longLine, ...props }: TabsProps & { longLine?: boolean }) {
  const themed = useTabStyles();
  return (
    <TabRow
      {...props}
      row={themed.bar}
      tab={themed.share}
      chosenText={themed.inkText}
      line={[themed.line, themed.inkLine, longLine ? themed.longLine : themed.shortLine]}
    />
  );
}

/** A segmented control with two or three options. */
export function SwitchTabs(props: TabsProps) {
  const themed = useTabStyles();
  return (
    <View style={themed.ground}>
      <TabRow
        {...props}
        row={themed.track}
        tab={[themed.share, themed.half]}
        chosenTab={themed.chosenHalf}
        chosenText={themed.inkText}
      />
    </View>
  );
}

/** A segmented control above `children`. Pressing any tab, even the selected one, remounts `children`. */
export function SwitchedPage({ choose, children, ...tabs }: TabsProps & { children: ReactNode }) {
  const themed = useTabStyles();
  const [turn, setTurn] = useState(0);
  const begin = (index: number) => {
    setTurn(turn + 1);
    choose(index);
  };
  return (
    <View style={themed.page}>
      <SwitchTabs {...tabs} choose={begin} />
      <Fragment key={turn}>{children}</Fragment>
    </View>
  );
}

/** A row of two or three tabs with the edition's colour as its background. Place it below a header of that colour. */
export function HeaderTabs(props: TabsProps) {
  const themed = useTabStyles();
  return (
    <TabRow
      {...props}
      row={themed.headerRow}
      tab={themed.share}
      text={themed.headerText}
      chosenText={themed.headerChosen}
    />
  );
}

interface PillsProps extends TabsProps {
  /**
   * Outlines the pills, for use on a card rather than on the page background. The outline is dashed, because a solid
   * outline in the edition's colour marks a selection elsewhere.
   */
  outlined?: boolean;
  /** The indexes of all selected pills, for a row that allows multiple selection. */
  also?: readonly number[];
}

/**
 * A scrolling row of filter pills. A negative margin cancels the parent's 16-point side padding, so that the row
 * reaches the parent's edges.
 */
export function Pills({ outlined, ...props }: PillsProps) {
  const themed = useTabStyles();
  const { ink } = usePalette();
  return (
    <TabRow
      {...props}
      scrolls
      row={themed.pills}
      tab={[themed.pill, outlined && themed.outlined]}
      text={[themed.pillText, outlined && { color: ink }]}
      chosenTab={themed.chosenPill}
      chosenText={themed.chosenPillText}
    />
  );
}

/** A scrolling row of names below the header, for choosing the person whose records are shown. */
export function NameChips(props: TabsProps) {
  const themed = useTabStyles();
  return (
    <TabRow
      {...props}
      scrolls
      row={themed.chips}
      tab={themed.chip}
      chosenTab={themed.chosenChip}
      chosenText={themed.inkText}
    />
  );
}

interface TabRowProps extends TabsProps {
  also?: readonly number[];
  scrolls?: boolean;
  row?: StyleProp<ViewStyle>;
  tab: StyleProp<ViewStyle>;
  chosenTab?: StyleProp<ViewStyle>;
  text?: StyleProp<TextStyle>;
  chosenText: StyleProp<TextStyle>;
  line?: StyleProp<ViewStyle>;
}

function TabRow({ names, chosen, also = [], choose, scrolls, row, tab, line, ...styles }: TabRowProps) {
  const themed = useTabStyles();
  const strip = useRef<ScrollViewInstance>(null);
  const places = useRef<{ x: number; width: number }[]>([]);
  const width = useRef(0);
  const reveal = (animated: boolean) => {
    const place = places.current[chosen];
    if (place && width.current)
      strip.current?.scrollTo({ x: Math.max(0, place.x + (place.width - width.current) / 2), animated });
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls only when the selected tab changes
  useEffect(() => reveal(true), [chosen]);

  const tabs = names.map((name, index) => {
    const active = index === chosen || also.includes(index);
    return (
      <Pressable
        // biome-ignore lint/suspicious/noArrayIndexKey: two tabs may have the same label
        key={index}
        style={[themed.tab, tab, active && styles.chosenTab]}
        accessibilityRole="tab"
        accessibilityState={{ selected: active }}
        onPress={() => choose(index)}
        onLayout={({ nativeEvent }) => {
          places.current[index] = nativeEvent.layout;
        }}
      >
        <Text style={[themed.text, styles.text, active && styles.chosenText]} numberOfLines={1}>
          {name}
        </Text>
        {active && !!line && <View style={line} />}
      </Pressable>
    );
  });
  if (!scrolls)
    return (
      <View style={[themed.row, row]} accessibilityRole="tablist">
        {tabs}
      </View>
    );
  return (
    <ScrollView
      ref={strip}
      horizontal
      accessibilityRole="tablist"
      showsHorizontalScrollIndicator={false}
      style={[themed.strip, row]}
      contentContainerStyle={themed.inStrip}
      onLayout={({ nativeEvent }) => {
        width.current = nativeEvent.layout.width;
        reveal(false);
      }}
      onContentSizeChange={() => reveal(false)}
    >
      {tabs}
    </ScrollView>
  );
}

const useTabStyles = themedStyles(({ ink, tint }) => ({
  row: { flexDirection: 'row' },
  strip: { flexGrow: 0, flexShrink: 0 },
  inStrip: { paddingHorizontal: 16 },
  tab: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: 16, lineHeight: 22, color: colors.second },
  bar: { backgroundColor: colors.card, borderBottomWidth: 1, borderColor: colors.line },
  name: { marginRight: 26 },
  chosenName: { color: colors.text, fontWeight: '600' },
  share: { flex: 1, paddingHorizontal: 4 },
  inkText: { color: ink, fontWeight: '600' },
  line: { position: 'absolute', bottom: 0, height: 3, borderRadius: 2, backgroundColor: colors.text },
  longLine: { left: 0, right: 0 },
  inkLine: { backgroundColor: ink },
  shortLine: { width: 28 },
  page: { flex: 1 },
  ground: { backgroundColor: colors.card },
  track: {
    marginHorizontal: 16,
    marginTop: 4,
    marginBottom: 10,
    padding: 3,
    borderRadius: 22,
    backgroundColor: '#E9EBEE',
  },
  half: { minHeight: 38, borderRadius: 19 },
  chosenHalf: { backgroundColor: colors.card, boxShadow: '0 1px 3px rgba(0, 0, 0, 0.12)' },
  headerRow: { height: 50, alignItems: 'center', backgroundColor: ink },
  headerText: { minWidth: 126, lineHeight: 30, fontSize: 15, textAlign: 'center', color: '#FFFFFF' },
  headerChosen: {
    borderRadius: 15,
    overflow: 'hidden',
    fontWeight: '600',
    color: ink,
    backgroundColor: colors.card,
  },
  pills: { marginHorizontal: -16 },
  pill: {
    minHeight: 36,
    marginVertical: 4,
    marginRight: 8,
    paddingHorizontal: 16,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: colors.card,
    backgroundColor: colors.card,
  },
  outlined: { borderColor: ink, borderStyle: 'dashed' },
  chosenPill: { borderColor: ink, backgroundColor: ink },
  pillText: { fontSize: 15 },
  chosenPillText: { color: '#FFFFFF', fontWeight: '600' },
  chips: { backgroundColor: colors.card, paddingBottom: 8 },
  chip: {
    minHeight: 36,
    maxWidth: 220,
    marginVertical: 4,
    marginRight: 8,
    paddingHorizontal: 16,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: colors.page,
    backgroundColor: colors.page,
  },
  chosenChip: { borderColor: ink, backgroundColor: tint },
}));
