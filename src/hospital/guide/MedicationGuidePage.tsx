import Pill from 'lucide-react-native/icons/pill';
import { StyleSheet, View } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { SearchButton } from '../../trelliskit/screens/search';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { medicationGuideOperations } from '../operations';
import { DrugRow } from './DrugRow';
import { parseDrugs } from './drug';

const emptyView = <EmptyView icon={Pill} title="无最近用药" />;

/** Lists a member's recent medicines, with a link to the medicine search. */
export function MedicationGuidePage() {
  const { launch, launchText, call } = useService();
  const navigate = useNavigate();
  useHeader({ title: '用药指导', background: colors.page });
  const { app, hospitalNo, pid, userId } = launch;
  const recentDrugs = useLoad(
    () =>
      call(
        medicationGuideOperations.kGetlatelyspecialdrug,
        { app, hospitalNo, pid, userId },
        { parse: parseDrugs },
      ),
    [],
  );
  return (
    <ScrollPage load={recentDrugs}>
      <View style={styles.container}>
        <SearchButton placeholder="搜药品" isOnCard onPress={() => navigate('SearchMedication')} />
        <Text style={styles.heading} accessibilityRole="header">
          {[launchText('currentName'), '最近用药'].filter(Boolean).join('-')}
        </Text>
        <Loaded load={recentDrugs} emptyView={emptyView}>
          {drugs =>
            drugs.map((drug, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the same medicine may be listed twice
              <View key={index} style={[styles.drug, index > 0 && styles.withDivider]}>
                <DrugRow drug={drug} />
              </View>
            ))
          }
        </Loaded>
      </View>
    </ScrollPage>
  );
}

const styles = StyleSheet.create({
  // The negative margins cancel the page's padding, so this view fills the width and touches the header.
  container: {
    marginTop: -12,
    marginHorizontal: -16,
    paddingHorizontal: 16,
    paddingTop: 8,
    backgroundColor: colors.card,
  },
  heading: { marginTop: 16, marginBottom: 6, fontSize: 17, lineHeight: 24, fontWeight: '600' },
  drug: { paddingVertical: 12 },
  withDivider: { borderTopWidth: 1, borderColor: colors.line },
});
