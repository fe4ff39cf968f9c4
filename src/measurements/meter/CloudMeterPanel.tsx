import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { numberOf } from '../../trelliskit/rules/json';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button, Card, ScrollPage } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import type { PatientParams } from '..';
import type { Measurement } from '../measurement';
import { type CloudMeter, loadLatestReading, meterButtons, unbindMeter } from './cloudMeter';
import { MeterPicture } from './MeterPicture';
import { WaitingBars } from './WaitingBars';

interface CloudMeterPanelProps extends PatientParams {
  meter: Load<CloudMeter | null>;
}

/**
 * Shows the latest reading from the member's cloud meter (a blood pressure monitor that uploads its own readings). If
 * the member has no linked meter, offers to link one.
 */
export const CloudMeterPanel = ({ patient, meter }: CloudMeterPanelProps) => (
  <Loaded load={meter}>
    {boundMeter => (
      <ScrollPage>
        {boundMeter ? <BoundMeter patient={patient} meter={boundMeter} /> : <NoMeter patient={patient} />}
      </ScrollPage>
    )}
  </Loaded>
);

function NoMeter({ patient }: PatientParams) {
  const navigate = useNavigate();
  return (
    <Card style={styles.card}>
      <Text style={styles.hint}>尚未绑定</Text>
      <Text style={styles.title}>全自动上臂式血压计</Text>
      <MeterPicture view="buttons" />
      <Text style={styles.hint}>购买咨询 000-46315207-946</Text>
      <Button text="绑定设备" kind="main" wide onPress={() => navigate('BindDevicePage', { patient })} />
    </Card>
  );
}

function BoundMeter({ patient, meter }: PatientParams & { meter: CloudMeter }) {
  const { service, showError, showDialog } = useService();
  const navigate = useNavigate();
  const { primary } = usePalette();
  const { pid, name } = patient;
  const reading = useLoad(() => loadLatestReading(service, pid), [pid]);
  const buttonName =
    meterButtons.find(meterButton => meterButton.buttonNo === meter.buttonNo)?.name ?? meter.buttonNo;

  const unbind = useSubmit(async () => {
    const text = '解除绑定后,不能获取智能测量的血压数据,是否确定解除绑定?';
    if ((await showDialog({ text, outsidePressButtonIndex: 0 })) !== 1) return;
    const result = await unbindMeter(service, pid, meter);
    if (!result.ok) showError(result);
  });
  const renderLink = (text: string, onPress: () => void) => (
    <Pressable style={styles.link} onPress={onPress} accessibilityRole="button">
      <Text style={{ color: primary }}>{text}</Text>
    </Pressable>
  );
  return (
    <Card style={styles.card}>
      {reading.data && !reading.loading ? <Reading reading={reading.data} /> : <WaitingBars />}
      <Button text="获取最新记录" kind="main" onPress={reading.reload} />
      <Pressable style={styles.unbindButton} onPress={unbind} accessibilityRole="button">
        <Text style={styles.meterName}>{`${name} | 云血压计-${buttonName}`}</Text>
        <Text style={styles.hint}>解绑</Text>
        <ChevronRight size={16} color={colors.arrow} />
      </Pressable>
      <View style={styles.links}>
        {renderLink('使用帮助', () => navigate('UsingHelpPage'))}
        <Text style={styles.hint}>|</Text>
        {renderLink('血压记录', () => navigate('BloodPressureRecordPage', { patient }))}
      </View>
    </Card>
  );
}

export const pressureRatingText = ([systolic, diastolic]: readonly string[]) => {
  if (numberOf(systolic) === undefined || numberOf(diastolic) === undefined) return undefined;
  if (Number(systolic) > 140) return '偏高';
  return Number(diastolic) < 60 ? '偏低' : '正常';
};

function Reading({ reading: { time, values } }: { reading: Measurement }) {
  const { primary } = usePalette();
  const [systolic, diastolic, pulse] = values;
  const ratingText = pressureRatingText(values);
  const renderFact = (label: string, value = '', unit: string) => (
    <Fact label={label} kind="rightAligned">
      <Text style={styles.hint}>
        <Text style={[styles.value, { color: primary }]}>{value}</Text> {unit}
      </Text>
    </Fact>
  );
  return (
    <View style={styles.reading}>
      <Text style={styles.time}>{time}</Text>
      {ratingText && <Text style={styles.title}>{`您本次血压${ratingText}`}</Text>}
      {renderFact('收缩压', systolic, 'mmHg')}
      {renderFact('舒张压', diastolic, 'mmHg')}
      {!!pulse && renderFact('心率', pulse, '次/分')}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: 12 },
  hint: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '600', textAlign: 'center' },
  reading: { alignSelf: 'stretch', gap: 4 },
  time: { fontSize: 18, lineHeight: 26, color: colors.tertiaryText, textAlign: 'center' },
  value: { fontSize: 26, fontWeight: '600' },
  unbindButton: {
    alignSelf: 'stretch',
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 16,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: colors.border,
  },
  meterName: { flex: 1 },
  links: { flexDirection: 'row', alignItems: 'center' },
  link: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 16 },
});
