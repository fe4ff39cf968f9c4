import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import { Card } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { MeterPicture } from './MeterPicture';

const steps = [
  {
    title: '一.准备工作',
    text: '1.佩戴好袖带；\n2.长按云血压计开机键开机；\n3.确定网络信号灯、平台指示灯都点亮；',
    picture: 'pressure',
  },
  {
    title: '二.点击代表您身份的按键',
    text: 'Tavelo将根据您的身份为您储存血压记录，请确保您的身份选择正确。',
    picture: 'buttons',
  },
  {
    title: '三.开始测量',
    text: '数据上传完成后会伴有“滴”的提示音，提醒上传完成。提示数据上传成功前请不要关机。',
    picture: 'pressure',
  },
] as const;

export function UsingHelpPage() {
  useHeader({ title: '使用帮助' });
  const { primary } = usePalette();
  const { width } = useWindowDimensions();
  return (
    <ScrollView horizontal contentContainerStyle={styles.steps}>
      {steps.map(({ title, text, picture }) => (
        <Card key={title} style={[styles.step, { width: width - 56 }]}>
          <Text style={[styles.title, { color: primary }]}>{title}</Text>
          <Text style={styles.text}>{text}</Text>
          <MeterPicture view={picture} />
        </Card>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  steps: { padding: 16, gap: 12 },
  step: { alignItems: 'center', gap: 12 },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '600' },
  text: { alignSelf: 'stretch', fontSize: 15, lineHeight: 23, color: colors.tertiaryText },
});
