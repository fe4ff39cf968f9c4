import { frontService } from '../../../../playground/host/frontService';
import { startService } from '../../../shell/startService';
import { AppCode, type Edition } from '../../../trelliskit/service/editions';
import { canPickSexAndBirthday } from '../../rules';
import { tidyIdNo } from '../idNumber';
import {
  buildNewMemberRequest,
  initialMemberDraft,
  isMemberFromDraft,
  type MemberDraft,
  newMemberRecordOf,
  withChangedDocument,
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

test('keeps the sex and birthday of an earlier resident ID number only if the form shows them', () => {
  startServiceIn('QUNOR');
  const draft = withChangedDocument(frontService(), draftOf({}), { idNo: RESIDENT_ID_NO });
  expect(draft).toMatchObject({ sex: '2', birthday: '1992-03-14' });
  expect(withChangedDocument(frontService(), draft, { idType: '2' })).toMatchObject({
    sex: '',
    birthday: '',
  });
  startServiceIn('PAVEK');
  expect(withChangedDocument(frontService(), draft, { idType: '2' })).toMatchObject({
    sex: '2',
    birthday: '1992-03-14',
  });
});

test.each<[Edition, Partial<MemberDraft>, boolean]>([
  ['RILOM', { idNo: RESIDENT_ID_NO }, true],
  ['VOMAR', { idNo: RESIDENT_ID_NO }, false],
  ['VOMAR', { idNo: '' }, false],
  ['VOMAR', { idType: '2' }, true],
  ['NOPIM', { idNo: '' }, true], // the number is optional
])(
  'in edition %s, the sex and birthday of a new member with %j can be picked: %s',
  (edition, draft, canPick) => {
    startServiceIn(edition);
    expect(canPickSexAndBirthday(frontService(), draftOf(draft))).toBe(canPick);
  },
);

test('includes only the filled-in fields in the request, except in the form that the host opens', () => {
  startServiceIn('MUROS');
  const requiredFields = {
    app: AppCode.MUROS,
    userId: '7',
    plat: 'AD',
    name: '林 知夏',
    relationship: '本人',
    self: '1',
  };
  expect(buildNewMemberRequest(frontService(), draftOf({}))).toEqual(requiredFields);
  expect(
    buildNewMemberRequest(frontService(), draftOf({ idNo: 'ab12', idType: '5', relationship: '家人' })),
  ).toEqual({
    ...requiredFields,
    relationship: '家人',
    self: '0',
    idNo: 'AB12',
    idType: '5',
  });
  const fieldsFromHostForm = { ...requiredFields, headIcon: '', idNo: '', idType: '1' };
  expect(buildNewMemberRequest(frontService(), draftOf({}), true)).toEqual(fieldsFromHostForm);
});

test("leaves a Chinese word in an officer's ID number unchanged while the user types it on iOS", () => {
  const texts = ['j', 'jun\u2006zi', '军字第 0012345号'];
  expect(texts.map(text => tidyIdNo(text, '5'))).toEqual(['j', 'jun\u2006zi', '军字第0012345号']);
});

test("passes the new member's ID number to the host as it was typed", () => {
  const member = newMemberRecordOf(draftOf({ idNo: 'ab12', idType: '5', idTypeName: '军官证' }), 'p1');
  expect(member).toMatchObject({ pid: 'p1', name: '林\u00A0知夏', idNo: 'ab12', patientSn: 'ab12' });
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
