import Lock from 'lucide-react-native/icons/lock';
import Smartphone from 'lucide-react-native/icons/smartphone';
import UserX from 'lucide-react-native/icons/user-x';
import { StyleSheet, View } from 'react-native';
import { FormGroup } from '../../trelliskit/form';
import { maskMobile } from '../../trelliskit/rules/text';
import { useHeader } from '../../trelliskit/screens/header';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button, ScrollPage } from '../../trelliskit/views';
import { MenuRow } from '../../trelliskit/views/menu';
import { passwordRules } from '../rules';
import { useAccountPhoneNumber } from './accountStore';
import { signOut } from './signOut';

const signOutDialog = {
  title: '温馨提示',
  text: '您确定要注销登录吗？',
  buttons: ['取消', '确定'],
  outsidePressButtonIndex: 0,
} as const;

export function MyAccountPage() {
  const { service, showDialog } = useService();
  const navigate = useNavigate();
  const mobile = useAccountPhoneNumber();
  useHeader({ title: '我的账号' });
  const confirmSignOut = useSubmit(async () => {
    if ((await showDialog(signOutDialog)) === 1) await signOut(service);
  });
  return (
    <ScrollPage>
      <FormGroup>
        <MenuRow
          icon={Smartphone}
          text="修改手机号"
          value={maskMobile(mobile)}
          onPress={() => navigate('ModifyPhonePage')}
        />
        <MenuRow
          icon={Lock}
          text={passwordRules(service).title}
          onPress={() => navigate('ModifyPasswordPage')}
        />
      </FormGroup>
      <FormGroup>
        <MenuRow icon={UserX} text="注销账号" onPress={() => navigate('LogoffAccountNoticePage')} />
      </FormGroup>
      <View style={styles.signOut}>
        <Button text="退出登录" kind="outlined" wide onPress={confirmSignOut} />
      </View>
    </ScrollPage>
  );
}

const styles = StyleSheet.create({ signOut: { marginTop: 12 } });
