import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { Field, FormPage, SubmitButton, useFormErrors } from '../../trelliskit/form';
import { UNSAVED, useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button, ButtonRow } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text, TextInput } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import { waitForUpdate } from '../requests';
import { bindMeter, meterKeys } from './cloudMeter';
import { MeterPicture } from './MeterPicture';

/**
 * Links a member to a cloud meter (a blood pressure monitor that uploads its own readings). The meter has buttons that
 * identify who is being measured, and the user chooses one button for this member.
 */
export function BindDevicePage({ route }: ScreenProps<'BindDevicePage'>) {
  const { service, showError } = useService();
  const { patient } = route.params;
  const closeScreen = useCloseScreen();
  const themed = useKeyStyles();
  const [step, setStep] = useState(1);
  const [deviceNo, setDeviceNo] = useState('');
  const [key, setKey] = useState('');
  const errors = useFormErrors({ deviceNo, key });
  useHeader({ title: '绑定设备', leaveWarning: !!(deviceNo || key) && UNSAVED });

  const showNextStep = () => {
    Keyboard.dismiss();
    if (!errors.anyIn([['deviceNo', !deviceNo, '请录入设备ID']])) setStep(2);
  };
  const bind = useSubmit(async () => {
    if (errors.anyIn([['key', !key, '请选择按键号']])) return;
    const result = await bindMeter(service, patient.pid, { deviceNo, key });
    if (!result.ok) {
      showError(result);
      return;
    }
    await waitForUpdate(service);
    closeScreen();
  });

  if (step === 1)
    return (
      <FormPage footer={<SubmitButton text="下一步" onPress={showNextStep} />}>
        <StepTitle step="1/2" text="输入云血压计背面的8位ID号" />
        <Field error={errors.get('deviceNo')}>
          <TextInput
            style={themed.number}
            value={deviceNo}
            onChangeText={setDeviceNo}
            keyboardType="number-pad"
            accessibilityLabel="设备ID"
          />
        </Field>
        <View style={styles.picture}>
          <MeterPicture view="back" />
        </View>
      </FormPage>
    );
  return (
    <FormPage
      footer={
        <ButtonRow>
          <Button text="上一步" wide onPress={() => setStep(1)} />
          <SubmitButton text="完成" onPress={bind} />
        </ButtonRow>
      }
    >
      <StepTitle step="2/2" text="选择您的账户" />
      <Text style={styles.hint}>（Tavelo将根据您的按键号为您储存血压记录）</Text>
      <Field error={errors.get('key')}>
        <View style={styles.keys} accessibilityRole="radiogroup">
          {meterKeys.map(meterKey => {
            const checked = meterKey.key === key;
            return (
              <Pressable
                key={meterKey.key}
                style={[themed.key, checked && themed.checked]}
                onPress={() => setKey(meterKey.key)}
                accessibilityRole="radio"
                accessibilityState={{ checked }}
              >
                <Text style={[themed.keyName, checked && themed.checkedName]}>{meterKey.name}</Text>
              </Pressable>
            );
          })}
        </View>
      </Field>
      <View style={styles.picture}>
        <MeterPicture view="keys" />
      </View>
    </FormPage>
  );
}

function StepTitle({ step, text }: { step: string; text: string }) {
  const themed = useKeyStyles();
  return (
    <Text style={styles.title}>
      <Text style={styles.hint}>步骤 </Text>
      <Text style={themed.step}>{step}</Text> {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 16, lineHeight: 24 },
  hint: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
  keys: { paddingBottom: 12, flexDirection: 'row', justifyContent: 'center', gap: 24 },
  picture: { alignItems: 'center', paddingVertical: 12 },
});

const useKeyStyles = themedStyles(({ primary }) => ({
  step: { fontSize: 16, fontWeight: '600', color: primary },
  number: {
    height: 52,
    marginBottom: 12,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: primary,
    backgroundColor: colors.card,
    fontSize: 20,
    textAlign: 'center',
  },
  key: {
    width: 60,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 30,
    borderWidth: 1,
    borderColor: primary,
    backgroundColor: colors.card,
  },
  checked: { backgroundColor: primary },
  keyName: { fontSize: 20, fontWeight: '600', color: primary },
  checkedName: { color: '#FFFFFF' },
}));
