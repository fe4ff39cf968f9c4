import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { Fragment, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import type { Place } from '../../trelliskit/host';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { SearchField } from '../../trelliskit/screens/search';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import {
  type CoordinatesWithCity,
  getPositionFromHost,
  searchPlaces,
  useLatePosition,
} from '../../trelliskit/with-host/places';
import { DEFAULT_CITY } from './settings';

/** Lets the user pick a place near the phone's location, or search for a place in a city. */
export function ChooseConsigneeAddressPage({ route }: ScreenProps<'ChooseConsigneeAddressPage'>) {
  const service = useService();
  const { titleName: addressKind = '收货', callBack } = route.params;
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const [loadedPosition, setLoadedPosition] = useState<CoordinatesWithCity>();
  const [positionAfterTimeout, setPositionAfterTimeout] = useState<CoordinatesWithCity>();
  const position = loadedPosition ?? positionAfterTimeout;
  const [selectedCity, setSelectedCity] = useState<string>();
  const [input, setInput] = useState('');
  /** The submitted search text, or `undefined` while nearby places are shown. */
  const [keywords, setKeywords] = useState<string>();
  useHeader({ title: `选择${addressKind}地址` });

  const places = usePages(
    async page => {
      let currentPosition = position;
      if (!currentPosition && keywords === undefined) {
        const result = await getPositionFromHost(service);
        if (!result.ok) return { ...result, code: result.code || 'nowhere' };
        currentPosition = result.data;
        setLoadedPosition(currentPosition);
      }
      const searchResult = await searchPlaces(service, {
        page,
        type: keywords === undefined ? '0' : '1',
        city: selectedCity || currentPosition?.city || DEFAULT_CITY,
        keywords: keywords ?? '',
        latitude: currentPosition?.latitude ?? '',
        longitude: currentPosition?.longitude ?? '',
      });
      if (!searchResult.ok) return searchResult;
      const rows = searchResult.data ?? [];
      return { ...searchResult, data: { rows, next: rows.length ? page + 1 : undefined } };
    },
    [keywords, selectedCity, positionAfterTimeout],
    { minRowsForNextPage: 19, ignoresChanges: true },
  );
  useLatePosition(places, setPositionAfterTimeout);

  const currentCity = selectedCity || position?.city;
  /**
   * Opens the city picker, then searches for `searchText` in the selected city. If `searchText` is empty or omitted,
   * searches for the city's name instead.
   */
  const openCityPicker = (searchText?: string) => {
    Keyboard.dismiss();
    const searchInCity = (name: string) => {
      setSelectedCity(name);
      setInput(searchText || name);
      setKeywords(searchText || name);
    };
    navigate('ChooseCityListPage', { locationInfo: position?.city ?? '', callBack: searchInCity });
  };
  const cityLabel = currentCity || (places.loading && !position ? '定位中' : '选择城市');
  return (
    <View style={styles.page}>
      <View style={styles.searchBar}>
        <Pressable
          style={styles.city}
          onPress={() => openCityPicker()}
          accessibilityRole="button"
          accessibilityLabel={`城市 ${cityLabel}`}
        >
          <Text style={styles.cityText} numberOfLines={1}>
            {cityLabel}
          </Text>
          <ChevronDown size={16} color={colors.arrow} />
        </Pressable>
        <View style={styles.searchField}>
          <SearchField
            isOnCard
            placeholder={`请输入您的${addressKind}地址`}
            value={input}
            onChange={setInput}
            onSearch={() => (currentCity ? setKeywords(input) : openCityPicker(input))}
            onClear={() => setInput('')}
          />
        </View>
      </View>
      <PageList
        pages={places}
        surface="card"
        renderRow={(place, index) => (
          <PlaceRow
            place={place}
            keywords={keywords}
            isNearest={!keywords && index === 0}
            onPress={() => {
              if (closeScreen()) callBack(place);
            }}
          />
        )}
        emptyView={<EmptyView title="暂无数据，请稍候重试" />}
      />
    </View>
  );
}

interface PlaceRowProps {
  place: Place;
  keywords?: string;
  isNearest: boolean;
  onPress(): void;
}

function PlaceRow({ place, keywords, isNearest, onPress }: PlaceRowProps) {
  const { primary, tint } = usePalette();
  const { name, city, district, address } = place;
  const accentStyle = { color: primary };
  const nameParts = keywords ? name.split(keywords) : [name];
  return (
    <Pressable style={styles.place} onPress={onPress} accessibilityRole="button">
      <View
        style={[
          styles.dot,
          isNearest && [styles.nearestDot, { borderColor: tint, backgroundColor: primary }],
        ]}
      />
      <View style={styles.texts}>
        <Text style={[styles.name, isNearest && accentStyle]}>
          {nameParts.map((part, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a name never change order
            <Fragment key={index}>
              {index > 0 && <Text style={[styles.name, accentStyle]}>{keywords}</Text>}
              {part}
            </Fragment>
          ))}
        </Text>
        <Text style={styles.text}>{`${city}${district}${address}`}</Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  searchBar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: colors.card,
  },
  city: { minHeight: 44, maxWidth: '32%', flexDirection: 'row', alignItems: 'center', gap: 2 },
  cityText: { flexShrink: 1, fontSize: 16 },
  searchField: { flex: 1 },
  place: { flexDirection: 'row', gap: 12 },
  dot: { width: 8, height: 8, marginTop: 8, borderRadius: 4, backgroundColor: colors.border },
  nearestDot: { width: 16, height: 16, margin: -4, marginTop: 4, borderWidth: 4, borderRadius: 8 },
  texts: { flex: 1, gap: 2 },
  name: { fontSize: 16, lineHeight: 23, fontWeight: '600' },
  text: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
});
