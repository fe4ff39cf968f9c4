import { StyleSheet, View } from 'react-native';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';

const MORNING = '#FFFACC';
const AFTERNOON = '#E4F0FD';

/** Half a day of clinic: the morning is yellow and the afternoon blue. */
export function FramePill({ frame }: { frame: string }) {
  if (!frame) return null;
  const allDay = frame === '全天';
  const morning = frame === '上午';
  const ground = allDay || morning ? MORNING : frame === '下午' ? AFTERNOON : colors.line;
  return (
    <View style={[styles.pill, { backgroundColor: ground }]}>
      {allDay && <View style={styles.afternoon} />}
      {(morning || frame === '下午') && (
        <View style={[styles.dot, { backgroundColor: morning ? '#F8E71C' : '#4A90E2' }]} />
      )}
      <Text style={[styles.pillText, frame === '停诊' && styles.closed]}>{frame}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    minWidth: 74,
    height: 34,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: 17,
    overflow: 'hidden',
  },
  afternoon: { position: 'absolute', top: 0, bottom: 0, left: '50%', right: 0, backgroundColor: AFTERNOON },
  dot: { width: 8, height: 8, borderRadius: 4 },
  pillText: { fontWeight: '600' },
  closed: { fontWeight: 'normal', color: colors.third },
});
