import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import {
  Keyboard,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import { ListSheet, OptionList } from '../overlay/pickers';
import type { Answer } from '../request';
import { eachOf } from '../rules/json';
import { useLoad } from '../screens/load';
import { EmptyView, Loaded } from '../screens/states';
import { type Service, useService } from '../service';
import { areaEndpoints } from '../service/kitEndpoints';
import { Button } from '../views';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, usePalette } from '../views/theme';
import { type Area, type ChosenArea, readArea } from './areas';

const [path, version] = areaEndpoints.rows.SearchAreas;

const searchareas = ({ call }: Service, msaHost: string, level: number, parentAreaCode: string) => {
  const fields = { areaCode: '', areaNameCn: '', level: String(level), parentAreaCode };
  return call({ url: msaHost + path, version }, fields, { read: eachOf(readArea) });
};

interface Source {
  msaHost?: string;
  /** The colour of the tabs and the selected area. Defaults to the edition's colour. */
  mainColor?: string;
}

/** Lets the user pick a province, then a city, then a district. `chosen` is preselected. */
export function pickArea(
  { showSheet }: Service,
  chosen: ChosenArea = {},
  source: Source = {},
): Promise<ChosenArea | undefined> {
  Keyboard.dismiss();
  return showSheet<ChosenArea>(close => <AreaPickerSheet {...source} chosen={chosen} close={close} />);
}

interface SheetProps extends Source {
  chosen: ChosenArea;
  close(chosen?: ChosenArea): void;
}

const levels = [0, 1, 2] as const;
const levelNames = ['省份', '城市', '区县'] as const;

function AreaPickerSheet({ chosen, close, msaHost, mainColor }: SheetProps) {
  const { service, launchText } = useService();
  const window = useWindowDimensions();
  const { width } = window;
  const height = window.height * (1 - 150 / 667);
  const { ink: edition } = usePalette();
  const ink = mainColor ?? edition;
  const [areas, setAreas] = useState(() => {
    const { province, city, district } = chosen;
    return [province, province && city, city && district].filter(area => area !== undefined);
  });
  const [level, setLevel] = useState(Math.min(2, areas.length));
  const pages = useRef<ScrollViewInstance>(null);
  useEffect(() => pages.current?.scrollTo({ x: level * width }), [level, width]);

  const finish = ([province, city, district]: Area[]) => close({ province, city, district });
  const choose = (area: Area) => {
    const next = [...areas.slice(0, level), area];
    setAreas(next);
    if (level < 2) setLevel(level + 1);
    else finish(next);
  };
  const goBack = (to: number) => {
    if (to === level) return;
    setAreas(areas.slice(0, to + 1));
    setLevel(to);
  };
  return (
    <ListSheet title="请选择所在地区" close={close} style={{ height, maxHeight: height }}>
      <View style={styles.tabs} accessibilityRole="tablist">
        {levels
          .filter(tab => tab <= areas.length)
          .map(tab => (
            <Pressable
              key={tab}
              style={[styles.tab, tab === level && { borderColor: ink }]}
              onPress={() => goBack(tab)}
              accessibilityRole="tab"
              accessibilityLabel={`${levelNames[tab]} ${areas[tab]?.areaName ?? '请选择'}`}
              accessibilityState={{ selected: tab === level }}
            >
              <Text style={[styles.tabText, { color: ink }]} numberOfLines={1}>
                {areas[tab]?.areaName ?? '请选择'}
              </Text>
            </Pressable>
          ))}
      </View>
      <ScrollView ref={pages} horizontal scrollEnabled={false} showsHorizontalScrollIndicator={false}>
        {levels.map(page => {
          const parent = page === 0 ? '' : areas[page - 1]?.areaCode;
          return (
            <View key={page} style={{ width }} aria-hidden={page !== level}>
              {parent !== undefined && (
                <AreaListPage
                  key={parent}
                  label={levelNames[page]}
                  load={() => searchareas(service, msaHost ?? launchText('msaHost'), page + 1, parent)}
                  chosen={areas[page]}
                  choose={choose}
                  ink={ink}
                  skip={page > 0 ? () => finish(areas) : undefined}
                />
              )}
            </View>
          );
        })}
      </ScrollView>
    </ListSheet>
  );
}

interface ListProps {
  label: string;
  load(): Promise<Answer<Area[]>>;
  chosen?: Area;
  choose(area: Area): void;
  /** Closes the picker with the areas chosen so far. A button offers this action when the list is empty. */
  skip?(): void;
  ink: string;
}

function AreaListPage({ label, load, chosen, choose, skip, ink }: ListProps) {
  const areas = useLoad(load, []);
  return (
    <Loaded load={areas}>
      {list =>
        list.length === 0 ? (
          <EmptyView
            title="没有下级地区"
            action={skip && <Button text="选好了" kind="main" press={skip} />}
          />
        ) : (
          <OptionList
            label={label}
            options={list.map(area => ({ value: area, label: area.areaName }))}
            selected={list.find(({ areaCode }) => areaCode === chosen?.areaCode)}
            choose={choose}
            color={ink}
          />
        )
      }
    </Loaded>
  );
}

export interface AreaPickerHandle {
  showAreaPicker(): void;
}

interface PubAreaPickerProps extends ChosenArea {
  msaHost: string;
  mainColor?: string;
  selectedArea(chosen: ChosenArea): void;
  ref?: Ref<AreaPickerHandle>;
}

/** Wraps `pickArea` in a component that renders nothing. To open the picker, call `showAreaPicker` on the ref. */
export function PubAreaPicker({ msaHost, mainColor, selectedArea, ref, ...chosen }: PubAreaPickerProps) {
  const service = useService();
  useImperativeHandle(ref, () => ({
    async showAreaPicker() {
      const area = await pickArea(service, chosen, { msaHost, mainColor });
      if (area) selectedArea(area);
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
