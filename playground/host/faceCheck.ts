import { frontService } from './frontService';
import { notifyPlatform } from './notifyPlatform';

/** Stands in for the host's face recognition: the user chooses whether the check passes. */
export async function faceRecognition(token: string) {
  const buttonIndex = await frontService().showDialog({
    title: '人脸识别',
    text: '医院 App 在这里打开摄像头。请选择识别结果：',
    buttons: ['未通过', '通过'],
  });
  const passed = buttonIndex === 1;
  await notifyPlatform('facechecked', { recordId: JSON.parse(token).recordId, passed });
  return { auditState: passed ? '2' : '1' };
}
