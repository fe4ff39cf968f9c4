import { StyleSheet, type TextProps, View } from 'react-native';
import { Text } from '../../trelliskit/views/text';

/** Shows a consultation time such as "2026-12-25 下午14:00-14:30". If space is short, the time wraps below the date. */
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
