import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Choice, ChoiceRow, FormGroup, FormPage, FormRow, NextStep, useFaults } from '../trelliskit/form';
import { ask, busy } from '../trelliskit/overlay';
import { pickOne } from '../trelliskit/overlay/pickers';
import { pickDate } from '../trelliskit/overlay/wheels';
import { call, tell } from '../trelliskit/request';
import { hasEmoji, sexText, withoutBlanks } from '../trelliskit/rules/text';
import { IdNumberInfo, ValidateTools } from '../trelliskit/rules/validate';
import { closeOrReturnToPush } from '../trelliskit/screens/closeService';
import { useHeader } from '../trelliskit/screens/header';
import { useSubmit } from '../trelliskit/screens/hooks';
import { type ScreenProps, useLeave, useOpen } from '../trelliskit/screens/navigation';
import { Notice } from '../trelliskit/views';
import { Text } from '../trelliskit/views/text';
import { usePalette } from '../trelliskit/views/theme';
import { AutoHeightHtmlView } from '../trelliskit/web/autoHeight';
import { askForConsent } from '../trelliskit/web/consent';
import type { PatientInfo } from '.';
import { formRoute } from './forms/items';
import { showNotice } from './notices';
import { PhotoSlots } from './PhotoSlots';
import {
  certificateName,
  certificatesOf,
  holdsCard,
  ID_CARD,
  mustBeRead,
  publicFields,
  registrations,
  SERVICE,
} from './registration';

type Field = 'name' | 'sex' | 'number' | 'birthday' | 'address' | 'agreement';
const sexes = [
  { label: '男', value: '1' },
  { label: '女', value: '2' },
];

/** Who is registered: as the certificate says it, checked by the patient. */
export function BaseInformationPage({ route }: ScreenProps<'FirstVisitRegistration_VEKOR'>) {
  const { registration, photos, recognised, certificateType } = route.params;
  const { config, patient, type } = registration;
  const open = useOpen();
  const leave = useLeave();
  const { ink } = usePalette();
  const faults = useFaults<Field>();
  const [agreed, setAgreed] = useState(true);
  const firstType = certificateType ?? certificatesOf(registration)[0]?.documentType ?? '';
  // The number that is known is an ID card's.
  const knownNumber = certificateName(config, firstType) === ID_CARD ? patient.patientSn : undefined;
  const [info, setInfo] = useState<PatientInfo>(() => ({
    certificateType: firstType,
    patientName: recognised ? recognised.patientName : patient.name,
    sex: recognised?.sex ?? patient.sex ?? '',
    identityCard: recognised?.identityCard ?? knownNumber ?? '',
    birthday: recognised?.birth ?? '',
    familyAddress: recognised?.familyAddress ?? '',
    nation: recognised?.nation ?? '',
    patientHead: recognised?.patientHead ?? '',
  }));
  const change = (part: Partial<PatientInfo>) => setInfo(known => ({ ...known, ...part }));
  const certificate = certificateName(config, info.certificateType);
  const isIdCard = certificate === ID_CARD;
  const topNotice = config.informationTopShow
    .filter(({ recordPatternType }) => recordPatternType === type)
    .at(-1);

  const back = useSubmit(async () => {
    if ((await ask({ title: '确定放弃此次建档吗？', buttons: ['取消', '确定'] })) === 1) leave();
  });
  useHeader({ title: '首诊建档', back });

  const chooseCertificate = async () => {
    const options = certificatesOf(registration).map(({ documentType: value }) => ({
      label: certificateName(config, value),
      value,
    }));
    const chosen = await pickOne(options, info.certificateType, '证件类型');
    if (chosen) change({ certificateType: chosen });
  };
  /** A valid ID number tells when its holder was born, and the sex. */
  const typeNumber = (identityCard: string) => {
    const isValid = isIdCard && ValidateTools.validateIdCard(identityCard);
    change({
      identityCard,
      ...(isValid && {
        sex: IdNumberInfo.getSex(identityCard),
        birthday: IdNumberInfo.getBirth(identityCard),
      }),
    });
  };

  const goOn = useSubmit(async () => {
    const patientName = withoutBlanks(info.patientName);
    const familyAddress = withoutBlanks(info.familyAddress);
    const { identityCard, birthday, sex } = info;
    const isWrong = faults.found([
      ['name', patientName.length < 2 || patientName.length > 10, '请输入合理的姓名'],
      ['name', hasEmoji(patientName), '姓名中不能包含特殊字符'],
      ['sex', !sexText(sex), '请输入性别'],
      ['number', !identityCard, isIdCard ? '请输入身份证号码' : '请输入证件号码'],
      ['number', isIdCard && !ValidateTools.validateIdCard(identityCard), '请输入正确的身份证号码'],
      ['number', hasEmoji(identityCard), '证件号码中不能包含特殊字符'],
      ['birthday', !birthday, '请输入出生日期'],
      ['address', !familyAddress, '请输入家庭住址详细地址'],
      ['address', hasEmoji(familyAddress), '家庭住址中不能包含特殊字符'],
      ['agreement', !agreed, '请阅读并同意《首诊建档须知》'],
    ]);
    if (isWrong) return;
    const head = `患者姓名：${patientName}\n${isIdCard ? '身份证号' : '证件号码'}：${identityCard}`;
    const isSure =
      config.identityInformationShowFlag === '0' ||
      (await showNotice({ html: config.identityInformationShow, head, buttons: ['取消', '提交'] }));
    if (!isSure) return;
    const known = await busy(
      call(registrations.Whetherregisterorbinding, {
        ...publicFields(registration),
        patientName,
        identityCard,
      }),
    );
    if (known.ok)
      return open(formRoute(), { registration, info: { ...info, patientName, familyAddress }, photos });
    if (holdsCard(known)) await showNotice({ html: config.patientRecordedShow, buttons: ['确定'] });
    else if (mustBeRead(known)) await ask({ title: known.message, buttons: ['确定'] });
    else tell(known);
  });

  return (
    <FormPage foot={<NextStep text="下一步" press={goOn} />}>
      {config.informationTopShowFlag && !!topNotice?.topContent && (
        <Notice>
          <AutoHeightHtmlView htmlString={topNotice.topContent} />
        </Notice>
      )}
      <FormGroup>
        <FormRow
          label="证件类型"
          value={certificate}
          press={!certificateType && certificatesOf(registration).length > 1 ? chooseCertificate : undefined}
        />
        <FormRow
          label="患者姓名"
          value={info.patientName}
          hint="请与身份证或户口本保持一致"
          max={20}
          change={patientName => change({ patientName })}
          fault={faults.at('name')}
        />
        <ChoiceRow
          label="性别"
          options={sexes}
          selected={info.sex}
          choose={sex => change({ sex })}
          fault={faults.at('sex')}
        />
        <FormRow
          label={isIdCard ? '身份证号' : '证件号码'}
          value={info.identityCard}
          max={100}
          change={typeNumber}
          fault={faults.at('number')}
        />
        <FormRow
          label="出生日期"
          value={info.birthday}
          press={async () => {
            const birthday = await pickDate(info.birthday, '出生日期');
            if (birthday) change({ birthday });
          }}
          fault={faults.at('birthday')}
        />
        <FormRow
          label="家庭地址"
          value={info.familyAddress}
          hint="详细地址具体到门牌号"
          max={50}
          multiline
          change={familyAddress => change({ familyAddress })}
          fault={faults.at('address')}
        />
      </FormGroup>
      {photos.length > 0 && (
        <FormGroup title={isIdCard ? '身份证照' : '证件照'}>
          <View style={styles.photos}>
            <PhotoSlots name={certificate} sides={photos.length} photos={photos} />
          </View>
        </FormGroup>
      )}
      <FormGroup fault={faults.at('agreement')?.text}>
        <Choice text="我已阅读并同意" chosen={agreed} choose={() => setAgreed(!agreed)} />
        <Pressable
          style={styles.link}
          onPress={async () => {
            if ((await askForConsent(`${SERVICE}_1`)) === false) closeOrReturnToPush();
          }}
          accessibilityRole="button"
        >
          <Text style={{ color: ink }}>《首诊建档须知》</Text>
        </Pressable>
      </FormGroup>
    </FormPage>
  );
}

const styles = StyleSheet.create({
  photos: { paddingVertical: 16 },
  link: { minHeight: 48, justifyContent: 'center' },
});
