import { StyleSheet, View } from 'react-native';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';

const MORNING_COLOR = '#FFFACC';
const AFTERNOON_COLOR = '#E4F0FD';

interface PillColors {
  background: string;
  dotColor?: string;
}

const pillColors: Record<string, PillColors> = {
  上午: { background: MORNING_COLOR, dotColor: '#F8E71C' },
  下午: { background: AFTERNOON_COLOR, dotColor: '#4A90E2' },
  全天: { background: MORNING_COLOR },
};

/**
 * A coloured label for the time of a clinic session: yellow for morning, blue for afternoon, yellow and blue for all
 * day, and grey for any other value.
 */
export function TimeFramePill({ timeFrame }: { timeFrame: string }) {
  const { background, dotColor } = pillColors[timeFrame] ?? { background: colors.line };
  return (
    <View style={[styles.pill, { backgroundColor: background }]}>
      {timeFrame === '全天' && <View style={styles.afternoonHalf} />}
      {dotColor && <View style={[styles.dot, { backgroundColor: dotColor }]} />}
      <Text style={[styles.pillText, (!timeFrame || timeFrame === '停诊') && styles.inactiveText]}>
        {timeFrame || '时段不详'}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    minWidth: 74,
    paddingHorizontal: 10,
    height: 34,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: 17,
    overflow: 'hidden',
  },
  afternoonHalf: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: '50%',
    right: 0,
    backgroundColor: AFTERNOON_COLOR,
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
  pillText: { fontWeight: '600' },
  inactiveText: { fontWeight: 'normal', color: colors.tertiaryText },
});
