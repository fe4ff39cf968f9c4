import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Pill from 'lucide-react-native/icons/pill';
import { View } from 'react-native';
import { offerPdf } from '../../reports';
import { call } from '../../trelliskit/request';
import { useHeader } from '../../trelliskit/screens/header';
import { useSubmit } from '../../trelliskit/screens/hooks';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useOpen } from '../../trelliskit/screens/navigation';
import { variables } from '../../trelliskit/session';
import { Button, Card, ScrollPage, useBottomRoom } from '../../trelliskit/views';
import { Heading } from '../../trelliskit/views/facts';
import { EmptyView, Loaded } from '../../trelliskit/views/states';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import { discharges } from '../operations';
import { type DischargeDrug, type DischargeStay, periodOf, placeOf, readDrugs } from './records';

const none = <EmptyView icon={Pill} title="暂无出院带药信息" />;

/** What a patient has taken home after a stay. */
export function OutHospitalInfoPage({ route }: ScreenProps<'OutHospitalInfoPage'>) {
  const { item: stay, name } = route.params;
  const { patientId, visitId } = stay;
  const open = useOpen();
  const themed = useStayStyles();
  useHeader({ title: '出院带药信息' });
  const { hospitalNo, app: appCode } = variables;
  const drugs = useLoad(
    () => call(discharges.OutHospiInfo, { hospitalNo, patientId, visitId, appCode }, { read: readDrugs }),
    [patientId, visitId],
  );
  return (
    <>
      <ScrollPage load={drugs}>
        <View style={themed.card}>
          {[
            ['就诊人', name],
            ['就诊日期', periodOf(stay, ' 至 ')],
            ['就诊科室', placeOf(stay)],
          ].map(([label, value]) => (
            <View key={label} style={themed.fact}>
              <Text style={themed.label}>{label}</Text>
              <Text style={themed.value}>{value}</Text>
            </View>
          ))}
        </View>
        <Heading text="出院带药" />
        <Loaded load={drugs} empty={none}>
          {found => (
            <>
              {!found.length && none}
              {found.map((drug, index) => (
                <DrugCard
                  // biome-ignore lint/suspicious/noArrayIndexKey: a medicine may be there twice
                  key={index}
                  drug={drug}
                  press={() => open('UsageDetailPage', { item: drug, stay })}
                />
              ))}
            </>
          )}
        </Loaded>
      </ScrollPage>
      {stay.pdfFileIsExist === '1' && <PdfButton stay={stay} />}
    </>
  );
}

function DrugCard({ drug, press }: { drug: DischargeDrug; press(): void }) {
  const themed = useStayStyles();
  const { drugName, drugSpec, usageQuantity, tips, shieldfalg } = drug;
  const usage = shieldfalg.includes('1') ? tips : usageQuantity;
  return (
    <Card press={press} style={themed.drug}>
      <View style={themed.words}>
        <Text style={themed.name}>
          {drugName}
          {!!drugSpec && <Text style={themed.spec}>{`  ${drugSpec}`}</Text>}
        </Text>
        {!!usage && <Text style={themed.usage}>{`用法用量：${usage}`}</Text>}
      </View>
      <ChevronRight size={18} color={colors.hint} />
    </Card>
  );
}

function PdfButton({ stay: { hospitalNo, patientId, visitId } }: { stay: DischargeStay }) {
  const open = useOpen();
  const room = useBottomRoom();
  const themed = useStayStyles();
  const offer = useSubmit(async () => {
    const filePath = await offerPdf({
      place: ['discharges', hospitalNo, patientId, visitId],
      asked: { hospitalNo, patientId, visitId },
      download: discharges.PdfDownloadpdf,
      mail: discharges.PdfSendmail,
    });
    if (filePath) open('PDFDisplayPage', { filePath });
  });
  return (
    <View style={[themed.foot, { paddingBottom: 12 + room }]}>
      <Button text="彩色报告下载" kind="chosen" wide press={offer} />
    </View>
  );
}

const useStayStyles = themedStyles(({ ink }) => ({
  card: { padding: 16, gap: 8, borderRadius: 12, backgroundColor: ink },
  fact: { flexDirection: 'row', gap: 12 },
  label: { width: 64, fontSize: 15, lineHeight: 22, color: '#FFFFFF' },
  value: { flex: 1, fontSize: 15, lineHeight: 22, fontWeight: '600', color: '#FFFFFF' },
  drug: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  words: { flex: 1, gap: 6 },
  name: { fontSize: 17, lineHeight: 24, fontWeight: '600' },
  spec: { fontSize: 14, fontWeight: 'normal', color: colors.second },
  usage: { fontSize: 15, lineHeight: 22, color: colors.second },
  foot: { paddingTop: 12, paddingHorizontal: 16, backgroundColor: colors.card },
}));
