import Calendar from 'lucide-react-native/icons/calendar';
import { StyleSheet, View } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { ExpandableText } from '../../trelliskit/views/expandableText';
import { Heading } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { loadDoctor } from './requests';
import { TimeFramePill } from './TimeFramePill';

/** Shows a doctor's specialities, introduction and clinic schedule. */
export function DoctorHomePage({ route }: ScreenProps<'DoctorHomePage'>) {
  const service = useService();
  const { item: listedDoctor, deptName, firstDeptName } = route.params;
  const { primary } = usePalette();
  useHeader({ title: '医生主页', background: primary });
  const doctorDetails = useLoad(() => loadDoctor(service, listedDoctor), [listedDoctor]);
  return (
    <Loaded load={doctorDetails}>
      {({ doctorName, title, headImg, skills, introduction, sessions }) => (
        <ScrollPage bandColor={primary}>
          <Card>
            <View style={styles.header}>
              <RoundAvatar source={headImg} height={60} />
              <View style={styles.texts}>
                <Text style={styles.name}>{doctorName}</Text>
                <Text style={styles.titleAndDepartment}>{[title, deptName].filter(Boolean).join(' | ')}</Text>
              </View>
            </View>
            <Text style={styles.skills}>{`擅长：${skills}`}</Text>
            <View style={styles.divider} />
            <ExpandableText maxLines={5}>{`简介：${introduction}`}</ExpandableText>
          </Card>
          <Card>
            <Heading icon={Calendar} text="出诊时间" />
            {!sessions.length && <Text style={styles.emptyText}>暂无出诊信息</Text>}
            {sessions.map(({ date, weekday, timeFrame }, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a date may have two rows, morning and afternoon
              <View key={index} style={styles.row}>
                <View style={styles.texts}>
                  <Text style={[styles.date, timeFrame === '停诊' && { color: colors.tertiaryText }]}>
                    {weekday ? `${date}  （${weekday}）` : date}
                  </Text>
                  <Text style={styles.clinic}>{[firstDeptName, deptName].filter(Boolean).join(' - ')}</Text>
                </View>
                <TimeFramePill timeFrame={timeFrame} />
              </View>
            ))}
          </Card>
        </ScrollPage>
      )}
    </Loaded>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  texts: { flex: 1, gap: 2 },
  name: { fontSize: 20, lineHeight: 28, fontWeight: '600' },
  titleAndDepartment: { fontSize: 15, lineHeight: 22, color: colors.tertiaryText },
  skills: { marginTop: 12, lineHeight: 23 },
  divider: { height: 1, marginVertical: 12, backgroundColor: colors.line },
  emptyText: { paddingVertical: 10, color: colors.tertiaryText },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 10,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  date: { fontSize: 16, lineHeight: 22 },
  clinic: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
});
