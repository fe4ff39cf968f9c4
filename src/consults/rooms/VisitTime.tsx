import { StyleSheet, type TextProps, View } from 'react-native';
import { Text } from '../../trelliskit/views/text';

/** When a consultation is, as "2026-12-25 下午14:00-14:30": where there is too little room, the hours stand below the day. */
export const VisitTime = ({ children, style }: { children: string; style?: TextProps['style'] }) => (
  <View style={styles.time}>
    {children
      .split(' ')
      .filter(Boolean)
      .map(part => (
        <Text key={part} style={style}>
          {part}
        </Text>
      ))}
  </View>
);

const styles = StyleSheet.create({
  time: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: 5 },
});
