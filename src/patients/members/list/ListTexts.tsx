import Users from 'lucide-react-native/icons/users';
import { StyleSheet } from 'react-native';
import { MessageView } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { editionOf } from '../../../trelliskit/service/editions';
import { Button, Notice } from '../../../trelliskit/views';
import { Text } from '../../../trelliskit/views/text';
import { colors } from '../../../trelliskit/views/theme';
import { memberTerm } from '../../rules';

/** Explains record sharing across hospitals. Shown in editions that offer this feature. */
export function SharingNotice() {
  const { launch } = useService();
  const editionName = editionOf(launch.app);
  return (
    <Notice>
      {[
        `1、${editionName}提供授权查看您在本地区的跨院病历，您授权后可以通过${editionName}APP病历模块查看。`,
        '2、您可以随时取消授权跨院病历查看功能。',
        '3、本功能仅提供病历查看，不提供非本院外的病历核对功能。',
      ].join('\n')}
    </Notice>
  );
}

const RedText = ({ children }: { children: string }) => <Text style={styles.red}>{children}</Text>;

export function MemberListHint() {
  const service = useService();
  const termForMember = memberTerm(service);
  return (
    <Notice>
      <Text style={styles.hint}>
        如需绑定<RedText>就诊卡</RedText>操作,请点击<RedText>【绑卡】</RedText>按钮进行绑卡相关设置; {'\n'}
        如需修改或查看<RedText>{`${termForMember}身份`}</RedText>信息时,请点击
        <RedText>{`【${termForMember}详情】`}</RedText>
        进行查看或修改。
      </Text>
    </Notice>
  );
}

export const NoMembers = ({ buttonText, onCreate }: { buttonText: string; onCreate?: () => void }) => {
  const service = useService();
  return (
    <MessageView
      icon={Users}
      title={`暂无${memberTerm(service)}`}
      text="如果你需要绑卡，请先创建1个家庭成员"
      action={onCreate && <Button text={buttonText} kind="main" onPress={onCreate} />}
    />
  );
};

const styles = StyleSheet.create({
  hint: { fontSize: 13, lineHeight: 20, color: colors.secondaryText },
  red: { fontSize: 13, color: colors.error },
});
