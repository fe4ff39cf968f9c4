import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { FormGroup, FormPage, SelectableRow } from '../../../trelliskit/form';
import type { Result } from '../../../trelliskit/request';
import { fieldsOf, listParser, recordParser, textOf, textsOf } from '../../../trelliskit/rules/json';
import { isMobileNumber } from '../../../trelliskit/rules/text';
import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../../trelliskit/screens/navigation';
import { Loaded } from '../../../trelliskit/screens/states';
import { type Service, useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { Button, ButtonRow } from '../../../trelliskit/views';
import { Text } from '../../../trelliskit/views/text';
import { colors } from '../../../trelliskit/views/theme';
import type { CardFormParams } from '../..';
import { cardOperations } from '../../operations';
import { CannotBindView } from './CannotBindView';
import { PhoneNumCheckAlert } from './PhoneNumCheckAlert';

const maskAllButLastFour = (mobile: string) => mobile.replace(/\d(?=\d{4})/g, '*');

const parsePhones = (raw: unknown) => textsOf(fieldsOf(raw).patPhones);
const parseCards = listParser(recordParser({ cardNo: textOf }));

/**
 * Verifies the user before a card is bound. The user must confirm a phone number that the hospital has on file for the
 * patient.
 */
export function VerifyMobileDUNAKPage({ route }: ScreenProps<'VerifyMobileDUNAKPage'>) {
  const { patient } = route.params;
  useHeader({ title: '选择安全校验方式', subtitle: patient.name });
  return patient.idNo?.trim() ? (
    <PhoneCheck {...route.params} />
  ) : (
    <CannotBindView reason="未获取到患者身份证号，请到医院窗口进行变更" />
  );
}

async function loadMobiles(
  { launch, call }: Service,
  { otherParam: cardOption, patient }: CardFormParams,
): Promise<Result<string[]>> {
  const { idNo, name, pid } = patient;
  const fields = { hospitalNo: cardOption.hospitalNo, idNo, name, pid, userId: launch.userId };
  const result = await call(cardOperations.GetBindPhone, fields, { parse: parsePhones });
  if (!result.ok || result.data?.length) return result;
  return { ok: false, code: result.code, message: '未获取到患者医院预留手机号，请到医院窗口进行变更' };
}

function PhoneCheck(params: CardFormParams) {
  const service = useService();
  const mobiles = useLoad(
    () => loadMobiles(service, params),
    [params.patient.pid, params.otherParam.hospitalNo],
  );
  return (
    <Loaded load={mobiles}>
      {loadedMobiles => <MobilePicker params={params} mobiles={loadedMobiles} />}
    </Loaded>
  );
}

function MobilePicker({ params, mobiles }: { params: CardFormParams; mobiles: readonly string[] }) {
  const { call, showError, busy, toast, show } = useService();
  const { otherParam: cardOption, patient } = params;
  const { idNo, idType, name } = patient;
  const [isPhoneCheckSelected, setPhoneCheckSelected] = useState(false);
  const [selectedMobile, setSelectedMobile] = useState<string>();
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();

  const submit = useSubmit(async () => {
    if (!isPhoneCheckSelected) return toast('请选择校验方式');
    if (!selectedMobile) return toast('请选择手机号');
    if (!isMobileNumber(selectedMobile)) return toast('预留手机号格式不正确，请到医院窗口进行变更');
    const isConfirmed = await show<boolean>(
      close => <PhoneNumCheckAlert mobile={selectedMobile} onClose={close} />,
      {
        onPressOutside: close => close(),
      },
    );
    if (!isConfirmed) return;
    const fields = { hospitalNo: cardOption.hospitalNo, idNo, name, idType: idType?.trim() || '1' };
    const result = await busy(call(cardOperations.Getpatientinhospitalinfo, fields, { parse: parseCards }));
    if (!result.ok) return showError(result);
    if (!result.data?.length) return toast('未获取到患者在该医院的就诊信息');
    navigate('OrdinaryCard', {
      otherParam: { ...cardOption, mobile: selectedMobile },
      patient,
      cardNo: result.data[0]?.cardNo,
    });
  });

  return (
    <FormPage
      footer={
        <ButtonRow>
          <Button text="取消" wide onPress={() => closeScreen()} />
          <Button text="确定" kind="main" wide onPress={submit} />
        </ButtonRow>
      }
    >
      <Text style={styles.instruction}>为了保证您的信息安全，需要您选择以下方式之一完成验证方可继续绑卡</Text>
      <FormGroup>
        <SelectableRow
          text="手机号验证"
          description={isPhoneCheckSelected ? '请选择您要接收验证码的手机号后点击确定' : undefined}
          selected={isPhoneCheckSelected}
          onSelect={() => setPhoneCheckSelected(true)}
        />
      </FormGroup>
      {isPhoneCheckSelected && (
        <FormGroup title="医院预留手机号">
          {mobiles.map(mobile => (
            <SelectableRow
              key={mobile}
              text={maskAllButLastFour(mobile)}
              selected={mobile === selectedMobile}
              onSelect={() => setSelectedMobile(mobile)}
            />
          ))}
        </FormGroup>
      )}
    </FormPage>
  );
}

const styles = StyleSheet.create({
  instruction: { fontSize: 14, lineHeight: 21, color: colors.tertiaryText, paddingHorizontal: 4 },
});
