import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { FormGroup, FormPage, FormRow, SubmitButton, useFormErrors } from '../../../trelliskit/form';
import { isSameValue } from '../../../trelliskit/rules/json';
import { UNSAVED_WARNING, useHeader } from '../../../trelliskit/screens/header';
import { type ScreenProps, useNavigate } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { Notice } from '../../../trelliskit/views';
import { idNoWithoutSpaces } from '../../members/idNumber';
import {
  canChooseIdTypeForCard,
  cardNumberRuleFor,
  hasInsuranceNumberNotice,
  isOrdinaryCard,
  verificationFor,
} from '../../rules';
import { bindCard } from '../BindCardService';
import { HEALTH_CODE_TYPE, ID_CARD_TYPE } from '../cardHospitals';
import { useFinishCardBinding, useOpenMemberDetail } from '../finishCardBinding';
import { BindingHints } from './BindingHints';
import { CardNumberRow, IdTypeRow, PhoneRows } from './rows';
import {
  bindCardRequestOf,
  type CardValues,
  editableFieldsFor,
  initialCardValuesOf,
  validationChecksOf,
} from './values';

const titles: Record<string, string> = { [ID_CARD_TYPE]: '绑定身份证', [HEALTH_CODE_TYPE]: '绑定健康码' };

/**
 * The form that binds a card to a member. The card can be an ordinary hospital card, an ID card or a health QR code.
 */
export function CardForm({ route }: ScreenProps<'OrdinaryCard' | 'IdCard' | 'HealthCodeCard'>) {
  const service = useService();
  const { otherParam: cardOption, patient, cardNo, scanned } = route.params;
  const [initialValues] = useState(() => initialCardValuesOf(cardOption, patient, cardNo));
  const [values, setValues] = useState(initialValues);
  const errors = useFormErrors({
    name: values.name,
    idNo: [values.idType, values.idNo],
    cardNo: values.cardNo,
    code: values.smsCode,
  });
  const changeValues = (changes: Partial<CardValues>) => setValues(previous => ({ ...previous, ...changes }));
  const navigate = useNavigate();
  const openMemberDetail = useOpenMemberDetail();
  const finishCardBinding = useFinishCardBinding();
  useHeader({
    title: titles[cardOption.cardType] ?? cardOption.cardName,
    leaveWarning: !isSameValue(values, initialValues) && UNSAVED_WARNING,
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: apply each scan result only once
  useEffect(() => {
    if (scanned) changeValues({ cardNo: scanned.text, isCardNoScanned: true });
  }, [scanned]);

  const verification = verificationFor(service, cardOption);
  const submit = useSubmit(async () => {
    Keyboard.dismiss();
    if (errors.showAny(validationChecksOf(service, cardOption, values))) return;
    const request = bindCardRequestOf(service, cardOption, patient, values);
    if (verification === 'questions') return navigate('VerifyIdentityPage', { params: request });
    if (verification === 'phone') return navigate('NumVerifi', { otherParam: request });
    if (await bindCard(service, request, openMemberDetail))
      finishCardBinding(patient.pid, isOrdinaryCard(cardOption) ? 'opener' : 'firstScreen');
  });

  const editableFields = editableFieldsFor(service, cardOption, patient, values);
  // Whether the user can change the type of ID document. Choosing a document with a read-only number makes
  // `editableFields.idNo` false, which would stop the user from switching back. `useState` therefore keeps the initial
  // value.
  const [canChooseIdType] = useState(editableFields.idNo);
  const { usesDocumentNumber } = cardNumberRuleFor(service, cardOption);
  const hasIdTypeRow = canChooseIdTypeForCard(service, cardOption) && !usesDocumentNumber;
  return (
    <FormPage
      footer={<SubmitButton text={verification === 'nothing' ? '提交' : '下一步'} onPress={submit} />}
    >
      <FormGroup>
        <FormRow
          label="真实姓名"
          value={values.name}
          onChange={editableFields.name ? name => changeValues({ name }) : undefined}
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
          onChange={
            editableFields.idNo
              ? text => changeValues({ idNo: idNoWithoutSpaces(text, values.idType) })
              : undefined
          }
          placeholder={`请填写真实的${values.idTypeName}`}
          autoCapitalize="characters"
          error={errors.get('idNo')}
        />
        {!usesDocumentNumber && (
          <CardNumberRow
            cardOption={cardOption}
            cardNo={values.cardNo}
            onChange={editableFields.cardNo ? cardNo => changeValues({ cardNo }) : undefined}
            error={errors.get('cardNo')}
          />
        )}
      </FormGroup>
      {hasInsuranceNumberNotice(service, cardOption) && <Notice>本市社保请填写右下角医保卡号</Notice>}
      {!!cardOption.mobile && (
        <PhoneRows
          mobile={cardOption.mobile}
          smsCode={values.smsCode}
          onChange={smsCode => changeValues({ smsCode })}
          error={errors.get('code')}
        />
      )}
      <BindingHints cardOption={cardOption} />
    </FormPage>
  );
}
