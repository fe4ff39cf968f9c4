import { StyleSheet, View } from 'react-native';
import { useService } from '../../trelliskit/service';
import { tagColors } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { type MeasurementKindName, measurementKinds } from '../kinds';
import { hasEntryTips } from '../rules';

/**
 * The tips for each kind of measurement, except the first tip, which all kinds share. A tip is an array of strings that
 * alternate between plain and highlighted text.
 */
const tips: Record<MeasurementKindName, readonly (readonly string[])[]> = {
  pressure: [
    ['2、请分别在每天的晨间', '6:00-10:00', '和午后', '13:00-18:00', '，共测量', '2', '次血压。'],
    ['3、测量血压前，请勿进行剧烈运动，并尽量采取静息坐位，老年人行动不便者可采取卧位平躺测量。'],
    ['4、测量血压时，去除过多衣物，注意袖带位置，切勿过紧过松，避免卷起袖子。'],
  ],
  sugar: [],
  temperature: [
    ['2、如果要是水银体温计，水银柱应该在', '35', '度以下；'],
    [
      '3、测量前',
      '20-30',
      '分钟要避免剧烈运动、进食、喝冷热水，或者是冷热敷之后，要保持腋下干燥，如果有汗要擦一擦；',
    ],
    ['4、测量温度的时间要超过', '5', '分钟以上。'],
  ],
};

export function Tips({ kind }: { kind: MeasurementKindName }) {
  const service = useService();
  if (!hasEntryTips(service)) return null;
  const { title } = measurementKinds[kind];
  return (
    <View style={styles.tips}>
      <Text style={styles.title}>温馨提示</Text>
      <Text style={[styles.text, styles.warning]}>
        {`1、请保证上传${title}记录的准确性，请勿随意填写，如因此产生的后果由填写人自行承担！`}
      </Text>
      {tips[kind].map(parts => (
        <Text key={parts[0]} style={styles.text}>
          {parts.map((part, index) => (
            <Text key={part} style={[styles.text, index % 2 === 1 && styles.highlighted]}>
              {part}
            </Text>
          ))}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tips: { gap: 4, paddingHorizontal: 4 },
  title: { fontSize: 13, lineHeight: 20, fontWeight: '600', color: colors.secondaryText },
  text: { fontSize: 13, lineHeight: 20, color: colors.secondaryText },
  warning: { color: colors.error },
  highlighted: { color: tagColors.blue[1] },
});
