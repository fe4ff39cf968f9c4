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
import {
  canChooseIdTypeForCard,
  cardNumberRuleFor,
  hasInsuranceNumberNotice,
  isOrdinaryCard,
  verificationFor,
} from '../../rules';
import { bindCard } from '../BindCardService';
import { HEALTH_CODE, ID_CARD_TYPE } from '../cardHospitals';
import { useFinishCardBinding, useOpenMemberDetail } from '../finishCardBinding';
import { BindingHints } from './BindingHints';
import { CardNumberRow, IdTypeRow, PhoneRows } from './rows';
import {
  bindCardRecordOf,
  type CardValues,
  editableFields,
  initialCardValues,
  validationChecks,
} from './values';

const titles: Record<string, string> = { [ID_CARD_TYPE]: '绑定身份证', [HEALTH_CODE]: '绑定健康码' };

/**
 * The form that binds a card to a member. The card can be an ordinary hospital card, an ID card or a health QR code.
 */
export function CardForm({ route }: ScreenProps<'OrdinaryCard' | 'IdCard' | 'HealthCodeCard'>) {
  const service = useService();
  const { otherParam: card, patient, cardNo, scanned } = route.params;
  const [initialValues] = useState(() => initialCardValues(card, patient, cardNo));
  const [values, setValues] = useState(initialValues);
  const errors = useFormErrors({
    name: values.name,
    idNo: [values.idType, values.idNo],
    cardNo: values.cardNo,
    code: values.code,
  });
  const changeValues = (changes: Partial<CardValues>) => setValues(previous => ({ ...previous, ...changes }));
  const navigate = useNavigate();
  const openMemberDetail = useOpenMemberDetail();
  const finishCardBinding = useFinishCardBinding();
  useHeader({
    title: titles[card.cardType] ?? card.cardName,
    leaveWarning: !isSameValue(values, initialValues) && UNSAVED,
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: apply each scan result only once
  useEffect(() => {
    if (scanned) changeValues({ cardNo: scanned.text, isScanned: true });
  }, [scanned]);

  const verification = verificationFor(service, card);
  const submit = useSubmit(async () => {
    Keyboard.dismiss();
    if (errors.anyIn(validationChecks(service, card, values))) return;
    const record = bindCardRecordOf(service, card, patient, values);
    if (verification === 'questions') return navigate('VerifyIdentityPage', { params: record });
    if (verification === 'phone') return navigate('NumVerifi', { otherParam: record });
    if (await bindCard(service, record, openMemberDetail))
      finishCardBinding(patient.pid, isOrdinaryCard(card) ? 'opener' : 'first');
  });

  const canEdit = editableFields(service, card, patient, values);
  // Whether the user can change the type of ID document. Choosing a document with a read-only number makes
  // `canEdit.idNo` false, which would stop the user from switching back. `useState` therefore keeps the initial value.
  const [canChooseIdType] = useState(canEdit.idNo);
  const { usesDocumentNumber } = cardNumberRuleFor(service, card);
  const hasIdTypeRow = canChooseIdTypeForCard(service, card) && !usesDocumentNumber;
  return (
    <FormPage
      footer={<SubmitButton text={verification === 'nothing' ? '提交' : '下一步'} onPress={submit} />}
    >
      <FormGroup>
        <FormRow
          label="真实姓名"
          value={values.name}
          onChange={canEdit.name ? name => changeValues({ name }) : undefined}
          placeholder="请填写真实姓名"
          error={errors.get('name')}
        />
        {hasIdTypeRow && (
          <IdTypeRow
            patient={patient}
            values={values}
            onChange={canChooseIdType ? changeValues : undefined}
          />
        )}
        <FormRow
          label={hasIdTypeRow ? '证件号码' : `${values.idTypeName.replace('居民身份证', '身份证')}号`}
          value={values.idNo}
          onChange={canEdit.idNo ? idNo => changeValues({ idNo: withoutSpaces(idNo) }) : undefined}
          placeholder={`请填写真实的${values.idTypeName}`}
          autoCapitalize="characters"
          error={errors.get('idNo')}
        />
        {!usesDocumentNumber && (
          <CardNumberRow
            card={card}
            cardNo={values.cardNo}
            onChange={canEdit.cardNo ? cardNo => changeValues({ cardNo }) : undefined}
            error={errors.get('cardNo')}
          />
        )}
      </FormGroup>
      {hasInsuranceNumberNotice(service, card) && <Notice>本市社保请填写右下角医保卡号</Notice>}
      {!!card.mobile && (
        <PhoneRows
          mobile={card.mobile}
          code={values.code}
          onChange={code => changeValues({ code })}
          error={errors.get('code')}
        />
      )}
      <BindingHints card={card} />
    </FormPage>
  );
}
