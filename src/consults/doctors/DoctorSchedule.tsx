import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useState } from 'react';
import { Pressable, View } from 'react-native';
import { ask, busy, toast } from '../../trelliskit/overlay';
import { tell } from '../../trelliskit/request';
import type { Day } from '../../trelliskit/rules/dates';
import { useSubmit } from '../../trelliskit/screens/hooks';
import { useLoad } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { Button, Card, ScrollPage } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { LongText } from '../../trelliskit/views/cutText';
import { DoctorHead } from '../../trelliskit/views/doctorHead';
import { Heading } from '../../trelliskit/views/facts';
import { EmptyView, Loaded } from '../../trelliskit/views/states';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import type { BookingKind, DoctorProfile } from './doctor';
import {
  dateIn,
  dayStatus,
  hoursOf,
  loadDays,
  loadSlots,
  placesLeft,
  RANGE,
  reserve,
  type ScheduleDay,
  ScheduleDayStatus,
  type ScheduleSlot,
  ScheduleSlotStatus,
} from './schedule';

interface DoctorScheduleProps {
  doctor: DoctorProfile;
  kind: BookingKind;
}

/** A doctor's days and hours, of which one can be booked. */
export function DoctorSchedule({ doctor, kind }: DoctorScheduleProps) {
  const [from, setFrom] = useState(0);
  const { ink } = usePalette();
  const days = useLoad(() => loadDays(doctor, from, kind), [from]);
  const [chosen, choose] = useState('');
  /** What reservations have said of the price of their hours. */
  const [prices, setPrices] = useState<Readonly<Record<string, string>>>({});
  /** What the hours say of their days: the calendar is older. */
  const [states, setStates] = useState<Readonly<Record<string, string>>>({});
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
        <Loaded load={days}>
          {shown =>
            shown.length && day ? (
              <Calendar days={shown.slice(0, RANGE)} states={states} chosen={day} choose={choose} />
            ) : (
              <EmptyView title="暂时没有医生的出诊信息" text="您可以尝试预约医生的其他时段" />
            )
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
          reserved={(slot, price) => setPrices(known => ({ ...known, [keyOf(slot)]: price }))}
          loaded={state => setStates(known => ({ ...known, [day.schedleDate]: state }))}
        />
      )}
    </ScrollPage>
  );
}

function DoctorCard({ doctor }: { doctor: DoctorProfile }) {
  const themed = useScheduleStyles();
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
            {receptionCount > 0 ? <Text style={themed.count}>{Math.floor(receptionCount)}</Text> : '暂无'}
          </>,
        ]}
      />
      {!!goodField && (
        <View style={themed.field}>
          <LongText lines={2} beside>{`擅长：${goodField}`}</LongText>
        </View>
      )}
    </Card>
  );
}

const two = (part: number) => String(part).padStart(2, '0');
const longDay = ([year, month, day]: Day) => `${year}年${two(month)}月${two(day)}日`;

function Range({ from, move }: { from: number; move(step: number): void }) {
  const themed = useScheduleStyles();
  const { ink } = usePalette();
  return (
    <View style={themed.range}>
      <Pressable
        style={themed.arrow}
        onPress={() => move(-RANGE)}
        accessibilityRole="button"
        accessibilityLabel="前两周"
      >
        <ChevronLeft size={22} color={from ? ink : colors.arrow} />
      </Pressable>
      <View style={themed.rangeDays}>
        <Text style={themed.rangeText}>{`${longDay(dateIn(from))} - `}</Text>
        <Text style={themed.rangeText}>{longDay(dateIn(from + RANGE - 1))}</Text>
      </View>
      <Pressable
        style={themed.arrow}
        onPress={() => move(RANGE)}
        accessibilityRole="button"
        accessibilityLabel="后两周"
      >
        <ChevronRight size={22} color={ink} />
      </Pressable>
    </View>
  );
}

/** Of what can still be had, on white and under it. */
const FREE = '#068177';

const dayLabels: Record<string, string> = {
  [ScheduleDayStatus.Free]: '有号',
  [ScheduleDayStatus.Full]: '约满',
  [ScheduleDayStatus.Away]: '停诊',
};
const weekdays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六'];
const weekdayOf = (date: string) => weekdays[new Date(`${date.slice(0, 10)}T12:00:00`).getDay()] ?? '';

interface CalendarProps {
  days: readonly ScheduleDay[];
  chosen: ScheduleDay;
  choose(schedleDate: string): void;
  states: Readonly<Record<string, string>>;
}

function Calendar({ days, states, chosen, choose }: CalendarProps) {
  const themed = useScheduleStyles();
  return (
    <View style={themed.days} accessibilityRole="radiogroup">
      {days.map((day, index) => {
        const { schedleDate } = day;
        const status = states[schedleDate] ?? day.status;
        const isChosen = day === chosen;
        const label = dayLabels[status] ?? '';
        const isFree = status === ScheduleDayStatus.Free;
        return (
          <Pressable
            key={schedleDate}
            style={themed.day}
            onPress={() => choose(schedleDate)}
            accessibilityRole="radio"
            accessibilityState={{ checked: isChosen }}
            accessibilityLabel={`${schedleDate.slice(0, 10)} ${label}`}
          >
            {index < 7 && <Text style={themed.weekday}>{weekdayOf(schedleDate)}</Text>}
            <View style={[themed.date, isChosen && themed.chosenDate]}>
              <Text style={[themed.dateText, isFree && themed.free, isChosen && themed.chosenText]}>
                {schedleDate.slice(8, 10)}
              </Text>
            </View>
            <Text style={[themed.label, isFree && themed.freeLabel]}>{`•${label}`}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

interface SlotsProps extends DoctorScheduleProps {
  day: ScheduleDay;
  prices: Readonly<Record<string, string>>;
  reserved(slot: ScheduleSlot, price: string): void;
  loaded(state: string): void;
}

const keyOf = ({ scheduleConfigId, startTime }: ScheduleSlot) => scheduleConfigId + startTime;

function Slots({ day, doctor, kind, prices, reserved, loaded }: SlotsProps) {
  const open = useOpen();
  const slots = useLoad(async () => {
    const answer = await loadSlots(day, kind);
    if (answer.ok) loaded(dayStatus(answer.data ?? []));
    return answer;
  }, [day.schedleDate]);
  const apply = (visitInfo: ScheduleSlot, price: string) =>
    open('SubmitAppointmentPage', {
      docDetailInfo: doctor,
      visitInfo,
      price,
      isFamousDoctors: kind,
      callBack: slots.reload,
    });
  const book = useSubmit(async (slot: ScheduleSlot) => {
    const { scheduleStatus } = slot;
    if (scheduleStatus === ScheduleSlotStatus.Reserved)
      return apply(slot, prices[keyOf(slot)] ?? doctor.price);
    const refusal = refusals[scheduleStatus];
    if (refusal) return ask({ title: `今日已${refusal}，请预约其他时间的排班`, buttons: ['确定'] });
    const answer = await busy(reserve(slot));
    if (!answer.ok) return tell(answer);
    const { reserveId = '', price = '' } = answer.data ?? {};
    reserved(slot, price);
    apply({ ...slot, reserveId }, price);
  });
  return (
    <Loaded load={slots}>
      {list =>
        list.length ? (
          <Card>
            <Heading text="医生出诊信息" />
            {list.map(slot => (
              <SlotRow key={keyOf(slot)} slot={slot} press={() => book(slot)} />
            ))}
          </Card>
        ) : (
          <EmptyView title="暂时没有医生的出诊信息" text="您可以尝试预约医生的其他时段" />
        )
      }
    </Loaded>
  );
}

const refusals: Record<string, string> = {
  [ScheduleSlotStatus.Closed]: '停止预约',
  [ScheduleSlotStatus.Full]: '约满',
  [ScheduleSlotStatus.Away]: '停诊',
};
const buttons: Record<string, string> = {
  [ScheduleSlotStatus.Closed]: '停止预约',
  [ScheduleSlotStatus.Full]: '已满',
  [ScheduleSlotStatus.Free]: '预约',
  [ScheduleSlotStatus.Reserved]: '继续提交',
  [ScheduleSlotStatus.Away]: '停诊',
};

function SlotRow({ slot, press }: { slot: ScheduleSlot; press(): void }) {
  const themed = useScheduleStyles();
  const { scheduleStatus, startTime, endTime } = slot;
  const button = buttons[scheduleStatus];
  const isReserved = scheduleStatus === ScheduleSlotStatus.Reserved;
  const isBookable = isReserved || scheduleStatus === ScheduleSlotStatus.Free;
  return (
    <View style={themed.slot}>
      <View style={themed.slotLine}>
        <View style={themed.words}>
          <Text style={themed.hours}>{hoursOf(startTime, endTime)}</Text>
          <Text style={themed.left}>
            {'剩余  '}
            <Text style={[themed.left, isBookable && themed.leftCount]}>{placesLeft(slot)}</Text>
          </Text>
        </View>
        {button && (
          <View style={themed.button}>
            <Button
              text={button}
              kind={isBookable ? 'main' : 'quiet'}
              color={isReserved ? FREE : undefined}
              press={press}
            />
          </View>
        )}
      </View>
      {isReserved && <Text style={themed.hurry}>请尽快提交您的预约单</Text>}
    </View>
  );
}

const useScheduleStyles = themedStyles(({ ink }) => ({
  count: { fontSize: 14, fontWeight: '600' },
  field: { marginTop: 14, paddingTop: 12, borderTopWidth: 1, borderColor: colors.line },
  range: { flexDirection: 'row', alignItems: 'center', marginHorizontal: -12 },
  arrow: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  rangeDays: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  rangeText: { fontSize: 15, lineHeight: 21, fontWeight: '600', color: ink },
  days: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8 },
  day: { width: `${100 / 7}%`, alignItems: 'center', justifyContent: 'flex-end' },
  weekday: { paddingBottom: 4, fontSize: 13, color: colors.third },
  date: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  chosenDate: { backgroundColor: ink },
  dateText: { fontSize: 17, color: colors.third },
  free: { fontWeight: '600', color: colors.text },
  chosenText: { fontWeight: '600', color: '#FFFFFF' },
  label: { fontSize: 12, lineHeight: 16, color: colors.third },
  freeLabel: { fontWeight: '600', color: FREE },
  slot: { paddingVertical: 10, borderTopWidth: 1, borderColor: colors.line },
  slotLine: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  hours: { fontSize: 16, fontWeight: '600' },
  words: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 10 },
  left: { fontSize: 14, color: colors.second },
  leftCount: { fontSize: 16, fontWeight: '600', color: ink },
  button: { width: 88 },
  hurry: { paddingTop: 4, fontSize: 13, textAlign: 'right', color: FREE },
}));
