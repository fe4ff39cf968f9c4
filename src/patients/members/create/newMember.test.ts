import { front } from '../../../../playground/host/front';
import { startService } from '../../../shell/startService';
import { AppCode, type Edition } from '../../../trelliskit/service/editions';
import { tidyIdNo } from '../idNumber';
import { hasUnsupportedNameCharacter } from '../member';
import {
  buildNewMemberRequest,
  initialMemberDraft,
  isMemberFromDraft,
  type MemberDraft,
  newMemberOf,
  sexAndBirthdayOf,
} from './newMember';

const RESIDENT_ID_NO = '110101199203140029';
const draftOf = (changes: Partial<MemberDraft>): MemberDraft => ({
  ...initialMemberDraft,
  name: ' 林\u00A0知夏 ',
  relationship: '本人',
  ...changes,
});
const startServiceIn = (edition: Edition) =>
  startService({ app: AppCode[edition], userId: '7', plat: 'AD', hospitalNo: '1' });

test('derives sex and birthday from a resident ID number, and clears them when the number or its type changes', () => {
  startServiceIn('QUNOR');
  expect(sexAndBirthdayOf(front(), draftOf({ idNo: RESIDENT_ID_NO }))).toEqual({
    sex: '2',
    birthday: '1992-03-14',
  });
  expect(sexAndBirthdayOf(front(), draftOf({ idNo: '' }))).toEqual({ sex: '', birthday: '' });
  expect(sexAndBirthdayOf(front(), draftOf({ idNo: RESIDENT_ID_NO, idType: '2' }))).toEqual({
    sex: '',
    birthday: '',
  });
});

test('uses a manually picked sex and birthday only if the edition or the document type allows picking them', () => {
  const pickedValues = { idNo: RESIDENT_ID_NO, sex: '1', birthday: '1990-01-01' };
  startServiceIn('VOMAR');
  expect(sexAndBirthdayOf(front(), draftOf(pickedValues))).toEqual({ sex: '2', birthday: '1992-03-14' });
  expect(sexAndBirthdayOf(front(), draftOf({ ...pickedValues, idType: '2' }))).toEqual({
    sex: '1',
    birthday: '1990-01-01',
  });
  startServiceIn('RILOM');
  expect(sexAndBirthdayOf(front(), draftOf(pickedValues))).toEqual({ sex: '1', birthday: '1990-01-01' });
});

test('includes only the filled-in fields in the request', () => {
  startServiceIn('MUROS');
  const requiredFields = {
    app: AppCode.MUROS,
    userId: '7',
    plat: 'AD',
    name: '林知夏',
    relationship: '本人',
    self: '1',
  };
  expect(buildNewMemberRequest(front(), draftOf({}))).toEqual(requiredFields);
  expect(
    buildNewMemberRequest(front(), draftOf({ idNo: 'ab12', idType: '5', relationship: '家人' })),
  ).toEqual({
    ...requiredFields,
    relationship: '家人',
    self: '0',
    idNo: 'AB12',
    idType: '5',
  });
});

test("leaves a Chinese word in an officer's ID number unchanged while the user types it on iOS", () => {
  const texts = ['j', 'jun\u2006zi', '军字第 0012345号'];
  expect(texts.map(text => tidyIdNo(text, '5'))).toEqual(['j', 'jun\u2006zi', '军字第0012345号']);
});

test('accepts foreign names but rejects emoji', () => {
  const names = ['José 林', 'Nguyễn Thị Hà', '买买提·艾力', '𠮷田', '林😀', '林🤔'];
  expect(names.filter(hasUnsupportedNameCharacter)).toEqual(['林😀', '林🤔']);
});

test("passes the new member's ID number to the host as it was typed", () => {
  const member = newMemberOf(draftOf({ idNo: 'ab12', idType: '5', idTypeName: '军官证' }), 'p1');
  expect(member).toMatchObject({ pid: 'p1', name: '林知夏', idNo: 'ab12', patientSn: 'ab12' });
  expect(member.authenticatedIdNos).toEqual([
    { idType: '5', idNo: 'ab12', status: '0', idTypeName: '军官证' },
  ]);
});

test.each([
  ['same name, but listed before', { pid: 'old' }, {}, false],
  ['only the name was sent', { pid: 'new' }, {}, true],
  ['same ID number', { pid: 'new', idType: '5', patientSn: 'AB12' }, { idNo: 'ab12' }, true],
  ['different ID number', { pid: 'new', idType: '5', patientSn: 'AB13' }, { idNo: 'ab12' }, false],
  ['matching masked ID number', { pid: 'new', idType: '5', patientSn: 'A**2' }, { idNo: 'ab12' }, true],
  ['different masked ID number', { pid: 'new', idType: '5', patientSn: 'A**3' }, { idNo: 'ab12' }, false],
  ['different birthday', { pid: 'new', birthday: '1958-07-11' }, { birthday: '2020-02-02' }, false],
])('checks whether a listed member is the one just created: %s', (_, listedFields, draftFields, isNew) => {
  const draft = draftOf({ idType: '5', ...draftFields });
  expect(
    isMemberFromDraft(draft, { name: '林 知夏', ...listedFields }, [{ pid: 'old', name: '林 知夏' }]),
  ).toBe(isNew);
});
