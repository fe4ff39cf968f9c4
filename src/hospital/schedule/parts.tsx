import { StyleSheet, View } from 'react-native';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';

const MORNING = '#FFF3B0';
const AFTERNOON = '#DDEBFD';

/** Half a day of clinic: the morning is yellow and the afternoon blue. */
export function FramePill({ frame }: { frame: string }) {
  if (!frame) return null;
  const morning = frame === '上午' || frame === '全天';
  const afternoon = frame === '下午' || frame === '全天';
  return (
    <View style={styles.pill}>
      <View
        style={[styles.half, { backgroundColor: morning ? MORNING : afternoon ? AFTERNOON : '#ECEEF1' }]}
      />
      <View
        style={[styles.half, { backgroundColor: afternoon ? AFTERNOON : morning ? MORNING : '#ECEEF1' }]}
      />
      <Text style={[styles.pillText, frame === '停诊' && { color: colors.third }]}>{frame}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    minWidth: 68,
    height: 32,
    flexDirection: 'row',
    borderRadius: 16,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  half: { flex: 1, height: 32 },
  pillText: { position: 'absolute', fontSize: 14, fontWeight: '600' },
});
