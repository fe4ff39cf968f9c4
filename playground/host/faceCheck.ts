import { front } from './front';
import { tellPlatform } from './tellPlatform';

/** In place of the host's camera: the person at the screen decides how the check ends. */
export async function faceRecognition(token: string) {
  const pressed = await front().ask({
    title: '人脸识别',
    text: '医院 App 在这里打开摄像头。请选择识别结果：',
    buttons: ['未通过', '通过'],
  });
  const passed = pressed === 1;
  await tellPlatform('facechecked', { recordId: JSON.parse(token).recordId, passed });
  return { auditState: passed ? '2' : '1' };
}
