import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import {
  hostCallArguments,
  lastRequestWith,
  mockResponse,
  openScreens,
  openService,
  press,
  restoreResponses,
} from '../../../../playground/testing';
import { useNavigate } from '../../../trelliskit/screens/navigation';
import { Button } from '../../../trelliskit/views';
import { memberEndpoints, PreviousPage, patientRoutes } from '../..';

test('shows validation errors before sending, and keeps the form when the request fails', async () => {
  const originalFetch = globalThis.fetch;
  const countAddRequests = () =>
    hostCallArguments('signParams').filter(fields => Object(fields).self === '0').length;
  let connectionPromise = Promise.resolve();
  globalThis.fetch = (...request) => connectionPromise.then(() => originalFetch(...request));
  await openService('Mine_ManageMember', { app: 'MUROS', isCreateNewMember: '1', judgeIsHaveSelf: '1' });
  await fireEvent.changeText(await screen.findByLabelText('姓名'), 'José');
  await fireEvent.press(screen.getByText('保存'));
  expect(screen.getByText('姓名中不能包含特殊字符')).toBeTruthy();
  await fireEvent.changeText(screen.getByLabelText('姓名'), ' 林 小月 ');
  await fireEvent.changeText(screen.getByLabelText('证件号码'), '110101199203140028');
  await fireEvent.press(screen.getByText('保存'));
  expect(screen.getByText('身份证号码错误，请核对后重试')).toBeTruthy();
  expect(countAddRequests()).toBe(0);

  const pastedIdNo = '\u202D１１０１０１19920314 0029\u202C'; // with full-width digits and invisible characters
  await fireEvent.changeText(screen.getByLabelText('证件号码'), pastedIdNo);
  expect(screen.getByRole('radio', { name: '本人' })).toBeChecked();
  await fireEvent.press(screen.getByText('家人'));
  connectionPromise = Promise.reject(new TypeError('Network request failed'));
  await fireEvent.press(screen.getByText('保存'));
  await press('去查看');
  await screen.findByText('网络异常，请稍候重试');
  expect(screen.getByLabelText('证件号码').props.value).toBe('110101199203140029');

  let releaseRequest = () => {};
  connectionPromise = new Promise(resolve => {
    releaseRequest = resolve;
  });
  globalThis.fetch = async (url, request) => {
    if (String(url).endsWith('querypatientlist')) throw new TypeError('Network request failed');
    await connectionPromise;
    return originalFetch(url, request);
  };
  const saveButton = screen.getByText('保存');
  await fireEvent.press(saveButton);
  await fireEvent.press(saveButton);
  await press('仍然提交');
  releaseRequest();
  await screen.findByText('现在为该成员(林 小月)绑定医疗卡吗?');
  // The double tap must send only one request. The count is 2 because it includes the earlier request that failed.
  expect(countAddRequests()).toBe(2);
  expect(hostCallArguments('judgeWhetherThereIsSelf')).toEqual(['{"isHaveSelf":"1"}']);
  await fireEvent.press(screen.getByText('稍后'));
  await screen.findByText('网络异常，请稍候重试'); // the mocked `fetch` makes the reload of the member list fail
  expect(screen.getByText('林 小月')).toBeTruthy();
});

function TestMemberPicker() {
  const navigate = useNavigate();
  const previousPage = PreviousPage.SelectConsultMember;
  return <Button text="新增" onPress={() => navigate('CreateMemberPage', { previousPage })} />;
}

test.each([
  ['with a response', 'normal'],
  ['without a response', 'lost'],
])(
  "returns directly to another service's member picker once the member is created (%s)",
  async (_, scenario) => {
    const routes = { Tester: TestMemberPicker, ...patientRoutes };
    await openScreens(routes, [memberEndpoints], { app: 'MUROS', scenario });
    await press('新增');
    await fireEvent.changeText(await screen.findByLabelText('姓名'), '林小月');
    await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
    await press('取消'); // dismiss the "discard your input?" prompt to stay on the form
    await press('其他');
    await press('保存');
    if (scenario === 'lost') await press('去查看');
    await waitFor(() => expect(screen.queryByText('保存')).toBeNull());
    expect(screen.queryByText(/绑定医疗卡/)).toBeNull();
    expect(hostCallArguments('changeMemberInfoList')).toHaveLength(1);
  },
);

test('asks for the sex and birthday of a member without an ID number if the edition needs them', async () => {
  await openService('Mine_ManageMember', { app: 'NOPIM', isCreateNewMember: '1' });
  await fireEvent.changeText(await screen.findByLabelText('姓名'), '林小月');
  await press('其他');
  await press('保存');
  await screen.findByText('请选择性别');
  await press('女');
  await press('出生年月日');
  await press('确定');
  await press('保存');
  await press('稍后');
  expect(lastRequestWith('self')).toMatchObject({ sex: '2', birthday: '1990-01-01' });
});

test("doesn't ask for a sex and birthday that follow from the ID number", async () => {
  await openService('Mine_ManageMember', { app: 'VOMAR', isCreateNewMember: '1' });
  await press('保存');
  await screen.findByText('请填写证件号码');
  expect(screen.queryByText('请选择性别')).toBeNull();
});

test('removes spaces from the health fields, but none that the Pinyin keyboard of iOS still needs', async () => {
  await openService('Mine_ManageMember', { app: 'VOMAR', isCreateNewMember: '1' });
  const allergies = await screen.findByLabelText('过敏史');
  await fireEvent.changeText(allergies, 'qing\u2006mei');
  expect(allergies.props.value).toBe('qing\u2006mei');
  await fireEvent.changeText(allergies, '青霉素 头孢');
  expect(allergies.props.value).toBe('青霉素头孢');
});

async function submitForm(relationship: string) {
  await fireEvent.changeText(await screen.findByLabelText('姓名'), '林小月');
  await fireEvent.changeText(screen.getByLabelText('证件号码'), '110101199203140029');
  await press(relationship);
  await press('保存');
}

test('adds a member although the member list is refused, without telling the host that there is no account holder', async () => {
  mockResponse('querypatientlist', { errCode: '500', errMsg: '系统维护中' });
  await openService('Mine_ManageMember', { app: 'VOMAR', judgeIsHaveSelf: '1' });
  await screen.findByText('系统维护中');
  await press('创建新成员');
  await submitForm('家人');
  await press('稍后');
  expect(hostCallArguments('changeMemberInfoList')).toHaveLength(1);
  expect(hostCallArguments('judgeWhetherThereIsSelf')).toEqual([]);
});

test('does not add a member twice when the member list was refused and the first response was lost', async () => {
  mockResponse('querypatientlist', { errCode: '500', errMsg: '系统维护中' });
  await openService('Mine_ManageMember', { app: 'VOMAR', scenario: 'lost' });
  await press('创建新成员');
  restoreResponses();
  await submitForm('家人');
  await press('留在本页');
  await press('保存');
  await press('稍后');
  await screen.findByText('林小月');
  expect(hostCallArguments('signParams_aes').filter(fields => Object(fields).name === '林小月')).toHaveLength(
    1,
  );
});

test('says that allergies are not saved if the user added them after a lost response', async () => {
  await openService('Mine_ManageMember', { app: 'VOMAR', scenario: 'lost' });
  await press('创建新成员');
  await submitForm('家人');
  await press('留在本页');
  await fireEvent.changeText(screen.getByLabelText('过敏史'), '青霉素');
  await press('保存');
  await screen.findByText('上一次提交已成功，但之后的修改没有保存，请在该成员的个人信息中重新修改。');
  await press('知道了');
  await screen.findByText('现在为该成员(林小月)绑定医疗卡吗?');
});

test("confirms the new member if the previous screen can't show the member", async () => {
  mockResponse('querypatientlist', { errCode: '500', errMsg: '系统维护中' });
  await openScreens({ Tester: TestMemberPicker, ...patientRoutes }, [memberEndpoints], { app: 'VOMAR' });
  await press('新增');
  await submitForm('家人');
  await screen.findByText('成员创建成功');
});
