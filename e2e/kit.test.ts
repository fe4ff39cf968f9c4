import { openService } from './browser';

const openPiece = (gallery: string) => openService('', { gallery });

test('a web page of a hospital is shown but not run; our own talks with its screen', async () => {
  const page = await openPiece('html');
  const [sent, ours] = [page.frameLocator('iframe').nth(0), page.frameLocator('iframe').nth(1)];
  await sent.getByText('请携带身份证与医保卡').waitFor();
  await ours.getByText('等待消息').waitFor();
  await page.getByText('发送消息').click();
  await page.getByText('{"got":{"text":"你好 </script>"}}').waitFor();
});
