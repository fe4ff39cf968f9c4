import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { toast } from '../../trelliskit/overlay';
import { useLoad } from '../../trelliskit/screens/load';
import { Loaded } from '../../trelliskit/screens/states';
import { Card, ScrollPage } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { LongText } from '../../trelliskit/views/cutText';
import { DoctorHead } from '../../trelliskit/views/doctorHead';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { Calendar, Range } from './Calendar';
import type { BookingKind, DoctorProfile } from './doctor';
import { noHours, Slots } from './Slots';
import { loadDays, RANGE } from './schedule';

interface DoctorScheduleProps {
  doctor: DoctorProfile;
  kind: BookingKind;
}

/** A doctor's days and hours, of which one can be booked. */
export function DoctorSchedule({ doctor, kind }: DoctorScheduleProps) {
  const { ink } = usePalette();
  const [from, setFrom] = useState(0);
  const [chosen, choose] = useState('');
  /** What the hours of the days have told, also while another day is shown. */
  const [prices, setPrices] = useState<Readonly<Record<string, string>>>({});
  const [states, setStates] = useState<Readonly<Record<string, string>>>({});
  const days = useLoad(() => loadDays(doctor, from, kind), [from]);
  const day = days.data?.find(({ schedleDate }) => schedleDate === chosen) ?? days.data?.[0];
  const move = (step: number) => {
    if (from + step < 0) return toast('不能预约今天之前的排班');
    setFrom(from + step);
  };
  return (
    <ScrollPage band={ink}>
      <DoctorCard doctor={doctor} />
      <Card>
        <Range from={from} move={move} />
        <Loaded load={days} empty={noHours}>
          {shown =>
            day && <Calendar days={shown.slice(0, RANGE)} states={states} chosen={day} choose={choose} />
          }
        </Loaded>
      </Card>
      {day && (
        <Slots
          key={day.schedleDate}
          day={day}
          doctor={doctor}
          kind={kind}
          prices={prices}
          reserved={(hour, price) => setPrices(known => ({ ...known, [hour]: price }))}
          loaded={state => setStates(known => ({ ...known, [day.schedleDate]: state }))}
        />
      )}
    </ScrollPage>
  );
}

function DoctorCard({ doctor }: { doctor: DoctorProfile }) {
  const { realName, userTitle, deptName, hospitalName, headIcon, receptionCount = 0, goodField } = doctor;
  return (
    <Card>
      <DoctorHead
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
          <LongText lines={2} beside>{`擅长：${goodField}`}</LongText>
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  count: { fontSize: 14, fontWeight: '600' },
  field: { marginTop: 14, paddingTop: 12, borderTopWidth: 1, borderColor: colors.line },
});
