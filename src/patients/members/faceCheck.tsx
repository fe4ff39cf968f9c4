import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { Pressable, StyleSheet } from 'react-native';
import { show } from '../../trelliskit/overlay';
import { Dialog } from '../../trelliskit/overlay/dialog';
import { tell } from '../../trelliskit/request';
import { useOpen } from '../../trelliskit/screens/navigation';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import {
  type FaceCheck,
  FaceRecognition,
  FaceRecognizeType,
} from '../../trelliskit/with-host/faceRecognition';
import type { MemberInfo } from './member';

/** Asks whether to start the face check, with a link that tells what it is. */
function FaceRecognitionPrompt({ close }: { close(answer?: 'start' | 'read'): void }) {
  const { ink } = usePalette();
  return (
    <Dialog
      title="提示"
      buttons={['取消', '立即认证']}
      press={index => close(index === 1 ? 'start' : undefined)}
      text={
        <>
          <Text style={styles.text}>系统需要核实您的人脸信息来完成认证操作。</Text>
          <Pressable style={styles.link} onPress={() => close('read')} accessibilityRole="link">
            <Text style={{ color: ink }}>实人认证介绍</Text>
            <ChevronRight size={16} color={ink} />
          </Pressable>
        </>
      }
    />
  );
}

/** `await verify(member)`: asks, has the host check the member's face, and hands back what came of it. */
export function useFaceCheck() {
  const open = useOpen();
  return async (member: MemberInfo, purpose: 'AUDIT' | 'RENEW' = 'AUDIT'): Promise<FaceCheck | undefined> => {
    const answer = await show<'start' | 'read'>(close => <FaceRecognitionPrompt close={close} />, {
      outside: close => close(),
    });
    if (answer === 'read') open('FaceRecognitionIntroduce');
    if (answer !== 'start') return undefined;
    const check = await FaceRecognition.getAuthorizeToken(member, FaceRecognizeType[purpose]);
    if (check && !check.ok) tell(check);
    return check;
  };
}

const styles = StyleSheet.create({
  text: { lineHeight: 23, color: colors.second, textAlign: 'center' },
  link: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 2 },
});
