import { StyleSheet } from 'react-native';
import { PhotoGrid } from '../../trelliskit/photos';
import { diagnosisOf } from '../../trelliskit/rules/diagnosis';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Fact, Heading } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { RelatedRecords } from '../application/RelatedRecords';
import { consultOperations } from '../operations';

const parseApplication = recordParser({
  patientName: textOf,
  consultVisitRecordVos: listParser(
    recordParser({ visitTime: textOf, deptName: textOf, visitTypeName: textOf, diagnosis: diagnosisOf }),
  ),
  allergiesDesc: textOf,
  specailSlowFlag: textOf,
  illnessDesc: textOf,
  consultAttachVos: listParser(recordParser({ attachUrl: textOf })),
});

/** Shows the details that the patient submitted when applying for the consultation. */
export function RevisitInfoDetailPage({ route }: ScreenProps<'RevisitInfoDetailPage'>) {
  const { launch, call } = useService();
  const { furthConsultOrderId } = route.params.infoDetail;
  useHeader({ title: '预约详情' });
  const application = useLoad(() => {
    const fields = { furthConsultOrderId, hospitalNo: launch.hospitalNo };
    return call(consultOperations.Getvisitdetail, fields, { parse: parseApplication });
  }, [furthConsultOrderId]);
  return (
    <Loaded load={application}>
      {({
        patientName,
        consultVisitRecordVos,
        allergiesDesc,
        specailSlowFlag,
        illnessDesc,
        consultAttachVos,
      }) => {
        const pictures = consultAttachVos.map(({ attachUrl }) => attachUrl).filter(Boolean);
        const records = consultVisitRecordVos.map(visit => ({
          isVisit: true,
          time: visit.visitTime,
          typeName: visit.visitTypeName,
          deptName: visit.deptName,
          diagnosisOrReportName: visit.diagnosis,
          documentCountLabels: [],
          requestFields: {},
        }));
        return (
          <ScrollPage>
            <Card>
              <Fact label="复诊人">{patientName}</Fact>
              <Fact label="是否有过敏史">{allergiesDesc || '无'}</Fact>
              {!!specailSlowFlag && <Fact label="门特门慢患者">{specailSlowFlag === '0' ? '否' : '是'}</Fact>}
            </Card>
            {records.length > 0 && (
              <RelatedRecords title="本次复诊相关的就诊记录或病历报告" records={records} />
            )}
            {(!!illnessDesc || pictures.length > 0) && (
              <Card style={styles.illness}>
                <Heading text="病情描述" />
                <Text style={styles.text}>{illnessDesc}</Text>
                {pictures.length > 0 && <PhotoGrid photos={pictures} />}
              </Card>
            )}
          </ScrollPage>
        );
      }}
    </Loaded>
  );
}

const styles = StyleSheet.create({ illness: { gap: 8 }, text: { fontSize: 15, lineHeight: 23 } });
