import { useNavigation } from '@react-navigation/native';
import ScanLine from 'lucide-react-native/icons/scan-line';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { deviceOS } from '../../../trelliskit/device/platform';
import { type FieldError, FormGroup, FormRow } from '../../../trelliskit/form';
import { SmsCodeRow, useSmsCode } from '../../../trelliskit/form/smsCode';
import { maskIdNumber, tidyTypedNumber } from '../../../trelliskit/rules/text';
import type { Navigation } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { Pressable } from '../../../trelliskit/views/pressable';
import { usePalette } from '../../../trelliskit/views/theme';
import { useIdTypePicker } from '../../members/idTypes';
import { idDocumentsOf, type MemberInfo } from '../../members/member';
import { cardOperations } from '../../operations';
import { type CardOption, HEALTH_CODE_TYPE, INSURANCE_CARD_TYPE } from '../cardHospitals';
import { type CardValues, documentValuesOf } from './values';

interface IdTypeRowProps {
  patient: MemberInfo;
  values: CardValues;
  onChange?(changes: Partial<CardValues>): void;
}

/** The row for choosing which type of ID document the patient used to register at the hospital. */
export function IdTypeRow({ patient, values, onChange }: IdTypeRowProps) {
  const pickIdType = useIdTypePicker();
  const selectIdType = async () => {
    const selectedIdType = await pickIdType(values.idType);
    if (!selectedIdType) return;
    const savedDocument = idDocumentsOf(patient).find(({ idType }) => idType === selectedIdType.idType);
    onChange?.(documentValuesOf(savedDocument ?? selectedIdType));
  };
  return <FormRow label="证件类型" value={values.idTypeName} onPress={onChange && selectIdType} />;
}

interface CardNumberRowProps {
  cardOption: CardOption;
  cardNo: string;
  onChange?(cardNo: string): void;
  error?: FieldError;
}

export function CardNumberRow({ cardOption, cardNo, onChange, error }: CardNumberRowProps) {
  const changeCardNo = onChange && ((text: string) => onChange(tidyTypedNumber(text)));
  if (cardOption.cardType === HEALTH_CODE_TYPE)
    return <HealthCodeRow code={cardNo} onChange={changeCardNo} error={error} />;
  const label = cardOption.cardType === INSURANCE_CARD_TYPE ? '医保卡号' : `${cardOption.cardName}号`;
  return (
    <FormRow
      label={label}
      value={cardNo}
      onChange={changeCardNo}
      placeholder={`请填写真实的${label}`}
      error={error}
    />
  );
}

interface HealthCodeRowProps {
  code: string;
  onChange?(code: string): void;
  error?: FieldError;
}

/** The health code field. The code is masked unless the field has focus. */
function HealthCodeRow({ code, onChange, error }: HealthCodeRowProps) {
  const { host } = useService();
  const [isFocused, setIsFocused] = useState(false);
  const navigation = useNavigation<Navigation>();
  const { primary } = usePalette();
  const canScan = deviceOS === 'ios' || !!host.app?.startQrcodeScanner;
  const scan = async () => {
    if (deviceOS === 'ios') return navigation.navigate('ScanQueryCode', { backTo: 'HealthCodeCard' });
    const text = await host.callAsync('startQrcodeScanner');
    if (text) navigation.setParams({ scanned: { text } });
  };
  return (
    <FormRow
      label="健康码"
      value={isFocused ? code : maskIdNumber(code)}
      onChange={onChange}
      onFocus={() => setIsFocused(true)}
      onBlur={() => setIsFocused(false)}
      placeholder="请填写健康码"
      error={error}
      rightContent={
        canScan && (
          <Pressable
            style={styles.scanButton}
            hitSlop={10}
            onPress={scan}
            accessibilityRole="button"
            accessibilityLabel="扫描健康码"
          >
            <ScanLine size={22} color={primary} />
          </Pressable>
        )
      }
    />
  );
}

interface PhoneRowsProps {
  mobile: string;
  smsCode: string;
  onChange(smsCode: string): void;
  error?: FieldError;
}

/** The form rows that verify the patient's phone number by SMS code. The number comes from the hospital's records. */
export function PhoneRows({ mobile, smsCode, onChange, error }: PhoneRowsProps) {
  const { launch, call } = useService();
  const codeButton = useSmsCode(
    () => call(cardOperations.GetSendcode, { app: launch.app, mobile, type: '5' }),
    {
      label: '获取',
      retryLabel: '重新获取',
      countdownLabel: secondsLeft => `${secondsLeft}S`,
      sentMessage: '验证码获取成功！',
      canHostSend: false,
    },
  );
  return (
    <FormGroup>
      <FormRow label="预留手机号" value={mobile} />
      <SmsCodeRow label="验证码" value={smsCode} onChange={onChange} codeButton={codeButton} error={error} />
    </FormGroup>
  );
}

const styles = StyleSheet.create({ scanButton: { paddingVertical: 12 } });
