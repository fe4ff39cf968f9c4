import Microscope from 'lucide-react-native/icons/microscope';
import Pill from 'lucide-react-native/icons/pill';
import { StyleSheet } from 'react-native';
import { maskMobile } from '../../trelliskit/rules/text';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { LinkRow } from '../../trelliskit/views/linkRow';
import { Text } from '../../trelliskit/views/text';
import { usePalette } from '../../trelliskit/views/theme';

/** The account tab, with links to the user's prescriptions and test orders. */
export function MinePage() {
  const { launchText } = useService();
  const navigate = useNavigate();
  const { primary } = usePalette();
  return (
    <ScrollPage>
      <Card style={{ backgroundColor: primary }}>
        <Text style={styles.title}>我的账号</Text>
        <Text style={styles.mobile}>{maskMobile(launchText('mobile'))}</Text>
      </Card>
      <Card onPress={() => navigate('InternetPrescriptionPage')}>
        <LinkRow icon={Pill} name="互联网处方" />
      </Card>
      <Card onPress={() => navigate('InspectionListPage')}>
        <LinkRow icon={Microscope} name="检验检查" />
      </Card>
    </ScrollPage>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 15, lineHeight: 22, color: '#FFFFFF' },
  mobile: { fontSize: 22, lineHeight: 32, fontWeight: '600', color: '#FFFFFF' },
});
