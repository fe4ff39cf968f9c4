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
  ['the last document where one is always sent', 'VOMAR', [['4', '1100']]],
  ['no document where only a resident number is', 'MUROS', [[]]],
])('an unchanged member keeps %s', (_, edition, sent) => {
  expect(documentsSent(edition, start => start)).toEqual(sent);
});

test.each<Edition>(['VOMAR', 'MUROS'])('what is sent is the document that was changed (%s)', edition => {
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

test('an unchanged name and birthday are sent as the platform has them, and a typed name is tidied', () => {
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

test('RILOM takes all documents at once', () => {
  inEdition('RILOM');
  const [fields, ...more] = editPatientRequests(
    front(),
    child,
    withDocument(startOf(child, {}), 0, { idNo: 'R12' }),
  );
  expect(fields).toMatchObject({ sex: '1', authenticatedIdNos: [{ idNo: 'R12' }, { idNo: '1100' }] });
  expect(more).toEqual([]);
});

test('only a valid resident number tells sex and birthday', () => {
  inEdition('VOMAR');
  const asResident = withDocument(startOf(child, { idTypeEditFlag: '1' }), 0, { idType: '1' });
  expect(asResident).toMatchObject({ sex: '1', birthday: '2018-02-03' });
  expect(isByHand(asResident)).toBe(false);
  const valid = withDocument(asResident, 0, { idNo: '110101 19920314 0029' });
  expect(valid).toMatchObject({ sex: '2', birthday: '1992-03-14' });
  expect(withDocument(valid, 0, { idNo: '' })).toMatchObject({ sex: '2', birthday: '1992-03-14' });
});

test('a stored birthday gives way to that of the number', () => {
  const member = { ...child, sex: '', authenticatedIdNos: [{ idType: '1', idNo: RESIDENT }] };
  expect(startOf(member, {})).toMatchObject({ sex: '2', birthday: '1992-03-14' });
});

const covered = { idType: '1', idNo: '110***********0029' };

test.each<[string, boolean, Partial<MemberInfo>, string]>([
  ['without a number', true, { authenticatedIdNos: [{ idType: '1', idNo: '' }] }, '0'],
  ['with a passport', true, { authenticatedIdNos: [{ idType: '2', idNo: 'E1' }] }, '0'],
  ['whose number the platform covers', false, { authenticatedIdNos: [covered] }, '0'],
  ['of whom such a number has told nothing', true, { authenticatedIdNos: [covered], sex: '' }, '0'],
  ['with a valid number', false, { authenticatedIdNos: [{ idType: '1', idNo: RESIDENT }] }, '1'],
])('the sex and birthday of a member %s are asked: %s', (_, isAsked, part, idTypeEditFlag) => {
  inEdition('QUNOR');
  const changes = startOf({ ...child, ...part }, { idTypeEditFlag });
  expect(isByHand(changes)).toBe(isAsked);
  const [sent] = editPatientRequests(front(), child, changes);
  expect('birthday' in (sent ?? {})).toBe(isAsked); // the edition leaves the others to the number
});

test('on the way to a consultation a change carries only what a doctor needs to know', () => {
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

test('a document needs a number, and a resident a valid one', () => {
  inEdition('VOMAR');
  expect(documentFault(front(), { idType: '2', idNo: '' })).toBe('请填写证件号码');
  expect(documentFault(front(), { idType: '1', idNo: '123' })).toBe('身份证号码错误，请核对后重试');
  expect(documentFault(front(), { idType: '2', idNo: '123' })).toBeUndefined();
});

test('where members are created without a number, one that was never given may stay open', () => {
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
