import { Fragment, type ReactNode, useEffect, useRef, useState } from 'react';
import {
  ScrollView,
  type ScrollViewInstance,
  type StyleProp,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { deviceOS } from '../device/platform';
import { Pager } from './pager';
import { Pressable } from './pressable';
import { Text } from './text';
import { colors, themedStyles, usePalette } from './theme';

interface TabsProps {
  labels: readonly string[];
  selectedIndex: number;
  onSelect(index: number): void;
}

/**
 * A scrolling row of tabs, for labels of any length such as people's names. If each tab has its own page, use
 * `TabbedPages`.
 */
export function Tabs(props: TabsProps) {
  const themed = useTabStyles();
  return (
    <TabRow
      {...props}
      scrollable
      rowStyle={themed.bar}
      tabStyle={themed.scrollingTab}
      selectedTextStyle={themed.boldText}
      underlineStyle={[themed.underline, themed.fullUnderline]}
    />
  );
}

interface TabbedPagesProps extends TabsProps {
  /** Hides the row of tabs while there is only one. */
  hidesSingleTab?: boolean;
  /** One page for each label. */
  children: ReactNode;
}

/** `Tabs` with a page for each tab, such as a list for each member. On Android, a swipe also changes the page. */
export function TabbedPages({ hidesSingleTab, children, ...tabsProps }: TabbedPagesProps) {
  const { labels, selectedIndex, onSelect } = tabsProps;
  const hasTabs = labels.length > 1 || !hidesSingleTab;
  return (
    <>
      {hasTabs && <Tabs {...tabsProps} />}
      <Pager page={selectedIndex} onPageChange={onSelect} disableSwipe={deviceOS === 'ios' || !hasTabs}>
        {children}
      </Pager>
    </>
  );
}

/**
 * A row of a few tabs that share the full width. The selected tab has a short underline. If `hasLongUnderline` is set,
 * the underline is as wide as the tab.
 */
export function WideTabs({ hasLongUnderline, ...props }: TabsProps & { hasLongUnderline?: boolean }) {
  const themed = useTabStyles();
  return (
    <TabRow
      {...props}
      rowStyle={themed.bar}
      tabStyle={themed.equalTab}
      selectedTextStyle={themed.primaryText}
      underlineStyle={[
        themed.underline,
        themed.primaryUnderline,
        hasLongUnderline ? themed.fullUnderline : themed.shortUnderline,
      ]}
    />
  );
}

/** A segmented control with two or three options. */
export function SegmentedControl(props: TabsProps) {
  const themed = useTabStyles();
  return (
    <View style={themed.background}>
      <TabRow
        {...props}
        rowStyle={themed.track}
        tabStyle={[themed.equalTab, themed.segment]}
        selectedTabStyle={themed.selectedSegment}
        selectedTextStyle={themed.primaryText}
      />
    </View>
  );
}

/** A segmented control above `children`. Pressing any tab, even the selected one, remounts `children`. */
export function SegmentedPage({ onSelect, children, ...tabsProps }: TabsProps & { children: ReactNode }) {
  const themed = useTabStyles();
  const [pressCount, setPressCount] = useState(0);
  const selectTab = (index: number) => {
    setPressCount(pressCount + 1);
    onSelect(index);
  };
  return (
    <View style={themed.page}>
      <SegmentedControl {...tabsProps} onSelect={selectTab} />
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
      rowStyle={themed.headerRow}
      tabStyle={themed.equalTab}
      textStyle={themed.headerText}
      selectedTextStyle={themed.selectedHeaderText}
    />
  );
}

interface PillsProps extends TabsProps {
  /**
   * Outlines the pills, for use on a card rather than on the page background. The outline is dashed, because a solid
   * outline in the edition's colour marks a selection elsewhere.
   */
  outlined?: boolean;
  /** The indexes of all selected pills, if a press on one pill also selects others. */
  allSelectedIndexes?: readonly number[];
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
      rowStyle={themed.pills}
      tabStyle={[themed.pill, outlined && themed.outlined]}
      textStyle={[themed.pillText, outlined && { color: primary }]}
      selectedTabStyle={themed.selectedPill}
      selectedTextStyle={themed.selectedPillText}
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
      rowStyle={themed.chips}
      tabStyle={themed.chip}
      selectedTabStyle={themed.selectedChip}
      selectedTextStyle={themed.primaryText}
    />
  );
}

interface TabRowProps extends TabsProps {
  allSelectedIndexes?: readonly number[];
  scrollable?: boolean;
  rowStyle?: StyleProp<ViewStyle>;
  tabStyle: StyleProp<ViewStyle>;
  selectedTabStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  selectedTextStyle: StyleProp<TextStyle>;
  underlineStyle?: StyleProp<ViewStyle>;
}

function TabRow({
  labels,
  selectedIndex,
  allSelectedIndexes = [],
  onSelect,
  scrollable,
  rowStyle,
  tabStyle,
  underlineStyle,
  ...styles
}: TabRowProps) {
  const themed = useTabStyles();
  const scrollView = useRef<ScrollViewInstance>(null);
  const layouts = useRef<{ x: number; width: number }[]>([]);
  const visibleWidth = useRef(0);
  const scrollToSelected = (animated: boolean) => {
    const layout = layouts.current[selectedIndex];
    if (layout && visibleWidth.current)
      scrollView.current?.scrollTo({
        x: Math.max(0, layout.x + (layout.width - visibleWidth.current) / 2),
        animated,
      });
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls only when the selected tab changes
  useEffect(() => scrollToSelected(true), [selectedIndex]);

  const tabs = labels.map((label, index) => {
    const isActive = index === selectedIndex || allSelectedIndexes.includes(index);
    return (
      <Pressable
        // biome-ignore lint/suspicious/noArrayIndexKey: two tabs may have the same label
        key={index}
        style={[themed.tab, tabStyle, isActive && styles.selectedTabStyle]}
        accessibilityRole="tab"
        accessibilityState={{ selected: isActive }}
        onPress={() => onSelect(index)}
        onLayout={({ nativeEvent }) => {
          layouts.current[index] = nativeEvent.layout;
        }}
      >
        <Text style={[themed.text, styles.textStyle, isActive && styles.selectedTextStyle]} numberOfLines={1}>
          {label}
        </Text>
        {isActive && !!underlineStyle && <View style={underlineStyle} />}
      </Pressable>
    );
  });
  if (!scrollable)
    return (
      <View style={[themed.row, rowStyle]} accessibilityRole="tablist">
        {tabs}
      </View>
    );
  return (
    <ScrollView
      ref={scrollView}
      horizontal
      accessibilityRole="tablist"
      showsHorizontalScrollIndicator={false}
      style={[themed.scrollView, rowStyle]}
      contentContainerStyle={themed.scrollContent}
      onLayout={({ nativeEvent }) => {
        visibleWidth.current = nativeEvent.layout.width;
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
  scrollView: { flexGrow: 0, flexShrink: 0 },
  scrollContent: { paddingHorizontal: 16 },
  tab: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: 16, lineHeight: 22, color: colors.secondaryText },
  bar: { backgroundColor: colors.card, borderBottomWidth: 1, borderColor: colors.line },
  scrollingTab: { marginRight: 26 },
  boldText: { color: colors.text, fontWeight: '600' },
  equalTab: { flex: 1, paddingHorizontal: 4 },
  primaryText: { color: primary, fontWeight: '600' },
  underline: { position: 'absolute', bottom: 0, height: 3, borderRadius: 2, backgroundColor: colors.text },
  fullUnderline: { left: 0, right: 0 },
  primaryUnderline: { backgroundColor: primary },
  shortUnderline: { width: 28 },
  page: { flex: 1 },
  background: { backgroundColor: colors.card },
  track: {
    marginHorizontal: 16,
    marginTop: 4,
    marginBottom: 10,
    padding: 3,
    borderRadius: 22,
    backgroundColor: '#E9EBEE',
  },
  segment: { minHeight: 38, borderRadius: 19 },
  selectedSegment: { backgroundColor: colors.card, boxShadow: '0 1px 3px rgba(0, 0, 0, 0.12)' },
  headerRow: { height: 50, alignItems: 'center', backgroundColor: primary },
  headerText: { minWidth: 126, lineHeight: 30, fontSize: 15, textAlign: 'center', color: '#FFFFFF' },
  selectedHeaderText: {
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
  selectedPill: { borderColor: primary, backgroundColor: primary },
  pillText: { fontSize: 15 },
  selectedPillText: { color: '#FFFFFF', fontWeight: '600' },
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
  selectedChip: { borderColor: primary, backgroundColor: tint },
}));
