import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, useWindowDimensions, View } from 'react-native';
import { ListSheet, OptionList } from '../overlay/pickers';
import type { Result } from '../request';
import { listParser } from '../rules/json';
import { useLoad } from '../screens/load';
import { EmptyView, Loaded } from '../screens/states';
import { type Service, useService } from '../service';
import { areaEndpoints } from '../service/kitEndpoints';
import { Button } from '../views';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, usePalette } from '../views/theme';
import { type Area, parseArea, type SelectedArea } from './areas';

const [searchPath, searchVersion] = areaEndpoints.rows.SearchAreas;

const loadAreas = ({ call }: Service, msaHost: string, level: number, parentAreaCode: string) => {
  const fields = { areaCode: '', areaNameCn: '', level: String(level), parentAreaCode };
  return call({ url: msaHost + searchPath, version: searchVersion }, fields, {
    parse: listParser(parseArea),
  });
};

interface AreaPickerOptions {
  msaHost?: string;
  /** The colour of the tabs and the selected area. Defaults to the edition's colour. */
  mainColor?: string;
}

/** Lets the user pick a province, then a city, then a district. `selected` is preselected. */
export function pickArea(
  { showSheet }: Service,
  selected: SelectedArea = {},
  options: AreaPickerOptions = {},
): Promise<SelectedArea | undefined> {
  return showSheet<SelectedArea>(close => (
    <AreaPickerSheet {...options} selected={selected} onClose={close} />
  ));
}

interface SheetProps extends AreaPickerOptions {
  selected: SelectedArea;
  onClose(selected?: SelectedArea): void;
}

const levels = [0, 1, 2] as const;
const levelNames = ['省份', '城市', '区县'] as const;

function AreaPickerSheet({ selected, onClose, msaHost, mainColor }: SheetProps) {
  const { service, launchText } = useService();
  const dimensions = useWindowDimensions();
  const { width } = dimensions;
  const height = dimensions.height * (1 - 150 / 667);
  const { primary: editionColor } = usePalette();
  const color = mainColor ?? editionColor;
  const [selectedAreas, setSelectedAreas] = useState(() => {
    const { province, city, district } = selected;
    return [province, province && city, city && district].filter(area => area !== undefined);
  });
  const [level, setLevel] = useState(Math.min(2, selectedAreas.length));
  const scrollView = useRef<ScrollViewInstance>(null);
  useEffect(() => scrollView.current?.scrollTo({ x: level * width }), [level, width]);

  const finish = ([province, city, district]: Area[]) => onClose({ province, city, district });
  const selectArea = (area: Area) => {
    const newSelectedAreas = [...selectedAreas.slice(0, level), area];
    setSelectedAreas(newSelectedAreas);
    if (level < 2) setLevel(level + 1);
    else finish(newSelectedAreas);
  };
  const showLevel = (newLevel: number) => {
    if (newLevel === level) return;
    setSelectedAreas(selectedAreas.slice(0, newLevel + 1));
    setLevel(newLevel);
  };
  return (
    <ListSheet title="请选择所在地区" onClose={onClose} style={{ height, maxHeight: height }}>
      <View style={styles.tabs} accessibilityRole="tablist">
        {levels
          .filter(tab => tab <= selectedAreas.length)
          .map(tab => (
            <Pressable
              key={tab}
              style={[styles.tab, tab === level && { borderColor: color }]}
              onPress={() => showLevel(tab)}
              accessibilityRole="tab"
              accessibilityLabel={`${levelNames[tab]} ${selectedAreas[tab]?.areaName ?? '请选择'}`}
              accessibilityState={{ selected: tab === level }}
            >
              <Text style={[styles.tabText, { color }]} numberOfLines={1}>
                {selectedAreas[tab]?.areaName ?? '请选择'}
              </Text>
            </Pressable>
          ))}
      </View>
      <ScrollView ref={scrollView} horizontal scrollEnabled={false} showsHorizontalScrollIndicator={false}>
        {levels.map(page => {
          const parentCode = page === 0 ? '' : selectedAreas[page - 1]?.areaCode;
          return (
            <View key={page} style={{ width }} aria-hidden={page !== level}>
              {parentCode !== undefined && (
                <AreaList
                  key={parentCode}
                  label={levelNames[page]}
                  load={() => loadAreas(service, msaHost ?? launchText('msaHost'), page + 1, parentCode)}
                  selected={selectedAreas[page]}
                  onSelect={selectArea}
                  color={color}
                  onFinish={page > 0 ? () => finish(selectedAreas) : undefined}
                />
              )}
            </View>
          );
        })}
      </ScrollView>
    </ListSheet>
  );
}

interface AreaListProps {
  label: string;
  load(): Promise<Result<Area[]>>;
  selected?: Area;
  onSelect(area: Area): void;
  /** Closes the picker with the areas chosen so far. A button offers this action when the list is empty. */
  onFinish?(): void;
  color: string;
}

function AreaList({ label, load, selected, onSelect, onFinish, color }: AreaListProps) {
  const areas = useLoad(load, []);
  return (
    <Loaded load={areas}>
      {loadedAreas =>
        loadedAreas.length === 0 ? (
          <EmptyView
            title="没有下级地区"
            action={onFinish && <Button text="选好了" kind="main" onPress={onFinish} />}
          />
        ) : (
          <OptionList
            label={label}
            options={loadedAreas.map(area => ({ value: area, label: area.areaName }))}
            selected={loadedAreas.find(({ areaCode }) => areaCode === selected?.areaCode)}
            onSelect={onSelect}
            color={color}
          />
        )
      }
    </Loaded>
  );
}

export interface AreaPickerHandle {
  showAreaPicker(): void;
}

interface PubAreaPickerProps extends SelectedArea {
  msaHost: string;
  mainColor?: string;
  selectedArea(selected: SelectedArea): void;
  ref?: Ref<AreaPickerHandle>;
}

/** Wraps `pickArea` in a component that renders nothing. To open the picker, call `showAreaPicker` on the ref. */
export function PubAreaPicker({
  msaHost,
  mainColor,
  selectedArea: onSelect,
  ref,
  ...initialArea
}: PubAreaPickerProps) {
  const service = useService();
  useImperativeHandle(ref, () => ({
    async showAreaPicker() {
      const area = await pickArea(service, initialArea, { msaHost, mainColor });
      if (area) onSelect(area);
    },
  }));
  return null;
}

const styles = StyleSheet.create({
  tabs: {
    flexDirection: 'row',
    paddingHorizontal: 16,
    gap: 16,
    borderBottomWidth: 1,
    borderColor: colors.line,
  },
  tab: {
    flexShrink: 1,
    minWidth: 62,
    height: 44,
    justifyContent: 'center',
    borderBottomWidth: 2,
    borderColor: 'transparent',
  },
  tabText: { fontSize: 15 },
});
