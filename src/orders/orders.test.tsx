import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import {
  answerAsAlways,
  answerWith,
  asked,
  askedOfHost,
  openScreens,
  openService,
  press,
} from '../../playground/testing';
import { useOpen } from '../trelliskit/screens/navigation';
import { Button } from '../trelliskit/views';
import { addressRoutes, prescriptionOrderRoutes, type ReceiveAddress } from '.';
import { findCities, letterRows } from './addresses/cities';
import { orderEndpoints } from './endpoints';

beforeEach(() => {
  jest.spyOn(console, 'warn').mockReturnValue(); // about the functions among the screens' parameters
});

async function openOrder(list: string, at: number, scenario: string) {
  await openService('InternetHospital', { app: 'PAVEK', [list]: '1', scenario });
  await screen.findAllByText('查看详情');
  await fireEvent.press(screen.getAllByText('查看详情')[at] as never);
}
async function openPrescription(at = 0, scenario = '') {
  await openOrder('isInternetPrescription', at, scenario);
  await screen.findByText('处方详情');
}
/** Also from under what the host shows. */
const back = () =>
  fireEvent.press(screen.getAllByLabelText('返回', { includeHiddenElements: true }).at(-1) as never);

async function addAddress() {
  await press(/^东岭省云溪市城东区春和街道/);
  await press('新增收货地址');
  await press('点击选择');
  await press('云栖花园');
  await fireEvent.changeText(screen.getByLabelText('门牌号'), '3号楼102室');
  await fireEvent.changeText(screen.getByLabelText('联系人'), '周桂芳');
  await fireEvent.changeText(screen.getByLabelText('手机号'), '13800001234');
  await press('保存地址');
}
async function deleteAddress() {
  await fireEvent.press(await screen.findByLabelText('编辑林国栋的地址'));
  await press('删除');
  await press('确定');
  await waitFor(() => expect(screen.queryByText(/^编辑..地址$/)).toBeNull());
}

test('medicines are sent to a new address, and the order is asked for once the host was paid', async () => {
  await openPrescription();
  await screen.findByText('¥9630.40');
  screen.getByText('口服 每日一次  每次61mg 服用30天 早饭后');
  await press(/^东岭省云溪市城东区春和街道/);
  await press('新增收货地址');
  await press('保存地址');
  await screen.findByText('姓名不能为空');
  await fireEvent.changeText(screen.getByLabelText('联系人'), '周桂芳');
  await fireEvent.changeText(screen.getByLabelText('手机号'), '13800001234');
  await press('保存地址');
  await screen.findByText('地址不能为空');
  await press('点击选择');
  await press('云栖花园');
  await fireEvent.changeText(screen.getByLabelText('门牌号'), '3号楼102室');
  await press('保存地址');
  await press(/^周桂芳/);
  expect(asked('villageDetailAddress')).toMatchObject({
    receiveAddressId: '',
    county: '城东区',
    village: '云栖花园',
    address: '东岭省云溪市城东区云栖路1号云栖花园',
    latitude: '31.3',
    countyCode: '',
  });
  await screen.findByText('周桂芳  13800001234');
  // This delivery costs nothing, and the amount says so.
  await waitFor(() => expect(screen.getAllByText('¥9618.40').length).toBeGreaterThan(1));
  await press('立即提交');
  await press('立即支付(¥9618.40)');
  expect(asked('getDrugWay')).toMatchObject({ getDrugWay: '2', drugStoreType: 1 });
  expect(askedOfHost('weixinPrescription')).toHaveLength(1);
  await press('已支付');
  await screen.findByText('待取药');
});

test('a drugstore near by is chosen, and no delivery is paid', async () => {
  await openPrescription();
  await press('到店自取');
  await press('仁济堂药店');
  await press('立即提交');
  await screen.findByText('立即支付(¥9618.40)');
  expect(asked('getDrugWay')).toMatchObject({
    getDrugWay: '1',
    drugstoreId: 'store-2',
    drugstroeCode: 'S2',
    drugstoreName: '仁济堂药店',
  });
  expect(asked('getDrugWay')).not.toHaveProperty('receiveAddressId');
});

test('an address that moves leaves the codes of its old place behind', async () => {
  await openPrescription();
  await press(/^东岭省云溪市城东区春和街道/);
  await fireEvent.press(await screen.findByLabelText('编辑林国栋的地址'));
  await press(/^云栖花园 云溪市/);
  await press('春和花园');
  await press('保存地址');
  await screen.findByText('东岭省云溪市城北区春和路2号春和花园');
  const none = { provinceCode: '', cityCode: '', countyCode: '', villageCode: '' };
  expect(asked('villageDetailAddress')).toMatchObject({ ...none, county: '城北区', village: '春和花园' });
});

test('a deleted address is no longer where the medicines go', async () => {
  await openPrescription();
  await press(/^东岭省云溪市城东区春和街道/);
  await deleteAddress();
  await back();
  await screen.findByText('请编辑收货地址');
  await press('立即提交');
  await screen.findByText('请选择收货地址后再支付');
});

test('an address that may be gone is in no order until the platform has told', async () => {
  await openPrescription(0, 'lost');
  await press(/^东岭省云溪市城东区春和街道/);
  await screen.findByLabelText('编辑林国栋的地址');
  answerWith('queryreceiveaddresspage');
  await deleteAddress();
  await screen.findByText('没有收到结果，可能已经生效，请先核对');
  await back();
  await screen.findByText('加载失败，点击重试');
  expect(screen.queryByText(/^林国栋 {2}/)).toBeNull();
  answerAsAlways();
  await press('加载失败，点击重试');
  await screen.findByText('请编辑收货地址');
});

function AddressKeeper() {
  const open = useOpen();
  const [address, setAddress] = useState<ReceiveAddress>();
  const choose = () =>
    open('ConsigneeAddressListPage', { titleName: '服务', chosen: address, callBack: setAddress });
  return (
    <Button text={address ? `${address.receiveName} ${address.trafficFree}` : '服务地址'} press={choose} />
  );
}

test('who keeps an address hears that it may be gone', async () => {
  await openScreens({ Tester: AddressKeeper, ...addressRoutes }, [orderEndpoints], { scenario: 'lost' });
  await press('服务地址');
  await press(/^林国栋/);
  await press('林国栋 26');
  await screen.findByLabelText('编辑林国栋的地址');
  answerWith('queryreceiveaddresspage');
  await deleteAddress();
  await screen.findByText('重新加载');
  await back();
  await screen.findByText('服务地址');
});

test('a new address whose answer is lost is looked for, and taken from there', async () => {
  await openPrescription(0, 'lost');
  await addAddress();
  await press('去查看');
  await press(/^周桂芳/);
  await screen.findByText('周桂芳  13800001234');
  expect(screen.queryByText(/^(新增|我的)收货地址/)).toBeNull();
});

test('a cancelled prescription closes, and the list no longer has it', async () => {
  await openPrescription();
  const number = screen.getAllByText(/^CF/)[0]?.props.children;
  await press('到店自取');
  await press('立即提交');
  await press('取消订单');
  await press('确定');
  await waitFor(() => expect(screen.queryByText('处方详情')).toBeNull());
  await waitFor(() => expect(screen.queryByText(number)).toBeNull());
});

test('a prescription that runs out closes itself, never what is open above it', async () => {
  jest.useFakeTimers({ advanceTimers: true });
  await openPrescription(1);
  await press(/^东岭省云溪市城东区春和街道/);
  await screen.findByText('新增收货地址');
  for (let second = 0; second < 25; second++)
    await act(async () => void (await jest.advanceTimersByTimeAsync(1000)));
  screen.getByText('新增收货地址');
  await back();
  await screen.findByText('未在规定时间内支付');

  await openService('Prescription', { app: 'PAVEK', isPush: '1', recipeOrderId: 'recipe-2' });
  await screen.findByText('立即提交');
  for (let second = 0; second < 25; second++)
    await act(async () => void (await jest.advanceTimersByTimeAsync(1000)));
  expect(askedOfHost('popView')).toEqual(['popView']);
  jest.useRealTimers();
});

function Tester() {
  const open = useOpen();
  const visitItem = { furthConsultOrderId: 'visit-1' };
  return <Button text="查看处方" press={() => open('PrescriptionDetailPage', { visitItem })} />;
}

test('a visit has its prescriptions one after the other', async () => {
  await openScreens({ Tester, ...prescriptionOrderRoutes }, [orderEndpoints]);
  await press('查看处方');
  await press('下一张');
  await press('下一张');
  await screen.findByText('待提交');
  expect(asked('recipeOrderId')).toMatchObject({ recipeOrderId: 'recipe-3' });
});

test('a push message opens its prescription, and a tap on another opens that one', async () => {
  const pushed = { app: 'PAVEK', isPush: '1', recipeOrderId: 'recipe-5' };
  await openService('InternetHospital', { ...pushed, isInternetPrescription: '1' });
  await screen.findAllByText('查看详情');
  await fireEvent.press(screen.getAllByText('查看详情')[0] as never);
  await screen.findByText('立即提交');
  expect(asked('recipeOrderId')).toMatchObject({ recipeOrderId: 'recipe-1' });

  await openService('Prescription', { app: 'PAVEK', isPush: '1', recipeOrderId: 'none' });
  await screen.findByText('未找到该处方');
  expect(asked('recipeOrderId')).toMatchObject({ recipeOrderId: 'none' });
});

test('a payment that ends after its screen has gone is not asked for again', async () => {
  await openPrescription();
  await press('立即提交');
  await press(/^立即支付/);
  await back();
  await waitFor(() => expect(screen.queryByText('处方详情')).toBeNull());
  await press('支付成功，医院稍后得知');
  await screen.findByText('支付确认中');
  await fireEvent.press(screen.getAllByText('查看详情')[0] as never);
  await screen.findByText('处方详情');
  await screen.findByText('药品配送');
  expect(screen.queryByText(/^立即支付|^取消订单/)).toBeNull();
  await screen.findByText('查看物流详情');
});

test.each([
  ['isInspectionList', 'queryorderdetail', '确定取消', '用户取消'],
  ['isInternetPrescription', 'getpatrecipeorderdetail', '确定', '用户自主取消'],
])(
  'a cancellation whose answer is lost leaves nothing to pay: %s',
  async (list, operation, yes, cancelled) => {
    await openOrder(list, 0, 'lost');
    if (list === 'isInternetPrescription') await press('立即提交');
    await screen.findByText(/^立即支付/);
    answerWith(operation);
    await press('取消订单');
    await press(yes);
    await screen.findByText('没有收到结果，可能已经生效，请先核对');
    await screen.findByText('重新加载');
    await press(/^立即支付/);
    expect([...askedOfHost('weixinInspection'), ...askedOfHost('weixinPrescription')]).toEqual([]);
    answerAsAlways();
    await press('重新加载');
    await screen.findByText(cancelled);
    expect(screen.queryByText(/^立即支付|^取消订单/)).toBeNull();
  },
);

test('an inspection that may have been paid is not paid again; another is cancelled', async () => {
  await openService('InternetHospital', { app: 'PAVEK', isInspectionList: '1' });
  await press('去支付');
  expect(askedOfHost('weixinInspection')).toEqual([expect.stringMatching(/^JC/)]);
  await press('没有回应');
  await screen.findByText('支付确认中');
  expect(screen.queryByText('去支付')).toBeNull();
  await fireEvent.press(screen.getAllByText('查看详情')[1] as never);
  await press('取消订单');
  await press('确定取消');
  await screen.findByText('用户取消');
  expect(screen.queryByText('取消订单')).toBeNull();
});

test('an inspection without a price is submitted', async () => {
  await openService('InternetHospital', { app: 'PAVEK', isInspectionList: '1' });
  await screen.findAllByText('查看详情');
  await fireEvent.press(screen.getAllByText('查看详情')[1] as never);
  await press('立即提交');
  await screen.findByText('就诊凭条');
  expect(asked('wechatTradeType')).toMatchObject({ openId: '', wechatTradeType: 'APP' });
});

test("a visit's record shows what the doctor wrote", async () => {
  await openService('MedicineRecord', { medicalRecordId: 'm1' });
  await screen.findByText('慢性萎缩性胃炎,反流性食管炎');
  expect(screen.queryByText('既往病史')).toBeNull();
});

test('cities are found by name and letters, districts only by browsing', () => {
  const names = (text: string) => findCities(text).map(({ name }) => name);
  expect(names('SUZHOU')).toEqual(['苏州市', '宿州市']);
  expect(names('苏')).toEqual(['苏州市']);
  expect(names('su zhou')).toEqual([]);
  expect([...letterRows.keys()].slice(0, 3)).toEqual(['A', 'B', 'C']);
});
