import { useNavigation } from '@react-navigation/native';
import ScanLine from 'lucide-react-native/icons/scan-line';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { platform } from '../../../trelliskit/device/platform';
import { type FieldError, FormGroup, FormRow } from '../../../trelliskit/form';
import { SmsCodeRow, useSmsCode } from '../../../trelliskit/form/smsCode';
import { maskedNumber, withoutSpaces } from '../../../trelliskit/rules/text';
import type { Navigation } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { Pressable } from '../../../trelliskit/views/pressable';
import { usePalette } from '../../../trelliskit/views/theme';
import { useIdTypePicker } from '../../members/idTypes';
import { documentsOf, type MemberInfo } from '../../members/member';
import { cards } from '../../operations';
import { HEALTH_CODE, type HospitalCardType, INSURANCE_CARD } from '../cardHospitals';
import { type CardValues, certificateValues } from './values';

interface CertificateRowProps {
  patient: MemberInfo;
  values: CardValues;
  change?(certificate: Partial<CardValues>): void;
}

/** The row for choosing which type of ID document the patient used to register at the hospital. */
export function CertificateRow({ patient, values, change }: CertificateRowProps) {
  const pickIdType = useIdTypePicker();
  const choose = async () => {
    const selected = await pickIdType(values.idType);
    if (!selected) return;
    const known = documentsOf(patient).find(({ idType }) => idType === selected.idType);
    change?.(certificateValues(known ?? selected));
  };
  return <FormRow label="证件类型" value={values.idTypeName} onPress={change && choose} />;
}

interface CardNumberRowProps {
  card: HospitalCardType;
  cardNo: string;
  change?(cardNo: string): void;
  error?: FieldError;
}

export function CardNumberRow({ card, cardNo, change, error }: CardNumberRowProps) {
  const typed = change && ((text: string) => change(withoutSpaces(text)));
  if (card.cardType === HEALTH_CODE) return <HealthCodeRow code={cardNo} change={typed} error={error} />;
  const label = card.cardType === INSURANCE_CARD ? '医保卡号' : `${card.cardName}号`;
  return (
    <FormRow
      label={label}
      value={cardNo}
      onChange={typed}
      placeholder={`请填写真实的${label}`}
      error={error}
    />
  );
}

interface HealthCodeRowProps {
  code: string;
  change?(code: string): void;
  error?: FieldError;
}

/** The health code field. The code is masked unless the field has focus. */
function HealthCodeRow({ code, change, error }: HealthCodeRowProps) {
  const { host } = useService();
  const [typing, setTyping] = useState(false);
  const navigation = useNavigation<Navigation>();
  const { primary } = usePalette();
  const canScan = platform === 'ios' || !!host.app?.startQrcodeScanner;
  const scan = async () => {
    if (platform === 'ios') return navigation.navigate('ScanQueryCode', { backTo: 'HealthCodeCard' });
    const text = await host.callAsync('startQrcodeScanner');
    if (text) navigation.setParams({ scanned: { text } });
  };
  return (
    <FormRow
      label="健康码"
      value={typing ? code : maskedNumber(code)}
      onChange={change}
      onFocus={() => setTyping(true)}
      onBlur={() => setTyping(false)}
      placeholder="请填写健康码"
      error={error}
      right={
        canScan && (
          <Pressable
            style={styles.scan}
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
  code: string;
  change(code: string): void;
  error?: FieldError;
}

/** The form rows that verify the patient's phone number by SMS code. The number comes from the hospital's records. */
export function PhoneRows({ mobile, code, change, error }: PhoneRowsProps) {
  const { launch, call } = useService();
  const sms = useSmsCode(() => call(cards.GetSendcode, { app: launch.app, mobile, type: '5' }), {
    label: '获取',
    retryLabel: '重新获取',
    countdownLabel: left => `${left}S`,
    sentMessage: '验证码获取成功！',
  });
  return (
    <FormGroup>
      <FormRow label="预留手机号" value={mobile} />
      <SmsCodeRow label="验证码" value={code} onChange={change} sms={sms} error={error} />
    </FormGroup>
  );
}

const styles = StyleSheet.create({ scan: { paddingVertical: 12 } });
