import type { Page } from 'playwright-core';
import { hostCallArguments, openService, press, type } from './browser';

async function openRegistration(app: string) {
  const page = await openService('bindCard', { app, currentPid: 'p-1001' });
  await press(page, '初诊建档');
  await page.getByText('上传证件照').waitFor();
  return page;
}

/**
 * Waits 500 ms, then presses a footer button. Consecutive steps have their buttons in the same place, so without the
 * wait the app would ignore the press as a double tap.
 */
async function pressFooterButton(page: Page, text: string) {
  await page.waitForTimeout(500);
  await press(page, text);
}

/**
 * Goes to the next registration step and waits for its title. Before the hospital's form (首诊建档登记表) opens, the user
 * must also confirm the personal details by pressing 提交 (submit).
 */
async function continueTo(page: Page, title: '首诊建档' | '首诊建档登记表') {
  await pressFooterButton(page, '下一步');
  if (title === '首诊建档登记表') await press(page, '提交');
  await page.getByText(title, { exact: true }).waitFor();
}

/** Adds a generated photo of one side of the ID document. Different colours give different image files. */
async function addPhoto(page: Page, side: string, color: string) {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="250"><rect width="400" height="250" fill="${color}"/></svg>`;
  await page.getByLabel(`添加${side}`).click();
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, '相册图片')]);
  await chooser.setFiles({ name: 'photo.svg', mimeType: 'image/svg+xml', buffer: Buffer.from(svg) });
  await page.getByLabel(`查看${side}`).waitFor();
}

async function verifyPhoneNumber(page: Page, label: string) {
  await type(page, label, '13805748821');
  await press(page, '获取验证码');
  await type(page, '验证码', '123456');
  await press(page, '确定');
  await page.getByText('已校验').waitFor();
}

test('VEKOR: registers an adult after a blurred photo and a network failure', async () => {
  const page = await openRegistration('VEKOR');
  await addPhoto(page, '人像面', 'teal');
  await addPhoto(page, '国徽面', 'teal');
  await press(page, '下一步');
  await page.getByText('照片模糊，未能识别证件，请重新拍摄').waitFor();
  await page.getByLabel('删除国徽面').click();
  await addPhoto(page, '国徽面', 'tan');
  await continueTo(page, '首诊建档');
  await continueTo(page, '首诊建档登记表');
  await verifyPhoneNumber(page, '2.联系电话【1】');
  await press(page, '* 3.职业');
  await press(page, '教师');
  await press(page, '未婚');
  await type(page, '5.过敏史', '青霉素');
  await page.route('**/insertpatientinformation', route => route.abort());
  await press(page, '提交');
  await press(page, '去查看');
  await page.getByText('还没有提交成功，请重新提交').waitFor();
  await page.unroute('**/insertpatientinformation');
  await pressFooterButton(page, '提交');
  await page.getByText('待审核', { exact: true }).waitFor();
  await page.getByLabel('查看人像面').last().waitFor();
  await page.getByLabel('返回').last().click();
  await page.getByText('患者信息').waitFor({ state: 'detached' });
  expect(await hostCallArguments(page, 'addOrDeleteCard')).toEqual(['增加医疗卡']);
});

test('PELOV: stops for an adult who already has a card, then registers another adult', async () => {
  const page = await openRegistration('PELOV');
  await addPhoto(page, '人像面', 'teal');
  await addPhoto(page, '国徽面', 'tan');
  await continueTo(page, '首诊建档');
  await type(page, '患者姓名', '已办卡');
  await pressFooterButton(page, '下一步');
  await press(page, '提交');
  await press(page, '确定');
  await type(page, '患者姓名', '林知夏');
  await continueTo(page, '首诊建档登记表');
  await verifyPhoneNumber(page, '1.联系电话');
  await press(page, '提交');
  await page.getByText('待审核', { exact: true }).waitFor();
});

test('DORAV: registers an adult without photos, and lists the registration in the history', async () => {
  const page = await openService('bindCard', { app: 'DORAV', currentPid: 'p-1003' });
  await press(page, '初诊建档');
  await page.getByText('1958-07-11').waitFor();
  await press(page, '《首诊建档须知》');
  await press(page, '同意');
  await type(page, '家庭地址', '云溪市云栖路88号');
  await continueTo(page, '首诊建档登记表');
  await verifyPhoneNumber(page, '1.联系电话');
  await press(page, '提交');
  await page.getByText('待审核', { exact: true }).waitFor();
  await page.keyboard.press('Escape');
  await page.getByText('成员列表').waitFor();
  await page.getByText('绑卡', { exact: true }).nth(2).click();
  await press(page, '初诊建档');
  await press(page, '填报记录');
  await press(page, '待审核');
  await page.getByText('患者信息').waitFor();
});

test('NOPIM: registers a passport holder, who types in the details because passports are not scanned', async () => {
  const page = await openRegistration('NOPIM');
  await press(page, '身份证');
  await press(page, '护照');
  await addPhoto(page, '个人信息页', 'teal');
  await continueTo(page, '首诊建档');
  await type(page, '患者姓名', '古丽努尔');
  await press(page, '性别');
  await press(page, '女');
  await type(page, '证件号码', 'E12345678');
  await press(page, '出生日期');
  await press(page, '确定');
  await type(page, '家庭地址', '云溪市云栖路88号');
  await continueTo(page, '首诊建档登记表');
  await press(page, '* 1.所属民族');
  await press(page, '维吾尔族');
  await press(page, '已婚');
  await verifyPhoneNumber(page, '3.联系电话【1】');
  await press(page, '无');
  await press(page, '提交');
  await page.getByText('待审核', { exact: true }).waitFor();
  await pressFooterButton(page, '查看首诊建档登记表');
  await page.getByText('维吾尔族').waitFor();
});
