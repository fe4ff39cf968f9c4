import Download from 'lucide-react-native/icons/arrow-down-to-line';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Pill from 'lucide-react-native/icons/pill';
import { StyleSheet, View } from 'react-native';
import { showPdfSheet } from '../../reports';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate, useRepeatedUsageReport } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Card, Footer, ScrollPage } from '../../trelliskit/views';
import { Heading, SummaryCard } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { dischargeOperations } from '../operations';
import { type DischargeDrug, type DischargeStay, departmentText, parseDrugs, stayDatesText } from './records';

const emptyView = <EmptyView icon={Pill} title="暂无出院带药信息" />;

/** Shows the discharge medicines of one hospital stay. */
export function OutHospitalInfoPage({ route }: ScreenProps<'OutHospitalInfoPage'>) {
  const { launch, call } = useService();
  const { item: stay, name: patientName } = route.params;
  const { patientId, visitId } = stay;
  const navigate = useNavigate();
  useHeader({ title: '出院带药信息' });
  useRepeatedUsageReport();
  const { hospitalNo, app: appCode } = launch;
  const drugs = useLoad(
    () =>
      call(
        dischargeOperations.OutHospiInfo,
        { hospitalNo, patientId, visitId, appCode },
        { parse: parseDrugs },
      ),
    [patientId, visitId],
  );
  return (
    <>
      <ScrollPage load={drugs}>
        <SummaryCard
          facts={[
            ['就诊人', patientName, true],
            ['就诊日期', stayDatesText(stay, ' 至 ')],
            ['就诊科室', departmentText(stay)],
          ]}
        />
        <Heading text="出院带药" betweenCards />
        <Loaded load={drugs} emptyView={emptyView}>
          {loadedDrugs =>
            loadedDrugs.map((drug, index) => (
              <DrugCard
                // biome-ignore lint/suspicious/noArrayIndexKey: the same medicine may be listed twice
                key={index}
                drug={drug}
                onPress={() => navigate('UsageDetailPage', { item: drug })}
              />
            ))
          }
        </Loaded>
      </ScrollPage>
      {stay.pdfFileIsExist === '1' && <PdfButton stay={stay} />}
    </>
  );
}

function DrugCard({ drug, onPress }: { drug: DischargeDrug; onPress(): void }) {
  const { drugName, drugSpec, usageQuantity, tips, shieldfalg } = drug;
  const usageText = shieldfalg.includes('1') ? tips : usageQuantity;
  return (
    <Card onPress={onPress} style={styles.drug}>
      <View style={styles.row}>
        <Text style={styles.name}>
          {drugName}
          {!!drugSpec && <Text style={styles.spec}>{`  ${drugSpec}`}</Text>}
        </Text>
        <ChevronRight size={18} color={colors.arrow} />
      </View>
      {!!usageText && (
        <View style={styles.usage}>
          <Text style={styles.label}>用法用量：</Text>
          <Text style={styles.value}>{usageText}</Text>
        </View>
      )}
    </Card>
  );
}

function PdfButton({ stay: { hospitalNo, patientId, visitId } }: { stay: DischargeStay }) {
  const service = useService();
  const { primary } = usePalette();
  const navigate = useNavigate();
  const openPdfOptions = useSubmit(async () => {
    const filePath = await showPdfSheet(service, {
      pathSegments: ['discharges', hospitalNo, patientId, visitId],
      requestFields: { hospitalNo, patientId, visitId },
      downloadOperation: dischargeOperations.PdfDownloadpdf,
      mailOperation: dischargeOperations.PdfSendmail,
    });
    if (filePath) navigate('PDFDisplayPage', { filePath });
  });
  return (
    <Footer>
      <Pressable style={styles.pdfButton} onPress={openPdfOptions} accessibilityRole="button">
        <Download size={18} color={primary} />
        <Text style={[styles.pdfText, { color: primary }]}>彩色报告下载</Text>
      </Pressable>
    </Footer>
  );
}

const styles = StyleSheet.create({
  drug: { paddingTop: 15, paddingBottom: 14, gap: 4 },
  row: { flexDirection: 'row', gap: 8 },
  name: { flex: 1, fontSize: 17, lineHeight: 24, fontWeight: '600' },
  spec: { fontSize: 14, fontWeight: 'normal', color: colors.tertiaryText },
  usage: { flexDirection: 'row' },
  label: { fontSize: 14, lineHeight: 23, color: colors.tertiaryText },
  value: { flex: 1, fontSize: 16, lineHeight: 23 },
  pdfButton: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  pdfText: { fontSize: 16, textDecorationLine: 'underline' },
});
