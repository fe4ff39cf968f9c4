import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { success } from '../../trelliskit/request';
import { useLoad } from '../../trelliskit/screens/load';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { ExpandableText } from '../../trelliskit/views/cutText';
import { DoctorHeader } from '../../trelliskit/views/doctorHead';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { useToday } from '../today';
import { Calendar, Range } from './Calendar';
import type { BookingKind, DoctorProfile } from './doctor';
import { noHours, Slots } from './Slots';
import { dayStatus, loadDays, loadSlots } from './schedule';

interface DoctorScheduleProps {
  doctor: DoctorProfile;
  kind: BookingKind;
}

/** Shows a doctor's calendar and the selected day's appointment slots for booking. */
export function DoctorSchedule({ doctor, kind }: DoctorScheduleProps) {
  const { service, toast } = useService();
  const { primary } = usePalette();
  const [from, setFrom] = useState(0);
  const [chosen, choose] = useState('');
  const days = useLoad(() => loadDays(service, doctor, from, kind), [from, useToday()]);
  const calendar = days.data;
  const day = calendar?.find(({ schedleDate }) => schedleDate === chosen) ?? calendar?.[0];
  const date = day?.schedleDate ?? '';
  const slots = useLoad(async () => (day ? loadSlots(service, day, kind) : success([])), [date], {
    ignoresChanges: 'favourites',
  });
  const hours = slots.data;
  /**
   * A date's slots show its availability more accurately than `calendar` does. `states` therefore stores each date's
   * availability once its slots have loaded. The stored values are discarded when the calendar reloads.
   */
  const [told, setTold] = useState<{ since?: typeof calendar; states: Record<string, string> }>();
  const states = told && told.since === calendar ? told.states : {};
  // biome-ignore lint/correctness/useExhaustiveDependencies: must run only when the calendar or the slots change
  useEffect(() => {
    if (hours) setTold({ since: calendar, states: { ...states, [date]: dayStatus(hours) } });
  }, [calendar, hours]);
  const move = (step: number) => {
    if (from + step < 0) return toast('不能预约今天之前的排班');
    setFrom(from + step);
  };
  return (
    <ScrollPage bandColor={primary}>
      <DoctorCard doctor={doctor} />
      <Card>
        <Range from={from} move={move} />
        <Loaded load={days} empty={noHours}>
          {shown => day && <Calendar from={from} days={shown} states={states} chosen={day} choose={choose} />}
        </Loaded>
      </Card>
      {day && <Slots slots={slots} doctor={doctor} />}
    </ScrollPage>
  );
}

function DoctorCard({ doctor }: { doctor: DoctorProfile }) {
  const { realName, userTitle, deptName, hospitalName, headIcon, receptionCount = 0, goodField } = doctor;
  return (
    <Card>
      <DoctorHeader
        avatar={<RoundAvatar source={headIcon} height={60} />}
        name={realName}
        titles={[userTitle, deptName]}
        lines={[
          hospitalName,
          <>
            接诊量：
            {receptionCount > 0 ? <Text style={styles.count}>{Math.floor(receptionCount)}</Text> : '暂无'}
          </>,
        ]}
      />
      {!!goodField && (
        <View style={styles.field}>
          <ExpandableText lines={2} arrowBeside>{`擅长：${goodField}`}</ExpandableText>
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  count: { fontSize: 14, fontWeight: '600' },
  field: { marginTop: 14, paddingTop: 12, borderTopWidth: 1, borderColor: colors.line },
});
