import { askedOfHost, openService } from './browser';

test('medicines are sent to a new address, and paid at the second try', async () => {
  const page = await openService('Prescription', { app: 'PAVEK', isPush: '1', recipeOrderId: 'recipe-1' });
  const press = (text: string | RegExp) => page.getByText(text).filter({ visible: true }).last().click();
  await press(/^东岭省云溪市城东区春和街道/);
  await press('新增收货地址');
  await press('点击选择');
  await press(/^云栖花园$/);
  await page.getByLabel('门牌号').fill('3号楼102室');
  await page.getByLabel('联系人').fill('周桂芳');
  await page.getByLabel('手机号').fill('13800001234');
  await press('保存地址');
  await press(/^周桂芳/);
  await page.getByText('周桂芳  13800001234').waitFor();
  await press('立即提交');
  await press('立即支付(¥9618.40)');
  await press('未支付');
  await press('立即支付(¥9618.40)');
  await press('已支付');
  await page.getByText('待取药').waitFor();
  expect(await askedOfHost(page, 'weixinPrescription')).toEqual(['recipe-1', 'recipe-1']);
});
