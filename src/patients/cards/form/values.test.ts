import { frontService } from '../../../../playground/host/frontService';
import { startService } from '../../../shell/startService';
import { AppCode, type Edition, type Hospital, HospitalNo } from '../../../trelliskit/service/editions';
import type { MemberInfo } from '../../members/member';
import type { CardOption } from '../cardHospitals';
import {
  bindCardRequestOf,
  type CardValues,
  editableFieldsFor,
  initialCardValuesOf,
  validationChecksOf,
} from './values';

const residentIdNo = '110101199203140029';
const patient: MemberInfo = {
  pid: 'p1',
  name: '林知夏',
  idType: '1',
  patientSn: residentIdNo,
  editFlag: '1',
};

const cardOptionOf = (cardType: string, hospital: Hospital = 'PERAV'): CardOption => ({
  cardType,
  cardName: '就诊卡',
  hospitalNo: HospitalNo[hospital],
});

const initialValuesFor = (edition: Edition, cardOption: CardOption, member = patient) => {
  startService({ app: AppCode[edition], plat: 'AD', userId: 'u1' });
  return initialCardValuesOf(cardOption, member);
};

const firstErrorOf = (cardOption: CardOption, values: CardValues) =>
  validationChecksOf(frontService(), cardOption, values).find(([, hasFailed]) => hasFailed)?.[2];

const cardNumberCases: readonly (readonly [
  Edition,
  cardType: string,
  Hospital | undefined,
  cardNo: string,
  error: string,
])[] = [
  ['MUROS', '1', undefined, '123456789', '请输入正确的就诊卡'],
  ['MUROS', '1', undefined, '1234567890', ''],
  ['MUROS', '1', 'KILEP', '1234567890', '请输入正确的就诊卡'],
  ['TIGAM', '1', 'KILEP', '123456789', ''],
  ['MUROS', '1', 'QUNOR', '1', ''],
  ['MUROS', '1', 'DAMUL', '1234567890123456789', '请输入正确的就诊卡'],
  ['MUROS', '1', 'OLVEN', '', '请填写就诊卡'],
  ['TIGAM', '1', undefined, '', '请输入正确的就诊卡'],
  ['TIGAM', '1', undefined, '1', ''],
  ['TIGAM', '2', undefined, '12345678901', '请输入正确的医保卡号或民生卡号'],
  ['TIGAM', '2', undefined, '123456789', ''],
  ['VEKOR', '2', undefined, '123456789', '请输入正确的医保卡号'],
  ['VEKOR', '2', undefined, '12345678901', ''],
  ['PAVEK', '2', undefined, '1', ''],
  ['PAVEK', '2', undefined, '', '请填写就诊卡'],
  ['MUROS', '4', undefined, '1234567890123', '请输入正确的区域就诊卡号'],
  ['MUROS', '6', undefined, '', ''],
  ['MUROS', '7', undefined, '', '请填写健康码'],
  ['MUROS', '5', undefined, '', ''],
];

test.each(cardNumberCases)(
  'in edition %s, card type %s at hospital %s with the number "%s" gives the validation error "%s"',
  (edition, cardType, hospital, cardNo, error) => {
    const cardOption = cardOptionOf(cardType, hospital);
    expect(firstErrorOf(cardOption, { ...initialValuesFor(edition, cardOption), cardNo }) ?? '').toBe(error);
  },
);

test('reports name errors first, then ID number errors, then a missing SMS code', () => {
  const cardOption = { ...cardOptionOf('1'), mobile: '13800001234' };
  const values = { ...initialValuesFor('VOMAR', cardOption), name: ' ', idNo: '' };
  expect(firstErrorOf(cardOption, values)).toBe('请填写真实姓名');
  expect(firstErrorOf(cardOption, { ...values, name: '林 ' })).toBe('真实姓名填写错误，请重试');
  expect(firstErrorOf(cardOption, { ...values, name: '林知夏' })).toBe('请填写居民身份证号');
  expect(firstErrorOf(cardOption, { ...values, name: '林知夏', idNo: '110101199203140028' })).toBe(
    '身份证号码错误，请核对后重试',
  );
  expect(firstErrorOf(cardOption, { ...values, name: '林知夏', idNo: residentIdNo })).toBe('请输入验证码');
});

test('does not validate a passport number as a resident ID number', () => {
  const cardOption = cardOptionOf('1');
  const member = { ...patient, idType: '2', patientSn: 'AE7730142' };
  expect(
    firstErrorOf(cardOption, { ...initialValuesFor('TIGAM', cardOption, member), cardNo: '1' }),
  ).toBeUndefined();
});

test('makes the fields that the hospital has confirmed read-only', () => {
  const cardOption = cardOptionOf('1');
  const editableFieldsIn = (edition: Edition, member: MemberInfo, option = cardOption) => {
    const values = initialValuesFor(edition, option, member);
    return editableFieldsFor(frontService(), option, member, values);
  };
  const onlyCardNo = { name: false, idNo: false, cardNo: true };
  const allFields = { name: true, idNo: true, cardNo: true };
  expect(editableFieldsIn('TIGAM', patient)).toEqual(onlyCardNo);
  expect(editableFieldsIn('MUROS', patient)).toEqual(onlyCardNo);
  expect(editableFieldsIn('MUROS', { ...patient, editFlag: '0' })).toEqual(allFields);
  expect(editableFieldsIn('MUROS', { ...patient, patientSn: '' })).toEqual(allFields);
  expect(editableFieldsIn('TIGAM', { ...patient, name: '默认成员' })).toEqual(allFields);
  const passport = { idType: '2', idNo: 'AE7730142', status: '0' };
  expect(editableFieldsIn('TIGAM', { ...patient, authenticatedIdNos: [passport] })).toEqual({
    ...allFields,
    name: false,
  });

  const healthCodeOption = cardOptionOf('7');
  expect(editableFieldsIn('MUROS', patient, healthCodeOption)).toEqual(allFields);
  const scannedValues = {
    ...initialValuesFor('MUROS', healthCodeOption),
    cardNo: 'a1',
    isCardNoScanned: true,
  };
  expect(editableFieldsFor(frontService(), healthCodeOption, patient, scannedValues)).toEqual({
    name: false,
    idNo: false,
    cardNo: false,
  });
});

test('builds the binding request with the fields that the card type requires', () => {
  const requestFor = (edition: Edition, cardType: string, changes = {}, member = patient) => {
    const cardOption = cardOptionOf(cardType);
    const values = { ...initialValuesFor(edition, cardOption, member), cardNo: 'ab12', ...changes };
    return bindCardRequestOf(frontService(), cardOption, member, values);
  };
  const passportHolder = { ...patient, idType: '2', patientSn: 'ae7730142' };
  expect(requestFor('TIGAM', '1', { name: '林\u00A0知夏 ' }, passportHolder)).toEqual({
    app: AppCode.TIGAM,
    plat: 'AD',
    userId: 'u1',
    hospitalNo: HospitalNo.PERAV,
    cardNo: 'ab12',
    cardType: '1',
    idNo: 'AE7730142',
    idType: '2',
    patientName: '林 知夏',
    pid: 'p1',
    recordId: '',
  });
  expect(requestFor('MUROS', '1', {}, passportHolder).idType).toBe('1');
  expect(requestFor('MUROS', '7').cardNo).toBe('AB12');
  expect(requestFor('MUROS', '5').cardNo).toBe(residentIdNo);
  expect(requestFor('NAPEL', '6').cardNo).toBe(residentIdNo);
  expect(requestFor('MUROS', '6').cardNo).toBe('ab12');
});
