import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { AppState } from 'react-native';
import { elsewhere } from '../../playground/host/elsewhere';
import { hostEmit, nativeModules } from '../../playground/host/modules';
import {
  allowOneRequest,
  holdBack,
  hostCallArguments,
  lastRequestWith,
  mockResponse,
  openScreens,
  openService,
  press,
  restoreResponses,
  waitBriefly,
} from '../../playground/testing';
import { copied } from '../../playground/testing/phone';
import { deviceOS } from '../trelliskit/device/platform';
import { changes } from '../trelliskit/request/changes';
import type { Fields } from '../trelliskit/rules/json';
import { useNavigate } from '../trelliskit/screens/navigation';
import { Button } from '../trelliskit/views';
import { addressRoutes, prescriptionOrderRoutes, type ReceiveAddress } from '.';
import { fullAddressOf } from './addresses/address';
import { cityRows, findCities, letterRowIndexes } from './addresses/cities';
import { orderEndpoints } from './endpoints';
import { parseOrder, pickUpCostOf } from './prescriptions/order';

async function openOrder(listParam: string, index: number, scenario: string) {
  await openService('InternetHospital', { app: 'PAVEK', [listParam]: '1', scenario });
  await screen.findAllByText('查看详情');
  await fireEvent.press(screen.getAllByText('查看详情')[index] as never);
}
async function openPrescription(index = 0, scenario = '') {
  await openOrder('isInternetPrescription', index, scenario);
  await screen.findByText('处方详情');
}
/** Presses the topmost screen's back button, even if an overlay such as a dialog covers the button. */
const goBack = () =>
  fireEvent.press(screen.getAllByLabelText('返回', { includeHiddenElements: true }).at(-1) as never);

/** Overrides fields in the platform's responses for URLs that end with `urlEnd`. */
function overrideResponse(urlEnd: string, overridesOf: (data: Fields) => Fields) {
  const originalFetch = globalThis.fetch;
  globalThis.fetch = async (url, request) => {
    const response = await originalFetch(url, request);
    if (!String(url).endsWith(urlEnd)) return response;
    const body = (await response.json()) as { data: Fields };
    return Response.json({ ...body, data: { ...body.data, ...overridesOf(body.data) } });
  };
}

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
async function moveAddress() {
  await fireEvent.press(await screen.findByLabelText('编辑林国栋的地址'));
  await press(/^云栖花园 云溪市/);
  await press('春和花园');
  await press('保存地址');
  await screen.findByText('东岭省云溪市城北区春和路2号春和花园16号楼2单元501室');
}
async function deleteAddress() {
  await fireEvent.press(await screen.findByLabelText('编辑林国栋的地址'));
  await press('删除');
  await press('确定');
  await waitFor(() => expect(screen.queryByText(/^编辑..地址$/)).toBeNull());
}

test('delivers to a newly added address, and reloads the order after payment in the host', async () => {
  await openPrescription();
  await screen.findByText('¥9630.40');
  screen.getByText('口服 每日一次  每次61mg 服用30天 早饭后');
  await press(/^东岭省云溪市城东区春和街道/);
  await press('新增收货地址');
  await press('保存地址');
  await screen.findByText('姓名不能为空');
  await fireEvent.changeText(screen.getByLabelText('联系人'), '周桂芳');
  expect(screen.queryByText('姓名不能为空')).toBeNull();
  await goBack();
  await press('取消'); // dismisses the warning about unsaved input
  await fireEvent.changeText(screen.getByLabelText('手机号'), '+86 138-0000-1234');
  await press('保存地址');
  await screen.findByText('地址不能为空');
  // Enter the house number first. Selecting a place for the first time must not clear the house number.
  await fireEvent.changeText(screen.getByLabelText('门牌号'), '3号楼102室');
  await press('点击选择');
  await press('云栖花园');
  await press('保存地址');
  await press(/^周桂芳/);
  expect(lastRequestWith('villageDetailAddress')).toMatchObject({
    villageDetailAddress: '3号楼102室',
    userId: expect.stringMatching(/^test-/),
    receiveAddressId: '',
    county: '城东区',
    village: '云栖花园',
    address: '东岭省云溪市城东区云栖路1号云栖花园',
    latitude: '31.3',
    countyCode: '',
  });
  await screen.findByText('周桂芳  13800001234');
  // Delivery to this address is free, so the total equals the cost of the medicines.
  await waitFor(() => expect(screen.getAllByText('¥9618.40').length).toBeGreaterThan(1));
  expect(screen.queryByText('配送费')).toBeNull();
  await press('立即提交');
  await screen.findByText('立即支付(¥9618.40)');
  screen.getByText('东岭省云溪市城东区云栖路1号云栖花园3号楼102室');
  await press('立即支付(¥9618.40)');
  expect(lastRequestWith('getDrugWay')).toMatchObject({ getDrugWay: '2', drugStoreType: 1 });
  await press('已支付');
  expect(hostCallArguments('weixinPrescription')).toHaveLength(1);
  await screen.findByText('待收货');
});

test('keeps the agreed delivery fee in the total when the order detail omits the fee', async () => {
  overrideResponse('getpatrecipeorderdetail', () => ({ deliveryAmount: undefined }));
  await openPrescription();
  await screen.findByText('¥9630.40');
  await press('立即提交');
  await press('立即支付(¥9630.40)');
  await press('未支付');
  await goBack();
  await waitFor(() => expect(screen.queryByText('处方详情')).toBeNull());
  await fireEvent.press(screen.getAllByText('查看详情')[0] as never);
  await screen.findByText('立即支付(¥9630.40)');
});

/** Details of a submitted delivery as some hospitals send them: without the delivery fee, not even in `payAmount`. */
const detailsWithoutFee = { deliveryAmount: undefined, payAmount: '9618.40' };

test('charges the fee for the selected address, even if the fee for another address arrives later', async () => {
  overrideResponse('getpatrecipeorderdetail', () => ({ ...detailsWithoutFee, receiveAddressCache: '' }));
  const releaseFirstFee = holdBack('querydeliveryamount');
  await openPrescription();
  await screen.findByText(/^林国栋 1/);
  mockResponse('querydeliveryamount', { errCode: '0', data: 20 });
  await press(/^东岭省云溪市城东区春和街道/);
  await press(/^林知夏/);
  await screen.findByText('¥9638.40');
  await releaseFirstFee();
  await press('立即提交');
  await screen.findByText('立即支付(¥9638.40)');
});

const submittedOrderWithoutFee = {
  ...detailsWithoutFee,
  status: '20',
  getDrugWay: '2',
  receiveAddressCache: '{"receiveAddressId":"address-1"}',
};

test('loads a missing delivery fee only once, even if the platform has no fee', async () => {
  overrideResponse('getpatrecipeorderdetail', () => submittedOrderWithoutFee);
  const respondWithoutFee = jest.fn(() => ({ errCode: '0' }));
  mockResponse('querydeliveryamount', respondWithoutFee);
  await openPrescription();
  await screen.findByText('立即支付(¥9618.40)');
  await act(async () => changes.notify());
  await waitBriefly();
  expect(respondWithoutFee).toHaveBeenCalledTimes(1);
});

test.each([
  ['total, and the platform has no fee', undefined, { errCode: '0' }],
  ['total, and the platform refuses to state the fee', undefined, { errCode: '500', errMsg: '系统繁忙' }],
  ['total other than zero, and the platform has no fee', '0.00', { errCode: '0' }],
])('charges the medicines if the order detail has no fee and no %s', async (_, payAmount, feeResponse) => {
  overrideResponse('getpatrecipeorderdetail', () => ({ ...submittedOrderWithoutFee, payAmount }));
  mockResponse('querydeliveryamount', feeResponse);
  await openPrescription();
  await press('立即支付(¥9618.40)');
  await press('已支付');
  expect(hostCallArguments('weixinPrescription')).toHaveLength(1);
});

test('pays the order on screen if the order detail omits its ID and, for a pick-up, the total', async () => {
  overrideResponse('getpatrecipeorderdetail', () => ({
    status: '20',
    getDrugWay: '1',
    recipeOrderId: undefined,
    payAmount: undefined,
  }));
  await openPrescription();
  await press('立即支付(¥9618.40)');
  await press('支付成功，医院稍后得知');
  expect(hostCallArguments('weixinPrescription')).toEqual(['recipe-1']);
  await screen.findAllByText('支付确认中');
  expect(screen.queryByText(/^立即支付/)).toBeNull();
});

test.each([
  ['isInternetPrescription', 'getpatrecipeorderdetail', '药品配送'],
  ['isInspectionList', 'queryorderdetail', '检验检查项目'],
])(
  'keeps the order on screen when a reload returns no data, and offers a retry: %s',
  async (listParam, operation, heading) => {
    mockResponse(operation, { errCode: '0' });
    await openOrder(listParam, 0, '');
    await screen.findByText('暂未获取到数据，请稍候重试');
    restoreResponses();
    await press('重新加载');
    await screen.findByText(heading);
    mockResponse(operation, { errCode: '0', data: {} });
    await act(async () => changes.notify());
    await screen.findByText('暂未获取到数据，请稍候重试');
    screen.getByText(heading);
  },
);

test('charges the fee for the new address when an order without a fee was submitted again elsewhere', async () => {
  let receiveAddressId = 'address-1';
  overrideResponse('getpatrecipeorderdetail', () => ({
    ...submittedOrderWithoutFee,
    receiveAddressCache: JSON.stringify({ receiveAddressId }),
  }));
  mockResponse('querydeliveryamount', () => ({
    errCode: '0',
    data: receiveAddressId === 'address-1' ? 12 : 20,
  }));
  await openPrescription();
  await screen.findByText('立即支付(¥9630.40)');
  receiveAddressId = 'address-2';
  await press('立即支付(¥9630.40)');
  await screen.findByText('应付金额为¥9638.40，请确认后再支付');
  expect(hostCallArguments('weixinPrescription')).toEqual([]);
});

test('does not start a payment until the delivery fee has loaded, if the order detail omits the fee', async () => {
  overrideResponse('getpatrecipeorderdetail', () => submittedOrderWithoutFee);
  mockResponse('querydeliveryamount');
  await openPrescription();
  await screen.findByText(/^费用暂时无法确认/);
  await press('立即支付');
  expect(hostCallArguments('weixinPrescription')).toEqual([]);
  mockResponse('querydeliveryamount', { errCode: '0', data: 12 });
  await act(async () => changes.notify());
  await screen.findByText('立即支付(¥9630.40)');
});

test('charges medicines plus delivery fee for a delivered prescription, regardless of payAmount', async () => {
  overrideResponse('getpatrecipeorderdetail', () => ({ payAmount: '9618.40' }));
  overrideResponse('getunaccomplished', ({ list }) => ({
    list: (list as Fields[]).map(order => ({ ...order, payAmount: '9618.40' })),
  }));
  await openPrescription();
  await screen.findByText('¥9630.40');
  await press('立即提交');
  await screen.findByText('立即支付(¥9630.40)');
  screen.getByText('¥9630.40');
  await press('立即支付(¥9630.40)');
  await press('没有回应');
  expect(hostCallArguments('weixinPrescription')).toHaveLength(1);
  await goBack();
  await waitFor(() => expect(screen.queryByText('处方详情')).toBeNull());
  await screen.findByText('支付确认中');
});

test('adds the delivery fee only once to the total of a reopened prescription', async () => {
  const reopenedOrder = { status: '-500', payAmount: '9630.40', deliveryAmount: undefined };
  overrideResponse('getpatrecipeorderdetail', () => reopenedOrder);
  await openPrescription();
  await screen.findByText('¥12.00');
  screen.getByText('¥9630.40');
});

test('does not submit until the address and delivery fee have loaded', async () => {
  const releaseAddresses = holdBack('queryreceiveaddresspage');
  const releaseFee = holdBack('querydeliveryamount');
  await openPrescription();
  await press('立即提交');
  expect(screen.queryByText('请选择收货地址后再支付')).toBeNull();
  await releaseAddresses();
  await screen.findByText(/^林国栋 1/);
  await press('立即提交');
  expect(lastRequestWith('getDrugWay')).toBeUndefined();
  await releaseFee();
  await screen.findByText('¥9630.40');
  await press('立即提交');
  await screen.findByText('立即支付(¥9630.40)');
});

test('keeps the delivery fee when the platform refuses it for another address, and submits to that address', async () => {
  await openPrescription();
  await screen.findByText('¥12.00');
  await press(/^东岭省云溪市城东区春和街道/);
  await press(/偏远/);
  await screen.findByText('¥12.00');
  await press('立即提交');
  await screen.findByText('暂无配送药店，请稍后重试');
});

test('shows the delivery fee of a reopened prescription if the platform states none for the address', async () => {
  overrideResponse('getpatrecipeorderdetail', () => ({ status: '-500', deliveryAmount: '15' }));
  mockResponse('querydeliveryamount', { errCode: '0' });
  await openPrescription();
  await screen.findByText('¥15.00');
  screen.getByText('¥9633.40');
});

test('shows the amount of the submitted order if no fee was known before', async () => {
  mockResponse('querydeliveryamount');
  await openPrescription();
  await screen.findByText(/^林国栋 1/);
  await press('立即提交');
  await screen.findByText('立即支付(¥9630.40)');
});

test('shows a message when no external pharmacy can deliver', async () => {
  await openPrescription();
  await screen.findByText('¥9630.40');
  await press('由社会药房配送');
  await press('立即提交');
  await screen.findByText('暂无配送药店，请稍后重试');
  expect(lastRequestWith('getDrugWay')).toMatchObject({ drugStoreType: 2 });
  screen.getByText('立即提交');
});

test('shows the nearest 20 of 300 drugstores first, and lets the user select any of the rest', async () => {
  const drugstores = Array.from({ length: 300 }, (_, index) => ({
    drugstoreId: `s-${index}`,
    drugstoreName: `药店${index}`,
  }));
  mockResponse('getdrugstores', { errCode: '0', data: drugstores });
  await openPrescription();
  await press('到店自取');
  await screen.findByText('药店19');
  expect(screen.queryByText('药店20')).toBeNull();
  await press('更多药店');
  await press('药店299');
  await press('立即提交');
  await waitFor(() => expect(lastRequestWith('getDrugWay')).toMatchObject({ drugstoreId: 's-299' }));
});

test("passes a drugstore's coordinates to the host's map as the platform sent them", async () => {
  const place = { drugstoreName: '春和药店', amapLongitude: 120.61, amapLatitude: 31.32 };
  mockResponse('getdrugstores', { errCode: '0', data: [{ drugstoreId: 's-1', ...place }] });
  await openPrescription();
  await press('到店自取');
  await fireEvent.press(await screen.findByLabelText('到春和药店的路线'));
  const [request] = hostCallArguments(deviceOS === 'ios' ? 'callMap' : 'callDrugStoreMap');
  expect(JSON.parse(String(request))).toEqual(place);
});

test('charges no delivery fee for pick-up at a nearby drugstore', async () => {
  const releaseDrugstores = holdBack('getdrugstores');
  await openPrescription();
  await screen.findByText('¥9630.40');
  await press('到店自取');
  expect(screen.queryByText('¥9630.40')).toBeNull();
  await press('立即提交');
  expect(screen.queryByText('请选择自取药店后再支付')).toBeNull();
  await releaseDrugstores();
  await press('仁济堂药店');
  await press('立即提交');
  await screen.findByText('立即支付(¥9618.40)');
  expect(lastRequestWith('getDrugWay')).toMatchObject({
    getDrugWay: '1',
    drugstoreId: 'store-2',
    drugstroeCode: 'S2',
    drugstoreName: '仁济堂药店',
  });
  expect(lastRequestWith('getDrugWay')).not.toHaveProperty('receiveAddressId');
});

test('shows no pick-up details for a prescription that is paid at the hospital', async () => {
  await openPrescription(2);
  await press('仁济堂药店');
  await press('立即提交');
  await screen.findByText('待结算');
  expect(screen.queryByText('仁济堂药店')).toBeNull();
});

test('clears the area codes, keeps the house number and reloads the delivery fee when an address moves', async () => {
  await openPrescription();
  await screen.findByText('¥9630.40');
  await press(/^东岭省云溪市城东区春和街道/);
  const releaseFee = holdBack('querydeliveryamount');
  await moveAddress();
  const emptyAreaCodes = { provinceCode: '', cityCode: '', countyCode: '', villageCode: '' };
  expect(lastRequestWith('villageDetailAddress')).toMatchObject({
    ...emptyAreaCodes,
    county: '城北区',
    village: '春和花园',
    villageDetailAddress: '16号楼2单元501室',
  });
  await press(/^林国栋/);
  await waitFor(() => expect(screen.queryByText('我的收货地址')).toBeNull());
  expect(screen.queryByText('¥9630.40')).toBeNull();
  await releaseFee();
  await screen.findByText('¥9630.40');
});

test('appends the house number unless the address already ends with it', () => {
  const getFullAddress = (address: string, villageDetailAddress: string) =>
    fullAddressOf({ address, villageDetailAddress });
  expect(getFullAddress('云栖路88号', '8号')).toBe('云栖路88号8号');
  expect(getFullAddress('云栖花园十二单元', '二单元')).toBe('云栖花园十二单元二单元');
  expect(getFullAddress('云栖花园3号楼', '3号楼')).toBe('云栖花园3号楼');
  expect(getFullAddress('云栖花园', '')).toBe('云栖花园');
});

test('saves a landline number, and masks it in the address list', async () => {
  await openPrescription();
  await press(/^东岭省云溪市城东区春和街道/);
  await fireEvent.press(await screen.findByLabelText('编辑林国栋的地址'));
  await fireEvent.changeText(screen.getByLabelText('手机号'), '010-65123456');
  await press('保存地址');
  await screen.findByText(/010\*{6}456$/);
  expect(lastRequestWith('cellPhone')).toMatchObject({ cellPhone: '01065123456' });
});

test('clears the delivery address when that address is deleted', async () => {
  await openPrescription();
  await press(/^东岭省云溪市城东区春和街道/);
  await deleteAddress();
  await goBack();
  await screen.findByText('请编辑收货地址');
  await press('立即提交');
  await screen.findByText('请选择收货地址后再支付');
});

test('prompts for an address when the platform returns no address list', async () => {
  mockResponse('queryreceiveaddresspage', { errCode: '0', data: null });
  await openPrescription();
  await screen.findByText('请编辑收货地址');
});

test('delivers to an address from the list although the platform first refused the address book', async () => {
  mockResponse('queryreceiveaddresspage', { errCode: '500', errMsg: '系统繁忙' });
  await openPrescription();
  await screen.findByText('请编辑收货地址');
  restoreResponses();
  await press('请编辑收货地址');
  await press(/^林国栋/);
  await screen.findByText('¥9630.40');
});

test('delivers to an address from the list even if the platform refused the address book until then', async () => {
  mockResponse('queryreceiveaddresspage', { errCode: '500', errMsg: '系统繁忙' });
  await openPrescription();
  await press('请编辑收货地址');
  await screen.findByText('系统繁忙');
  restoreResponses();
  await press('重新加载');
  await press(/^林国栋/);
  await screen.findByText('¥9630.40');
});

test('shows an edited address in the list and the order before the address book reloads', async () => {
  await openPrescription();
  await press(/^东岭省云溪市城东区春和街道/);
  await fireEvent.press(await screen.findByLabelText('编辑林国栋的地址'));
  holdBack('queryreceiveaddresspage');
  await fireEvent.changeText(screen.getByLabelText('门牌号'), '3号楼102室');
  await press('保存地址');
  await press(/云栖花园3号楼102室$/);
  await waitFor(() => expect(screen.queryByText('我的收货地址')).toBeNull());
  screen.getByText(/云栖花园3号楼102室$/);
});

test('removes a deleted address from the order even if the address book fails to reload', async () => {
  await openPrescription();
  await screen.findByText('¥9630.40');
  await press(/^东岭省云溪市城东区春和街道/);
  await screen.findByLabelText('编辑林国栋的地址');
  mockResponse('queryreceiveaddresspage');
  await deleteAddress();
  await goBack();
  await screen.findByText('请编辑收货地址');
  expect(screen.queryByText('¥9630.40')).toBeNull();
});

test('does not use an address whose deletion is unconfirmed until the address book reloads', async () => {
  await openPrescription(0, 'lost');
  await press(/^东岭省云溪市城东区春和街道/);
  await screen.findByLabelText('编辑林国栋的地址');
  mockResponse('queryreceiveaddresspage');
  await deleteAddress();
  await screen.findByText('没有收到结果，可能已经生效，请先核对');
  await screen.findByText('重新加载');
  await press(/^林国栋/); // this press is ignored, because the address list is stale
  await goBack();
  await screen.findByText('加载失败，点击重试');
  expect(screen.queryByText(/^林国栋 1/)).toBeNull();
  restoreResponses();
  await press('加载失败，点击重试');
  await screen.findByText('请编辑收货地址');
});

function AddressTester() {
  const navigate = useNavigate();
  const [address, setAddress] = useState<ReceiveAddress>();
  const openList = () =>
    navigate('ConsigneeAddressListPage', { titleName: '服务', chosen: address, callBack: setAddress });
  return (
    <Button
      text={address ? `${address.receiveName} ${address.trafficFree}` : '服务地址'}
      onPress={openList}
    />
  );
}

test("clears the caller's selected address when that address may have been deleted", async () => {
  await openScreens({ Tester: AddressTester, ...addressRoutes }, [orderEndpoints], { scenario: 'lost' });
  await press('服务地址');
  await press(/^林国栋/);
  await press('林国栋 26');
  await screen.findByLabelText('编辑林国栋的地址');
  mockResponse('queryreceiveaddresspage');
  await deleteAddress();
  await screen.findByText('重新加载');
  await goBack();
  await screen.findByText('服务地址');
});

test("clears the caller's selected address when it moves, because the travel fee may change", async () => {
  await openScreens({ Tester: AddressTester, ...addressRoutes }, [orderEndpoints]);
  await press('服务地址');
  await press(/^林国栋/);
  await press('林国栋 26');
  await moveAddress();
  await goBack();
  await screen.findByText('服务地址');
});

test('lets the user find and select a new address in the list when the save response is lost', async () => {
  await openPrescription(0, 'lost');
  await addAddress();
  await press('去查看');
  await press(/^周桂芳/);
  await screen.findByText('周桂芳  13800001234');
  expect(screen.queryByText(/^(新增|我的)收货地址/)).toBeNull();
});

test('returns to the list after a cancellation, which removes the prescription from the unfinished orders', async () => {
  await openPrescription();
  const prescriptionNumber = screen.getAllByText(/^CF/)[0]?.props.children;
  await press('到店自取');
  await press('立即提交');
  await press('取消订单');
  await screen.findByText('确定取消该处方单？');
  await press('确定');
  await screen.findByText('取消成功');
  await waitFor(() => expect(screen.queryByText('处方详情')).toBeNull());
  await waitFor(() => expect(screen.queryByText(prescriptionNumber)).toBeNull());
});

test('tells the user that a cancellation failed before it asks the host to close the prescription service', async () => {
  overrideResponse('getpatrecipeorderdetail', () => ({ status: '20', getDrugWay: '1' }));
  await openService('Prescription', { app: 'PAVEK', isPush: '1', recipeOrderId: 'recipe-1' });
  await press('取消订单');
  mockResponse('cancelorder', { errCode: '0', data: 0 });
  await press('确定');
  await screen.findByText('取消失败，请稍候重试');
  expect(hostCallArguments('popView')).toEqual([]);
  await press('我知道了');
  await waitFor(() => expect(hostCallArguments('popView')).toEqual(['popView']));
});

test('asks the host to close the prescription service when the time to submit runs out', async () => {
  jest.useFakeTimers({ advanceTimers: true });
  await openService('Prescription', { app: 'PAVEK', isPush: '1', recipeOrderId: 'recipe-2' });
  await screen.findByText('立即提交');
  for (let second = 0; second < 25; second++)
    await act(async () => void (await jest.advanceTimersByTimeAsync(1000)));
  expect(hostCallArguments('popView')).toEqual(['popView']);
  jest.useRealTimers();
});

test.each([
  ['the address list is open', '10', /^东岭省云溪市城东区春和街道/],
  ['a payment is being checked', '20', /^立即支付/],
])('does not close the prescription service while %s', async (_, status, buttonText) => {
  jest.useFakeTimers({ advanceTimers: true });
  overrideResponse('getpatrecipeorderdetail', () => ({ status, getDrugWay: '1', payTimeOut: '10' }));
  await openService('Prescription', { app: 'PAVEK', isPush: '1', recipeOrderId: 'recipe-1' });
  await screen.findByText(buttonText);
  holdBack('getpatrecipeorderdetail');
  await press(buttonText);
  for (let second = 0; second < 15; second++)
    await act(async () => void (await jest.advanceTimersByTimeAsync(1000)));
  expect(hostCallArguments('popView')).toEqual([]);
  jest.useRealTimers();
});

function PrescriptionTester() {
  const navigate = useNavigate();
  const visitItem = { furthConsultOrderId: 'visit-1' };
  return <Button text="查看处方" onPress={() => navigate('PrescriptionDetailPage', { visitItem })} />;
}

test('copies the tracking number when it is tapped', async () => {
  overrideResponse('getpatrecipeorderdetail', () => ({ status: '30', getDrugWay: '2' }));
  await openPrescription();
  await press('查看物流详情');
  await press(/KY2026122500317/);
  await screen.findByText('复制成功！');
  expect(copied.text).toBe('KY2026122500317');
});

test('steps through the prescriptions of a visit', async () => {
  await openScreens({ Tester: PrescriptionTester, ...prescriptionOrderRoutes }, [orderEndpoints]);
  await press('查看处方');
  await press('下一张');
  await press('下一张');
  await screen.findByText('待提交');
  expect(lastRequestWith('recipeOrderId')).toMatchObject({ recipeOrderId: 'recipe-3' });
  await screen.findByText('支付后可查看药品详情');
  expect(screen.queryByText(/^用法用量|^原始单据/)).toBeNull();
});

test('allows moving to the next prescription when one fails to load', async () => {
  await openScreens({ Tester: PrescriptionTester, ...prescriptionOrderRoutes }, [orderEndpoints]);
  mockResponse('getpatrecipeorderdetail');
  await press('查看处方');
  await screen.findByText('重新加载');
  restoreResponses();
  await press('下一张');
  await screen.findByText('立即提交');
  expect(lastRequestWith('recipeOrderId')).toMatchObject({ recipeOrderId: 'recipe-2' });
});

test('carries the address and drugstore over to the next prescription, and does not substitute an unavailable drugstore', async () => {
  const drugstores = ['东', '南', '西'].map(name => ({ drugstoreId: name, drugstoreName: `${name}门药店` }));
  let availableDrugstores = drugstores;
  mockResponse('getdrugstores', () => ({ errCode: '0', data: availableDrugstores }));
  overrideResponse('getpatrecipeorderdetail', () => ({ supportMail: 1, supportSelf: 1 }));
  await openScreens({ Tester: PrescriptionTester, ...prescriptionOrderRoutes }, [orderEndpoints]);
  await press('查看处方');
  await press(/^东岭省云溪市城东区春和街道/);
  await press(/柳荫新村/);
  await press('到店自取');
  await press('南门药店');
  availableDrugstores = drugstores.filter(({ drugstoreId }) => drugstoreId !== '南');
  await press('下一张');
  await press('下一张');
  await press('快递到家');
  await screen.findByText(/柳荫新村/);
  await press('到店自取');
  await screen.findByText('东门药店');
  await press('立即提交');
  await screen.findByText('请选择自取药店后再支付');
  expect(lastRequestWith('getDrugWay')).toBeUndefined();
});

test('selects the method that the next prescription offers if it lacks the one selected before', async () => {
  await openScreens({ Tester: PrescriptionTester, ...prescriptionOrderRoutes }, [orderEndpoints]);
  await press('查看处方');
  await press('到店自取');
  await press('下一张'); // this prescription can only be delivered
  await screen.findByRole('radio', { name: '快递到家', checked: true });
  await screen.findByText(/^林国栋 1/);
  await press('上一张');
  await screen.findByRole('radio', { name: '到店自取', checked: true });
});

test('does not carry a delivery fee over to the next prescription', async () => {
  const receiveAddressCache = '{"receiveAddressId":"address-of-another"}';
  const submittedOrder = { status: '20', getDrugWay: '2', receiveAddressCache };
  overrideResponse('getpatrecipeorderdetail', ({ recipeOrderId }) => ({
    ...(recipeOrderId === 'recipe-2' && submittedOrder),
    deliveryAmount: undefined,
  }));
  await openScreens({ Tester: PrescriptionTester, ...prescriptionOrderRoutes }, [orderEndpoints]);
  await press('查看处方');
  await screen.findByText('¥9630.40');
  await press('立即提交');
  await screen.findByText('立即支付(¥9630.40)');
  await press('下一张');
  await screen.findByText('立即支付(¥9618.40)');
});

const paymentParams = {
  recipeOrderId: 'recipe-1',
  addressInfo: { receiveAddressId: 'a1', receiveName: '林国栋' } as ReceiveAddress,
  drugTotalPrice: '12.3',
  expressPrice: '8',
  payTimeOut: 1800,
  getDrugWay: '2',
  isSubmit: '2',
};
function PaymentTester() {
  const navigate = useNavigate();
  const openPayment = (params: object) =>
    navigate('PayPrescriptionPage', { params: { ...paymentParams, ...params } });
  return (
    <>
      <Button text="去支付" onPress={() => openPayment({})} />
      <Button text="太迟" onPress={() => openPayment({ payTimeOut: 0 })} />
      <Button text="没有配送费" onPress={() => openPayment({ expressPrice: '', payTimeOut: 600 })} />
    </>
  );
}

const submittedOrder = {
  status: '20',
  getDrugWay: '2',
  recipeAmount: '12.3',
  deliveryAmount: '8',
  payAmount: '20.3',
};

test('the payment screen shows the deadline and pays through the host, not the native module, on iOS and Android', async () => {
  overrideResponse('getpatrecipeorderdetail', () => ({ ...submittedOrder, payTimeOut: '1800' }));
  const nativePay = jest.fn();
  const payModule = { weixinPrescription: nativePay, alipayPrescription: nativePay };
  const replacedModule = jest.replaceProperty(nativeModules, 'QLVRPayModule', payModule);
  await openScreens({ Tester: PaymentTester, ...prescriptionOrderRoutes }, [orderEndpoints]);
  await press('去支付');
  expect((await screen.findAllByText('¥20.30')).length).toBeGreaterThan(0);
  await goBack();
  await screen.findByText('订单需在30分钟内完成支付，超时自动取消，确定离开');
  await press('取消');
  await press('支付宝');
  await press('立即支付');
  await press('未支付');
  expect([hostCallArguments('alipayPrescription'), nativePay.mock.calls]).toEqual([['recipe-1'], []]);
  replacedModule.restore();
});

test('the payment screen derives a missing delivery fee from the total, and keeps the deadline that it was opened with', async () => {
  overrideResponse('getpatrecipeorderdetail', () => ({
    ...submittedOrder,
    deliveryAmount: undefined,
    payTimeOut: '',
  }));
  await openScreens({ Tester: PaymentTester, ...prescriptionOrderRoutes }, [orderEndpoints]);
  await press('没有配送费');
  await screen.findAllByText('¥20.30');
  screen.getByText('¥8.00');
  await goBack();
  await screen.findByText('订单需在10分钟内完成支付，超时自动取消，确定离开');
});

test('the payment screen does not start a payment after the deadline', async () => {
  overrideResponse('getpatrecipeorderdetail', () => ({ ...submittedOrder, payTimeOut: '0' }));
  await openScreens({ Tester: PaymentTester, ...prescriptionOrderRoutes }, [orderEndpoints]);
  await press('太迟');
  await screen.findByText('未在规定时间内支付');
  await press('立即支付');
  await screen.findByText('订单已超过支付时间，不支持此操作');
  expect(hostCallArguments('weixinPrescription')).toEqual([]);
});

test('does not start a payment for an order without a delivery or pick-up method', async () => {
  overrideResponse('getpatrecipeorderdetail', () => ({ status: '20', getDrugWay: '' }));
  await openPrescription();
  await press(/^立即支付/);
  await screen.findByText('请选择取药方式后再支付');
  expect(hostCallArguments('weixinPrescription')).toEqual([]);
});

test.each([
  ['10', '立即提交'],
  ['20', '取消订单'],
  ['20', /^立即支付/],
])(
  'leaves the detail screen after the deadline when an order of status %s gets the tap "%s"',
  async (status, buttonText) => {
    const expiredOrder = { status, statusDesc: '待付款', getDrugWay: '1', payTimeOut: '0' };
    overrideResponse('getpatrecipeorderdetail', () => expiredOrder);
    await openPrescription();
    await screen.findByText('待付款');
    await press(buttonText);
    await screen.findByText('订单已超过支付时间，不支持此操作');
    await press('我知道了');
    await waitFor(() => expect(screen.queryByText('处方详情')).toBeNull());
    expect(hostCallArguments('weixinPrescription')).toEqual([]);
  },
);

test('leaves the detail screen if the deadline has passed on the platform when the user pays', async () => {
  let payTimeOut = '60';
  overrideResponse('getpatrecipeorderdetail', () => ({ status: '20', getDrugWay: '1', payTimeOut }));
  await openPrescription();
  await screen.findByText(/^请在/);
  payTimeOut = '0';
  await press(/^立即支付/);
  await screen.findByText('订单已超过支付时间，不支持此操作');
  await press('我知道了');
  await waitFor(() => expect(screen.queryByText('处方详情')).toBeNull());
  expect(hostCallArguments('weixinPrescription')).toEqual([]);
});

test('continues the countdown after a refused payment for an order without a deadline', async () => {
  jest.useFakeTimers({ advanceTimers: true });
  const wait = (time: number) => act(async () => void (await jest.advanceTimersByTimeAsync(time)));
  overrideResponse('getpatrecipeorderdetail', () => ({ status: '20', getDrugWay: '1', payTimeOut: '' }));
  await openPrescription();
  await screen.findByText(/^请在 29:/);
  await wait(120_000);
  await press(/^立即支付/);
  await press('没有回应');
  await wait(6000);
  expect(screen.queryByText(/^请在/)).toBeNull();
  await act(async () => hostEmit('alipayResult_ios', { result: '0' }));
  await screen.findByText(/^请在 27:/);
  jest.useRealTimers();
});

test.each([
  ['1', '自取'],
  ['', '自取'],
  ['2', '快递到家'],
])('a settled prescription with getDrugWay "%s" shows "%s"', async (getDrugWay, expectedText) => {
  overrideResponse('getpatrecipeorderdetail', () => ({ getDrugWay }));
  await openPrescription(4);
  await screen.findByText(expectedText);
  expect(!!screen.queryByText('领取方式')).toBe(expectedText === '自取');
  expect(!!screen.queryByText('482 913')).toBe(expectedText === '自取'); // the pick-up code
});

test('shows quantities with their units, and preparation instructions for herbs', async () => {
  await openPrescription(5);
  await screen.findByText('制附子  ');
  expect(screen.queryByText(/每次9g|服用7天/)).toBeNull();
  for (const expectedText of ['9g', '先煎60分钟', '后下', /^共7剂，煎2次，每次200ml，代煎，/])
    screen.getByText(expectedText);
  await goBack();
  await fireEvent.press((await screen.findAllByText('查看详情'))[0] as never);
  expect(await screen.findAllByText('x1盒')).toHaveLength(2);
});

test("shows a herb's total quantity without presenting it as the weight of one dose", async () => {
  const units = { drugDoseUnit: 'g', drugQuantityBaseunit: 'g' };
  const recipeDetailVos = [
    { ...units, drugName: '黄芪', drugDose: '15', drugQuantity: '105', totalPrice: '33.60' },
    { ...units, drugName: '制附子', drugQuantity: '42', totalPrice: '24.36' },
  ];
  overrideResponse('getpatrecipeorderdetail', () => ({ recipeDetailVos }));
  await openPrescription(5);
  await screen.findByText('15g（共105g）');
  screen.getByText('数量 42g');
});

test.each([
  [{ recipeAmount: '1280.500', payAmount: '900' }, 900],
  [{ recipeAmount: '1280.500', payAmount: '1292.50', deliveryAmount: 12 }, 1280.5],
  [{ recipeAmount: '1280.500', payAmount: '1292.50', getDrugWay: '2' }, 1280.5],
  [{ recipeAmount: '1280.500' }, 1280.5],
])('for order %j, the medicines cost %s for pick-up', (raw, expectedCost) => {
  expect(pickUpCostOf(parseOrder(raw))).toBe(expectedCost);
});

test("keeps the platform's amount format for the original prescription", () => {
  const { originalPrescription, recipeAmount } = parseOrder({
    recipeAmount: '118.30',
    diagnosis: '["高血压","高脂血症"]',
  });
  expect([originalPrescription, recipeAmount]).toEqual([
    { recipeAmount: '118.30', diagnosis: '高血压,高脂血症' },
    118.3,
  ]);
});

test('opens the prescription named in a push message, unless the user taps a different prescription', async () => {
  const pushParams = { app: 'PAVEK', isPush: '1', recipeOrderId: 'recipe-5' };
  await openService('InternetHospital', { ...pushParams, isInternetPrescription: '1' });
  await screen.findAllByText('查看详情');
  await fireEvent.press(screen.getAllByText('查看详情')[0] as never);
  await screen.findByText('立即提交');
  expect(lastRequestWith('recipeOrderId')).toMatchObject({ recipeOrderId: 'recipe-1' });

  await openService('Prescription', { app: 'PAVEK', isPush: '1', recipeOrderId: 'none' });
  await screen.findByText('未找到该处方');
  expect(lastRequestWith('recipeOrderId')).toMatchObject({ recipeOrderId: 'none' });
});

test('does not offer payment again when a payment finishes after its screen has closed', async () => {
  await openPrescription();
  await press('立即提交');
  await press(/^立即支付/);
  await screen.findByText('支付成功，医院稍后得知');
  await goBack();
  await waitFor(() => expect(screen.queryByText('处方详情')).toBeNull());
  await press('支付成功，医院稍后得知');
  await screen.findByText('支付确认中');
  await fireEvent.press(screen.getAllByText('查看详情')[0] as never);
  await screen.findByText('处方详情');
  await screen.findByText('药品配送');
  expect(screen.queryByText(/^立即支付/)).toBeNull();
  await screen.findByText('查看物流详情');
});

test('offers payment for a prescription that was reopened after a payment without a result', async () => {
  await openPrescription();
  await press('立即提交');
  await press(/^立即支付/);
  await press('没有回应');
  await screen.findByText('支付确认中');
  await elsewhere('reopened');
  await act(async () => changes.notify());
  await press('立即提交');
  await screen.findByText(/^立即支付/);
});

test('shows the new order status in the list if the app returned to the foreground while the detail screen covered the list', async () => {
  const listenerSpy = jest.spyOn(AppState, 'addEventListener');
  listenerSpy.mockClear();
  await openPrescription();
  await press('立即提交');
  await press(/^立即支付/);
  await press('支付成功，医院稍后得知');
  await act(async () => {
    for (const [, listener] of listenerSpy.mock.calls) listener('active');
  });
  await screen.findByText('查看物流详情');
  await goBack();
  await waitFor(() => expect(screen.queryByText('处方详情')).toBeNull());
  await waitFor(() => expect(screen.getAllByText(/^待(支付|收货)$/)[0]).toHaveTextContent('待收货'));
});

test.each([
  ['isInspectionList', 'queryorderdetail', '确定取消', '用户取消'],
  ['isInternetPrescription', 'getpatrecipeorderdetail', '确定', '用户自主取消'],
])(
  'does not allow payment after a cancellation whose response was lost: %s',
  async (listParam, operation, confirmText, cancelledText) => {
    await openOrder(listParam, 0, 'lost');
    if (listParam === 'isInternetPrescription') await press('立即提交');
    await screen.findByText(/^立即支付/);
    await press('取消订单');
    await screen.findByText(confirmText);
    allowOneRequest(operation);
    await press(confirmText);
    await screen.findByText('没有收到结果，可能已经生效，请先核对');
    await screen.findByText('重新加载');
    await press(/^立即支付/);
    expect([...hostCallArguments('weixinInspection'), ...hostCallArguments('weixinPrescription')]).toEqual(
      [],
    );
    restoreResponses();
    await press('重新加载');
    await screen.findByText(cancelledText);
    expect(screen.queryByText(/^立即支付|^取消订单/)).toBeNull();
  },
);

test('does not offer payment again for an inspection order that may be paid, and can still cancel another order', async () => {
  await openService('InternetHospital', { app: 'PAVEK', isInspectionList: '1' });
  await press('去支付');
  await press('没有回应');
  expect(hostCallArguments('weixinInspection')).toEqual([expect.stringMatching(/^JC/)]);
  await screen.findByText('支付确认中');
  expect(screen.queryByText('去支付')).toBeNull();
  await press(/^支付确认中/);
  await screen.findByText('检验检查项目');
  expect(screen.queryByText(/^立即支付/)).toBeNull();
  await goBack();
  await fireEvent.press(screen.getAllByText('查看详情')[1] as never);
  await press('取消订单');
  await press('确定取消');
  await screen.findByText('用户取消');
  expect(screen.queryByText('取消订单')).toBeNull();
});

test('does not send the user to the cashier while a payment awaits confirmation, even if the total is unknown', async () => {
  await openOrder('isInspectionList', 0, '');
  await press('立即支付(¥1640.00)');
  await press('支付成功，医院稍后得知');
  mockResponse('queryorderlist'); // the order's details lack the price of an item, so the total comes from the list
  await act(async () => changes.notify());
  await screen.findByText('¥--');
  screen.getByText('支付确认中');
  expect(screen.queryByText(/^费用暂时无法确认/)).toBeNull();
});

test('does not pay a cancelled inspection order from a list that failed to reload', async () => {
  await openOrder('isInspectionList', 0, '');
  await press('取消订单');
  mockResponse('queryorderlist');
  await press('确定取消');
  await screen.findByText('用户取消');
  await goBack();
  await screen.findByText('重新加载');
  await press('去支付');
  expect(hostCallArguments('weixinInspection')).toEqual([]);
});

test.each([
  ['isInternetPrescription', 'weixinPrescription'],
  ['isInspectionList', 'weixinInspection'],
] as const)(
  'shows a changed amount and requires a second tap to pay it: %s',
  async (listParam, operation) => {
    await openOrder(listParam, 0, '');
    if (listParam === 'isInternetPrescription') await press('立即提交');
    await screen.findByText(/^立即支付/);
    await elsewhere('costs', 45);
    await press(/^立即支付/);
    await screen.findByText('应付金额为¥45.00，请确认后再支付');
    expect(hostCallArguments(operation)).toEqual([]);
    await press('我知道了');
    await press('立即支付(¥45.00)');
    await press('支付成功，但订单已超时');
    await screen.findByText(/^订单取消后付款无效/);
    expect(hostCallArguments(operation)).toHaveLength(1);
  },
);

test('charges the current total from the order list when an inspection order has an item without a price', async () => {
  await openOrder('isInspectionList', 0, '');
  await screen.findByText('立即支付(¥1640.00)');
  overrideResponse('queryorderlist', ({ list }) => ({
    list: (list as Fields[]).map(order => ({ ...order, totalPrice: '1700' })),
  }));
  await press('立即支付(¥1640.00)');
  await screen.findByText('应付金额为¥1700.00，请确认后再支付');
  expect(hostCallArguments('weixinInspection')).toEqual([]);
  await press('我知道了');
  await press('立即支付(¥1700.00)');
  await press('已支付');
  await screen.findByText('就诊凭条');
  expect(hostCallArguments('weixinInspection')).toHaveLength(1);
});

test('pays the inspection order on screen if its details omit the ID', async () => {
  overrideResponse('queryorderdetail', () => ({ orderId: undefined }));
  await openOrder('isInspectionList', 0, '');
  await press('立即支付(¥1640.00)');
  await press('支付成功，医院稍后得知');
  expect(hostCallArguments('weixinInspection')).toEqual([expect.stringMatching(/^JC/)]);
  await screen.findAllByText('支付确认中');
});

test('opens the detail screen instead of paying when a listed order was already paid elsewhere', async () => {
  await openService('InternetHospital', { app: 'PAVEK', isInspectionList: '1' });
  await fireEvent.press((await screen.findAllByText('查看详情'))[0] as never);
  await screen.findByText('检验检查项目');
  await goBack();
  await elsewhere('paid');
  await press('去支付');
  await screen.findByText('就诊凭条');
  expect(hostCallArguments('weixinInspection')).toEqual([]);
});

test('submits a free inspection order without payment', async () => {
  await openService('InternetHospital', { app: 'PAVEK', isInspectionList: '1' });
  await screen.findAllByText('查看详情');
  await fireEvent.press(screen.getAllByText('查看详情')[1] as never);
  await press('立即提交');
  await screen.findByText('就诊凭条');
  expect(lastRequestWith('wechatTradeType')).toMatchObject({
    openId: '',
    wechatTradeType: 'APP',
    payOrigin: deviceOS === 'ios' ? '2' : '1',
  });
});

test.each([
  ['1280元', '立即支付(¥1280.00)', 1],
  ['面议', '立即支付', 0],
  [undefined, '立即支付', 0],
])(
  'does not submit an inspection order priced "%s" as free of charge',
  async (totalPrice, buttonText, expectedPaymentCount) => {
    const applInsps = totalPrice ? [{ itemname: '冠状动脉CT血管成像', amount: '1', totalPrice }] : [];
    overrideResponse('queryorderdetail', () => ({ applInsps, totalPrice: undefined }));
    overrideResponse('queryorderlist', ({ list }) => ({
      list: (list as Fields[]).map(order => ({ ...order, totalPrice: undefined })),
    }));
    await openOrder('isInspectionList', 0, '');
    await press(buttonText);
    if (expectedPaymentCount) await screen.findByText('未支付');
    expect(hostCallArguments('weixinInspection')).toHaveLength(expectedPaymentCount);
    expect(!!screen.queryByText(/^费用暂时无法确认/)).toBe(!expectedPaymentCount);
    expect(lastRequestWith('wechatTradeType')).toBeUndefined();
  },
);

test.each([
  ['isInternetPrescription', '历史处方', '已完成'],
  ['isInspectionList', '历史单据', '已支付'],
])('lists finished orders only on the history tab: %s', async (listParam, tabName, statusText) => {
  await openService('InternetHospital', { app: 'PAVEK', [listParam]: '1' });
  await screen.findAllByText('查看详情');
  expect(screen.queryByText(statusText)).toBeNull();
  await press(tabName);
  await screen.findAllByText(statusText);
});

test('reloads the list when the current tab is pressed again', async () => {
  await openService('InternetHospital', { app: 'PAVEK', isInspectionList: '1' });
  await screen.findAllByText('查看详情');
  const countRequests = () =>
    hostCallArguments('signParams').filter(fields => Object(fields).pageNum !== undefined).length;
  const requestCountBefore = countRequests();
  await press('未完成');
  await screen.findAllByText('查看详情');
  expect(countRequests()).toBe(requestCountBefore + 1);
});

test('a medical record shows only the sections that the doctor filled in', async () => {
  await openService('MedicineRecord', { medicalRecordId: 'm1' });
  await screen.findByText('慢性萎缩性胃炎,反流性食管炎');
  expect(screen.queryByText('既往病史')).toBeNull();
});

test('searches cities by name, pinyin and initials, and leaves districts out of the results', () => {
  const findCityNames = (text: string) => findCities(text).map(({ name }) => name);
  expect(findCityNames('SUZHOU')).toEqual(['苏州市', '宿州市']);
  expect(findCityNames('苏')).toEqual(['苏州市']);
  expect(findCityNames('su zhou')).toEqual([]);
  expect(findCityNames('bj')).toEqual(['宝鸡市', '北京市', '毕节市']);
  // Some county-level cities have no parent city and must be searchable too.
  expect([findCityNames('仙桃'), findCityNames('济源'), findCityNames('shihezi')]).toEqual([
    ['仙桃市'],
    ['济源市'],
    ['石河子市'],
  ]);
  expect(cityRows.filter(({ name }) => /^(县|市辖区)$|直辖/.test(name))).toEqual([]);
  expect([...letterRowIndexes.keys()].slice(0, 3)).toEqual(['A', 'B', 'C']);
});

test.each([
  ['pick-up', ['到店自取']],
  ['the place search', [/^东岭省云溪市城东区春和街道/, '新增收货地址', '点击选择']],
])('%s requests a denied location again only when the user retries', async (_, steps) => {
  const listenerSpy = jest.spyOn(AppState, 'addEventListener');
  listenerSpy.mockClear();
  await openService('Prescription', {
    app: 'PAVEK',
    recipeOrderId: 'recipe-1',
    isPush: '1',
    position: 'none',
  });
  for (const step of steps) await press(step);
  await waitFor(() => expect(hostCallArguments('getLocationInfo')).toHaveLength(1));
  await act(async () => void hostEmit('getLocationInfo', {}));
  await screen.findByText(/^无法获取到您的地理位置/);
  // Simulate closing the system's permission dialog, which makes the app active again.
  await act(async () => {
    for (const [, listener] of listenerSpy.mock.calls) listener('active');
  });
  await act(async () => changes.notify());
  await waitBriefly();
  expect(hostCallArguments('getLocationInfo')).toHaveLength(1);
  await press('重新加载');
  await waitFor(() => expect(hostCallArguments('getLocationInfo')).toHaveLength(2));
  await act(async () => void hostEmit('getLocationInfo', {}));
  await waitBriefly();
  screen.getByText(/^无法获取到您的地理位置/);
});

test.each([
  ['drugstores', ['到店自取'], '康禾大药房云栖店'],
  ['places', [/^东岭省云溪市城东区春和街道/, '新增收货地址', '点击选择'], '云栖花园'],
])('shows nearby %s even if the user takes long to permit the location', async (_, steps, expectedText) => {
  jest.useFakeTimers();
  await openService('Prescription', {
    app: 'PAVEK',
    recipeOrderId: 'recipe-1',
    isPush: '1',
    position: 'none',
  });
  for (const step of steps) await press(step);
  await act(async () => void (await jest.advanceTimersByTimeAsync(20_000)));
  await screen.findByText(/^无法获取到您的地理位置/);
  const location = { latitude: 31.3, longitude: 120.6, regeocodeDic: { city: '云溪市' } };
  await act(async () => void hostEmit('getLocationInfo', location));
  await screen.findByText(expectedText);
  jest.useRealTimers();
});

test('prompts for a city before a place search when the location is unknown', async () => {
  await openService('Prescription', {
    app: 'PAVEK',
    recipeOrderId: 'recipe-1',
    isPush: '1',
    position: 'none',
  });
  await press(/^东岭省云溪市城东区春和街道/);
  await press('新增收货地址');
  await press('点击选择');
  const field = await screen.findByPlaceholderText('请输入您的收货地址');
  await fireEvent.changeText(field, '花园');
  await fireEvent(field, 'submitEditing', { nativeEvent: { text: '花园' } });
  await fireEvent.changeText(await screen.findByPlaceholderText('输入城市名字或首字母查询'), '仙桃');
  await press('仙桃市');
  await waitFor(() =>
    expect(hostCallArguments('getPOISearchList').map(raw => JSON.parse(String(raw)))).toEqual([
      expect.objectContaining({ city: '仙桃市', keywords: '花园', type: '1' }),
    ]),
  );
  screen.getByLabelText('城市 仙桃市');
});
