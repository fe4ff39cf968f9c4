import { StyleSheet } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { type Service, useService } from '../../trelliskit/service';
import { Button, Card, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { hasFeedbackScreens, mentionsOnlyVisitCards } from '../rules';

const helpTextsFor = (service: Service) => [
  mentionsOnlyVisitCards(service)
    ? '1. 请检查您填写的成员姓名、身份证号、就诊卡号，确保信息填写正确；真实姓名需要和身份证上的姓名保持一致。'
    : '1. 请检查您填写的成员姓名、身份证号、卡号(社保卡、区域就诊卡或就诊卡)，确保信息填写正确。真实姓名需要和身份证上的姓名保持一致。',
  '2. 请确保您绑定的卡在本医院挂号就诊过，医院有您的就诊记录。',
  '3. 如果您今天首次在本医院就诊（之前从未使用该卡在本院挂号就诊过），由于数据处理需要一定的时间，请在就诊结束后的第二日再进行绑卡验证。（门急诊后第二天可绑定，出院后第二天可绑定）',
  '4. 如您的证件号码有括号，首次未匹配成功，请尝试切换中英文括号，重新输入',
];

/** A help page that explains why binding a hospital card can fail. The page has a button for sending feedback. */
export function HelpToCard() {
  const { service, host } = useService();
  const navigate = useNavigate();
  useHeader({ title: '使用帮助' });
  const giveFeedback = () => {
    if (hasFeedbackScreens(service)) navigate('RootPage');
    else host.send('feedBack', 'feedBack');
  };
  return (
    <ScrollPage>
      <Card style={styles.card}>
        {helpTextsFor(service).map(text => (
          <Text key={text} style={styles.text}>
            {text}
          </Text>
        ))}
      </Card>
      <Card style={styles.card}>
        <Text style={styles.text}>如果以上信息仍然无法解决您的问题，请联系我们进行反馈：</Text>
        <Button text="反馈问题" kind="outlined" onPress={giveFeedback} />
      </Card>
    </ScrollPage>
  );
}

const styles = StyleSheet.create({
  card: { gap: 14 },
  text: { fontSize: 17, lineHeight: 27, color: colors.secondaryText },
});
