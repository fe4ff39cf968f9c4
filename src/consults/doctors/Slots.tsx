import { StyleSheet, View } from 'react-native';
import type { Load } from '../../trelliskit/screens/load';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { Button, Card } from '../../trelliskit/views';
import { Heading } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import type { DoctorProfile } from './doctor';
import {
  AVAILABLE_COLOR,
  hoursText,
  remainingPlacesOf,
  type ScheduleSlot,
  ScheduleSlotStatus,
  slotKeyOf,
} from './schedule';
import { useBookSlot } from './useBookSlot';

export const noScheduleView = (
  <EmptyView title="暂时没有医生的出诊信息" text="您可以尝试预约医生的其他时段" />
);

interface SlotsProps {
  slots: Load<ScheduleSlot[]>;
  doctor: DoctorProfile;
}

/** Lists a day's appointment slots, each with a button to book it. */
export function Slots({ slots, doctor }: SlotsProps) {
  const bookSlot = useBookSlot(doctor);
  return (
    <Loaded load={slots} emptyView={noScheduleView}>
      {loadedSlots => (
        <Card>
          <Heading text="医生出诊信息" />
          {loadedSlots.map(slot => (
            <SlotRow key={slotKeyOf(slot)} slot={slot} stale={slots.stale} onPress={() => bookSlot(slot)} />
          ))}
        </Card>
      )}
    </Loaded>
  );
}

const buttonTexts: Record<string, string> = {
  [ScheduleSlotStatus.Closed]: '停止预约',
  [ScheduleSlotStatus.Full]: '已满',
  [ScheduleSlotStatus.Available]: '预约',
  [ScheduleSlotStatus.Reserved]: '继续提交',
  [ScheduleSlotStatus.Away]: '停诊',
};

interface SlotRowProps {
  slot: ScheduleSlot;
  /** True while the slot's status may be out of date. The row's booking button is disabled during that time. */
  stale?: boolean;
  onPress(): void;
}

function SlotRow({ slot, stale, onPress }: SlotRowProps) {
  const { primary } = usePalette();
  const { scheduleStatus, startTime, endTime } = slot;
  const buttonText = buttonTexts[scheduleStatus];
  const isReserved = scheduleStatus === ScheduleSlotStatus.Reserved;
  const isBookable = isReserved || scheduleStatus === ScheduleSlotStatus.Available;
  return (
    <View style={styles.slot}>
      <View style={styles.slotRow}>
        <View style={styles.texts}>
          <Text style={styles.hours}>{hoursText(startTime, endTime)}</Text>
          <Text style={styles.remaining}>
            {'剩余  '}
            <Text style={[styles.remaining, isBookable && [styles.remainingCount, { color: primary }]]}>
              {remainingPlacesOf(slot)}
            </Text>
          </Text>
        </View>
        {buttonText && (
          <View style={styles.button}>
            <Button
              text={buttonText}
              kind={isBookable ? 'main' : 'muted'}
              color={isReserved ? AVAILABLE_COLOR : undefined}
              disabled={stale}
              onPress={onPress}
            />
          </View>
        )}
      </View>
      {isReserved && <Text style={styles.reminder}>请尽快提交您的预约单</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  slot: { paddingVertical: 10, borderTopWidth: 1, borderColor: colors.line },
  slotRow: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  texts: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 10 },
  hours: { fontSize: 16, fontWeight: '600' },
  remaining: { fontSize: 14, color: colors.secondaryText },
  remainingCount: { fontSize: 16, fontWeight: '600' },
  button: { width: 88 },
  reminder: { paddingTop: 4, fontSize: 13, textAlign: 'right', color: AVAILABLE_COLOR },
});
