import { front } from '../../../../playground/host/front';
import { startService } from '../../../shell/startService';
import { AppCode, type Edition } from '../../../trelliskit/service/editions';
import type { MemberInfo } from '../member';
import { documentFault, editPatientRequests, isByHand, scopeOf, startOf, withDocument } from './changes';

const RESIDENT = '110101199203140029';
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
const inEdition = (edition: Edition) => startService({ app: AppCode[edition], userId: '7', plat: 'AD' });
const documentsSent = (edition: Edition, change: (start: ReturnType<typeof startOf>) => typeof start) => {
  inEdition(edition);
  return editPatientRequests(front(), child, change(startOf(child, {}))).map(
    ({ idType, idNo }: Record<string, unknown>) => (idNo ? [idType, idNo] : []),
  );
};

test.each<[string, Edition, unknown]>([
  ['the last document if the edition sends any type', 'VOMAR', [['4', '1100']]],
  ['no document if the edition sends only resident IDs', 'MUROS', [[]]],
])('the request for an unchanged member contains %s', (_, edition, raw) => {
  expect(documentsSent(edition, start => start)).toEqual(raw);
});

test.each<Edition>(['VOMAR', 'MUROS'])('sends each changed document in its own request (%s)', edition => {
  expect(documentsSent(edition, start => withDocument(start, 0, { idNo: 'r12 ' }))).toEqual([['12', 'R12']]);
  expect(documentsSent(edition, start => withDocument(start, 0, { idType: '2' }))).toEqual([['2', 'R11']]);
  const both = documentsSent(edition, start =>
    withDocument(withDocument(start, 0, { idNo: 'R12' }), 1, { idNo: '1101' }),
  );
  expect(both).toEqual([
    ['12', 'R12'],
    ['4', '1101'],
  ]);
});

test("sends an unchanged name and birthday in the platform's format, and normalises an edited name", () => {
  inEdition('VOMAR');
  const member = { ...child, name: '周 桂芳', birthday: '2018/2/3 0:00:00' };
  const start = startOf(member, {});
  expect(editPatientRequests(front(), member, start)).toMatchObject([
    { name: '周 桂芳', birthday: '2018/2/3' },
  ]);
  expect(editPatientRequests(front(), member, { ...start, name: '周 桂芬 ' })).toMatchObject([
    { name: '周桂芬' },
  ]);
});

test('sends all documents in one request in the RILOM edition', () => {
  inEdition('RILOM');
  const [fields, ...more] = editPatientRequests(
    front(),
    child,
    withDocument(startOf(child, {}), 0, { idNo: 'R12' }),
  );
  expect(fields).toMatchObject({ sex: '1', authenticatedIdNos: [{ idNo: 'R12' }, { idNo: '1100' }] });
  expect(more).toEqual([]);
});

test('derives sex and birthday only from a valid resident ID number', () => {
  inEdition('VOMAR');
  const asResident = withDocument(startOf(child, { idTypeEditFlag: '1' }), 0, { idType: '1' });
  expect(asResident).toMatchObject({ sex: '1', birthday: '2018-02-03' });
  expect(isByHand(asResident)).toBe(false);
  const valid = withDocument(asResident, 0, { idNo: '110101 19920314 0029' });
  expect(valid).toMatchObject({ sex: '2', birthday: '1992-03-14' });
  expect(withDocument(valid, 0, { idNo: '' })).toMatchObject({ sex: '2', birthday: '1992-03-14' });
});

test('prefers the birthday in the ID number to the stored birthday', () => {
  const member = { ...child, sex: '', authenticatedIdNos: [{ idType: '1', idNo: RESIDENT }] };
  expect(startOf(member, {})).toMatchObject({ sex: '2', birthday: '1992-03-14' });
});

const covered = { idType: '1', idNo: '110***********0029' };

test.each<[string, boolean, Partial<MemberInfo>, string]>([
  ['without an ID number', true, { authenticatedIdNos: [{ idType: '1', idNo: '' }] }, '0'],
  ['with a passport', true, { authenticatedIdNos: [{ idType: '2', idNo: 'E1' }] }, '0'],
  ['with a masked ID number', false, { authenticatedIdNos: [covered] }, '0'],
  ['with a masked ID number and no stored sex', true, { authenticatedIdNos: [covered], sex: '' }, '0'],
  ['with a valid ID number', false, { authenticatedIdNos: [{ idType: '1', idNo: RESIDENT }] }, '1'],
])('sex and birthday of a member %s are entered manually: %s', (_, isAsked, part, idTypeEditFlag) => {
  inEdition('QUNOR');
  const changes = startOf({ ...child, ...part }, { idTypeEditFlag });
  expect(isByHand(changes)).toBe(isAsked);
  const [sent] = editPatientRequests(front(), child, changes);
  // The QUNOR edition sends the birthday only if the user enters it manually.
  expect('birthday' in (sent ?? {})).toBe(isAsked);
});

test('omits the health fields and the derived birthday when editing for a consultation', () => {
  inEdition('VOMAR');
  const member = { ...child, authenticatedIdNos: [{ idType: '1', idNo: RESIDENT }] };
  const changes = startOf(member, { aboBlood: 'A' });
  const of = (scope?: ReturnType<typeof scopeOf>) => editPatientRequests(front(), member, changes, scope)[0];
  expect(of()).toMatchObject({ aboBlood: 'A', birthday: '1992-03-14', idNo: RESIDENT });
  const lean = of(scopeOf(front(), true));
  expect(lean).toMatchObject({ idNo: RESIDENT, idType: '1' });
  expect(lean).not.toHaveProperty('aboBlood');
  expect(lean).not.toHaveProperty('birthday');
});

test('requires a document number, and validates the number only for a resident ID', () => {
  inEdition('VOMAR');
  expect(documentFault(front(), { idType: '2', idNo: '' })).toBe('请填写证件号码');
  expect(documentFault(front(), { idType: '1', idNo: '123' })).toBe('身份证号码错误，请核对后重试');
  expect(documentFault(front(), { idType: '2', idNo: '123' })).toBeUndefined();
});

test('allows a missing ID number to stay empty in editions where the number is optional', () => {
  inEdition('MUROS');
  expect(documentFault(front(), { idType: '1', idNo: '' }, { idType: '1', idNo: '' })).toBeUndefined();
  expect(documentFault(front(), { idType: '1', idNo: '' }, { idType: '1', idNo: RESIDENT })).toBe(
    '请填写证件号码',
  );
  const unnumbered = { ...child, authenticatedIdNos: [{ idType: '', idNo: '' }] };
  const cleared = withDocument(withDocument(startOf(unnumbered, {}), 0, { idNo: '1' }), 0, { idNo: '' });
  expect(editPatientRequests(front(), unnumbered, cleared)).toEqual([
    expect.not.objectContaining({ idNo: '' }),
  ]);
});
