import MapPin from 'lucide-react-native/icons/map-pin';
import { useRef, useState } from 'react';
import { FlatList, type FlatListInstance, StyleSheet, View } from 'react-native';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { SearchHeader } from '../../trelliskit/screens/search';
import { EmptyView } from '../../trelliskit/screens/states';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { type CityRow, cityRows, findCities, heightOf, letterRows, offsetOf } from './cities';

/** Lists cities and districts in pinyin order. Cities can also be searched by name, pinyin or pinyin initials. */
export function ChooseCityListPage({ route }: ScreenProps<'ChooseCityListPage'>) {
  const { locationInfo, callBack } = route.params;
  const closeScreen = useCloseScreen();
  const [text, setText] = useState('');
  const choose = (name: string) => {
    if (closeScreen()) callBack(name);
  };
  const row = ({ item }: { item: CityRow }) => <Row row={item} choose={choose} />;
  return (
    <View style={styles.page}>
      <SearchHeader placeholder="输入城市名字或首字母查询" onChange={setText} />
      <View style={styles.here}>
        <MapPin size={18} color={colors.tertiaryText} />
        <Text>{`当前定位城市   ${locationInfo}`}</Text>
      </View>
      {text ? (
        <FlatList
          data={findCities(text)}
          keyExtractor={({ name }) => name}
          renderItem={row}
          keyboardShouldPersistTaps="handled"
          ListEmptyComponent={<EmptyView />}
        />
      ) : (
        <Letters row={row} />
      )}
    </View>
  );
}

function Letters({ row }: { row(entry: { item: CityRow }): React.ReactElement }) {
  const { primary } = usePalette();
  const list = useRef<FlatListInstance>(null);
  const [selected, setSelected] = useState('A');
  return (
    <View style={styles.page}>
      <FlatList
        ref={list}
        data={cityRows}
        keyExtractor={(_, index) => String(index)}
        renderItem={row}
        initialNumToRender={50}
        getItemLayout={(_, index) => ({
          index,
          length: heightOf(cityRows[index] ?? { name: '' }),
          offset: offsetOf(index),
        })}
      />
      <View style={styles.index}>
        {[...letterRows].map(([letter, index]) => (
          <Pressable
            key={letter}
            style={[styles.letter, letter === selected && { backgroundColor: primary }]}
            hitSlop={{ left: 12, right: 12 }}
            onPress={() => {
              setSelected(letter);
              list.current?.scrollToOffset({ offset: offsetOf(index), animated: false });
            }}
            accessibilityRole="button"
          >
            <Text style={[styles.letterText, letter === selected && styles.selected]}>{letter}</Text>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

function Row({ row, choose }: { row: CityRow; choose(name: string): void }) {
  const height = heightOf(row);
  if (row.isLetter)
    return (
      <View style={[styles.row, { height }]}>
        <Text style={styles.group}>{row.name}</Text>
      </View>
    );
  return (
    <Pressable
      style={[styles.row, styles.city, { height }]}
      onPress={() => choose(row.name)}
      accessibilityRole="button"
    >
      <Text style={styles.name}>{row.name}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  here: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16, paddingVertical: 12 },
  row: { justifyContent: 'center', paddingHorizontal: 16 },
  city: { backgroundColor: colors.card, borderBottomWidth: 1, borderColor: colors.line },
  group: { color: colors.tertiaryText },
  name: { fontSize: 16 },
  index: { position: 'absolute', right: 6, top: 0, bottom: 0, justifyContent: 'center' },
  letter: { width: 20, height: 20, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  letterText: { fontSize: 12, color: colors.tertiaryText },
  selected: { color: '#FFFFFF' },
});
