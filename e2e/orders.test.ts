import { hostCallArguments, openService, press } from './browser';

test('orders medicines to a new delivery address and pays at the second attempt', async () => {
  const page = await openService('Prescription', { app: 'PAVEK', isPush: '1', recipeOrderId: 'recipe-1' });
  await press(page, /^东岭省云溪市城东区春和街道/);
  await press(page, '新增收货地址');
  await press(page, '点击选择');
  await press(page, /^云栖花园$/);
  await page.getByLabel('门牌号').fill('3号楼102室');
  await page.getByLabel('联系人').fill('周桂芳');
  await page.getByLabel('手机号').fill('13800001234');
  await press(page, '保存地址');
  await press(page, /^周桂芳/);
  await page.getByText('周桂芳  13800001234').waitFor();
  await press(page, '立即提交');
  await page.waitForTimeout(500); // wait, or the next press would be ignored as a double tap
  await press(page, '立即支付(¥9618.40)');
  await press(page, '未支付');
  await press(page, '立即支付(¥9618.40)');
  await press(page, '已支付');
  await page.getByText('待收货').waitFor();
  expect(await hostCallArguments(page, 'weixinPrescription')).toEqual(['recipe-1', 'recipe-1']);
});

test('on a narrow phone, a long pharmacy name does not wrap the heading, and no button overlaps the prescription number', async () => {
  const page = await openService('Prescription', { app: 'PAVEK', isPush: '1', recipeOrderId: 'recipe-1' });
  await page.setViewportSize({ width: 320, height: 812 });
  await page.getByText('立即提交').waitFor();
  await page.route('**/getpatrecipeorderdetail', async route => {
    const response = await route.fetch();
    const { data, ...otherFields } = await response.json();
    const drugstoreName = '云溪市康禾大药房连锁有限公司云栖路第二分店';
    await route.fulfill({ response, json: { ...otherFields, data: { ...data, drugstoreName } } });
  });
  await page.reload();
  await page.getByText(/^云溪市康禾/).waitFor();
  const boxOf = async (text: string | RegExp) =>
    (await page.getByText(text).boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  expect((await boxOf('药品配送')).height).toBeLessThan(30);
  const [number, button] = [await boxOf(/^CF/), await boxOf('原始单据')];
  expect(number.x + number.width < button.x || number.y + number.height < button.y).toBe(true);
});

test.each([320, 360])(
  'on a phone %s pixels wide, the address form does not move when the user types a door number',
  async width => {
    const page = await openService(
      'Prescription',
      { app: 'PAVEK', isPush: '1', recipeOrderId: 'recipe-1' },
      { viewport: { width, height: 812 } },
    );
    await page.getByText(/^东岭省云溪市城东区春和街道/).click();
    await page.getByText('新增收货地址').click();
    const phoneInput = page.getByLabel('手机号', { exact: true });
    const positionBefore = await phoneInput.boundingBox();
    await page.getByLabel('门牌号').fill('3');
    expect(await phoneInput.boundingBox()).toEqual(positionBefore);
  },
);
