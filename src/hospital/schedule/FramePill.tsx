import { StyleSheet, View } from 'react-native';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';

const MORNING = '#FFFACC';
const AFTERNOON = '#E4F0FD';

interface Look {
  ground: string;
  dot?: string;
}

const looks: Record<string, Look> = {
  上午: { ground: MORNING, dot: '#F8E71C' },
  下午: { ground: AFTERNOON, dot: '#4A90E2' },
  全天: { ground: MORNING },
};

/**
 * A coloured label for the time of a clinic session: yellow for morning, blue for afternoon, yellow and blue for all
 * day, and grey for any other value.
 */
export function FramePill({ frame }: { frame: string }) {
  const { ground, dot } = looks[frame] ?? { ground: colors.line };
  return (
    <View style={[styles.pill, { backgroundColor: ground }]}>
      {frame === '全天' && <View style={styles.afternoon} />}
      {dot && <View style={[styles.dot, { backgroundColor: dot }]} />}
      <Text style={[styles.pillText, (!frame || frame === '停诊') && styles.closed]}>
        {frame || '时段不详'}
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
  afternoon: { position: 'absolute', top: 0, bottom: 0, left: '50%', right: 0, backgroundColor: AFTERNOON },
  dot: { width: 8, height: 8, borderRadius: 4 },
  pillText: { fontWeight: '600' },
  closed: { fontWeight: 'normal', color: colors.tertiaryText },
});
