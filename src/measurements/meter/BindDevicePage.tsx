import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { Field, FormPage, SubmitButton, useFormErrors } from '../../trelliskit/form';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button, ButtonRow } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text, TextInput } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import { pauseAfterWrite } from '../requests';
import { bindMeter, meterButtons } from './cloudMeter';
import { MeterPicture } from './MeterPicture';

/**
 * Links a member to a cloud meter (a blood pressure monitor that uploads its own readings). The meter has buttons that
 * identify who is being measured, and the user chooses one button for this member.
 */
export function BindDevicePage({ route }: ScreenProps<'BindDevicePage'>) {
  const { service, showError } = useService();
  const { patient } = route.params;
  const closeScreen = useCloseScreen();
  const themed = useBindingStyles();
  const [step, setStep] = useState(1);
  const [deviceNo, setDeviceNo] = useState('');
  const [buttonNo, setButtonNo] = useState('');
  const errors = useFormErrors({ deviceNo, buttonNo });
  useHeader({ title: '绑定设备' });

  const showNextStep = () => {
    Keyboard.dismiss();
    if (!errors.showAny([['deviceNo', !deviceNo, '请录入设备ID']])) setStep(2);
  };
  const bind = useSubmit(async () => {
    if (errors.showAny([['buttonNo', !buttonNo, '请选择按键号']])) return;
    const result = await bindMeter(service, patient.pid, { deviceNo, buttonNo });
    if (!result.ok) {
      showError(result);
      return;
    }
    await pauseAfterWrite(service);
    closeScreen();
  });

  if (step === 1)
    return (
      <FormPage footer={<SubmitButton text="下一步" onPress={showNextStep} />}>
        <StepTitle stepText="1/2" text="输入云血压计背面的8位ID号" />
        <Field error={errors.get('deviceNo')}>
          <TextInput
            style={themed.deviceNoInput}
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
      <StepTitle stepText="2/2" text="选择您的账户" />
      <Text style={styles.hint}>（Tavelo将根据您的按键号为您储存血压记录）</Text>
      <Field error={errors.get('buttonNo')}>
        <View style={styles.buttons} accessibilityRole="radiogroup">
          {meterButtons.map(meterButton => {
            const checked = meterButton.buttonNo === buttonNo;
            return (
              <Pressable
                key={meterButton.buttonNo}
                style={[themed.meterButton, checked && themed.selectedButton]}
                onPress={() => setButtonNo(meterButton.buttonNo)}
                accessibilityRole="radio"
                accessibilityState={{ checked }}
              >
                <Text style={[themed.buttonText, checked && themed.selectedButtonText]}>
                  {meterButton.name}
                </Text>
              </Pressable>
            );
          })}
        </View>
      </Field>
      <View style={styles.picture}>
        <MeterPicture view="buttons" />
      </View>
    </FormPage>
  );
}

function StepTitle({ stepText, text }: { stepText: string; text: string }) {
  const themed = useBindingStyles();
  return (
    <Text style={styles.title}>
      <Text style={styles.hint}>步骤 </Text>
      <Text style={themed.step}>{stepText}</Text> {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 16, lineHeight: 24 },
  hint: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
  buttons: { paddingBottom: 12, flexDirection: 'row', justifyContent: 'center', gap: 24 },
  picture: { alignItems: 'center', paddingVertical: 12 },
});

const useBindingStyles = themedStyles(({ primary }) => ({
  step: { fontSize: 16, fontWeight: '600', color: primary },
  deviceNoInput: {
    height: 52,
    marginBottom: 12,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: primary,
    backgroundColor: colors.card,
    fontSize: 20,
    textAlign: 'center',
  },
  meterButton: {
    width: 60,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 30,
    borderWidth: 1,
    borderColor: primary,
    backgroundColor: colors.card,
  },
  selectedButton: { backgroundColor: primary },
  buttonText: { fontSize: 20, fontWeight: '600', color: primary },
  selectedButtonText: { color: '#FFFFFF' },
}));
