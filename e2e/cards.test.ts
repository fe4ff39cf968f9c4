import type { Page } from 'playwright-core';
import { hostCallArguments, openService, press, type } from './browser';

/** Opens card binding in the given edition for the member 周桂芳, who has one card. */
const openCardBinding = (app: string) => openService('bindCard', { app, currentPid: 'p-1003' });

/** Checks that the app is back on the member list, the member has a second card, and the host was notified. */
async function expectCardBound(page: Page) {
  await page.getByText('绑卡成功!').waitFor();
  await page.getByText('选择医院和绑卡方式').waitFor({ state: 'detached' });
  await page.getByText('周桂芳').locator('..').getByText('2张卡').waitFor();
  expect(await hostCallArguments(page, 'addOrDeleteCard')).toEqual(['增加医疗卡']);
}

test('TIGAM: binds a visit card by its number, after a wrong number and a network failure', async () => {
  const page = await openCardBinding('TIGAM');
  await press(page, '就诊卡');
  await press(page, '提交');
  await page.getByText('请输入正确的就诊卡').waitFor();
  await type(page, '就诊卡号', '0012345015');
  await press(page, '提交');
  await page.getByText('未查询到该卡的就诊信息').waitFor();
  await type(page, '就诊卡号', '0012345678');
  await page.route('**/bindcard', route => route.abort());
  await press(page, '提交');
  await press(page, '留在本页');
  await page.unroute('**/bindcard');
  await press(page, '提交');
  await press(page, '仍然提交');
  await expectCardBound(page);
});

test('shows the new card in the card list when binding succeeded but the response was lost', async () => {
  const page = await openService('bindCard', { app: 'TIGAM', currentPid: 'p-1003', scenario: 'lost' });
  await press(page, '就诊卡');
  await type(page, '就诊卡号', '0012345678');
  await press(page, '提交');
  await press(page, '去查看');
  await page.getByText('001******678').waitFor();
  await page.keyboard.press('Escape');
  await page.getByText('001******678').waitFor({ state: 'detached' });
  expect(await page.getByLabel('就诊卡号').inputValue()).toBe('0012345678');
  await page.keyboard.press('Escape');
  await page.getByText(/^已填写的内容可能已经提交成功/).waitFor();
  await page.waitForTimeout(500); // without this wait, the next tap would be ignored as the second tap of a double tap
  await press(page, '确定');
  await page.getByText('选择医院和绑卡方式').waitFor();
});

test('PAVEK: binds a card using the phone number on file, taking the card over from another account', async () => {
  const page = await openCardBinding('PAVEK');
  await press(page, '同意以上内容');
  await press(page, '就诊卡');
  await type(page, '就诊卡号', '0012345077');
  await press(page, '下一步');
  await page.getByText('138****1234').waitFor();
  await press(page, '获取验证码');
  await type(page, '短信验证码', '000000');
  await press(page, '提交');
  await page.getByText('请输入正确的验证码').waitFor();
  await type(page, '短信验证码', '123456');
  await press(page, '提交');
  await press(page, '确定');
  await expectCardBound(page);
});

test("PAVEK: shows the hospital's notice once each time card binding is opened", async () => {
  const page = await openCardBinding('PAVEK');
  await press(page, '同意以上内容');
  await page.getByRole('button', { name: '返回' }).last().click();
  await page.getByText('绑卡', { exact: true }).first().click();
  await press(page, '同意以上内容');
  await press(page, '医保卡');
  await page.getByText('本市社保请填写右下角医保卡号').waitFor();
});

test('NAPEL: binds an ID card after two identity questions', async () => {
  const page = await openCardBinding('NAPEL');
  await press(page, '身份证');
  await press(page, '下一步');
  await press(page, '消化内科');
  await press(page, '下一步');
  await press(page, '陈思远');
  await press(page, '提交');
  await page.getByText('问题回答有误').waitFor();
  await press(page, '好的');
  await press(page, '周明');
  await press(page, '提交');
  await expectCardBound(page);
});

test('VOMAR: binds a visit card after the patient confirms a phone number on file', async () => {
  const page = await openCardBinding('VOMAR');
  await press(page, '就诊卡');
  await press(page, '手机号验证');
  await press(page, '*******5678');
  await press(page, '确定');
  await type(page, '手机号', '18612345679');
  await press(page, '确定');
  await page.getByText('手机号错误').waitFor();
  await type(page, '手机号', '186 1234 5678');
  await press(page, '确定');
  await press(page, '获取');
  await page.getByText('请由客户端发送短信').waitFor();
  await type(page, '验证码', '123456');
  await press(page, '提交');
  await expectCardBound(page);
  expect(await hostCallArguments(page, 'sendMobileMessage')).toEqual([]);
});

test('VEKOR: binds an ID card without further verification', async () => {
  const page = await openCardBinding('VEKOR');
  await press(page, '身份证');
  await press(page, '提交');
  await expectCardBound(page);
});
