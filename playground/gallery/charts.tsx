import { useRef, useState } from 'react';
import { Image, ScrollView, StyleSheet } from 'react-native';
import { Button, Card } from '../../src/trelliskit/views';
import { Text } from '../../src/trelliskit/views/text';
import { type ChartHandle, type ChartOption, Echarts, pageCallback } from '../../src/trelliskit/web/chart';
import type { GalleryExample } from './example';

const [lowColor, normalColor, highColor] = ['#75B4FF', '#74C8B5', '#6E81FA'];
const plainAxis = { axisTick: { show: false }, axisLine: { show: false } };
const grid = { left: 36, right: 16, top: 24, bottom: 52 };

const days = Array.from({ length: 90 }, (_, day) => `${1 + Math.floor(day / 30)}-${1 + (day % 30)}`);
const createPressures = (base: number) =>
  days.map((_, day) => base + Math.round(9 * Math.sin(day / 5) + (day % 7)));

/**
 * A line chart of 90 days of blood pressure. The normal systolic range is shaded, and the chart starts zoomed to the
 * latest days.
 */
export const pressureChart: ChartOption = {
  animation: false,
  grid,
  legend: { top: 0, right: 16 },
  tooltip: { trigger: 'axis' },
  xAxis: { type: 'category', data: days, ...plainAxis },
  yAxis: { scale: true, ...plainAxis },
  dataZoom: [
    { type: 'inside', start: 60, end: 100 },
    { type: 'slider', height: 10, bottom: 8, start: 60, end: 100 },
  ],
  series: [
    {
      type: 'line',
      name: '收缩压',
      data: createPressures(122),
      markArea: { itemStyle: { color: '#74C8B533' }, data: [[{ yAxis: 90 }, { yAxis: 139 }]] },
    },
    { type: 'line', name: '舒张压', data: createPressures(78) },
  ],
};

const sugarChart = (values: number[]): ChartOption => ({
  grid,
  xAxis: {
    type: 'category',
    data: ['1', '2', '3', '4'],
    axisLabel: {
      formatter: pageCallback('textOf', {
        '1': '7-01\n空腹',
        '2': '7-01\n"早餐"后',
        '3': '</script>',
        '4': '睡前',
      }),
    },
    ...plainAxis,
  },
  yAxis: plainAxis,
  series: [
    {
      type: 'bar',
      barWidth: 12,
      data: values,
      label: { show: true, position: 'top' },
      itemStyle: {
        borderRadius: [6, 6, 0, 0],
        color: pageCallback('colorOf', {
          low: 3.9,
          high: 6.1,
          colors: [lowColor, normalColor, highColor] as [string, string, string],
        }),
      },
    },
  ],
});

function Charts() {
  const chart = useRef<ChartHandle>(null);
  const [values, setValues] = useState([3.2, 7.8, 5.6, 4.9]);
  const [pressedBar, setPressedBar] = useState('');
  const [picture, setPicture] = useState('');
  return (
    <ScrollView contentContainerStyle={styles.container}>
      <Card>
        <Echarts option={pressureChart} height={240} />
      </Card>
      <Card style={styles.container}>
        <Echarts
          option={sugarChart(values)}
          height={220}
          ref={chart}
          onPress={({ name, value }) => setPressedBar(`点了 ${name}：${value}`)}
        />
        <Text>{pressedBar || '点一下柱子'}</Text>
        <Button text="换一组数据" onPress={() => setValues([6.5, 4.4, 3.1, 9.2])} />
        <Button text="取图片" onPress={() => chart.current?.getImage(image => setPicture(image ?? ''))} />
        {!!picture && (
          <Image source={{ uri: picture }} style={styles.picture} accessibilityLabel="图表的图片" />
        )}
      </Card>
    </ScrollView>
  );
}

export const chartExamples: Record<string, GalleryExample> = { charts: { title: '图表', View: Charts } };

const styles = StyleSheet.create({
  container: { padding: 16, gap: 12 },
  picture: { height: 120, resizeMode: 'contain' },
});
