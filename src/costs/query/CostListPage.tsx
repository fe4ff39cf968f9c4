import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Receipt from 'lucide-react-native/icons/receipt-japanese-yen';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatPrice } from '../../trelliskit/rules/money';
import { INPATIENT } from '../../trelliskit/rules/visit';
import { closeService } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, FooterNote, ScrollPage } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import { costOperations } from '../operations';
import { visitTypeText } from './parts';
import {
  type CostQuery,
  costPageParser,
  hasNoCard,
  maskedIdNumberOf,
  parseVisitCost,
  type VisitCost,
} from './records';

/** Lists a patient's visits with the total cost of each. */
export function CostListPage({ route }: ScreenProps<'CostListPage'>) {
  const service = useService();
  const { visitType, hospitalNo, memberInfo } = route.params;
  const [personAndVisitType, setPersonAndVisitType] = useState({ ...memberInfo, visitType });
  /**
   * Whether a patient has been selected, so that the costs can be loaded. A patient passed by the host counts as
   * selected if `memberInfo` includes `bindCardCount`.
   */
  const [isPatientSelected, setIsPatientSelected] = useState(memberInfo.bindCardCount !== undefined);
  const navigate = useNavigate();
  const visitTypeName = visitTypeText(visitType);
  useHeader({ title: `${visitTypeName}费用记录` });

  const header = (
    <PersonCard
      person={personAndVisitType}
      onSelectPerson={() =>
        navigate('SelectPersonPage', {
          data: personAndVisitType,
          selectedPerson(person) {
            setPersonAndVisitType({ ...person, visitType });
            setIsPatientSelected(true);
          },
        })
      }
    />
  );
  let content: React.ReactElement;
  if (hasNoCard(personAndVisitType))
    content = (
      <ScrollPage>
        {header}
        <EmptyView
          icon={CreditCard}
          title="当前就诊人未绑定医疗卡"
          text="请到“首页-绑定医疗卡”，完成绑卡后重试"
          action={<Button text="返回首页" kind="main" onPress={() => closeService(service, 'popView')} />}
        />
      </ScrollPage>
    );
  else if (isPatientSelected)
    content = <VisitList query={personAndVisitType} hospitalNo={hospitalNo} header={header} />;
  else
    content = (
      <ScrollPage>
        {header}
        <EmptyView
          icon={ReceiptText}
          title={`暂无${visitTypeName}费用`}
          text="还没有查询，请先点击上方的“选择就诊人”"
        />
      </ScrollPage>
    );
  return (
    <View style={styles.page}>
      {content}
      {visitType === INPATIENT && <FooterNote>{`仅支持出院患者的${visitTypeName}费用查询`}</FooterNote>}
    </View>
  );
}

interface VisitListProps {
  query: CostQuery;
  hospitalNo: string;
  header: React.ReactElement;
}

function VisitList({ query, hospitalNo, header }: VisitListProps) {
  const { launch, call } = useService();
  const { pid, visitType } = query;
  const navigate = useNavigate();
  const { app, plat } = launch;
  const visits = usePages(
    pageNum =>
      call(
        costOperations.Getcliniccharges,
        { hospitalNo, pageNum, pageSize: 20, visitType, pid, app, plat },
        { parse: costPageParser(parseVisitCost) },
      ),
    // Reload the list whenever the user chooses a patient, even the same patient: each choice creates a new `query`.
    [query],
  );
  const openVisit = (visit: VisitCost) => {
    const paramsDic = { dataTitle: query, rowData: visit, hospitalNo };
    if (visit.totalCosts === '0') navigate('NoCostRecordPage', { paramsDic });
    else if (visitType === INPATIENT) navigate('CostDetailPage', { paramsDic });
    else navigate('ReceiptPage', { paramsDic });
  };
  return (
    <PageList
      pages={visits}
      surface="card"
      header={header}
      renderRow={visit => <VisitRow visit={visit} onPress={() => openVisit(visit)} />}
      emptyView={<EmptyView icon={ReceiptText} title={`暂无${visitTypeText(visitType)}费用`} />}
    />
  );
}

function PersonCard({ person, onSelectPerson }: { person: CostQuery; onSelectPerson(): void }) {
  const themed = usePersonStyles();
  return (
    <View style={themed.card}>
      <Text style={themed.caption}>
        <Text style={themed.captionDash}>—— </Text>当前就诊人<Text style={themed.captionDash}> ——</Text>
      </Text>
      <Text style={themed.name}>{person.name}</Text>
      <Text style={themed.idNumber}>{maskedIdNumberOf(person)}</Text>
      <Pressable style={themed.selectButton} onPress={onSelectPerson} accessibilityRole="button">
        <ArrowLeftRight size={16} color="#FFFFFF" />
        <Text style={themed.selectButtonText}>选择就诊人</Text>
      </Pressable>
    </View>
  );
}

function VisitRow({ visit, onPress }: { visit: VisitCost; onPress(): void }) {
  const { primary, brand } = usePalette();
  const { visitDate, visitTypeName, totalCosts, hospitalName, visitDept } = visit;
  return (
    <Pressable style={styles.row} onPress={onPress} accessibilityRole="button">
      <Receipt style={styles.icon} size={18} color={brand} />
      <View style={styles.texts}>
        <View style={styles.titleRow}>
          <Text style={styles.date}>{`${visitDate}  ${visitTypeName === '住院' ? '入院' : '门诊'}`}</Text>
          {totalCosts === '0' ? (
            <Text style={styles.noCostsText}>暂无</Text>
          ) : (
            <Text style={[styles.amount, { color: primary }]}>{formatPrice(totalCosts)}</Text>
          )}
        </View>
        <Text style={styles.hospital}>{[hospitalName, visitDept].filter(Boolean).join(' | ')}</Text>
      </View>
      <ChevronRight size={18} color={colors.arrow} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  icon: { alignSelf: 'flex-start', marginTop: 3 },
  texts: { flex: 1, gap: 4 },
  titleRow: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 8 },
  date: { fontSize: 15, lineHeight: 24 },
  amount: { marginLeft: 'auto', fontSize: 18, lineHeight: 24, fontWeight: '600' },
  noCostsText: { fontSize: 16, lineHeight: 24, color: colors.tertiaryText },
  hospital: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
});

const usePersonStyles = themedStyles(({ primary }) => ({
  card: { borderRadius: 12, paddingTop: 14, alignItems: 'center', backgroundColor: primary },
  caption: { fontSize: 13, lineHeight: 20, color: '#FFFFFF' },
  captionDash: { fontSize: 13, color: 'rgba(255, 255, 255, 0.5)' },
  name: {
    paddingHorizontal: 16,
    fontSize: 20,
    lineHeight: 30,
    fontWeight: '600',
    textAlign: 'center',
    color: '#FFFFFF',
  },
  idNumber: { marginBottom: 10, fontSize: 15, lineHeight: 22, color: '#FFFFFF' },
  selectButton: {
    alignSelf: 'stretch',
    minHeight: 44,
    marginHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderTopWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.4)',
  },
  selectButtonText: { fontSize: 16, fontWeight: '600', color: '#FFFFFF' },
}));
