import CircleCheck from 'lucide-react-native/icons/circle-check';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useNavigate, usePopToTop } from '../../trelliskit/screens/navigation';
import { MessageView } from '../../trelliskit/screens/states';
import { Button, ButtonRow } from '../../trelliskit/views';
import { useIsDetailPageFirstScreen } from './order';

/** Confirms that the home nursing application was submitted. Going back returns to the service's first screen. */
export function SuccessApplication({ route }: ScreenProps<'SuccessApplication'>) {
  const { orderId } = route.params;
  const navigate = useNavigate();
  const popToTop = usePopToTop();
  const isDetailPageFirstScreen = useIsDetailPageFirstScreen();
  useHeader({ title: '申请成功', onBack: popToTop });
  return (
    <MessageView
      icon={CircleCheck}
      title="您已成功申请上门服务！"
      action={
        isDetailPageFirstScreen ? (
          <Button text="查看预约详情" kind="main" onPress={popToTop} />
        ) : (
          <ButtonRow>
            <Button text="查看预约详情" onPress={() => navigate('ServiceDetailPage', { orderId })} />
            <Button text="返回首页" kind="main" onPress={popToTop} />
          </ButtonRow>
        )
      }
    />
  );
}
