import { hostCallArguments, openService } from './browser';

test('VOMAR: adds a child, who then appears in the member list', async () => {
  const page = await openService('Mine_ManageMember', { app: 'VOMAR' });
  await page.getByText('创建新成员').click();
  await page.getByLabel('姓名').click();
  await page.getByLabel('姓名').fill('林小月');
  await page.getByText('保存').click();
  await page.getByText('请填写证件号码').waitFor();
  await page.getByLabel('证件号码').fill('110101201802030016');
  await page.getByText('2018-02-03').waitFor();
  await page.getByRole('radio', { name: '家人' }).click();
  await page.getByText('保存').click();

  await page.getByText('同意', { exact: true }).click();
  await page.getByText('请阅读并同意隐私政策', { exact: true }).waitFor();
  await page.getByText(/^我是未成年人父母或监护人/).click();
  await page.getByText('同意', { exact: true }).click();
  await page.getByText('现在为该成员(林小月)绑定医疗卡吗?').waitFor();
  await page.getByText('稍后').click();
  await page.getByText('成员列表').waitFor();
  await page.getByText('110************016').waitFor();

  const [memberChange] = await hostCallArguments(page, 'changeMemberInfoList');
  expect(JSON.parse(String(memberChange))).toMatchObject({
    name: '林小月',
    relationship: '家人',
    bindCardCount: '0',
  });
});

test('keeps a locked ID document read-only, and keeps the typed input when a change is rejected', async () => {
  const page = await openService('Mine_ManageMember', { app: 'VOMAR' });
  await page.getByText('成员详情').nth(1).click();
  await page.getByText('查看/修改').click();
  await page.getByText('更多证件类型').click();
  await page.getByText('110023871').waitFor();
  // This label matches only the editable document, because the locked document (110023871) has no input field.
  const number = page.getByLabel('证件号码');
  await number.fill('R110482015');
  const save = async () => {
    await page.getByText('保存').click();
    await page.getByText(/^我是未成年人父母或监护人/).click();
    await page.getByText('同意', { exact: true }).click();
  };
  await save();
  await page.getByText('该证件号码已被其他账号添加').waitFor();
  expect(await number.inputValue()).toBe('R110482015');

  await number.fill('R110482207');
  await page.getByLabel('姓名').fill('José 林');
  await save();
  await page.getByText('修改成功!').waitFor();
  await page.getByText('R11************207').last().waitFor();
  await page.getByText('José 林').last().waitFor();
});

test("removes a deleted card from the member's details and from the member list", async () => {
  const page = await openService('Mine_ManageMember', { app: 'VOMAR' });
  await page.getByText('成员详情').first().click();
  await page.getByRole('button', { name: '删除医保卡' }).dblclick(); // an accidental double tap
  await page.getByText('确定', { exact: true }).click();
  await page.getByText('删除成功!').waitFor();
  await page.getByText('102******77X').nth(1).waitFor({ state: 'detached' });
  expect(await hostCallArguments(page, 'addOrDeleteCard')).toEqual(['{"cardNo":"10288400177X"}']);
  await page.getByRole('button', { name: '返回' }).last().click();
  await page.getByText('2张卡').waitFor({ state: 'detached' });
});

test('records shared with one hospital are still shared after reopening', async () => {
  const page = await openService('Mine_ManageMember', { app: 'PAVEK' });
  await page.getByText('管理授权').first().click();
  await page.getByRole('switch', { name: '院外病历授权' }).click();
  await page.getByRole('switch', { name: '市中医医院' }).click();
  await page.getByText('保存授权', { exact: true }).click();
  await page.getByText('保存授权成功').waitFor();

  await page.reload();
  await page.getByText('管理授权').first().click();
  const shared = page.getByRole('switch', { name: '市中医医院' });
  await shared.waitFor();
  expect(await shared.isChecked()).toBe(true);
  expect(await page.getByRole('switch', { name: '市第一人民医院' }).isChecked()).toBe(false);
});

test('on a narrow phone, a long document type leaves room for the number', async () => {
  const page = await openService('Mine_ManageMember', {}, { viewport: { width: 320, height: 568 } });
  await page.route(/\/(querypatientlist|getpatientdetail)/, async route => {
    const response = await route.fetch();
    const body = (await response.text()).replaceAll('居民身份证', '台湾居民来往内地通行证');
    await route.fulfill({ response, body });
  });
  await page.reload();
  const expectNumberInsideCard = async () => {
    const number = await page.getByText('110************029').last().boundingBox();
    expect(number && number.x + number.width).toBeLessThanOrEqual(288);
  };
  await page.getByText('台湾居民来往内地通行证').first().waitFor();
  await expectNumberInsideCard();
  await page.getByText('成员详情').first().click();
  await page.getByText('绑定医疗卡', { exact: true }).waitFor();
  await expectNumberInsideCard();
});
