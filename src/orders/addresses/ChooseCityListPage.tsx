import MapPin from 'lucide-react-native/icons/map-pin';
import { useRef, useState } from 'react';
import { FlatList, type FlatListInstance, StyleSheet, View } from 'react-native';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { SearchHeader } from '../../trelliskit/screens/search';
import { EmptyView } from '../../trelliskit/screens/states';
import { useBottomInset } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { type CityRow, cityRows, findCities, letterRowIndexes, rowHeightOf, rowOffsetOf } from './cities';

/** Lists cities and districts in pinyin order. Cities can also be searched by name, pinyin or pinyin initials. */
export function ChooseCityListPage({ route }: ScreenProps<'ChooseCityListPage'>) {
  const { locationInfo: currentCity, callBack } = route.params;
  const closeScreen = useCloseScreen();
  const [searchText, setSearchText] = useState('');
  const bottomInset = useBottomInset();
  const selectCity = (name: string) => {
    if (closeScreen()) callBack(name);
  };
  const renderRow = ({ item }: { item: CityRow }) => <CityListRow row={item} onSelect={selectCity} />;
  return (
    <View style={[styles.page, { paddingBottom: bottomInset }]}>
      <SearchHeader placeholder="输入城市名字或首字母查询" onChange={setSearchText} />
      <View style={styles.currentCity}>
        <MapPin size={18} color={colors.tertiaryText} />
        <Text>{`当前定位城市   ${currentCity}`}</Text>
      </View>
      {searchText ? (
        <FlatList
          data={findCities(searchText)}
          keyExtractor={({ name }) => name}
          renderItem={renderRow}
          keyboardShouldPersistTaps="handled"
          ListEmptyComponent={<EmptyView />}
        />
      ) : (
        <AlphabeticalCityList renderRow={renderRow} />
      )}
    </View>
  );
}

function AlphabeticalCityList({ renderRow }: { renderRow(entry: { item: CityRow }): React.ReactElement }) {
  const { primary } = usePalette();
  const listRef = useRef<FlatListInstance>(null);
  const [selectedLetter, setSelectedLetter] = useState('A');
  return (
    <View style={styles.page}>
      <FlatList
        ref={listRef}
        data={cityRows}
        keyExtractor={(_, index) => String(index)}
        renderItem={renderRow}
        initialNumToRender={50}
        getItemLayout={(_, index) => ({
          index,
          length: rowHeightOf(cityRows[index] ?? { name: '' }),
          offset: rowOffsetOf(index),
        })}
      />
      <View style={styles.letterBar}>
        {[...letterRowIndexes].map(([letter, index]) => (
          <Pressable
            key={letter}
            style={[styles.letter, letter === selectedLetter && { backgroundColor: primary }]}
            hitSlop={{ left: 12, right: 12 }}
            onPress={() => {
              setSelectedLetter(letter);
              listRef.current?.scrollToOffset({ offset: rowOffsetOf(index), animated: false });
            }}
            accessibilityRole="button"
          >
            <Text style={[styles.letterText, letter === selectedLetter && styles.selectedLetterText]}>
              {letter}
            </Text>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

function CityListRow({ row, onSelect }: { row: CityRow; onSelect(name: string): void }) {
  const height = rowHeightOf(row);
  if (row.isLetterHeading)
    return (
      <View style={[styles.row, { height }]}>
        <Text style={styles.letterHeading}>{row.name}</Text>
      </View>
    );
  return (
    <Pressable
      style={[styles.row, styles.city, { height }]}
      onPress={() => onSelect(row.name)}
      accessibilityRole="button"
    >
      <Text style={styles.name}>{row.name}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  currentCity: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 12,
  },
  row: { justifyContent: 'center', paddingHorizontal: 16 },
  city: { backgroundColor: colors.card, borderBottomWidth: 1, borderColor: colors.line },
  letterHeading: { color: colors.tertiaryText },
  name: { fontSize: 16 },
  letterBar: { position: 'absolute', right: 6, top: 0, bottom: 0, justifyContent: 'center' },
  letter: { width: 20, height: 20, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  letterText: { fontSize: 12, color: colors.tertiaryText },
  selectedLetterText: { color: '#FFFFFF' },
});
