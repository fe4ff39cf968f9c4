import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { success } from '../../trelliskit/request';
import { useLoad } from '../../trelliskit/screens/load';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { DoctorHeader } from '../../trelliskit/views/doctorHeader';
import { ExpandableText } from '../../trelliskit/views/expandableText';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { useToday } from '../today';
import { Calendar, DateRange } from './Calendar';
import type { BookingKind, DoctorProfile } from './doctor';
import { noScheduleView, Slots } from './Slots';
import { dayStatusOf, loadDays, loadSlots } from './schedule';

interface DoctorScheduleProps {
  doctor: DoctorProfile;
  kind: BookingKind;
}

/** Shows a doctor's calendar and the selected day's appointment slots for booking. */
export function DoctorSchedule({ doctor, kind }: DoctorScheduleProps) {
  const { service, toast } = useService();
  const { primary } = usePalette();
  const [startOffset, setStartOffset] = useState(0);
  const [selectedDate, selectDate] = useState('');
  const days = useLoad(() => loadDays(service, doctor, startOffset, kind), [startOffset, useToday()]);
  const loadedDays = days.data;
  const selectedDay = loadedDays?.find(({ schedleDate }) => schedleDate === selectedDate) ?? loadedDays?.[0];
  const date = selectedDay?.schedleDate ?? '';
  const slots = useLoad(
    async () => (selectedDay ? loadSlots(service, selectedDay, kind) : success([])),
    [date],
    {
      ignoresChanges: 'favourites',
    },
  );
  const loadedSlots = slots.data;
  /**
   * A date's slots show its availability more accurately than `loadedDays` does. `statuses` therefore stores each
   * date's availability once its slots have loaded. The stored values are discarded when the calendar reloads.
   */
  const [loadedStatuses, setLoadedStatuses] = useState<{
    days?: typeof loadedDays;
    statuses: Record<string, string>;
  }>();
  const statuses = loadedStatuses && loadedStatuses.days === loadedDays ? loadedStatuses.statuses : {};
  // biome-ignore lint/correctness/useExhaustiveDependencies: must run only when the calendar or the slots change
  useEffect(() => {
    if (loadedSlots)
      setLoadedStatuses({ days: loadedDays, statuses: { ...statuses, [date]: dayStatusOf(loadedSlots) } });
  }, [loadedDays, loadedSlots]);
  const moveCalendar = (step: number) => {
    if (startOffset + step < 0) return toast('不能预约今天之前的排班');
    setStartOffset(startOffset + step);
  };
  return (
    <ScrollPage bandColor={primary}>
      <DoctorCard doctor={doctor} />
      <Card>
        <DateRange startOffset={startOffset} onMove={moveCalendar} />
        <Loaded load={days} emptyView={noScheduleView}>
          {shownDays =>
            selectedDay && (
              <Calendar
                startOffset={startOffset}
                days={shownDays}
                latestStatuses={statuses}
                selected={selectedDay}
                onSelect={newDate => {
                  if (newDate !== date) selectDate(newDate);
                  else if (!slots.loading) slots.reload();
                }}
              />
            )
          }
        </Loaded>
      </Card>
      {selectedDay && <Slots slots={slots} doctor={doctor} />}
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
            {receptionCount > 0 ? (
              <Text style={styles.receptionCount}>{Math.floor(receptionCount)}</Text>
            ) : (
              '暂无'
            )}
          </>,
        ]}
      />
      {!!goodField && (
        <View style={styles.speciality}>
          <ExpandableText maxLines={2} hasInlineArrow>{`擅长：${goodField}`}</ExpandableText>
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  receptionCount: { fontSize: 14, fontWeight: '600' },
  speciality: { marginTop: 14, paddingTop: 12, borderTopWidth: 1, borderColor: colors.line },
});
