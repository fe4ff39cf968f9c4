import { frontService } from '../../../../playground/host/frontService';
import { startService } from '../../../shell/startService';
import { AppCode, type Edition } from '../../../trelliskit/service/editions';
import type { MemberInfo } from '../member';
import {
  documentErrorOf,
  formOptionsOf,
  initialValuesOf,
  requestFieldsForChanges,
  withChangedDocument,
} from './editValues';

const RESIDENT_ID_NO = '110101199203140029';
const child: MemberInfo = {
  pid: 'p2',
  name: '林小满',
  relationship: '家人',
  sex: '1',
  birthday: '2018-02-03',
  age: '8',
  authenticatedIdNos: [
    { idType: '12', idNo: 'R11', idTypeName: '出生证', status: '0' },
    { idType: '4', idNo: '1100', idTypeName: '居民户口簿', status: '1' },
  ],
};
const startServiceIn = (edition: Edition) => startService({ app: AppCode[edition], userId: '7', plat: 'AD' });
const getDocumentsInRequests = (
  edition: Edition,
  changeValues: (values: ReturnType<typeof initialValuesOf>) => typeof values,
) => {
  startServiceIn(edition);
  return requestFieldsForChanges(frontService(), child, changeValues(initialValuesOf(child, {}))).map(
    ({ idType, idNo }: Record<string, unknown>) => (idNo ? [idType, idNo] : []),
  );
};

test.each<[string, Edition, unknown]>([
  ['the last document if the edition sends any type', 'VOMAR', [['4', '1100']]],
  ['no document if the edition sends only resident IDs', 'MUROS', [[]]],
])('the request for an unchanged member contains %s', (_, edition, expected) => {
  expect(getDocumentsInRequests(edition, initialValues => initialValues)).toEqual(expected);
});

test.each<Edition>(['VOMAR', 'MUROS'])('sends each changed document in its own request (%s)', edition => {
  expect(
    getDocumentsInRequests(edition, initialValues => withChangedDocument(initialValues, 0, { idNo: 'r12 ' })),
  ).toEqual([['12', 'R12']]);
  expect(
    getDocumentsInRequests(edition, initialValues => withChangedDocument(initialValues, 0, { idType: '2' })),
  ).toEqual([['2', 'R11']]);
  const bothDocuments = getDocumentsInRequests(edition, initialValues =>
    withChangedDocument(withChangedDocument(initialValues, 0, { idNo: 'R12' }), 1, { idNo: '1101' }),
  );
  expect(bothDocuments).toEqual([
    ['12', 'R12'],
    ['4', '1101'],
  ]);
});

test.each([
  ['sex', false, '1992-03-14'],
  ['sex and birthday for a consultation', true, '1992-03-15'],
])("keeps the platform's %s if the ID number contradicts them", (_, forConsultation, birthday) => {
  const authenticatedIdNos = [{ idType: '1', idNo: RESIDENT_ID_NO }];
  const member = { ...child, sex: '1', birthday: '1992-03-15', authenticatedIdNos };
  expect(initialValuesOf(member, {}, [], forConsultation)).toMatchObject({ sex: '1', birthday });
});

test("sends the name as typed and an unchanged birthday in the platform's format", () => {
  startServiceIn('VOMAR');
  const member = { ...child, name: '周 桂芳', birthday: '2018/2/3 0:00:00' };
  const initialValues = initialValuesOf(member, {});
  expect(requestFieldsForChanges(frontService(), member, initialValues)).toMatchObject([
    { name: '周 桂芳', birthday: '2018/2/3' },
  ]);
  expect(
    requestFieldsForChanges(frontService(), member, { ...initialValues, name: '周 桂芬 ' }),
  ).toMatchObject([{ name: '周 桂芬' }]);
});

test('sends all documents in one request in the RILOM edition', () => {
  startServiceIn('RILOM');
  const [fields, ...otherRequests] = requestFieldsForChanges(
    frontService(),
    child,
    withChangedDocument(initialValuesOf(child, {}), 0, { idNo: 'R12' }),
  );
  expect(fields).toMatchObject({ sex: '1', authenticatedIdNos: [{ idNo: 'R12' }, { idNo: '1100' }] });
  expect(otherRequests).toEqual([]);
});

test('derives sex and birthday only from a valid resident ID number', () => {
  startServiceIn('VOMAR');
  const residentValues = withChangedDocument(initialValuesOf(child, { idTypeEditFlag: '1' }), 0, {
    idType: '1',
  });
  expect(residentValues).toMatchObject({ sex: '1', birthday: '2018-02-03', canEnterSexAndBirthday: false });
  const validValues = withChangedDocument(residentValues, 0, { idNo: '110101 19920314 0029' });
  expect(validValues).toMatchObject({ sex: '2', birthday: '1992-03-14' });
  expect(withChangedDocument(validValues, 0, { idNo: '' })).toMatchObject({
    sex: '2',
    birthday: '1992-03-14',
  });
});

test('prefers the birthday in the ID number to the stored birthday', () => {
  const member = { ...child, sex: '', authenticatedIdNos: [{ idType: '1', idNo: RESIDENT_ID_NO }] };
  expect(initialValuesOf(member, {})).toMatchObject({ sex: '2', birthday: '1992-03-14' });
});

test.each([
  ['editable: the platform allows it', '2', '1', false, true],
  ['editable for a consultation: the platform allows it', '2', '1', true, true],
  ['not editable: the platform forbids it', '2', '0', false, false],
  ['editable: the stored sex is missing', '', '0', false, true],
  ['not editable for a consultation, although the stored sex is missing', '', '0', true, false],
])('sends the birthday only if it is editable (%s)', (_, sex, idTypeEditFlag, forConsultation, expected) => {
  startServiceIn('QUNOR'); // in this edition, only an editable birthday is sent
  const member = { ...child, sex };
  const values = initialValuesOf(member, { idTypeEditFlag }, [], forConsultation);
  expect(values.canEnterSexAndBirthday).toBe(expected);
  const formOptions = formOptionsOf(frontService(), forConsultation);
  const [request] = requestFieldsForChanges(frontService(), member, values, formOptions);
  expect('birthday' in (request ?? {})).toBe(expected);
});

test('omits the health fields and the derived birthday when editing for a consultation', () => {
  startServiceIn('VOMAR');
  const member = { ...child, authenticatedIdNos: [{ idType: '1', idNo: RESIDENT_ID_NO }] };
  const values = initialValuesOf(member, { aboBlood: 'A' });
  const buildRequest = (formOptions?: ReturnType<typeof formOptionsOf>) =>
    requestFieldsForChanges(frontService(), member, values, formOptions)[0];
  expect(buildRequest()).toMatchObject({ aboBlood: 'A', birthday: '1992-03-14', idNo: RESIDENT_ID_NO });
  const consultationRequest = buildRequest(formOptionsOf(frontService(), true));
  expect(consultationRequest).toMatchObject({ idNo: RESIDENT_ID_NO, idType: '1' });
  expect(consultationRequest).not.toHaveProperty('aboBlood');
  expect(consultationRequest).not.toHaveProperty('birthday');
});

test('requires a document number, and validates the number only for a resident ID', () => {
  expect(documentErrorOf({ idType: '2', idNo: '' })).toBe('请填写证件号码');
  expect(documentErrorOf({ idType: '1', idNo: '123' })).toBe('身份证号码错误，请核对后重试');
  expect(documentErrorOf({ idType: '2', idNo: '123' })).toBeUndefined();
});

test('sends no document for a member with a card whose ID number is still missing', () => {
  startServiceIn('MUROS');
  const memberWithoutIdNo = { ...child, authenticatedIdNos: [{ idType: '', idNo: '' }] };
  const clearedValues = withChangedDocument(
    withChangedDocument(initialValuesOf(memberWithoutIdNo, {}), 0, { idNo: '1' }),
    0,
    { idNo: '' },
  );
  expect(requestFieldsForChanges(frontService(), memberWithoutIdNo, clearedValues)).toEqual([
    expect.not.objectContaining({ idNo: '' }),
  ]);
});
