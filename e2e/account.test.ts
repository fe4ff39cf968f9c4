import { hostCallArguments, openService } from './browser';

test('sends a feedback question with a screenshot, then adds a follow-up to the question', async () => {
  const page = await openService('MyFeedBack', { app: 'PAVEK' });
  await page.getByText('反馈新问题').click();
  await page.getByText('问题类别*:').click();
  // Find the option by its role, because the previous screen also contains this text.
  await page.getByRole('radio', { name: '报告查询' }).click();
  await page.getByLabel('问题描述').fill('抽血三天了，手机上还是查不到报告。');
  await page.getByText('请选择医院').click();
  await page.getByText('PAVEK医院东院区').click();
  await page.getByLabel('添加图片').click();
  const album = page.waitForEvent('filechooser');
  await page.getByText('从手机相册选择').click();
  await (await album).setFiles('playground/platform/pictures/scan.jpg');
  await page.getByRole('button', { name: '图片1', exact: true }).click();
  await page.getByText('图片预览').waitFor();
  await page.keyboard.press('Escape');
  await page.getByText('提交', { exact: true }).dblclick(); // an accidental double tap
  await page.getByText('提交成功').waitFor();
  await page.keyboard.press('Escape');

  await page.getByText('反馈记录').click();
  await page.getByText('抽血三天了，手机上还是查不到报告。').click();
  await page.getByRole('button', { name: '图片1', exact: true }).click();
  await page.getByText('图片预览').waitFor();
  await page.keyboard.press('Escape');
  await page.getByText('继续补充').click();
  await page.getByLabel('问题描述').pressSequentially('补充一下，是血常规的报告。', { delay: 50 }); // at a human typing speed
  await page.getByText('提交', { exact: true }).click();
  await page.getByText('返回', { exact: true }).click();
  await page.getByText('反馈记录').click();
  // If the earlier double tap had created two questions, this text would match twice and the click would fail.
  await page.getByText('抽血三天了，手机上还是查不到报告。').click();
  await page.getByText('补充一下，是血常规的报告。').waitFor();
});

test('shows a changed phone number immediately, and does not sign out on an accidental double tap', async () => {
  const page = await openService('Mine_MyAccount', { app: 'VOMAR' });
  await page.getByText('修改手机号').click();
  await page.getByLabel('新手机号').fill('13905748821');
  await page.getByText('获取验证码').click();
  await page.getByText('再次发送').waitFor();
  await page.getByLabel('验证码').fill('123456');
  await page.getByLabel('登录密码').fill('123456');
  await page.getByText('确定修改').click();
  await page.getByText('139****8821').waitFor();

  await page.getByText('退出登录').dblclick();
  await page.getByText('您确定要注销登录吗？').waitFor();
  await page.mouse.click(180, 20); // outside the dialog
  await page.getByText('您确定要注销登录吗？').waitFor({ state: 'detached' });
  expect(await hostCallArguments(page, 'loginOutAction')).toEqual([]);
});
