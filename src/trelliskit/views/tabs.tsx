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
  selected: number;
  onSelect(index: number): void;
}

/** A scrolling row of tabs, for labels of any length such as people's names. */
export function Tabs(props: TabsProps) {
  const themed = useTabStyles();
  return (
    <TabRow
      {...props}
      scrollable
      row={themed.bar}
      tab={themed.name}
      selectedText={themed.chosenName}
      underline={[themed.line, themed.longLine]}
    />
  );
}

/**
 * A row of a few tabs that share the full width. The selected tab has a short underline. If `longLine` is set, the
 * underline is as wide as the tab.
 */
export function WideTabs({ longUnderline, ...props }: TabsProps & { longUnderline?: boolean }) {
  const themed = useTabStyles();
  return (
    <TabRow
      {...props}
      row={themed.bar}
      tab={themed.share}
      selectedText={themed.inkText}
      underline={[themed.line, themed.inkLine, longUnderline ? themed.longLine : themed.shortLine]}
    />
  );
}

/** A segmented control with two or three options. */
export function SegmentedControl(props: TabsProps) {
  const themed = useTabStyles();
  return (
    <View style={themed.ground}>
      <TabRow
        {...props}
        row={themed.track}
        tab={[themed.share, themed.half]}
        selectedTab={themed.chosenHalf}
        selectedText={themed.inkText}
      />
    </View>
  );
}

/** A segmented control above `children`. Pressing any tab, even the selected one, remounts `children`. */
export function SegmentedPage({ onSelect, children, ...tabs }: TabsProps & { children: ReactNode }) {
  const themed = useTabStyles();
  const [pressCount, setPressCount] = useState(0);
  const select = (index: number) => {
    setPressCount(pressCount + 1);
    onSelect(index);
  };
  return (
    <View style={themed.page}>
      <SegmentedControl {...tabs} onSelect={select} />
      <Fragment key={pressCount}>{children}</Fragment>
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
      selectedText={themed.headerChosen}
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
  alsoSelected?: readonly number[];
}

/**
 * A scrolling row of filter pills. A negative margin cancels the parent's 16-point side padding, so that the row
 * reaches the parent's edges.
 */
export function Pills({ outlined, ...props }: PillsProps) {
  const themed = useTabStyles();
  const { primary } = usePalette();
  return (
    <TabRow
      {...props}
      scrollable
      row={themed.pills}
      tab={[themed.pill, outlined && themed.outlined]}
      text={[themed.pillText, outlined && { color: primary }]}
      selectedTab={themed.chosenPill}
      selectedText={themed.chosenPillText}
    />
  );
}

/** A scrolling row of names below the header, for choosing the person whose records are shown. */
export function NameChips(props: TabsProps) {
  const themed = useTabStyles();
  return (
    <TabRow
      {...props}
      scrollable
      row={themed.chips}
      tab={themed.chip}
      selectedTab={themed.chosenChip}
      selectedText={themed.inkText}
    />
  );
}

interface TabRowProps extends TabsProps {
  alsoSelected?: readonly number[];
  scrollable?: boolean;
  row?: StyleProp<ViewStyle>;
  tab: StyleProp<ViewStyle>;
  selectedTab?: StyleProp<ViewStyle>;
  text?: StyleProp<TextStyle>;
  selectedText: StyleProp<TextStyle>;
  underline?: StyleProp<ViewStyle>;
}

function TabRow({
  names,
  selected,
  alsoSelected = [],
  onSelect,
  scrollable,
  row,
  tab,
  underline,
  ...styles
}: TabRowProps) {
  const themed = useTabStyles();
  const scrollView = useRef<ScrollViewInstance>(null);
  const layouts = useRef<{ x: number; width: number }[]>([]);
  const width = useRef(0);
  const scrollToSelected = (animated: boolean) => {
    const layout = layouts.current[selected];
    if (layout && width.current)
      scrollView.current?.scrollTo({
        x: Math.max(0, layout.x + (layout.width - width.current) / 2),
        animated,
      });
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls only when the selected tab changes
  useEffect(() => scrollToSelected(true), [selected]);

  const tabs = names.map((name, index) => {
    const active = index === selected || alsoSelected.includes(index);
    return (
      <Pressable
        // biome-ignore lint/suspicious/noArrayIndexKey: two tabs may have the same label
        key={index}
        style={[themed.tab, tab, active && styles.selectedTab]}
        accessibilityRole="tab"
        accessibilityState={{ selected: active }}
        onPress={() => onSelect(index)}
        onLayout={({ nativeEvent }) => {
          layouts.current[index] = nativeEvent.layout;
        }}
      >
        <Text style={[themed.text, styles.text, active && styles.selectedText]} numberOfLines={1}>
          {name}
        </Text>
        {active && !!underline && <View style={underline} />}
      </Pressable>
    );
  });
  if (!scrollable)
    return (
      <View style={[themed.row, row]} accessibilityRole="tablist">
        {tabs}
      </View>
    );
  return (
    <ScrollView
      ref={scrollView}
      horizontal
      accessibilityRole="tablist"
      showsHorizontalScrollIndicator={false}
      style={[themed.strip, row]}
      contentContainerStyle={themed.inStrip}
      onLayout={({ nativeEvent }) => {
        width.current = nativeEvent.layout.width;
        scrollToSelected(false);
      }}
      onContentSizeChange={() => scrollToSelected(false)}
    >
      {tabs}
    </ScrollView>
  );
}

const useTabStyles = themedStyles(({ primary, tint }) => ({
  row: { flexDirection: 'row' },
  strip: { flexGrow: 0, flexShrink: 0 },
  inStrip: { paddingHorizontal: 16 },
  tab: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: 16, lineHeight: 22, color: colors.secondaryText },
  bar: { backgroundColor: colors.card, borderBottomWidth: 1, borderColor: colors.line },
  name: { marginRight: 26 },
  chosenName: { color: colors.text, fontWeight: '600' },
  share: { flex: 1, paddingHorizontal: 4 },
  inkText: { color: primary, fontWeight: '600' },
  line: { position: 'absolute', bottom: 0, height: 3, borderRadius: 2, backgroundColor: colors.text },
  longLine: { left: 0, right: 0 },
  inkLine: { backgroundColor: primary },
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
  headerRow: { height: 50, alignItems: 'center', backgroundColor: primary },
  headerText: { minWidth: 126, lineHeight: 30, fontSize: 15, textAlign: 'center', color: '#FFFFFF' },
  headerChosen: {
    borderRadius: 15,
    overflow: 'hidden',
    fontWeight: '600',
    color: primary,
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
  outlined: { borderColor: primary, borderStyle: 'dashed' },
  chosenPill: { borderColor: primary, backgroundColor: primary },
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
  chosenChip: { borderColor: primary, backgroundColor: tint },
}));
