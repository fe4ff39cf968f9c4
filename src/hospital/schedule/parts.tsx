import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { MutiRowText } from '../../trelliskit/views/cutText';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';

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

/** A long text that opens; the arrow is there only when some of it is hidden. */
export function LongText({ lines, children }: { lines: number; children: string }) {
  const [cut, setCut] = useState(false);
  const [open, setOpen] = useState(false);
  const { ink } = usePalette();
  const Arrow = open ? ChevronUp : ChevronDown;
  return (
    <>
      <MutiRowText style={styles.long} numberOfLines={open ? 0 : lines} onMutiCallBack={() => setCut(true)}>
        {children}
      </MutiRowText>
      {cut && (
        <Pressable
          style={styles.arrow}
          onPress={() => setOpen(!open)}
          accessibilityRole="button"
          accessibilityLabel={open ? '收起' : '展开'}
        >
          <Arrow size={22} color={ink} />
        </Pressable>
      )}
    </>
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
  long: { marginTop: 0, fontSize: 14, lineHeight: 22, color: colors.second },
  arrow: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
});
