import CalendarDays from 'lucide-react-native/icons/calendar-days';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Clock from 'lucide-react-native/icons/clock';
import Stethoscope from 'lucide-react-native/icons/stethoscope';
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, FooterNote, ScrollPage, Tag } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { ExpandableText } from '../../trelliskit/views/expandableText';
import { Heading } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import { type DutyDoctor, getWeekFromToday } from './records';
import { loadDutyDoctors } from './requests';
import { TimeFramePill } from './TimeFramePill';

const emptyView = <EmptyView title="暂无出诊专家" />;

/** Shows a clinic's details and the doctors on duty on the selected day. */
export function SpecialistTeamPage({ route }: ScreenProps<'SpecialistTeamPage'>) {
  const service = useService();
  const { item: clinic, firstDeptName } = route.params;
  const navigate = useNavigate();
  const [days] = useState(getWeekFromToday);
  const [selectedDate, setSelectedDate] = useState(days[0]?.date ?? '');
  // `maxListHeight` is the greatest height that the doctor list has had. Using it as the list's `minHeight` stops the
  // page from jumping when the user picks a day with fewer doctors.
  const [maxListHeight, setMaxListHeight] = useState(0);
  const doctors = useLoad(() => loadDutyDoctors(service, clinic, selectedDate), [selectedDate]);
  useHeader({ title: clinic.pageTitle });
  return (
    <View style={styles.page}>
      <ScrollPage>
        {!!clinic.specialty && (
          <Card>
            <Heading icon={Stethoscope} text="门诊专长" />
            <ExpandableText maxLines={6}>{clinic.specialty}</ExpandableText>
          </Card>
        )}
        {!!clinic.hoursText && (
          <Card>
            <Heading icon={Clock} text="出诊时间" />
            <Text style={styles.text}>{clinic.hoursText}</Text>
          </Card>
        )}
        <Card>
          <Heading icon={CalendarDays} text="出诊信息">
            <Tag text={selectedDate} color="theme" />
          </Heading>
          <ScrollView
            horizontal
            showsHorizontalScrollIndicator={false}
            contentContainerStyle={styles.days}
            accessibilityRole="tablist"
          >
            {days.map(day => (
              <DayChip
                key={day.date}
                {...day}
                selected={day.date === selectedDate}
                onSelect={() => setSelectedDate(day.date)}
              />
            ))}
          </ScrollView>
          <View
            style={{ minHeight: maxListHeight }}
            onLayout={({ nativeEvent }) =>
              setMaxListHeight(Math.max(maxListHeight, nativeEvent.layout.height))
            }
          >
            <Loaded load={doctors} emptyView={emptyView}>
              {dutyDoctors =>
                dutyDoctors.map((doctor, index) => (
                  <DoctorRow
                    // biome-ignore lint/suspicious/noArrayIndexKey: a doctor may have two sessions on one day
                    key={index}
                    doctor={doctor}
                    clinicName={clinic.pageTitle}
                    onPress={() =>
                      navigate('DoctorHomePage', { item: doctor, deptName: clinic.pageTitle, firstDeptName })
                    }
                  />
                ))
              }
            </Loaded>
          </View>
        </Card>
      </ScrollPage>
      <FooterNote>出诊信息仅供参考，以门诊公布为准</FooterNote>
    </View>
  );
}

interface DayChipProps {
  date: string;
  weekday: string;
  selected: boolean;
  onSelect(): void;
}

function DayChip({ date, weekday, selected, onSelect }: DayChipProps) {
  const themed = useChipStyles();
  return (
    <Pressable
      style={[themed.chip, selected && themed.selected]}
      onPress={onSelect}
      accessibilityRole="tab"
      accessibilityState={{ selected }}
    >
      <Text style={[themed.weekday, selected && themed.selectedText]}>{weekday}</Text>
      <Text style={[themed.day, selected && themed.selectedText]}>{date.slice(8)}</Text>
    </Pressable>
  );
}

interface DoctorRowProps {
  doctor: DutyDoctor;
  clinicName: string;
  onPress(): void;
}

const DoctorRow = ({ doctor, clinicName, onPress }: DoctorRowProps) => {
  const { theme } = useService();
  return (
    <Pressable style={styles.doctor} onPress={onPress} accessibilityRole="button">
      <RoundAvatar source={doctor.headImg} height={56} />
      <View style={styles.texts}>
        <View style={styles.wrappingRow}>
          <Text style={styles.name}>{doctor.doctorName}</Text>
          {!!doctor.title && <Tag text={doctor.title} color="theme" />}
        </View>
        <Text style={styles.place}>{[clinicName, theme.HospitalName].filter(Boolean).join('/')}</Text>
        <View style={styles.wrappingRow}>
          <Text style={styles.place}>出诊时段</Text>
          <TimeFramePill timeFrame={doctor.timeFrame} />
        </View>
      </View>
      <ChevronRight size={18} color={colors.arrow} />
    </Pressable>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1 },
  text: { lineHeight: 23 },
  days: { gap: 8, paddingVertical: 4 },
  doctor: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 14,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  texts: { flex: 1, gap: 4 },
  wrappingRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1, fontSize: 18, lineHeight: 26, fontWeight: '600' },
  place: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
});

const useChipStyles = themedStyles(({ primary }) => ({
  chip: { width: 48, height: 60, borderRadius: 10, alignItems: 'center', justifyContent: 'center', gap: 2 },
  selected: { backgroundColor: primary },
  weekday: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
  day: { fontSize: 18, lineHeight: 24, fontWeight: '600', color: primary },
  selectedText: { color: '#FFFFFF' },
}));
