import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Pill from 'lucide-react-native/icons/pill';
import { StyleSheet, View } from 'react-native';
import { offerPdf } from '../../reports';
import { call } from '../../trelliskit/request';
import { useHeader } from '../../trelliskit/screens/header';
import { useSubmit } from '../../trelliskit/screens/hooks';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useOpen } from '../../trelliskit/screens/navigation';
import { variables } from '../../trelliskit/session';
import { Button, Card, Foot, ScrollPage } from '../../trelliskit/views';
import { Heading, SubjectCard } from '../../trelliskit/views/facts';
import { EmptyView, Loaded } from '../../trelliskit/views/states';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { discharges } from '../operations';
import { type DischargeDrug, type DischargeStay, periodOf, placeOf, readDrugs } from './records';

const none = <EmptyView icon={Pill} title="暂无出院带药信息" />;

/** What a patient has taken home after a stay. */
export function OutHospitalInfoPage({ route }: ScreenProps<'OutHospitalInfoPage'>) {
  const { item: stay, name } = route.params;
  const { patientId, visitId } = stay;
  const open = useOpen();
  useHeader({ title: '出院带药信息' });
  const { hospitalNo, app: appCode } = variables;
  const drugs = useLoad(
    () => call(discharges.OutHospiInfo, { hospitalNo, patientId, visitId, appCode }, { read: readDrugs }),
    [patientId, visitId],
  );
  return (
    <>
      <ScrollPage load={drugs}>
        <SubjectCard
          facts={[
            ['就诊人', name, true],
            ['就诊日期', periodOf(stay, ' 至 ')],
            ['就诊科室', placeOf(stay)],
          ]}
        />
        <Heading text="出院带药" />
        <Loaded load={drugs} empty={none}>
          {found =>
            found.map((drug, index) => (
              <DrugCard
                // biome-ignore lint/suspicious/noArrayIndexKey: a medicine may be there twice
                key={index}
                drug={drug}
                press={() => open('UsageDetailPage', { item: drug, stay })}
              />
            ))
          }
        </Loaded>
      </ScrollPage>
      {stay.pdfFileIsExist === '1' && <PdfButton stay={stay} />}
    </>
  );
}

function DrugCard({ drug, press }: { drug: DischargeDrug; press(): void }) {
  const { drugName, drugSpec, usageQuantity, tips, shieldfalg } = drug;
  const usage = shieldfalg.includes('1') ? tips : usageQuantity;
  return (
    <Card press={press} style={styles.drug}>
      <View style={styles.words}>
        <Text style={styles.name}>
          {drugName}
          {!!drugSpec && <Text style={styles.spec}>{`  ${drugSpec}`}</Text>}
        </Text>
        {!!usage && <Text style={styles.usage}>{`用法用量：${usage}`}</Text>}
      </View>
      <ChevronRight size={18} color={colors.arrow} />
    </Card>
  );
}

function PdfButton({ stay: { hospitalNo, patientId, visitId } }: { stay: DischargeStay }) {
  const open = useOpen();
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
    <Foot>
      <Button text="彩色报告下载" kind="chosen" wide press={offer} />
    </Foot>
  );
}

const styles = StyleSheet.create({
  drug: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  words: { flex: 1, gap: 6 },
  name: { fontSize: 17, lineHeight: 24, fontWeight: '600' },
  spec: { fontSize: 14, fontWeight: 'normal', color: colors.second },
  usage: { fontSize: 15, lineHeight: 22, color: colors.second },
});
