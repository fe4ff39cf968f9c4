import { StyleSheet, View } from 'react-native';
import { useService } from '../../trelliskit/service';
import { Button, Card, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import type { PatientParams } from '..';
import { hasCloudMeters } from '../rules';
import { CloudMeterPanel } from './CloudMeterPanel';
import { useCloudMeter } from './cloudMeter';
import { MeterPicture } from './MeterPicture';

interface BluetoothMeter {
  startInstruction: string;
  connectText: string;
  /** The host's code for this type of meter. */
  meterTypeCode: '1' | '2';
}

const bluetoothMeters: Record<'pressure' | 'sugar', BluetoothMeter> = {
  pressure: {
    startInstruction: '2、请启动蓝牙血压仪（点击右下角的待机/测量按钮）。',
    connectText: '连接蓝牙血压仪',
    meterTypeCode: '1',
  },
  sugar: {
    startInstruction: '2、请按M键启动血糖仪，并进行蓝牙连接。',
    connectText: '连接蓝牙血糖仪',
    meterTypeCode: '2',
  },
};

/** Shows the meter's instructions, and a button that asks the host to connect a Bluetooth meter. */
export function BluetoothMeterPanel({ kind }: { kind: 'pressure' | 'sugar' }) {
  const { host } = useService();
  const { startInstruction, connectText, meterTypeCode } = bluetoothMeters[kind];
  return (
    <ScrollPage>
      <Card style={styles.card}>
        <Text style={styles.step}>1、使用过程中请保持蓝牙功能已打开</Text>
        <Text style={styles.step}>{startInstruction}</Text>
        <View style={styles.picture}>
          <MeterPicture view={kind} />
        </View>
        <Button
          text={connectText}
          kind="main"
          wide
          onPress={() => host.send('BluetoothLink', meterTypeCode)}
        />
      </Card>
    </ScrollPage>
  );
}

/**
 * Shows the panel for a blood pressure meter. `CloudMeterPanel` is for cloud meters, which send their readings directly
 * to the platform. No edition has cloud meters yet, so the Bluetooth panel is shown, although the app still requests the
 * member's cloud meter.
 */
export function PressureMeterPanel({ patient }: PatientParams) {
  const cloudMeter = useCloudMeter(patient.pid);
  if (hasCloudMeters()) return <CloudMeterPanel patient={patient} meter={cloudMeter} />;
  return <BluetoothMeterPanel kind="pressure" />;
}

const styles = StyleSheet.create({
  card: { gap: 8 },
  step: { fontSize: 16, lineHeight: 24, color: colors.secondaryText },
  picture: { alignItems: 'center', paddingVertical: 20 },
});
