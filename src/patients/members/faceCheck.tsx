import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet } from 'react-native';
import { Dialog } from '../../trelliskit/overlay/dialog';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { AuditState, FaceRecognition, FaceRecognizeType } from '../../trelliskit/with-host/faceRecognition';
import type { MemberInfo } from './member';
import { memberListStore } from './memberListStore';

/** The dialog that offers to verify a member's identity by face recognition. The dialog links to an explanation. */
function FaceRecognitionPrompt({ onClose }: { onClose(choice?: 'start' | 'read'): void }) {
  const { primary } = usePalette();
  return (
    <Dialog
      title="提示"
      buttons={['取消', '立即认证']}
      onPress={index => onClose(index === 1 ? 'start' : undefined)}
      text={
        <>
          <Text style={styles.text}>系统需要核实您的人脸信息来完成认证操作。</Text>
          <Pressable style={styles.link} onPress={() => onClose('read')} accessibilityRole="link">
            <Text style={{ color: primary }}>实人认证介绍</Text>
            <ChevronRight size={16} color={primary} />
          </Pressable>
        </>
      }
    />
  );
}

/**
 * Returns a function that verifies a member's identity by face recognition. The function asks the user to confirm, and
 * then the host runs the check. If the check passes, the member is marked as verified.
 */
export function useFaceCheck() {
  const { service, showError, show } = useService();
  const navigate = useNavigate();
  return async (member: MemberInfo) => {
    const choice = await show<'start' | 'read'>(close => <FaceRecognitionPrompt onClose={close} />, {
      onPressOutside: close => close(),
    });
    if (choice === 'read') navigate('FaceRecognitionIntroduce');
    if (choice !== 'start') return;
    // If the member has passed the face check before (`identityStatus` is "1"), request a renewal instead of a first
    // check.
    const checkType = member.identityStatus === '1' ? 'RENEW' : 'AUDIT';
    const result = await FaceRecognition.getAuthorizeToken(service, member, FaceRecognizeType[checkType]);
    if (result && !result.ok) showError(result);
    else if (result?.auditState === AuditState.AUDIT_PASS)
      memberListStore
        .actionsFor(service)
        .updateMember(member.pid, { identityStatus: '1', authoritySwitch: '1' });
  };
}

const styles = StyleSheet.create({
  text: { lineHeight: 23, color: colors.secondaryText, textAlign: 'center' },
  link: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 2 },
});
