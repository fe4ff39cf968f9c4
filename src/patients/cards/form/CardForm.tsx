import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { FormGroup, FormPage, FormRow, SubmitButton, useFormErrors } from '../../../trelliskit/form';
import { isSameValue } from '../../../trelliskit/rules/json';
import { withoutSpaces } from '../../../trelliskit/rules/text';
import { UNSAVED, useHeader } from '../../../trelliskit/screens/header';
import { type ScreenProps, useNavigate } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { Notice } from '../../../trelliskit/views';
import { cardChoosesIdType, cardNumberFor, explainsInsuranceNumber, isOrdinary, proofFor } from '../../rules';
import { bindCard } from '../BindCardService';
import { useCardBound, useLookForCard } from '../cardBound';
import { HEALTH_CODE, ID_CARD_TYPE } from '../cardHospitals';
import { Advice } from './Advice';
import { CardNumberRow, CertificateRow, PhoneRows } from './rows';
import { bindingOf, type CardValues, checksOf, editable, startValues } from './values';

const titles: Record<string, string> = { [ID_CARD_TYPE]: '绑定身份证', [HEALTH_CODE]: '绑定健康码' };

/**
 * The form that binds a card to a member. The card can be an ordinary hospital card, an ID card or a health QR code.
 */
export function CardForm({ route }: ScreenProps<'OrdinaryCard' | 'IdCard' | 'HealthCodeCard'>) {
  const service = useService();
  const { otherParam: card, patient, cardNo, scanned } = route.params;
  const [start] = useState(() => startValues(card, patient, cardNo));
  const [values, setValues] = useState(start);
  const errors = useFormErrors({
    name: values.name,
    idNo: [values.idType, values.idNo],
    cardNo: values.cardNo,
    code: values.code,
  });
  const change = (part: Partial<CardValues>) => setValues(before => ({ ...before, ...part }));
  const navigate = useNavigate();
  const look = useLookForCard();
  const cardBound = useCardBound();
  useHeader({
    title: titles[card.cardType] ?? card.cardName,
    leaveWarning: !isSameValue(values, start) && UNSAVED,
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: apply each scan result only once
  useEffect(() => {
    if (scanned) change({ cardNo: scanned.text, scanned: true });
  }, [scanned]);

  const proof = proofFor(service, card);
  const submit = useSubmit(async () => {
    Keyboard.dismiss();
    if (errors.anyIn(checksOf(service, card, values))) return;
    const record = bindingOf(service, card, patient, values);
    if (proof === 'questions') return navigate('VerifyIdentityPage', { params: record });
    if (proof === 'phone') return navigate('NumVerifi', { otherParam: record });
    if (await bindCard(service, record, look)) cardBound(patient.pid, isOrdinary(card) ? 'opener' : 'first');
  });

  const may = editable(service, card, patient, values);
  // Whether the user can change the type of ID document. Choosing a document with a read-only number makes `may.idNo`
  // false, which would stop the user from switching back. `useState` therefore keeps the initial value.
  const [mayChoose] = useState(may.idNo);
  const { ofCertificate } = cardNumberFor(service, card);
  const choosing = cardChoosesIdType(service, card) && !ofCertificate;
  return (
    <FormPage footer={<SubmitButton text={proof === 'nothing' ? '提交' : '下一步'} onPress={submit} />}>
      <FormGroup>
        <FormRow
          label="真实姓名"
          value={values.name}
          onChange={may.name ? name => change({ name }) : undefined}
          placeholder="请填写真实姓名"
          error={errors.get('name')}
        />
        {choosing && (
          <CertificateRow patient={patient} values={values} change={mayChoose ? change : undefined} />
        )}
        <FormRow
          label={choosing ? '证件号码' : `${values.idTypeName.replace('居民身份证', '身份证')}号`}
          value={values.idNo}
          onChange={may.idNo ? idNo => change({ idNo: withoutSpaces(idNo) }) : undefined}
          placeholder={`请填写真实的${values.idTypeName}`}
          autoCapitalize="characters"
          error={errors.get('idNo')}
        />
        {!ofCertificate && (
          <CardNumberRow
            card={card}
            cardNo={values.cardNo}
            change={may.cardNo ? cardNo => change({ cardNo }) : undefined}
            error={errors.get('cardNo')}
          />
        )}
      </FormGroup>
      {explainsInsuranceNumber(service, card) && <Notice>本市社保请填写右下角医保卡号</Notice>}
      {!!card.mobile && (
        <PhoneRows
          mobile={card.mobile}
          code={values.code}
          change={code => change({ code })}
          error={errors.get('code')}
        />
      )}
      <Advice card={card} />
    </FormPage>
  );
}
