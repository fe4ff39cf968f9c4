import { openService, press } from './browser';

test('on a narrow phone, a long price leaves room for the quantity', async () => {
  const page = await openService('QueryCost', {}, { viewport: { width: 320, height: 568 } });
  const charge = {
    itemName: '可吸收止血材料',
    classOnRcpt: '一次性材料费',
    price: '12345.67',
    units: '每个部位',
    specialClass: '部分自付',
    totalCostst: '24691.34',
    totalAmount: '2',
  };
  await page.route('**/getchargedetail', route =>
    route.fulfill({ json: { errCode: '0', data: { list: [charge] } } }),
  );
  await press(page, '住院费用');
  await page.getByText(/入院$/).first().click();
  const quantity = await page.getByText('x2', { exact: true }).boundingBox();
  expect(quantity && quantity.x + quantity.width).toBeLessThanOrEqual(304);
});
