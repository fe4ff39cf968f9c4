import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import {
  hostCallArguments,
  lastRequestWith,
  mockResponse,
  openService,
  press,
  waitBriefly,
} from '../../../../playground/testing';
import { deviceOS } from '../../../trelliskit/device/platform';

/** Opens the form of a member with a passport and an officer's ID card. */
async function openFormWithTwoDocuments() {
  const authenticatedIdNos = [
    { idType: '2', idNo: 'E1', idTypeName: '护照' },
    { idType: '5', idNo: 'J1', idTypeName: '军官证' },
  ];
  const member = { pid: 'p-1003', name: '周桂芳', sex: '2', birthday: '1958-07-11', bindCardFlag: '0' };
  mockResponse('querypatientlist', { errCode: '0', data: [{ ...member, authenticatedIdNos }] });
  // Give the member no hospital cards, so that the test can edit the saved ID numbers. A linked card would make the
  // numbers read-only.
  mockResponse('getpatientdetail', { errCode: '0', data: {} });
  await openService('Mine_ManageMember', { app: 'TIGAM' });
  for (const text of ['成员详情', '查看/修改', '更多证件类型']) await press(text);
}

test('reports the first changed document as saved, to the user and the host, when the second is rejected', async () => {
  await openFormWithTwoDocuments();
  const [passportInput, officerIdInput] = screen.getAllByLabelText('证件号码');
  await fireEvent.changeText(passportInput as never, 'E2');
  await fireEvent.changeText(officerIdInput as never, 'J015');
  await press('保存');
  await screen.findByText('护照已保存；军官证：该证件号码已被其他账号添加');
  await waitFor(() => expect(hostCallArguments('changeMemberInfoList')).toEqual(['changeMember']));
  expect(screen.getAllByLabelText('证件号码')[1]?.props.value).toBe('J015');
  // Restoring both original numbers must also undo the change that the platform has already saved.
  await fireEvent.changeText(passportInput as never, 'E1');
  await fireEvent.changeText(officerIdInput as never, 'J1');
  await press('保存');
  await screen.findByText('修改成功!');
  expect(lastRequestWith('idNo')).toMatchObject({ idType: '2', idNo: 'E1' });
});

test("doesn't send an unchanged document again after a response was lost", async () => {
  await openFormWithTwoDocuments();
  await press('朋友');
  let isLost = true;
  mockResponse('editpatient', () => {
    if (isLost) throw new TypeError('Network request failed');
    return { errCode: '0' };
  });
  await press('保存');
  await waitFor(() => expect(lastRequestWith('headIcon')).toMatchObject({ relationship: '朋友' }));
  await waitBriefly();
  isLost = false;
  const sentRequests = hostCallArguments('signParams').length;
  await fireEvent.changeText(screen.getAllByLabelText('证件号码')[0] as never, 'E2');
  await press('保存');
  await screen.findByText('修改成功!');
  const sentNumbers = hostCallArguments('signParams')
    .slice(sentRequests)
    .flatMap(fields => Object(fields).idNo ?? []);
  expect(sentNumbers).toEqual(['E2']);
});

test("saves other changes of a member whose name has characters that a typed name can't have", async () => {
  const member = { pid: 'p-1003', name: '林😀', idType: '2', patientSn: 'E1' };
  mockResponse('querypatientlist', { errCode: '0', data: [member] });
  mockResponse('getpatientdetail', { errCode: '0', data: {} });
  await openService('Mine_ManageMember', { app: 'MUROS' });
  for (const text of ['成员详情', '查看/修改', '家人', '保存']) await press(text);
  await waitFor(() =>
    expect(lastRequestWith('headIcon')).toMatchObject({ name: '林😀', relationship: '家人' }),
  );
});

test('lets the user correct a name that is longer than the limit for typed names', async () => {
  const name = 'Alexandra Konstantinopoulou-Whitfeild';
  const correctedName = 'Alexandra Konstantinopoulou-Whitfield';
  mockResponse('querypatientlist', {
    errCode: '0',
    data: [{ pid: 'p-1003', name, idType: '2', patientSn: 'E1' }],
  });
  mockResponse('getpatientdetail', { errCode: '0', data: {} });
  await openService('Mine_ManageMember', { app: 'MUROS' });
  for (const text of ['成员详情', '查看/修改']) await press(text);
  const nameInput = await screen.findByLabelText('姓名');
  // Android cuts the text of an input to `maxLength`, even text that the user didn't type.
  if (deviceOS === 'android') expect(nameInput.props.maxLength).toBe(name.length);
  await fireEvent.changeText(nameInput, correctedName);
  expect(nameInput.props.value).toBe(correctedName);
});

test("keeps the platform's own word for the account holder when the user changes something else", async () => {
  const member = { pid: 'p-1003', name: '周桂芳', relationship: '我', idType: '2', patientSn: 'E1' };
  mockResponse('querypatientlist', { errCode: '0', data: [member] });
  mockResponse('getpatientdetail', { errCode: '0', data: {} });
  await openService('Mine_ManageMember', { app: 'MUROS' });
  for (const text of ['成员详情', '查看/修改']) await press(text);
  expect(await screen.findByRole('radio', { name: '本人' })).toBeChecked();
  await fireEvent.changeText(screen.getByLabelText('姓名'), '周桂芬');
  await press('保存');
  await waitFor(() =>
    expect(lastRequestWith('headIcon')).toMatchObject({ name: '周桂芬', relationship: '我' }),
  );
});

test('lets a member with a card add a missing ID number, which also provides sex and birthday', async () => {
  const member = { pid: 'p-1003', name: '周桂芳', bindCardFlag: '1', idType: '1', patientSn: '' };
  mockResponse('querypatientlist', { errCode: '0', data: [member] });
  mockResponse('getpatientdetail', { errCode: '0', data: { listCardVos: [{ id: 'b-3', cardNo: '1' }] } });
  await openService('Mine_ManageMember', { app: 'MUROS' });
  for (const text of ['成员详情', '查看/修改']) await press(text);
  await screen.findByText('保存');
  // There is no name input, because a linked hospital card makes the name read-only.
  expect(screen.queryByLabelText('姓名')).toBeNull();
  await fireEvent.changeText(screen.getByLabelText('证件号码'), '110101195807110025');
  await screen.findByText('1958-07-11');
  await press('保存');
  await waitFor(() => expect(lastRequestWith('headIcon')).toMatchObject({ idNo: '110101195807110025' }));
});
